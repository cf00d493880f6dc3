/*
 * Keeps the waiting pets as a list of ids, stored as table text in one user setting. Adding and
 * checking both read the whole list, change it and write it back, so nothing is held in memory
 * between calls. Text that can't be read counts as an empty list.
 */
#include "features/guide/PetGuideList.h"

#include <algorithm>
#include <vector>

#include "config/combat/PetsConf.h"
#include "core/func/TableText.h"
#include "core/func/UserSettings.h"

namespace vuro::Guide {

namespace {

constexpr char kSetting[] = "petguide";

std::vector<int> GetPetGuide() {
    const Value list = tableLoadString(getUserString(kSetting)).value_or(Value());
    std::vector<int> petguidelist;
    for (const auto& [place, petId] : list.entries()) petguidelist.push_back(petId.toInt());
    return petguidelist;
}

void SavePetGuide(const std::vector<int>& petguidelist) {
    Value list = Value::list();
    for (const int petId : petguidelist) list.append(petId);
    setUserString(kSetting, tableToString(list));
}

}  // namespace

void AddPetGuide(int petId) {
    if (PetsConf::isGuide(petId) != 1) return;
    std::vector<int> waiting = GetPetGuide();
    waiting.push_back(petId);
    SavePetGuide(waiting);
}

bool CheckPetGuide(int body) {
    std::vector<int> waiting = GetPetGuide();
    // Only the first match is erased: with 5, 7, 5 waiting, a check for pet 5 leaves 7, 5.
    const auto found = std::ranges::find(waiting, PetsConf::getPetIdByBodyid(body).value_or(-1));
    if (found == waiting.end()) return false;
    waiting.erase(found);
    SavePetGuide(waiting);
    return true;
}

}  // namespace vuro::Guide
