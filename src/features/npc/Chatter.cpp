#include "features/npc/Chatter.h"

#include "base/Text.h"
#include "config/combat/MonsterEntryConf.h"
#include "config/tasks/SelfTalkConf.h"
#include "core/KMTimer.h"
#include "core/constants/Objects.h"
#include "core/func/Numbers.h"
#include "core/state/FightState.h"
#include "world/looks/ObjectDecorations.h"
#include "world/player/ObjectManager.h"
#include "world/registry/ObjectMng.h"

namespace vuro::Chatter {
namespace {

constexpr char kTimer[] = "NpcChatter";
constexpr double kPauseSeconds = 20, kShownSeconds = 4;
constexpr int kEarshot = 30;                               // cells
constexpr int kFirstMonster = 10001, kFirstChatter = 101;  // both tables run in the same order

template <class T>
const T& anyOf(const std::vector<T>& choices) {
    return choices[Func::mathRandom(0, int(choices.size()) - 1)];
}

std::string_view remarksOf(const BaseObject& object) {
    if (object.mObjType == OBJECT_NPC) return NpcSelfTalkConf::getMsgById(object.mId);
    // One that stands under another name, such as a guard, only borrows its row.
    const MonsterRow* row = object.mObjType == OBJECT_MONSTER ? MonsterEntryConf::getDataById(object.mId) : nullptr;
    if (!row || row->name != object.mShowName) return {};
    return MonsterSelfTalkConf::getMsgById(row->id - kFirstMonster + kFirstChatter);
}

bool isSilent(const Ref<BaseObject>& object) {
    return remarksOf(*object).empty() || !object->isOnScreen() ||
           !ObjectManager::isAroundMe(object->GetPosX(), object->GetPosY(), kEarshot);
}

void letOneSpeak() {
    if (fightState().inFight) return;
    std::vector<Ref<BaseObject>> speakers = ObjectMng::allObjects();
    std::erase_if(speakers, isSilent);
    if (speakers.empty()) return;
    BaseObject& speaker = *anyOf(speakers);
    speaker.decorations().showChat(anyOf(split(remarksOf(speaker), "__")), kShownSeconds);
}

}  // namespace

void start() { KMTimer::startTimer(kTimer, kPauseSeconds, letOneSpeak); }
void stop() { KMTimer::killTimer(kTimer); }

}  // namespace vuro::Chatter
