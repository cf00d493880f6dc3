#include "features/bag/parts/Wearer.h"

#include "config/combat/AbilityConf.h"
#include "config/combat/PetsConf.h"
#include "model/baby/BabyData.h"
#include "model/pets/PetInfoData.h"
#include "model/player/OwnPlayer.h"

namespace vuro {
namespace {

constexpr int kGirlHead = 20005, kBoyHead = 20004;

std::optional<Wearer> theBaby() {
    const BabyRecord& record = BabyData::GetData();
    if (!record.name) return std::nullopt;
    Wearer baby{.oid = ownOid,
                .id = record.sex == 1 ? kBoyHead : kGirlHead,
                .baby = true,
                .name = *record.name,
                .level = OwnPlayer::getInstance().getSelfLevel(),
                .body = record.body(),
                .degree = record.degree.value_or(0)};
    for (const auto& [oid, piece] : BackpackData::getPetEquipData()) {
        if (piece.petoid == kBabyPetOid) baby.equip.push_back(piece);
    }
    for (const AbilityRow& row : AbilityKeysConf::getTbData())
        baby.attributes.push_back(record.attribute(row.index).value_or(0));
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
