/*
 * Lets a test run device-dependent code as if on a chosen platform or login channel. Settings pick
 * the platform and the bridge's prepared answers, setUpDevice() acts on them, and commands() reads
 * back what the bridge recorded.
 */
#pragma once

#include "base/Json.h"
#include "core/Settings.h"
#include "core/platform/Device.h"
#include "core/state/MyInfo.h"
#include "engine/platform/KMGameInterface.h"
#include "support/Sandbox.h"

namespace vuro {

class DeviceSandbox : public Sandbox {
protected:
    // The settings are reset before setUpDevice() runs, so that the next test doesn't inherit a
    // platform.
    ~DeviceSandbox() override {
        settings() = {};
        MyInfo = {};
        setUpDevice();
    }

    // From now on the client runs on that platform, whose bridge answers from the JSON table.
    static void runOn(std::string_view platform, std::string_view answers = "{}") {
        EXPECT_THAT(
            applySettings(Value::table({{"platform", platform}, {"bridgeAnswers", parseJson(answers).value()}})),
            testing::IsEmpty());
        setUpDevice();
        // Comes last, so that commands() leaves out whatever the set-up itself sent.
        KMGameInterface::getInstance().clearRecorded();
    }

    static void buildFor(std::string channel) {
        settings().g_GameOtherLogin = true;
        settings().g_OtherLoginChannel = std::move(channel);
    }

    static std::vector<std::string> commands() {
        std::vector<std::string> texts;
        for (const auto& command : KMGameInterface::getInstance().recorded()) texts.push_back(command.text());
        return texts;
    }
};

}  // namespace vuro
