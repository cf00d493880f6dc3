// Five bouts against a boss, with reinforcements after the second. Each step takes one tap only.

#include "config/combat/SkillsConf.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fighter/TFighter.h"
#include "features/battle/scene/TCombat.h"
#include "features/teaching/Staging.h"
#include "features/teaching/peerless/Lesson.h"
#include "features/teaching/peerless/LessonCast.h"
#include "features/teaching/peerless/LessonMarks.h"

namespace vuro::ShowNodouble {

namespace {

using Staging::speak;

constexpr int kFight = 0, kIconTags = 1000;
// The fighter whose icon each step wants tapped.
constexpr int kTaps[] = {1, 5, kFight, 1, kFight, 2, 3, 1, kFight, 4, 3, 1, kFight, 5, 3, 1, kFight};
constexpr int kFirstGauge = 6, kFullGauge = 9, kRegained = 5;

int expectedTap() {
    const int step = lesson().guidestep;
    return step <= std::ssize(kTaps) ? kTaps[step - 1] : -1;
}

void ShowFightTeach2Guide() {
    const TFighter* fighter = TFighter::Get(expectedTap());
    if (!fighter) return void(showMark({overlayPart("fight"), "<22|00>点击释放无双技！", true}));
    const SkillRow& skill = SkillsConf::getSkillById(fighter->wushuang);
    const std::string about = skill.wsdesc.empty() ? "点击选择无双技" : std::string(skill.wsdesc);
    showMark({overlayPart(valueToString("icon", kIconTags + fighter->loc)), "<22|00>" + about, true});
}

void ShowNextGuide() {
    ++lesson().guidestep;
    ShowFightTeach2Guide();
}

void nextBout(const std::vector<int>& ready, const std::vector<int>& cooling = {}) {
    const int bout = combat().bout + 1;
    // The queue is still at the end of the last round.
    Staging::after(0, [=] {
        Staging::beginBout(bout);
        Staging::after(0.1, [=] {
            offer(ready, cooling);
            ShowNextGuide();
        });
    });
}

void nextBoutOfAll() { nextBout({1, 2, 3, 5, 4}); }

void regainAndGoOn() {
    setGauge(kFullGauge, kRegained);
    nextBoutOfAll();
}

void welcomeHelp() {
    speak({"<26|00>#selfname莫慌，洒家来也！", "鲁智深", 101}, [] {
        speak({"<26|00>#selfname，众兄弟听你号令，一齐出手！", "晁盖", 152}, nextBoutOfAll);
    });
}

void bringHelp() {
    constexpr double kFlashSeconds = 0.9;
    TCombat::shakeScreen();
    Staging::flash(kFlashSeconds);
    Staging::after(kFlashSeconds, [] {
        addReinforcements();
        Staging::after(2, welcomeHelp);
    });
}

void finish() {
    if (std::exchange(lesson().testPushFight, true)) return Staging::after(1, endAndReport);
    speak({"<26|00>只剩你了，接我最后一招！"},
          [] { play(roundOf(lesson().ResultShow, valueToString("round5_0_", Staging::ownJobClass()))); });
}

void RoundEnd() {
    switch (combat().bout) {
        case 1: setGauge(kFirstGauge, kRegained); return nextBout({1}, {5});
        case 2:
            setGauge(kFullGauge, kRegained);
            return speak({"<26|00>妖怪太多，快撑不住了……"}, [] {
                speak({"<26|00>哈哈哈，今日谁也救不了你们！", "燕妖", 1065}, bringHelp);
            });
        case 3: return speak({"<26|00>那魔医专给同伙疗伤，先吃洒家一杖！", "鲁智深", 101}, regainAndGoOn);
        case 4: return speak({"<26|00>大家靠过来，我来护住你们。", "李瓶儿", 131}, regainAndGoOn);
        default: return finish();
    }
}

void start() {
    Staging::showPanel();
    Staging::beginBout(1);
    setGauge(kFirstGauge, 0);
    offer({1, 5});
    ShowFightTeach2Guide();
}

bool takesIcon(int tag) {
    const bool expected = expectedTap() > kFight && tag == kIconTags + expectedTap();
    if (expected) ShowNextGuide();
    return expected;
}

void fightPressed() {
    if (expectedTap() == kFight) play(MakeTestFightResult(lesson().ResultShow, combat().bout, Staging::ownJobClass()));
}

}  // namespace

const Script kFullScript{start, RoundEnd, takesIcon, fightPressed};

}  // namespace vuro::ShowNodouble
