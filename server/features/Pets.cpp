#include "server/features/Pets.h"

#include "base/Random.h"
#include "base/Text.h"
#include "config/combat/ExpConf.h"
#include "config/combat/PetsConf.h"
#include "config/combat/SkillsConf.h"
#include "config/combat/skills/SkillRecommandConf.h"
#include "config/combat/skills/TblSkillEntryConf.h"
#include "core/constants/ObjectKeys.h"
#include "network/Protocol.h"
#include "server/Collections.h"
#include "server/Goods.h"
#include "server/Server.h"
#include "server/features/baby/Baby.h"
#include "server/features/battle/Fight.h"
#include "server/features/battle/rules/SkillRules.h"
#include "server/features/items/Gear.h"
#include "server/features/items/Items.h"
#include "server/features/world/ServicePrices.h"

namespace vuro::server {
namespace {

constexpr int kStoreSize = 10;
constexpr int kFirstPets[] = {101, 202};
constexpr int kPetFood = 106, kExpOfFood = 5000;
constexpr int kPetOfTheGift = 124;
constexpr int kFirstWildPet = 200, kLastWildPet = 214;  // an egg holds one of these
constexpr int kBestAdopted = 2;                         // quality
constexpr int kPassive = 2;                             // kind of a skill
constexpr const char* kAptitudeKeys[] = {"llf", "tlf", "mjf", "nlf", "xlf"};

struct Stable {
    std::vector<Pet> pets;
    int64_t fighting = 0;
    int64_t walking = 0;  // with its owner, for all to see
    int64_t made = 0;     // so that no oid comes twice
    SAVED_AS("pets", pets, fighting, walking, made)

