#pragma once

#include "features/settings/SetUpInfo.h"
#include "ui/page/BasePage.h"

namespace vuro {

class SystemSetUp final : public Page<SystemSetUp> {
public:
    SystemSetUp();

private:
    void AfterCreate() override;
    void bindSwitch(std::string_view name, bool SetUpInfo::*field);
    void bindVolume(const std::string& name, int SetUpInfo::*field);
};

}  // namespace vuro
