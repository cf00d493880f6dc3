#include "features/bag/parts/Wearer.h"

#include "config/combat/AbilityConf.h"
#include "config/combat/PetsConf.h"
#include "core/constants/Baby.h"
#include "model/pets/PetInfoData.h"
#include "model/player/OwnPlayer.h"
#include "ui/page/UIManager.h"

namespace vuro {
namespace {

constexpr int kGirlHead = 20005, kBoyHead = 20004;

std::optional<Wearer> theBaby() {
    const Value record = UIManager::callUIFunction("BabyData", "GetData");
    if (record[g_BABY_KEY_NAME].toText().empty()) return std::nullopt;
    const int sex = record[g_BABY_KEY_SEX].toInt();
    Wearer baby{.oid = ownOid,
                .id = sex == 1 ? kBoyHead : kGirlHead,
                .baby = true,
                .name = record[g_BABY_KEY_NAME].toText(),
                .level = OwnPlayer::getInstance().getSelfLevel(),
                .body = UIManager::callUIFunction("BabyData", "GetBabyBody", sex, record[g_BABY_KEY_LEVEL]).toInt(),
                .degree = record[g_BABY_KEY_DEGREE].toInt64()};
    for (const auto& [oid, piece] : BackpackData::getPetEquipData()) {
        if (piece.petoid == kBabyPetOid) baby.equip.push_back(piece);
    }
    for (const AbilityRow& row : AbilityKeysConf::getTbData())
        baby.attributes.push_back(record[g_BABY_KEY_ATTR][std::to_string(row.index)].toNumber());
    return baby;
}

std::optional<Wearer> thePet(const PetRecord* record) {
    const PetRow* row = record ? PetsConf::getPetsDataByPetId(record->id) : nullptr;
    if (!row) return std::nullopt;
    Wearer pet{.oid = record->oid,
               .id = record->id,
               .isFight = record->oid == PetInfoData::getInstance().g_PET_FIGHT_OID(),
               .bind = record->bind == g_BIND_ITEM,
               .name = record->shownName(),
               .level = record->level.value_or(row->unlockLevel),
               .body = row->body,
               .cl = record->cl,
               .tr = record->tr.value_or(g_PU_TONG_ITEM),
               .degree = record->degree};
    for (const Value& sent : record->equip.items()) {
        if (const auto piece = ItemRecord::from(sent)) pet.equip.push_back(*piece);
    }
    for (const AbilityRow& ability : AbilityKeysConf::getTbData())
        pet.attributes.push_back(record->number(ability.key));
    return pet;
}

}  // namespace

std::optional<Wearer> Wearer::of(int64_t oid) {
    return oid == ownOid ? theBaby() : thePet(PetInfoData::getInstance().getInfoByOid(oid));
}

std::vector<Wearer> Wearer::all() {
    std::vector<Wearer> wearers;
    if (const auto baby = theBaby()) wearers.push_back(*baby);
    for (const PetRecord* record : PetInfoData::getInstance().beasts()) {
        if (const auto pet = thePet(record)) wearers.push_back(*pet);
    }
    std::ranges::stable_partition(wearers, &Wearer::isFight);
    return wearers;
}

}  // namespace vuro