    Pet* find(int64_t oid) { return findEntry(pets, oid, &Pet::oid); }
};

// A saved pet whose row has gone is shown as the first.
const PetRow& rowOf(const Pet& pet) {
    const PetRow* row = PetsConf::getPetsDataByPetId(pet.id);
    return row ? *row : *PetsConf::getPetsDataByPetId(kFirstPets[0]);
}

void drawAptitudes(Pet& pet, const PetRow& row) {
    for (int i = 1; int& aptitude : pet.aptitudes) {
        aptitude = Random::between(row.firstAttrFactorMin.entry(i), row.firstAttrFactorMax.entry(i));
        ++i;
    }
}

// As many as its quality, of those that suit its kind.
void drawGifts(Pet& pet, const PetRow& row) {
    std::vector<int> suitable;
    for (const std::string& id : split(skillRecommand::getInfoByType(row.skillRecommandType)->skillId, "<>")) {
        if (const SkillRow* skill = SkillsConf::find(Value(id).toInt()); skill && skill->mtype == kPassive)
            suitable.push_back(skill->id);
    }
    pet.gifts.clear();
    while (std::ssize(pet.gifts) < row.quality) {
        const auto drawn = suitable.begin() + Random::between(0, int(suitable.size()) - 1);
        pet.gifts.push_back(*drawn);
        suitable.erase(drawn);
    }
}

const Pet& addPet(Role& role, const PetRow& row, int level) {
    auto& stable = role.state<Stable>();
    const int64_t oid = (int64_t{1} << 56) + (role.charid << 20) + ++stable.made;
    Pet pet{.oid = oid, .id = row.id, .level = std::clamp(level, 1, role.level)};
    drawAptitudes(pet, row);
    return stable.pets.emplace_back(pet);
}

void sendFighter(const Player& player) {
    player.send(S2C_PET_FIGHT, Value::table({{"oid", player.role.state<Stable>().fighting}}));
}

// As the players around see it; an oid of 0 is none.
Value walkerOf(const Role& role) {
    const Pet* pet = findPet(role, role.state<Stable>().walking);
    Value record = Value::table({{"poid", role.oid()}, {"oid", pet ? pet->oid : 0}});
    return pet ? record.set("id", pet->id).set("name", pet->name()) : record;
}

void showWalker(const Player& player) {
    player.show(S2C_SCRIPT_DEAL, Value::table({{"fn", "GS20"}, {"data", walkerOf(player.role)}}));
}

void chooseWalker(Player& player, const Value& request) {
    const int64_t oid = request["oid"].toInt64();
    if (oid != 0 && !findPet(player.role, oid)) return player.notice("你没有这只召唤兽");
    player.role.state<Stable>().walking = oid;
    showWalker(player);
}

void sendAll(Player& player) {
    player.send(S2C_PET_STORE_SIZE, Value::table({{"store", kStoreSize}}));
    player.send(S2C_PET_ALL, listOf(petsOf(player.role), [&](const Pet& pet) { return petRecord(player.role, pet); }));
    sendFighter(player);
}

void chooseFighter(Player& player, const Value& request) {
    const auto oid = request["oid"].maybeInt64();
    if (!oid || (*oid != 0 && !findPet(player.role, *oid))) return player.notice("你没有这只召唤兽");
    player.role.state<Stable>().fighting = *oid;
    sendFighter(player);
}

void release(Player& player, const Value& request) {
    const Pet* pet = findPet(player.role, request["oid"].toInt64());
    if (!pet) return player.notice("你没有这只召唤兽");
    if (pet == fightingPetOf(player.role)) return player.notice("参战中的召唤兽不能放生");
    const std::string_view name = pet->name();
    if (takePet(player, pet->oid)) player.notice(valueToString(name, "回归了山林"));
}

// They join him after the fight.
int64_t caughtSoFar(const Player& player) {
    const auto fight = fightOf(player);
    return fight ? std::ranges::count(fight->battle().fighters, player.role.charid, &battle::Fighter::caughtBy) : 0;
}

bool useCard(Player& player, const ItemUse& use) {
    if (use.count > 1) return player.notice("一次只能使用一个"), false;
    if (roomForPets(player.role) <= caughtSoFar(player)) {
        player.notice(hasRoomForPet(player.role) ? "最后的位置要留给刚捉到的召唤兽" : "召唤兽已满，请先放生一只");
        return false;
    }
    if (use.row.id == kFirstRechargeStar) return grantPet(player, kPetOfTheGift);
    const PetRow* named = PetsConf::getPetInfoByItemId(use.row.id);
    return grantPet(player, named ? named->id : Random::between(kFirstWildPet, kLastWildPet));
}

// The pet that the request names gets it, or else the fighting one.
const Pet* takerOf(const Player& player, const ItemUse& use) {
    const Pet* pet = use.targetOid != 0 ? findPet(player.role, use.targetOid) : fightingPetOf(player.role);
    if (!pet) player.notice("请先让一只召唤兽参战");
    return pet;
}

bool feed(Player& player, const ItemUse& use) {
    const Pet* pet = takerOf(player, use);
    if (!pet) return false;
    if (pet->level >= player.role.level && pet->exp >= expConf::getPetMaxExp(pet->level))
        return player.notice("已经达到等级上限哦"), false;
    grantPetExp(player, pet->oid, int64_t{kExpOfFood} * use.count);
    return true;
}

// Begins anew at level 1. Of the fine pill's two draws each aptitude keeps the better.
bool wash(Player& player, const ItemUse& use) {
    if (use.count > 1) return player.notice("一次只能使用一个"), false;
    const Pet* taker = takerOf(player, use);
    if (!taker) return false;
    Pet& pet = *player.role.state<Stable>().find(taker->oid);
    pet.level = 1;
    pet.exp = 0;
    drawAptitudes(pet, rowOf(pet));
    drawGifts(pet, rowOf(pet));
    if (use.row.id == kFineWashPill) {
        Pet second = pet;
        drawAptitudes(second, rowOf(pet));
        std::ranges::transform(pet.aptitudes, second.aptitudes, pet.aptitudes.begin(), std::ranges::max);
    }
    sendPet(player, pet);
    player.notice(valueToString(pet.name(), "脱胎换骨，资质和技能都变了"));
    return true;
}

void joinWearers(PetWearers& wearers) {
    wearers.levelOf.push_back([](const Role& role, int64_t oid) {
        const Pet* pet = findPet(role, oid);
        return pet ? std::optional(pet->level) : std::nullopt;
    });
    wearers.changed.connect([](Player& player, int64_t oid) {
        if (const Pet* pet = findPet(player.role, oid)) sendPet(player, *pet);
    });
}

// One who starts above level 1 skips the tasks that bring the first pets.
void equipNewcomer(Role& role) {
    if (role.level == 1) return;
    for (int id : kFirstPets) addPet(role, *PetsConf::getPetsDataByPetId(id), role.level);
    role.state<Stable>().fighting = petsOf(role).front().oid;
}

}  // namespace

std::string_view Pet::name() const { return rowOf(*this).name; }

int Pet::body() const { return rowOf(*this).body; }

SkillLevels Pet::skills() const {
    const PetRow& row = rowOf(*this);
    const int skillLevel = std::min(1 + level / 5, TblSkillEntryConfig::kTopLevel);
    SkillLevels levels;
    for (int skill : row.ActiveSkills) levels[skill] = skillLevel;
    for (int gift : gifts) levels[gift] = skillLevel;
    for (int rank = 1; gifts.empty() && rank <= row.quality; ++rank) levels[row.PassiveSkills.entry(rank)] = skillLevel;
    return levels;
}

std::span<const Pet> petsOf(const Role& role) { return role.state<Stable>().pets; }

const Pet* findPet(const Role& role, int64_t oid) { return role.states.get<Stable>().find(oid); }

const Pet* fightingPetOf(const Role& role) { return findPet(role, role.state<Stable>().fighting); }

// Each level brings five points, spent as the row recommends and weighed by the aptitudes.
Attributes attributesOf(const Role& role, const Pet& pet) {
    const Attributes plain = attributesAt(pet.level, 0);
    const SkillLevels skills = pet.skills();
    Attributes bonuses = petBonuses(role, pet.oid);
    for (int i = 0; i < std::ssize(pet.aptitudes); ++i)
        bonuses.add(i, int64_t{pet.level} * rowOf(pet).recommend[i] * pet.aptitudes[i] / 1000);
    for (const auto& [skill, level] : skills) battle::addPassiveBonus({skill, level}, plain, bonuses);
    addBabyTaming(role, attributesAt(pet.level, 0, bonuses), bonuses);
    return attributesAt(pet.level, 0, bonuses);
}

Value petRecord(const Role& role, const Pet& pet) {
    Value record = attributesOf(role, pet).record();
    record.set("oid", pet.oid).set("id", pet.id).set("name", pet.name());
    record.set("level", pet.level).set("exp", pet.exp).set("potential", 0);
    record.set("quality", rowOf(pet).quality).set("starlv", rowOf(pet).star);
    record.set("skkey", skillColumns()).set("skval", skillRows(pet.skills()));
    for (size_t i = 0; i < pet.aptitudes.size(); ++i) record.set(kAptitudeKeys[i], pet.aptitudes[i]);
    record.set("equip", wornByPet(role, pet.oid));
    return record;
}

int roomForPets(const Role& role) { return kStoreSize - static_cast<int>(petsOf(role).size()); }

void sendPet(const Player& player, const Pet& pet) { player.send(S2C_PET_INFO, petRecord(player.role, pet)); }

const Pet* grantPet(Player& player, int petId, int level) {
    const PetRow* row = PetsConf::getPetsDataByPetId(petId);
    if (!row || !row->visible || !hasRoomForPet(player.role)) {
        player.notice(hasRoomForPet(player.role) ? "没有这种召唤兽" : "召唤兽已满，请先放生一只");
        return nullptr;
    }
    const Pet& pet = addPet(player.role, *row, level);
    sendPet(player, pet);
    player.send(S2C_PET_UNLOCK, Value::table({{"id", pet.id}, {"type", 0}, {"quality", row->quality}, {"count", 1}}));
    return &pet;
}

bool takePet(Player& player, int64_t oid) {
    auto& stable = player.role.state<Stable>();
    if (!stable.find(oid) || !returnPetEquipment(player, oid)) return false;
    std::erase_if(stable.pets, [&](const Pet& each) { return each.oid == oid; });
    if (stable.fighting == oid) stable.fighting = 0;
    if (stable.walking == oid) {
        stable.walking = 0;
        showWalker(player);
    }
    player.send(S2C_PET_DELETE, Value::table({{"oid", oid}}));
    return true;
}

void grantPetExp(Player& player, int64_t oid, int64_t exp) {
    Pet* pet = player.role.state<Stable>().find(oid);
    if (!pet || exp <= 0) return;
    const auto needed = [&] { return expConf::getPetMaxExp(pet->level).value_or(0); };
    const int before = pet->level;
    for (pet->exp += exp; pet->level < player.role.level && pet->exp >= needed(); ++pet->level) pet->exp -= needed();
    pet->exp = std::min(pet->exp, needed());
    // The client announces a rise only when it hears of it before the full record.
    player.send(S2C_EXP_LEVEL, Value::table({{"1", oid}, {"2", pet->level}, {"3", pet->exp}}));
    if (pet->level > before) sendPet(player, *pet);
}

void adoptPet(Player& player) {
    const Role& role = player.role;
    if (!hasRoomForPet(role)) return player.notice("召唤兽已满，请先放生一只");
    for (const PetRow& row : PetsConf::data()) {
        if (!row.visible || row.unlockLevel > role.level || row.quality > kBestAdopted) continue;
        if (std::ranges::count(petsOf(role), row.id, &Pet::id) > 0) continue;
        if (pay(player, Goods::coin(g_COINS_MONEY, kAdoptionPrice))) grantPet(player, row.id, row.unlockLevel);
        return;
    }
    player.notice("眼下没有适合你的召唤兽了，等级高些再来吧");
}

void registerPets(Server& server) {
    server.onFrame(C2S_PET_RECALL, chooseFighter);
    server.onScript("c2s_pet_release", release);
    server.onScript("c2s_pet_view", chooseWalker);
    onItemUse(
        server, [](const ItemRow& row) { return row.type == g_ITEM_TYPE_AWARD_PET || row.id == kFirstRechargeStar; },
        useCard);
    onItemUse(
        server, [](const ItemRow& row) { return row.id == kPetFood; }, feed);
    onItemUse(
        server, [](const ItemRow& row) { return row.id == kWashPill || row.id == kFineWashPill; }, wash);
    joinWearers(server.service<PetWearers>());
    server.playerStarted.connect(sendAll);
    server.describingObject.connect([](const Role& role, Value& record) {
        if (findPet(role, role.state<Stable>().walking)) record.set(g_OBJ_PET, walkerOf(role));
    });
    server.roleCreated.connect(equipNewcomer);
}

}  // namespace vuro::server
