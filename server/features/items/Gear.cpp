/*
 * Works out what worn pieces add to a role or pet, moves pieces between the bag and the worn
 * places, and lets NPCs make new ones. There is no separate list of what is worn: it is read from
 * pos and petoid in the role's `Belongings` each time bonuses or looks are needed. A request to
 * wear something is checked first for place, then for level and, with roles, for job; `putOn` then
 * makes the change and tells of it. `registerGear` ties all this to the server's messages and
 * signals.
 */
#include "server/features/items/Gear.h"

#include "base/Random.h"
#include "base/Text.h"
#include "config/combat/AbilityConf.h"
#include "config/combat/JobConf.h"
#include "config/items/equipment/EquipLines.h"
#include "config/items/equipment/EquipShengXingConf.h"
#include "config/world/BodyIds.h"
#include "server/Collections.h"
#include "server/Server.h"
#include "server/features/items/Items.h"
#include "server/features/items/Prizes.h"
#include "server/features/world/ServicePrices.h"

namespace vuro::server {
namespace {

constexpr int kWear = 1;
constexpr int kLastWeaponShape = 5;  // the last with a model
constexpr int kShowCloak = 2;
constexpr int kFirstPlainPetPiece = 190001, kPetLevelsATier = 10;
constexpr int kDivineStone = 605, kDivineShard = 609, kShardsOfAStone = 10;
constexpr ItemAmount kStarterGoods[] = {{301, 20}, {302, 10}, {2194}, {2195}, {108000}, {g_ITEM_YIN_QIAN_DAI, 5}};

// The pocket stands for "can't be worn", so such a row never matches the worn place that a handler
// asks for.
int placeFor(const ItemRow& row) {
    switch (row.type) {
        case g_ITEM_TYPE_ZHUANG_BEI: return g_ITEM_POSITION_WILD;
        case g_ITEM_TYPE_SHIPIN: return g_ITEM_POSITION_SHIPIN;
        case g_ITEM_TYPE_CLOAK: return g_ITEM_POSITION_CLOAK;
        case g_ITEM_TYPE_PET_EQUIP: return g_ITEM_POSITION_PET_EQUIP;
        default: return g_ITEM_POSITION_POCKET;
    }
}

// What the tip promises in lines such as "防御力 +48". A row that promises nothing gives by its level.
Attributes bonusesOfRow(const ItemRow& row) {
    Attributes bonuses;
    // A row of level 30 without text gives 120 MHP and 15 GJ.
    if (row.propertyDesc.empty()) {
        bonuses[Attr::MHP] = 4 * row.level;
        bonuses[Attr::GJ] = row.level / 2;
    }
    const auto abilities = AbilityKeysConf::getTbData();
    for (const std::string& line : split(row.propertyDesc, "<br>")) {
        const size_t plus = line.find(" +");
        const auto named = std::ranges::find_if(abilities, [&](const AbilityRow& ability) {
            return ability.show == 1 && ability.name == line.substr(0, plus);
        });
        // For "防御力 +48" the name before " +" picks the ability, and atoi, starting at the space,
        // reads 48, which is then scaled. A line without " +" or with a name that isn't among the
        // shown abilities adds nothing.
        if (plus != line.npos && named != abilities.end())
            bonuses.add(named->index, std::atoi(&line[plus]) * named->scale);
    }
    return bonuses;
}

std::vector<ItemRecord> wornByRole(const Role& role) {
    return role.state<Belongings>().where([](const ItemRecord& item) { return isWornByRole(item.pos); });
}

std::vector<ItemRecord> piecesOfPet(const Role& role, int64_t petoid) {
    // An empty petoid equals no number, so pieces in the bag or on the role itself are left out.
    return role.state<Belongings>().where([&](const ItemRecord& item) { return item.petoid == petoid; });
}

// A missing piece and one for another place get the same notice. Callers just stop on null, as the
// player has been told.
const ItemRow* wearableInBag(const Player& player, int64_t oid, int pos) {
    const ItemRecord* piece = itemOf(player.role, oid);
    const ItemRow* row = piece ? ItemsConf::getItemsDataByItemId(piece->id) : nullptr;
    if (row && placeFor(*row) == pos) return row;
    player.notice("无法穿戴这件物品");
    return nullptr;
}

void tellOfChange(Player& player, std::optional<int64_t> petoid) {
    if (petoid) return player.server.service<PetWearers>().changed(player, *petoid);
    sendLooks(player);
}

// Checks nothing itself: the change below never objects, so callers have to settle place, level
// and job before. Others are told only after the change, because they read the new `Belongings`.
void putOn(Player& player, int64_t oid, const ItemRow& row, std::optional<int64_t> petoid = {}) {
    changeItems(player, [&](Belongings& own) {
        own.wear(oid, placeFor(row), row.subType, petoid);
        return "";
    });
    tellOfChange(player, petoid);
}

std::optional<int> levelOfWearer(const Player& player, int64_t petoid) {
    // Each feature is asked in turn, and the first that knows the petoid answers. Nothing means
    // that no feature knows such a wearer for this role.
    for (const auto& levelOf : player.server.service<PetWearers>().levelOf) {
        if (const auto level = levelOf(player.role, petoid)) return level;
    }
    return std::nullopt;
}

void onPetWear(Player& player, const Value& request) {
    const int64_t oid = request["equip_oid"].toInt64(), named = request["pet_oid"].toInt64();
    // The client names the baby companion by 0.
    const int64_t petoid = named == 0 ? kBabyPetOid : named;
    const auto level = levelOfWearer(player, petoid);
    if (request["code"].toInt() != kWear || !level) return player.notice("没有这只召唤兽");
    const ItemRow* row = wearableInBag(player, oid, g_ITEM_POSITION_PET_EQUIP);
    // Here the wearer's level counts, not the role's, and an equal level is enough.
    if (row) row->level > *level ? player.notice("召唤兽等级不足") : putOn(player, oid, *row, petoid);
}

// One handler for each place. The key is kept as a pointer, so it must be a literal or other text
// that outlives the handler.
Server::Handler wearing(const char* oidKey, int pos) {
    return [=](Player& player, const Value& request) {
        request["code"].toInt() == kWear ? wear(player, request[oidKey].toInt64(), pos) : player.notice("暂未开放");
    };
}

void addBonuses(const Role& role, Attributes& sum) {
    const Attributes bonuses = bonusesOf(wornByRole(role));
    // Added on top, so that what `sum` already holds is kept.
    for (size_t index = 0; index < bonuses.values.size(); ++index) sum.values[index] += bonuses.values[index];
}

void dress(const Role& role, Looks& looks) {
    // Without a weapon among the pieces this 0 stays, so one that was taken off disappears from
    // the looks.
    looks.w = 0;
    for (const ItemRecord& piece : wornByRole(role)) {
        if (piece.pos == g_ITEM_POSITION_CLOAK) {
            looks.ck = piece.id;
            // Only a default: a value that is already set stays.
            looks.sc = looks.sc.value_or(kShowCloak);
        } else if (piece.pos == g_ITEM_POSITION_WILD && piece.grid - 1 == g_EQUIP_WEAPON) {
            // Tiers above the last model share it: tier 8 looks like tier 5. The test above undoes
            // the `slot + 1` of `Belongings::wear`.
            looks.w = firstWeaponShape(role.job) + std::min(EquipKind::of(piece.id).tier, kLastWeaponShape);
            looks.wq = piece.quality;
        }
    }
}

// What roles of that level and job wear in the slot.
int usualPiece(const Role& role, int slot) {
    // Only clothes and weapons differ by job; the other slots use class 0 for everybody.
    const bool byJob = slot == g_EQUIP_CLOTH || slot == g_EQUIP_WEAPON;
    // Level 34 gives tier 3, and high levels stop at the last tier.
    return EquipKind{byJob ? jobClassOf(role.job) : 0, slot, std::min(role.level / 10, EquipLines::kTiers - 1)}
        .itemId();
}

// A role that starts above level 1 has missed the tasks that would have equipped it.
void equipLateStarter(Role& role) {
    if (role.level == 1) return;
    Belongings& own = role.state<Belongings>();
    const auto hand = [&](int itemId, int count) {
        const ItemRow* row = ItemsConf::getItemsDataByItemId(itemId);
        // Goods above the role's level are left out without a word.
        if (!row || row->level > role.level) return;
        ItemRecord item = own.make(role, *row, row->quality);
        item.count = count;
        // `wear` finds a piece by its oid in the map, so even one that is put on at once goes
        // through the bag first.
        const int64_t oid = own.receive(item);
        if (row->wear == 1) own.wear(oid, placeFor(*row), row->subType);
    };
    for (int slot = g_EQUIP_CAP; slot <= g_EQUIP_SHOE; ++slot) hand(usualPiece(role, slot), 1);
    for (const ItemAmount& goods : kStarterGoods) hand(goods.id, goods.count);
}

}  // namespace

int preciousMark(const ItemRecord& item) {
    const ItemRow* row = ItemsConf::getItemsDataByItemId(item.id);
    // Either is enough, a quality from g_ITEM_QUALITY_SHEN_GONG up or any esra, but only for
    // things that can be worn.
    const bool isHardToGet = item.quality >= g_ITEM_QUALITY_SHEN_GONG || item.esra > 0;
    return row && row->wear == 1 && isHardToGet ? g_GUI_ZHONG_ITEM : g_PU_TONG_ITEM;
}

Attributes bonusesOf(const std::vector<ItemRecord>& pieces) {
    Attributes bonuses;
    for (const ItemRecord& piece : pieces) {
        const ItemRow* row = ItemsConf::getItemsDataByItemId(piece.id);
        if (!row) continue;
        const Attributes plain = bonusesOfRow(*row);
        // The percentage belongs to one piece and raises only what that piece gives: a plain 48
        // with 25 on top becomes 48 * 125 / 100 = 60. Pieces whose row is gone count for nothing.
        const int percent = 100 + EquipShengXingConf::percentOnTop(*row, piece.quality, piece.esra);
        for (size_t index = 0; index < plain.values.size(); ++index)
            bonuses.values[index] += plain.values[index] * percent / 100;
    }
    return bonuses;
}

// The job is looked at before the level, so a piece that fails both is refused for the job. The
// answers are views of literals and stay valid.
std::string_view objectionToWearing(const Role& role, const ItemRow& row) {
    if (row.job != g_ITEM_TONG_YONG && row.job != jobClassOf(role.job)) return "职业不符，无法穿戴";
    return row.level > role.level ? "等级不足，无法穿戴" : "";
}

void wear(Player& player, int64_t oid, int pos) {
    const ItemRow* row = wearableInBag(player, oid, pos);
    if (row && !refuse(player, objectionToWearing(player.role, *row))) putOn(player, oid, *row);
}

// `piece` is read again after the change, when the old `Belongings` are gone, so it must not refer
// to a record inside them.
void takeOff(Player& player, const ItemRecord& piece) {
    if (changeItems(player, [&](Belongings& own) { return own.move(piece.oid, own.bag()) ? "" : "背包已满"; }))
        tellOfChange(player, piece.petoid);
}

Value wornByPet(const Role& role, int64_t petoid) { return listOf(piecesOfPet(role, petoid), wireRecord); }

Attributes petBonuses(const Role& role, int64_t petoid) { return bonusesOf(piecesOfPet(role, petoid)); }

void forgePetEquipment(Player& player) {
    using namespace EquipLines;
    // `levels` counts from the level of the first tier. Below it there are only the plain pieces;
    // 25 levels above it give tier 25 / 10 = 2, up to the last.
    const int slot = Random::between(0, kPetSlots - 1), levels = player.role.level - petPieceLevel(0);
    const int piece = levels < 0 ? kFirstPlainPetPiece + slot
                                 : petPieceId(slot + 1, std::min(levels / kPetLevelsATier, kPetTiers - 1));
    // Refused before the trade, so that nobody pays for a piece above the role's level.
    if (const int needed = ItemsConf::getItemsDataByItemId(piece)->level; player.role.level < needed)
        return player.notice(valueToString("召唤兽", needed, "级才戴得上装备，到时再来锻造吧"));
    const int quality = Random::between(g_ITEM_QUALITY_YOU_LIAN, g_ITEM_QUALITY_SHEN_GONG);
    trade(player, Goods::coin(g_COINS_MONEY, kPetGearPrice), {.items = {{.id = piece, .quality = quality}}});
}

void forgeDivineEquipment(Player& player) {
    // Clothes begin with the second tier.
    const int slot = player.role.level < 10 ? g_EQUIP_CAP : Random::between(g_EQUIP_CAP, g_EQUIP_SHOE);
    const int piece = usualPiece(player.role, slot);
    // The quality is fixed here, while pet pieces draw theirs.
    trade(player, Goods::item(kDivineStone), {.items = {{.id = piece, .quality = g_ITEM_QUALITY_SHEN_GONG}}});
}

void joinDivineShards(Player& player) {
    trade(player, Goods::item(kDivineShard, kShardsOfAStone), Goods::item(kDivineStone));
}

bool returnPetEquipment(Player& player, int64_t petoid) {
    return changeItems(player, [&](Belongings& own) {
        const auto fits = [&](const ItemRecord& piece) { return own.move(piece.oid, own.bag()); };
        // The list comes from the role's present items while the moves go to the copy, so it
        // doesn't change underway. The first piece without room ends it, and the copy is dropped:
        // the pet gives back all its pieces or none.
        return std::ranges::all_of(piecesOfPet(player.role, petoid), fits) ? "" : "背包已满，放不下召唤兽的装备";
    });
}

void registerGear(Server& server) {
    mustBeOfUse(kStarterGoods);
    // The two handlers for roles differ only in the key that holds the oid and in the place that
    // the piece must fit.
    server.onScript("L_C2S_M_29", wearing("oid", g_ITEM_POSITION_SHIPIN));
    server.onScript("L_C2S_M_58", wearing("cloak_oid", g_ITEM_POSITION_CLOAK));
    server.onScript("L_C2S_M_55", onPetWear);
    server.addingBonuses.connect(addBonuses);
    server.dressing.connect(dress);
    server.roleCreated.connect(equipLateStarter);
}

}  // namespace vuro::server
