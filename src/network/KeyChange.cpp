#include "network/KeyChange.h"

#include <algorithm>
#include <map>
#include <string>
#include <vector>

namespace vuro {

namespace {

struct KeyRule;
using KeyMap = std::vector<KeyRule>;

enum class Holds { Record, List };

struct KeyRule {
    std::string key;
    std::string_view keyName;
    KeyMap nested;
    Holds holds = Holds::Record;
};

// The names of the keys "1", "2" …, and then the rules that don't follow that order.
KeyMap numbered(std::initializer_list<std::string_view> names, KeyMap others = {}) {
    for (int key = 1; const std::string_view name : names) others.push_back({std::to_string(key++), name});
    return others;
}

std::map<std::string_view, KeyMap> makeKeyMaps() {
    const KeyMap member =
        numbered({"id", "name", "level", "job", "contri", "ttcontri", "post", "online", "time", "hd", "pm"});
    const KeyMap applicant = numbered({"id", "name", "level", "job"}, {{"9", "time"}, {"10", "hd"}, {"11", "pm"}});
    return {
        {"s2cTaskInfo",
         numbered({"taskID", "taskType", "status", "cur", "total", "cnt", "t_cnt", "over20", "autoClk", "rwd"})},
        {"S2C_DELOBJECT", numbered({"oid"})},
        {"S2C_EXP_LEVEL",
         numbered({"oid", "level", "exp", "potential"}, {{"41", "usePointPlanId"}, {"42", "buyPointPlanCnt"}})},
        {"S2C_NEW_ITEM_INFO", numbered({"oid", "id", "count"})},
        {"S2C_IN_FIGHT", numbered({"fightStat", "oid"})},
        {"S2C_ITEM_REMOVE", numbered({"oid", "pos", "grid", "petoid"})},
        {"S2C_PKRANKING_TIMES", numbered({"prtimes", "prtimesLastUpdate"})},
        {"S2C_KNAPSACK_SIZE", numbered({"wield", "pocket", "store", "temp", "task"})},
        {"s2cTalkTask", numbered({"task_id", "id"})},
        {"s2c_equitationInfo", numbered({"level", "exp"})},
        {"s2c_getFactionContri", numbered({"contri"})},
        {"s2c_lilian_info", numbered({"chapter", "stage"})},
        {"s2c_friend_key", numbered({"name", "job", "charid", "level", "faction", "body", "hd", "time", "online",
                                     "flag", "pm", "fd", "ft", "fg"})},
        {"S2C_NEWMAP", numbered({"oid", "x", "y", "id", "index", "type", "name"},
                                {{"10", "member", numbered({"oid", "x", "y"}), Holds::List}})},
        {"S2C_LOGON_ERROR", numbered({"errorId", "errorInfo"})},
        {"s2cDailySignInfo",
         numbered({"signDays", "signed"}, {{"3", "target", numbered({"need", "itemInfo", "state"}), Holds::List}})},
        {"s2c_eventOnTime", numbered({"eventid", "key", "status"})},
        {"s2c_faction_info", numbered({"id", "name", "c_name", "level", "time", "notice", "count", "max_cnt", "exp",
                                       "max_exp", "liveness", "max_liveness", "rq", "max_rq", "imp"})},
        {"s2c_faction_member_list", numbered({}, {{"1", "list", member, Holds::List}})},
        {"s2c_faction_member", numbered({"cmd"}, {{"2", "info", member}})},
        {"s2c_faction_applier_list", numbered({"cmd"}, {{"list", "list", applicant, Holds::List}})},
        {"s2c_faction_applier", numbered({}, {{"info", "info", applicant}})},
        {"S2C_ITEM_INFO_ALL", numbered({"oid", "id", "count", "type", "pos", "grid", "quality", "bind", "tr", "ft"})},
        {"s2c_team_list",
         numbered({"id", "type", "subType", "cnt", "char_id", "name", "job", "level", "apply", "msg"})},
    };
}

Value NetKeyChangeTableMap(const Value& source, const KeyMap& map);

Value renamedRecord(const Value& value, const KeyMap& map) {
    return value.isTable() && !map.empty() ? NetKeyChangeTableMap(value, map) : value;
}

Value renamedList(const Value& list, const KeyMap& map) {
    if (list.empty()) return list;
    Value result = Value::table();
    for (const auto& [key, element] : list.entries()) result.set(key, renamedRecord(element, map));
    return result;
}

Value NetKeyChangeTableMap(const Value& source, const KeyMap& map) {
    Value target = Value::table();
    for (const auto& [key, value] : source.entries()) {
        const auto rule = std::ranges::find(map, key.toText(), &KeyRule::key);
        if (rule == map.end()) {
            target.set(key, value);
        } else {
            target.set(rule->keyName, rule->holds == Holds::List ? renamedList(value, rule->nested)
                                                                 : renamedRecord(value, rule->nested));
        }
    }
    return target;
}

}  // namespace

Value NetKeyChange(std::string_view name, const Value& message) {
    static const auto maps = makeKeyMaps();
    const auto found = maps.find(name);
    return found == maps.end() ? message : NetKeyChangeTableMap(message, found->second);
}

Value NetKeyChange(MessageCode code, const Value& message) { return NetKeyChange(getProtocolName(code), message); }

Value NetMapKeyChange(const Value& map, const Value& data) {
    if (!map.isTable() || data.empty()) return data;
    Value result = Value::table();
    for (const auto& [key, value] : data.entries()) {
        const Value& entry = map.get(key);
        if (entry.isText()) {
            result.set(entry, value);
        } else if (entry.isTable()) {
            result.set(entry.has("_name_") ? entry["_name_"] : key, NetMapKeyChange(entry, value));
        } else {
            result.set(key, NetMapKeyChange(map["_*_"], value));
        }
    }
    return result;
}

}  // namespace vuro
