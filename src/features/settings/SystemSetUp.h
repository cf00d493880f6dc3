#pragma once

#include "features/settings/SetUpInfo.h"
#include "ui/page/BasePage.h"

namespace vuro {

class Features;

class SystemSetUp final : public Page<SystemSetUp> {
public:
    SystemSetUp();

    void setFirstShow(const Value& value) { firstShow_ = value; }
    const Value& firstShow() const { return firstShow_; }

    // Closes the game link without a notice and without a reconnect.
    static void CloseGameSock(const std::function<void()>& then);

private:
    void AfterCreate() override;
    void bindSwitch(std::string_view name, bool SetUpInfo::*field);
    void bindVolume(const std::string& name, int SetUpInfo::*field);

    Value firstShow_;
};

void registerSettings(Features& features);

}  // namespace vuro
