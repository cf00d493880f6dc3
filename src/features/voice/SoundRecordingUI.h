#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// Stands while a voice message is recorded. Closing it discards the recording.
class SoundRecordingUI final : public Page<SoundRecordingUI> {
public:
    SoundRecordingUI() : Page("SoundRecordingUI") {}

    void switchSendType(bool cancel);
    void setTips(std::string_view text, std::optional<Color> color = {});
    static std::string_view getRecordFileKey() { return "recordSound1"; }
    void showSample() override;

private:
    void AfterCreate() override;
    void BeforeClose() override;
};

}  // namespace vuro
