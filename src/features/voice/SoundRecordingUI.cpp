/*
 * Shows the seconds of a running recording and what letting go of the button would do. The page
 * follows sendTypeSwitched for its hint and asks for the recording status each second, closing
 * itself when nothing is recorded any more.
 */
#include "features/voice/SoundRecordingUI.h"

#include "core/func/Times.h"
#include "engine/widget/Label.h"
#include "features/voice/Recording.h"
#include "features/voice/Upload.h"
#include "ui/kit/Seconds.h"
#include "ui/notice/Tell.h"

namespace vuro {

namespace {

constexpr Color kRed{255, 0, 0};

}  // namespace

void SoundRecordingUI::AfterCreate() {
    switchSendType(false);
    watch(SoundRecMng::sendTypeSwitched, [this](bool cancel) { switchSendType(cancel); });
    everySecond(get("timeLabel"), [this](int64_t passed) {
        if (!SoundRecMng::isInRecord()) return Close(), false;
        setText("timeLabel", Func::sec2ms(double(passed)));
        // With recMaxTime at 11, the time turns red from 13 on.
        if (passed > SoundRecMng::recMaxTime + 1) get<Label>("timeLabel").setColor(kRed);
        return true;
    });
}

void SoundRecordingUI::BeforeClose() {
    // recEnd sets the status to Idle before it closes the page, so this speaks only when the page
    // is closed first.
    if (SoundRecMng::cancelSoundRecord()) tell("语音消息已取消。");
}

void SoundRecordingUI::showSample() {
    Show();
    get("timeLabel").stopAllActions();  // nothing is being recorded
}

void SoundRecordingUI::switchSendType(bool cancel) {
    if (!IsShow()) return;
    cancel ? setTips("手指放开即可取消发送", kRed) : setTips("手指放开即可发送消息", kWhite);
    get("Image_3").setVisible(!cancel);
    get("Image_4").setVisible(cancel);
}

void SoundRecordingUI::setTips(std::string_view text, std::optional<Color> color) {
    if (text.empty() || !IsShow()) return;
    setText("Label_5", text);
    if (color) get<Label>("Label_5").setColor(*color);
}

}  // namespace vuro
