/*
 * Declares the page that checks a new guild name and submits it.
 */
#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

class FactionRename final : public Page<FactionRename> {
public:
    FactionRename();

private:
    void AfterCreate() override;
    void confirm();
};

}  // namespace vuro
