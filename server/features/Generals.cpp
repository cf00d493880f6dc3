#include "server/features/Generals.h"

#include "config/combat/skills/TblSkillEntryConf.h"
#include "config/items/ItemTipsTypeConf.h"
#include "network/Protocol.h"
#include "server/Collections.h"
#include "server/Goods.h"
#include "server/Server.h"
#include "server/features/Questions.h"
#include "server/features/WallTime.h"
#include "server/features/items/Items.h"
#include "server/features/tasks/Plans.h"

namespace vuro::server {
namespace {

constexpr int kGeneralType = 7;
constexpr int64_t kForGood = -1;
constexpr int kHiredDays = 7;
constexpr int kShareOfTable = 3;  // a third

// Until the task that brings him, the story knows a general as a stranger or a captive, and another serves.
struct FirstGeneral {
    int index, task, standIn;
};
constexpr FirstGeneral kFirstGenerals[] = {{20000, 20128, 20012}, {20003, 17636, 20010}, {20005, 20130, 0}};

struct Roster {
    std::map<int, int64_t> endtimes;
    std::array<int, 4> lineup{};
    SAVED_AS("generals", endtimes, lineup)

    // 0 for one who doesn't serve.
    int64_t endtime(int index) const {
        const int64_t end = valueAt(endtimes, index);
        return end == kForGood || end > wallSeconds() ? end : 0;
    }

    bool isFull() const {
        return std::ranges::all_of(lineup, [this](int index) { return endtime(index) != 0; });
    }

