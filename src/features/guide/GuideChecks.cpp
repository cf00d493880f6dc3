/*
 * Decides whether a guide still makes sense for the player. CheckGuideFunc reads the guide's row
 * and runs the one function that the row names, with the row's own numbers as parameters. These
 * functions combine the client's data on pets, items and skills with answers from windows, which
 * are asked by name. Nothing is stored here, so a call judges the state of that moment.
 */
#include "features/guide/GuideChecks.h"

#include <algorithm>

#include "config/combat/PetsConf.h"
#include "config/world/MountConf.h"
#include "features/guide/Guide.h"
#include "features/guide/PageQuestions.h"
#include "model/items/BackpackData.h"
#include "model/pets/PetInfoData.h"
#include "model/skills/JobSkills.h"
#include "model/tasks/StoryTaskData.h"
#include "ui/tips/tips.h"

namespace vuro::Guide {

namespace {

using Parameters = const SmallList<int, 2>&;

constexpr int kForgedItem = 100004, kStarStone = 2025, kAssistPlaces = 4;

bool GuideCheckFightPet(Parameters) {
    const PetInfoData& pets = PetInfoData::getInstance();
    // An id above 0 means that a pet fights already. Otherwise one visible pet among the player's
    // own is enough; a pet without a row in the table doesn't count.
    return pets.g_PET_FIGHT_OID() <= 0 && std::ranges::any_of(pets.getInfoMyList(), [&pets](int64_t oid) {
               const PetRow* row = PetsConf::getPetsDataByPetId(pets.getPetIdByOid(oid));
               return row && row->visible != 0;
           });
}

bool GuideCheckProperty(Parameters given) {
    Value list = Value::list();
    for (const int entry : given) list.append(entry);
    return !tips::getCurShowTips() && affirms("RoleAddPropertyUI", "CheckProperty", list);
}

bool GuideCheckEquip(Parameters given) {
    return affirms("EquipForging", "checkGuideEquip", given.entry(1, kForgedItem), given.entry(2, 602));
}

bool GuideCheckZhenFa(Parameters given) {
    return affirms("ZhenFaUI", "CheckZhenOpen") && affirms("ZhenFaUI", "CheckCanLearn", given.entry(1, 5));
}

bool GuideCheckPetXL(Parameters given) {
    return !tips::getCurShowTips() && affirms("SummonBeastUI", "CheckHasPet", given.entry(1, 142));
}

bool GuideCheckMount(Parameters given) {
    const int mountId = given.entry(1, 1);
    const MountRow* mount = MountConf::getDataById(mountId);
    if (!mount || mount->unlockItemNum.empty() || denies("Mount", "CheckHasMount", mountId)) return false;
    const auto& unlock = mount->unlockItemNum;
    // The first entry is the item and the third the number needed, so {7, 1, 25} asks for 25 of
    // item 7, while a list of one or two entries asks for 10.
    return BackpackData::getCountByItemId(unlock[0]) >= (unlock.size() > 2 ? unlock[2] : 10);
}

bool GuideCheckXingJiang(Parameters given) {
    // With a count of three, 4 - 3 leaves one place: a parameter of 1 passes, and 2 fails.
    return given.entry(1, 1) <= kAssistPlaces - ask("StarGeneralAssistUI", "GetFightCount").toInt();
}

bool GuideCheckXingShi(Parameters given) {
    return BackpackData::getCountByItemId(given.entry(1, kForgedItem)) > 1 &&
           BackpackData::getCountByItemId(kStarStone) > 0;
}

// GuideCheckStart and GuideCheckHasPet hold nobody back, and so aren't listed.
constexpr std::pair<std::string_view, bool (*)(Parameters)> kChecks[] = {
    {"GuideCheckFightPet", GuideCheckFightPet},
    {"GuideCheckSkill", [](Parameters) { return JobSkills::CheckFirstSkill(); }},
    {"GuideCheckProperty", GuideCheckProperty},
    {"GuideCheckEquip", GuideCheckEquip},
    {"GuideCheckZhenFa", GuideCheckZhenFa},
    {"CheckSelectOpen", [](Parameters) { return affirms("ZhenFaUI", "CheckSelectOpen"); }},
    {"GuideCheckPetXL", GuideCheckPetXL},
    {"GuideCheckMount", GuideCheckMount},
    {"GuideCheckXingJiang", GuideCheckXingJiang},
    {"GuideCheckXingShi", GuideCheckXingShi},
};

bool isHeld(int taskId) { return StoryTaskData::holds(taskId); }

}  // namespace

bool CheckGuideFunc(int guideid) {
    const GuideRow* row = GuideConf::getGuideInfo(guideid);
    if (state().CheckFlag || !row) return true;
    for (const auto& [name, passes] : kChecks) {
        if (name != row->checkfun) continue;
        // A guide that isn't bound to its task passes without its check once the task is no longer
        // held. A name that isn't in the table passes too, by the return after the loop.
        const bool outlivedTask = row->bindtask == 0 && row->taskid > 0 && !isHeld(row->taskid);
        return outlivedTask || passes(row->funparam);
    }
    return true;
}

}  // namespace vuro::Guide
