#include "features/voice/SoundRecordingUI.h"

#include "base/Clock.h"
#include "core/KMTimer.h"
#include "core/func/Times.h"
#include "engine/widget/Label.h"
#include "features/voice/Recording.h"
#include "features/voice/Upload.h"

namespace vuro {

namespace {

constexpr char kTimer[] = "SoundRecordingUI_timer_tick";
constexpr double kTickSeconds = 0.2;
constexpr Color kRed{255, 0, 0};

}  // namespace

void SoundRecordingUI::AfterCreate() {
    beginTime_ = static_cast<int64_t>(Clock::monotonic());
    switchSendType(false);
    watch(SoundRecMng::sendTypeSwitched, [this](bool cancel) { switchSendType(cancel); });
    KMTimer::startTimer(kTimer, kTickSeconds, [this] { tick(); });
}

void SoundRecordingUI::BeforeClose() {
    KMTimer::killTimer(kTimer);
    if (SoundRecMng::isInRecord()) SoundRecMng::cancelSoundRecord();
}

void SoundRecordingUI::showSample() {
    Show();
    KMTimer::killTimer(kTimer);  // nothing is being recorded
}

void SoundRecordingUI::tick() {
    if (!IsShow()) return KMTimer::killTimer(kTimer);
    if (!SoundRecMng::isInRecord()) return Close();
    const int64_t elapsed = static_cast<int64_t>(Clock::monotonic()) - beginTime_;
    setText("timeLabel", Func::sec2ms(static_cast<double>(elapsed)));
    if (elapsed > SoundRecMng::recMaxTime + 1) get<Label>("timeLabel").setColor(kRed);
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
