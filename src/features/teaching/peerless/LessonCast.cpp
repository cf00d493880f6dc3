#include "features/teaching/peerless/LessonCast.h"

#include <span>

#include "config/combat/PetsConf.h"
#include "core/constants/Objects.h"
#include "features/battle/fighter/TFighter.h"
#include "features/battle/peerless/Nodouble.h"
#include "features/battle/scene/TCombat.h"
#include "features/teaching/Staging.h"
#include "features/teaching/peerless/LessonRounds.h"
#include "world/player/ObjectManager.h"

namespace vuro::ShowNodouble {

namespace {

struct Member {
    int index, loc;
    int body;  // 0: the player
    std::string_view name;
    int wushuang, hp;
    int dir = MY_SIDE;
    bool boss = false;
};

constexpr Member kOpeningCast[] = {
    {1, 0, 0, "", 0, 5000},
    {2, 1, 101, "鲁智深", 10102, 5000},
    {4, 3, 114, "史进", 11902, 5000},
    {6, 5, 141, "林冲", 13102, 5000},
    {11, 0, 117, "魔·董平", 30171, 9000, OTHER_SIDE, true},
    {12, 1, 1046, "魔族小兵", 12402, 3000, OTHER_SIDE},
    {14, 3, 1046, "魔族小兵", 12402, 3000, OTHER_SIDE},
    {16, 5, 1046, "魔族小兵", 12402, 3000, OTHER_SIDE},
};
constexpr Member kDuelCast[] = {{1, 0, 0, "", 0, 280}, {31, 0, 1056, "淘气鬼", 10001, 300, OTHER_SIDE}};
constexpr Member kFullCast[] = {
    {1, 0, 0, "", 0, 5000},
    {2, 1, 1033, "村兵2", 10102, 800},
    {3, 2, 1033, "村兵4", 10102, 800},
    {4, 3, 1033, "村兵1", 10102, 800},
    {5, 4, 131, "李瓶儿", 11702, 4500},
    {6, 5, 1033, "村兵3", 10102, 800},
    {31, 0, 1065, "燕妖", 30171, 4000, OTHER_SIDE, true},
    {32, 1, 1062, "魔岩兽", 11102, 5400, OTHER_SIDE},
    {33, 3, 1046, "魔族小兵", 12402, 1000, OTHER_SIDE},
    {34, 4, 1034, "魔医", 30031, 3500, OTHER_SIDE},
    {35, 5, 1046, "魔族小兵", 12402, 1000, OTHER_SIDE},
};
constexpr Member kReinforcements[] = {
    {2, 1, 152, "晁盖", 13102, 6000}, {3, 2, 137, "扈三娘", 11902, 2500}, {4, 3, 101, "鲁智深", 10102, 5800}};

constexpr Color kOwnName{51, 254, 50}, kAllyName{255, 205, 0}, kEnemyName{89, 168, 207};
constexpr int kLastHumanBody = 100, kLateKeys = 100;

std::span<const Member> getFightList(int scenario) {
    if (scenario == kOpening) return kOpeningCast;
    if (scenario == kDuel) return kDuelCast;
    return kFullCast;
}

TFighter& add(const Member& member, bool hidden) {
    const bool isPlayer = member.body == 0;
    FighterRecord record{.index = member.index, .side = member.dir, .loc = member.loc};
    record.name = isPlayer ? ObjectManager::myName() : std::string(member.name);
    record.body = isPlayer ? ObjectManager::myBody() : Staging::figureOf(member.body);
    record.type = member.body > kLastHumanBody ? g_OBJECT_MONSTER : g_OBJECT_HUMAN;
    record.wushuang = isPlayer ? Staging::ownJobClass() * 1000 + 1 : member.wushuang;
    record.wushuanglv = 1;
    record.addHide = hidden;
    record.hp = record.maxHp = member.hp;
    TCombat::AddFighterLayer(record);

    TFighter& fighter = *TFighter::Get(member.index);
    if (member.boss) fighter.bars.setHpBossBar();
    fighter.bars.setNameColor(isPlayer ? kOwnName : member.dir == MY_SIDE ? kAllyName : kEnemyName);
    return fighter;
}

void listIcon(const Member& member) {
    if (member.dir == MY_SIDE) Nodouble::overlay().PetIconPos.push_back(member.loc + 1);
}

}  // namespace

HpBook AddFighter(int scenario) {
    HpBook book;
    Nodouble::overlay().PetIconPos.clear();
    for (const Member& member : getFightList(scenario)) {
        book.enter(member.index, member.hp, member.hp);
        add(member, scenario == kOpening);
        listIcon(member);
    }
    for (const Member& member : kReinforcements) book.enter(kLateKeys + member.index, member.hp, member.hp);
    return book;
}

void addReinforcements() {
    std::erase_if(Nodouble::overlay().PetIconPos, [](int slot) { return slot != 1 && slot != 5; });
    for (const Member& member : kReinforcements) {
        add(member, true).marks.ShowAddFightEffect();
        listIcon(member);
    }
}

void AddTestFighter() {
    constexpr int kPerRow = 7, kLastRow = 4, kStep = 150;
    for (int n = 1; const PetRow& pet : PetsConf::data()) {
        TFighter& fighter = add({n, 0, pet.body, pet.name, 0, 1, OTHER_SIDE}, false);
        const int row = std::min((n - 1) / kPerRow, kLastRow);
        fighter.SetXY({kStep * (n++ - kPerRow * row), 30 + kStep * row});
        fighter.bars.setNameColor(kOwnName);
        fighter.bars.setShown(false);
    }
}

}  // namespace vuro::ShowNodouble
