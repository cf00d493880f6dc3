// One against one: a plain attack, then what the gauge is for, then a peerless strike.

#include "features/battle/panel/CombatWidgets.h"
#include "features/teaching/Staging.h"
#include "features/teaching/peerless/Lesson.h"
#include "features/teaching/peerless/LessonMarks.h"
#include "ui/kit/Timeouts.h"
#include "ui/notice/Tell.h"

namespace vuro::ShowNodouble {

namespace {

enum Step { kAttack = 1, kCourage, kCost, kGauge, kChoose, kStrike, kReward, kEnd };

constexpr int kOwnIcon = 1001, kClickPauseMs = 500;
constexpr double kReadingSeconds = 3;

bool isForReading(int step) { return step == kCourage || step == kCost || step == kGauge || step == kReward; }

Mark markOf(int step) {
    switch (step) {
        case kAttack: return {overlayPart("fight"), "<26|00>点这开始<26|05>攻击！", true};
        case kCourage: return {nullptr, "<26|00>对手略强啊，别急，我们有<26|05>无双技！"};
        case kCost:
            return {.target = overlayPart("icon1001__energy"), .tip = "<26|00>无双技需消耗2点无双值", .margin = 15};
        case kGauge: return {combatUI().mews, "<26|00>每回合会按出战人数回复无双值"};
        case kChoose: return {overlayPart("icon1001"), "<26|00>点击选择无双技", true};
        case kStrike: return {overlayPart("fight"), "<26|00>点击释放无双技！教对手做人！", true};
        default: return {.target = combatUI().mews, .tip = "<26|00>每打败一个对手，无双值+1", .pulse = false};
    }
}

void ShowNextGuide();

void ClickNextStep() {
    if (isForReading(lesson().guidestep) && Func::checkClickTime(kClickPauseMs)) ShowNextGuide();
}

void ShowFightGuide() {
    const int step = lesson().guidestep;
    if (step == kEnd) return endAndReport();
    if (step == kCost) {
        Staging::beginBout(2);
        setGauge(kStrikeCost, kStrikeCost);
        offer({1});
    }
    Node* tip = showMark(markOf(step));
    if (!tip || !isForReading(step)) return;
    tip->after(kReadingSeconds, ShowNextGuide);
    tip->addTouchListener({.ended = [](Touch&) { ClickNextStep(); }});
}

void ShowNextGuide() {
    ++lesson().guidestep;
    ShowFightGuide();
}

void start() {
    Staging::showPanel();
    Staging::beginBout(1);
    offer({1});
    ShowFightGuide();
}

void RoundEnd() {
    if (lesson().guidestep == kStrike) setGauge(1, 1, "K");
    ShowNextGuide();
}

bool takesIcon(int tag) {
    const bool expected = lesson().guidestep == kChoose && tag == kOwnIcon;
    if (expected) ShowNextGuide();
    return expected;
}

void fightPressed() {
    const int step = lesson().guidestep;
    if (step != kAttack && step != kStrike) return tell("点这里可以结束选择");
    play(roundOf(lesson().ResultShow, step == kAttack ? "round1_1" : "round2_1"));
}

}  // namespace

const Script kDuelScript{start, RoundEnd, takesIcon, fightPressed, ClickNextStep};

}  // namespace vuro::ShowNodouble
