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

constexpr int64_t kBetweenMs = 500;  // two talks, or the fights of a series
constexpr int64_t kStepMs = 1500;    // till a lesson's next step, which may wait for the server

constexpr float kAboveQuestion = 165;

int64_t lastReadMs = 0;
bool wasInFight = false;

bool isAsked() { return dynamic_cast<const ConfirmDialog*>(tips::getCurShowTips()); }

// What dims the rest is read first.
bool isAnyWindowRead() {
    const auto dims = [](const BasePage* page) { return page->mask() && page->mask()->isVisible(); };
    return std::ranges::any_of(BasePage::openPages(), dims);
}

}  // namespace

TipsLayer::Reading TipsLayer::whatIsRead() {
    if (fightState().inFight) return Reading::Fight;
    if (NetInfoNotice::getInstance().isReconnecting() || tips::getCurShowTips()) return Reading::Window;
    const Node* lesson = tipsUILayer_->child(GameScene::kTutorialMaskTag);
    const int64_t now = Clock::monotonicMs();
    const bool waitsForFlight = reading_ == Reading::Lesson && showOpenBtnFlag;
    if ((lesson && lesson->isVisible()) || waitsForFlight) lessonMs_ = now;
    if (!isAnyWindowRead()) return Reading::Nothing;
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
    lastNewsMs_ = readingSinceMs_ = ms;
    const bool reads = now != Reading::Nothing;
    setAway(*tipsEffectLayer_, reads);
    setAway(*tipsLayer_1_, reads && now != Reading::Lesson);  // which gives things
    updateFlights();
    if (reads) return tipsLayer_->setAside();
    tipsLayer_->bringBack();
    if (showEffect_ != Effect::None || showOpenBtnFlag) pauseNotice();
}

void TipsLayer::newsComes() {
    lastNewsMs_ = Clock::monotonicMs();
    if (reading_ == Reading::Nothing) pauseNotice();
}

bool TipsLayer::isNews() const { return !lastTap || lastTap->ms <= lastNewsMs_; }

Node& TipsLayer::layerForChanges() {
    return !fightState().inFight && isAnyWindowRead() && !isNews() ? getFrontLayer() : *tipsEffectLayer_;
}

void TipsLayer::showNoticeMsg_1(std::string_view text, const NoticeOptions& options) {
    const bool hasTappedThere = lastTap && lastTap->ms > readingSinceMs_;
    if (reading_ == Reading::Window && hasTappedThere) setAway(*tipsLayer_1_, false);
    tipsLayer_1_->show(text, options);
}

void TipsLayer::showNoticeMsg(std::string_view text, const NoticeOptions& options) {
    tipsLayer_->show(text, options, options.isNews && reading_ != Reading::Nothing && isNews());
}

}  // namespace vuro
