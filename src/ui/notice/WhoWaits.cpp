#include <algorithm>
#include <utility>

#include "base/Clock.h"
#include "core/constants/NodeTags.h"
#include "core/state/FightState.h"
#include "engine/Tap.h"
#include "engine/scene/Away.h"
#include "network/NetInfoNotice.h"
#include "ui/notice/MessageChannel.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/BasePage.h"
#include "ui/scene/GameScene.h"
#include "ui/tips/tips.h"
#include "ui/tips/units/Dialogs.h"

namespace vuro {

namespace {

constexpr int64_t kBetweenMs = 500;    // two talks, or the fights of a series
constexpr int64_t kStepMs = 1500;      // till a lesson's next step, which may wait for the server
constexpr int64_t kTogetherMs = 1000;  // a new level and what is told of it

constexpr float kAboveQuestion = 165;

int64_t lastReadMs = 0, lastBannerMs = 0;
bool wasInFight = false;

bool isAsked() { return dynamic_cast<const ConfirmDialog*>(tips::getCurShowTips()); }
// What dims the rest is read first.
bool isAnyRead() {
    const auto dims = [](const BasePage* page) { return page->mask() && page->mask()->isVisible(); };
    return std::ranges::any_of(BasePage::openPages(), dims);
}

}  // namespace

TipsLayer::Reading TipsLayer::whatIsRead() {
    if (NetInfoNotice::getInstance().isReconnecting() || isAsked()) return Reading::Window;
    if (fightState().inFight) return Reading::Fight;
    const Node* lesson = tipsUILayer_->child(GameScene::kTutorialMaskTag);
    const int64_t now = Clock::monotonicMs();
    if (lesson && lesson->isVisible()) lessonMs_ = now;
    if (!isAnyRead()) return Reading::Nothing;
    return lessonMs_ && now - *lessonMs_ < kStepMs ? Reading::Lesson : Reading::Window;
}

void TipsLayer::update(double /*delta*/) {
    const Reading now = whatIsRead();
    tipsLayer_->setY(isAsked() ? kAboveQuestion : 0);  // messages stand in the middle, as it does
    const int64_t ms = Clock::monotonicMs();
    const bool isInFight = now == Reading::Fight, wasIt = std::exchange(wasInFight, isInFight);
    if (wasIt && !isInFight) tipsLayer_->dropFightNews();
    // In a series of fights he sees beside the next what the last has brought.
    if (isInFight && !wasIt && reading_ == now) setAway(*tipsLayer_1_, false);
    if (now != Reading::Nothing) lastReadMs = ms;
    if (now == reading_ || (now == Reading::Nothing && ms - lastReadMs < kBetweenMs)) return;
    reading_ = now;
    lastNewsMs_ = ms;
    const bool reads = now != Reading::Nothing, isTaught = now == Reading::Lesson;
    setAway(*tipsEffectLayer_, reads);
    // A lesson waits for flights itself, and gives things.
    setAway(*tipsLayer_1_, reads && !isTaught);
    for (Node* node : children()) {
        if (node->tag() == OPENOVERLAY_TAG) setAway(*node, showEffect_ != Effect::None || (reads && !isTaught));
    }
    if (reads) return tipsLayer_->setAside();
    tipsLayer_->bringBack();
    if (showEffect_ != Effect::None || showOpenBtnFlag) pauseNotice();
}

void TipsLayer::newsComes() {
    lastNewsMs_ = lastBannerMs = Clock::monotonicMs();
    if (reading_ == Reading::Nothing) pauseNotice();
}

bool TipsLayer::isNews() const { return !lastTap || lastTap->ms <= lastNewsMs_; }

Node& TipsLayer::layerForChanges() {
    return !fightState().inFight && isAnyRead() && !isNews() ? getFrontLayer() : *tipsEffectLayer_;
}

void TipsLayer::showNoticeMsg_1(std::string_view text, const NoticeOptions& options) {
    if (reading_ == Reading::Window) setAway(*tipsLayer_1_, false);  // it is of the window
    tipsLayer_1_->show(text, options);
}

void TipsLayer::showNoticeMsg(std::string_view text, const NoticeOptions& options) {
    const bool bannerWaits = reading_ != Reading::Nothing && (showEffect_ != Effect::None || showOpenBtnFlag);
    const bool isOfBanner = Clock::monotonicMs() - lastBannerMs < kTogetherMs && isNews() && !options.ofFight;
    tipsLayer_->show(text, options, bannerWaits && isOfBanner);
}

}  // namespace vuro
