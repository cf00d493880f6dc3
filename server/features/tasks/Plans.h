#pragma once

#include <span>
#include <vector>

#include "config/items/ItemRecord.h"
#include "config/tasks/StoryTaskConf.h"
#include "server/Role.h"
#include "server/features/battle/rules/Fighter.h"

// What the server knows of a task beyond the client's row.
namespace vuro::server::tasks {

enum class Goal {
    Talk,
    Fight,      // begins when the talk is confirmed
    Challenge,  // a fight that the player is asked about
    Lesson,     // the teaching fight, which the client stages
    ChoosePet,  // a talk, and then the choice of the reward
    WearWeapon,
    FieldPet,
    RaiseSkill,  // to level `amount`
    Errands,     // `amount` of them
    Patrol,      // for `amount` counts
    OwnItem,
    OwnKind,  // any item that the template's parameters describe
    UseItem,
    Pray,
    Elsewhere,  // another feature says that it is done
    Report,     // the client says that it is done
};

struct Plan {
    int id = 0;
    Goal goal = Goal::Talk;
    int level = 0;           // of the role after a task of the main story
    SmallList<int, 4> foes;  // of MonsterEntryConf; the first fights in the shape of the task's NPC
    int amount = 0;
    int itemId = 0;  // for OwnKind the template's first parameter
    int skillPoints = 0;
    int templateId = 0;  // of an errand
    int npcId = 0;       // whom an errand leads to
    Place place;

    const StoryTaskRow& row() const { return *StoryTaskConf::getDataById(id); }
    bool isStory() const { return row().taskClass == kMainStoryClass; }
    int goalNpc() const { return npcId ? npcId : goal == Goal::Errands ? 0 : row().firstNpcId; }
};

inline constexpr int kMountainOffer = 30000;
inline constexpr int kFirstPets[] = {101, 202};

const Plan* planOf(int taskId);
bool isWanted(const Plan& plan, const ItemRecord& item);  // by a goal to own something
std::span<const Plan> storyPlans();
std::span<const Plan> errandsOfClass(int taskClass);  // in their turn

bool endsChapter(const Plan& plan);  // by its fight
std::vector<battle::Fighter> foesOf(const Plan& plan, const std::vector<battle::Fighter>& party);

}  // namespace vuro::server::tasks
