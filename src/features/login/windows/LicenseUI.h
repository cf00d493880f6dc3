#pragma once

#include "features/login/windows/LoginPage.h"

namespace vuro {

// The user agreement, which some channels want accepted once before the first sign-in.
class LicenseUI final : public LoginPage, public Single<LicenseUI> {
public:
    LicenseUI();

    static bool isAccepted();

private:
    void fill() override;
    void btnAccept();
};

}  // namespace vuro
