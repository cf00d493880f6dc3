/*
 * Counts the seconds of a playing voice message on a page and moves the icon in its chat cell
 * meanwhile. richText_ holds that cell; without one the page just counts.
 */
#include "features/voice/SoundPlayUI.h"

#include <algorithm>

#include "core/func/Times.h"
#include "features/voice/Upload.h"
#include "ui/kit/Seconds.h"

namespace vuro {

namespace {

using SoundRecMng::recMaxTime;

constexpr Node::Tag kIconTag = 1000;

}  // namespace

void SoundPlayUI::showSample() {
    Show();
    startPlayTime(recMaxTime);
}

void SoundPlayUI::setRichText(Ref<RichText2> voiceCell) {
    // The old cell's icon is stopped before its Ref is replaced, or it would go on moving.
    richTxtStopAction();
    richText_ = std::move(voiceCell);
}

void SoundPlayUI::startPlayTime(const Value& seconds) {
    maxTime_ = std::clamp(seconds.toInt(recMaxTime), 1, recMaxTime);
    setTips("语音播放中……");
    everySecond(get("timeLabel"), [this](int64_t passed) {
        // The page closes itself once the count is past 11, whatever length was given.
        if (passed > recMaxTime) return Close(), false;
        setText("timeLabel", Func::sec2ms(double(passed)));
        return true;
    });
    richTxtRunAction();
}

void SoundPlayUI::setTips(std::string_view text) {
    if (!text.empty()) setText("tipsLabel", text);
}

void SoundPlayUI::richTxtRunAction() {
    if (richText_) richText_->runActionByTag(kIconTag, true);
}

void SoundPlayUI::richTxtStopAction() {
    if (const auto cell = std::exchange(richText_, nullptr)) cell->runActionByTag(kIconTag, false);
}

}  // namespace vuro
