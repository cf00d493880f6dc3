#include "features/voice/SoundPlayUI.h"

#include <algorithm>

#include "base/Clock.h"
#include "core/KMTimer.h"
#include "core/func/Times.h"
#include "features/voice/Upload.h"

namespace vuro {

namespace {

using SoundRecMng::recMaxTime;

constexpr char kTimer[] = "SoundPlayUI_timer_tick";
constexpr double kTickSeconds = 0.2;
constexpr Node::Tag kIconTag = 1000;

int64_t now() { return static_cast<int64_t>(Clock::monotonic()); }

}  // namespace

void SoundPlayUI::AfterCreate() {
    RemoveMask();
    beginTime_ = now();
}

void SoundPlayUI::BeforeClose() {
    KMTimer::killTimer(kTimer);
    richTxtStopAction();
}

void SoundPlayUI::showSample() {
    Show();
    startPlayTime(recMaxTime);
}

void SoundPlayUI::setRichText(Ref<RichText2> voiceCell) {
    richTxtStopAction();
    richText_ = std::move(voiceCell);
}

void SoundPlayUI::startPlayTime(const Value& seconds) {
    maxTime_ = std::clamp(seconds.toInt(recMaxTime), 1, recMaxTime);
    beginTime_ = now();
    setTips("语音播放中……");
    KMTimer::startTimer(kTimer, kTickSeconds, [this] { tick(); });
    richTxtRunAction();
}

void SoundPlayUI::setTips(std::string_view text) {
    if (!text.empty()) setText("tipsLabel", text);
}

void SoundPlayUI::tick() {
    if (!IsShow()) return KMTimer::killTimer(kTimer);
    if (now() - beginTime_ > recMaxTime) return Close();
    setText("timeLabel", Func::sec2ms(static_cast<double>(now() - beginTime_)));
}

void SoundPlayUI::richTxtRunAction() {
    if (richText_) richText_->runActionByTag(kIconTag, true);
}

void SoundPlayUI::richTxtStopAction() {
    if (const auto cell = std::exchange(richText_, nullptr)) cell->runActionByTag(kIconTag, false);
}

}  // namespace vuro