    // Those who have left make room, and whoever serves takes it.
    void fillLineUp() {
        std::ranges::replace_if(
            lineup, [&](int index) { return endtime(index) == 0; }, 0);
        for (const auto& [index, end] : endtimes) {
            const auto free = std::ranges::find(lineup, 0);
            if (endtime(index) != 0 && free != lineup.end() && std::ranges::count(lineup, index) == 0) *free = index;
        }
    }
};

General generalOf(const Role& role, const StarGeneralRow& row) {
    return {(int64_t{1} << 57) + (role.charid << 20) + row.id, &row, role.level};
}

Value recordOf(const Role& role, const StarGeneralRow& row) {
    const General general = generalOf(role, row);
    const Attributes attributes = general.attributes();
    Value attr = Value::list();
    for (auto index = size_t(Attr::HP); index <= size_t(Attr::SB); ++index) attr.append(attributes.values[index]);
    return Value::table({{"index", row.id},
                         {"oid", general.oid},
                         {"type", kGeneralType},
                         {"name", row.name},
                         {"free_type", 0},
                         {"endtime", role.state<Roster>().endtime(row.id)},
                         {"attr", attr}});
}

// Also those who don't serve: only this list makes the client know a general as a fighter.
void sendAll(Player& player) {
    Value helpers = Value::list();
    for (const StarGeneralRow& row : StarGeneralConf::data()) helpers.append(recordOf(player.role, row));
    player.send(S2C_HELPER_ALL, Value::table({{"helpers", helpers}}));
    auto& roster = player.role.state<Roster>();
    roster.fillLineUp();
    const Value line = Value::table({{"lineup_id", 1}, {"lineup", toSaved(roster.lineup)}});
    player.send(S2C_HELPER_LINEUP, Value::table({{"cur_lineup", 1}, {"lineups", Value::list({line})}}));
}

bool isStarSoul(const ItemRow& row) {
    return row.type == g_ITEM_TYPE_UNLOCK_HELPER && ItemTipsTypeConf::getDataByItemId(row.id);
}

bool isStillAwaited(const Role& role, int index) {
    const FirstGeneral* first = findEntry(kFirstGenerals, index, &FirstGeneral::index);
    return first && role.level < tasks::planOf(first->task)->level;
}

// The next who doesn't serve.
const StarGeneralRow* nextRecruit(const Role& role) {
    for (const StarGeneralRow& row : StarGeneralConf::data()) {
        if (role.state<Roster>().endtime(row.id) == 0 && !isStillAwaited(role, row.id)) return &row;
    }
    return nullptr;
}

// Several gifts hold the same soul. Whoever serves for good already sends another in his place.
bool useStarSoul(Player& player, const ItemUse& use) {
    if (use.count > 1) return player.notice("一次只能使用一个"), false;
    const int index = ItemTipsTypeConf::getDataByItemId(use.row.id)->targetId;
    const bool serves = player.role.state<Roster>().endtime(index) == kForGood;
    const StarGeneralRow* other = serves ? nextRecruit(player.role) : nullptr;
    if (other)
        player.notice(valueToString(StarGeneralConf::getInfoByIndex(index)->name, "早已为你助战，荐来了", other->name));
    return grantGeneral(player, other ? other->id : index);
}

// One who starts above level 1 has missed the tasks that bring generals.
void equipNewcomer(Role& role) {
    if (role.level == 1) return;
    auto& roster = role.state<Roster>();
    for (const auto& [index, task, standIn] : kFirstGenerals)
        roster.endtimes[isStillAwaited(role, index) ? standIn : index] = kForGood;
    roster.fillLineUp();
}

}  // namespace

// A part of the table's figures comes on top of what any fighter of his level has: roles are weaker here.
Attributes General::attributes() const {
    Attributes bonuses;
    for (int i = 0; i < row->kAttributes; ++i) {
        const int index = row->attrArr[3 * i + 1];
        bonuses.add(index, row->attribute(index, level) / kShareOfTable);
    }
    return attributesAt(level, 0, bonuses);
}

SkillLevels General::skills() const {
    SkillLevels levels;
    for (int skill : row->skills) levels[skill] = std::min(1 + level / 5, TblSkillEntryConfig::kTopLevel);
    return levels;
}

std::vector<General> generalsOf(const Role& role) {
    std::vector<General> generals;
    for (const StarGeneralRow& row : StarGeneralConf::data()) {
        if (role.state<Roster>().endtime(row.id) != 0) generals.push_back(generalOf(role, row));
    }
    return generals;
}

bool isGeneralOf(const Role& role, int64_t oid) {
    return std::ranges::any_of(StarGeneralConf::data(),
                               [&](const StarGeneralRow& row) { return generalOf(role, row).oid == oid; });
}

std::vector<General> fightingGeneralsOf(const Role& role) {
    const auto& roster = role.state<Roster>();
    std::vector<General> generals;
    for (int index : roster.lineup) {
        const StarGeneralRow* row = StarGeneralConf::getInfoByIndex(index);
        if (row && roster.endtime(index) != 0) generals.push_back(generalOf(role, *row));
    }
    return generals;
}

bool grantGeneral(Player& player, int index, int days) {
    auto& roster = player.role.state<Roster>();
    const StarGeneralRow* row = StarGeneralConf::getInfoByIndex(index);
    if (!row || roster.endtime(index) == kForGood) {
        player.notice(row ? "这位星将已经永久为你助战" : "没有这位星将");
        return false;
    }
    roster.endtimes[index] = days > 0 ? std::max(roster.endtime(index), wallSeconds()) + days * kDay : kForGood;
    player.send(S2C_HELPER_INFO, recordOf(player.role, *row));
    roster.fillLineUp();
    const bool isFielded = std::ranges::count(roster.lineup, index) > 0;
    player.notice(valueToString("星将", row->name, "前来助战", isFielded ? "，随你出战" : "，可在竞技场派上场"));
    return true;
}

bool isServedByAllGenerals(const Role& role) { return !nextRecruit(role); }

void hireGeneral(Player& player) {
    const StarGeneralRow* row = nextRecruit(player.role);
    const char* limits = player.role.state<Roster>().isFull() ? "（你已有四位星将，新来的只在竞技场和阵营战上场）" : "";
    askToSpend(player, row->unlockNeed7, valueToString("请", row->name, "助战七天", limits), [row](Player& employer) {
        if (pay(employer, Goods::coin(g_COINS_COIN, row->unlockNeed7))) grantGeneral(employer, row->id, kHiredDays);
    });
}

void registerGenerals(Server& server) {
    onItemUse(server, isStarSoul, useStarSoul);
    server.publish(sendAll);
    server.roleCreated.connect(equipNewcomer);
}

}  // namespace vuro::server
