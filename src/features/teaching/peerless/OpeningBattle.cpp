// A battle to watch: the fighters come in one by one, and one round plays by itself.

#include "core/audio/AudioMananger.h"
#include "engine/Director.h"
#include "engine/sprite/Sprite.h"
#include "engine/widget/Button.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fight/Lifecycle.h"
#include "features/battle/fighter/TFighter.h"
#include "features/battle/peerless/PeerlessColumn.h"
#include "features/battle/scene/TCombat.h"
#include "features/teaching/Staging.h"
#include "features/teaching/peerless/Lesson.h"
#include "ui/effects/KMEffect.h"
#include "world/tasks/TaskTalks.h"

namespace vuro::ShowNodouble {

namespace {

constexpr int kTalkAfterwards = 10000, kStartEffect = 10011;
constexpr Node::Tag kSkipTag = 1999;

struct Entrance {
    std::vector<int> fighters;
    Staging::Line line;
};

const Entrance kEntrances[] = {
    {{1}, {"<26|00>好重的魔气，就是这里了。"}},
    {{2, 4, 6}, {"<26|00>董平兄弟，回头是岸！", "林冲", 141}},
    {{11}, {"<26|00>董平已死，站在这里的是魔！", "魔·董平", 117}},
    {{12, 14, 16}, {"<26|00>多说无益，打醒他便是！", "鲁智深", 101}},
};

void btnSkipClick() {
    EndFightNow();
    StoryTaskData::showNpcStoryTalkUI(kTalkAfterwards);
}

void beginFight() {
    const Size window = Director::windowSize();
    Staging::showPanel();
    Staging::beginBout(1);
    Button& skip = *combat().uiLayer->add(make<Button>("fight/img/skip1.png"), 0, kSkipTag);
    skip.setName("btnSkipOpening");
    skip.setPosition(window.width - 120, window.height - 40);
    skip.onClick(btnSkipClick);
    Staging::after(0.2, [window] {
        combat().uiLayer->add(KMEffect::createEx(kStartEffect, 1))->setPosition(window.center());
        AudioMananger::getInstance().playEffect("res/sound/startfight.mp3");
        wushuangskills({2, 4, 6});
        Staging::after(1, [] { play(roundOf(lesson().ResultShow, "round1_1")); });
    });
}

void addRoleEffect(size_t entered) {
    if (entered == std::size(kEntrances)) return beginFight();
    for (const int index : kEntrances[entered].fighters) TFighter::Get(index)->marks.ShowAddFightEffect();
    AudioMananger::getInstance().playEffect("res/sound/skillSounds/sj03.mp3");
    Staging::after(0.6,
                   [entered] { Staging::speak(kEntrances[entered].line, [entered] { addRoleEffect(entered + 1); }); });
}

void start() {
    for (int i = 0; i < 3; ++i) {
        Sprite& word = *combat().uiLayer->add(make<Sprite>(valueToString("newui/pk/fight", i + 1, ".png")));
        word.setPosition(Director::windowSize().center() + Vec2(80 * i - 120, 0));
        word.setOpacity(0);
        word.runAction(act::sequence(
            {act::delay(0.2 * i), act::fadeIn(0.2), act::delay(1), act::fadeOut(0.2), act::removeSelf()}));
    }
    Staging::after(1.8, [] { addRoleEffect(0); });
}

void RoundEnd() {
    TCombat::shakeScreen();
    Staging::after(2.5, [] { Staging::speak({"<26|00>山要塌了，快走！", "史进", 114}, btnSkipClick); });
}

}  // namespace

const Script kOpeningScript{start, RoundEnd};

}  // namespace vuro::ShowNodouble
