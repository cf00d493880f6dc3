#include "features/battle/commands/TeamOrders.h"

#include <sstream>

#include "base/Text.h"
#include "config/combat/fight/FightCtrlConf.h"
#include "core/func/UserSettings.h"
#include "core/state/MyInfo.h"
#include "features/battle/commands/FightCommand.h"
#include "features/battle/fight/CombatState.h"
#include "network/NetSend.h"
#include "ui/notice/Tell.h"
#include "world/team/Team.h"
#include "world/walk/OwnWalk.h"

namespace vuro::TeamOrders {

namespace {

constexpr char kSeparator = '\n';

std::string settingKey(int type) {
    return valueToString("fightorders", type, "_", MyInfo.charid, "_", MyInfo.serverid);
}

std::string plain(std::string text) {
    std::erase_if(text, [](unsigned char byte) { return byte < ' ' || byte == 0x7F || byte == '"' || byte == '\\'; });
    return text;
}

bool onlyLeaderOrders() { return Team::getInstance().GetFightCtrlFlag() == 1; }

}  // namespace

std::vector<Entry> entriesFor(int type) {
    std::vector<Entry> entries;
    for (const FightCtrlRow& row : FightCtrlConf::getInfoByType(type)) entries.push_back({std::string(row.desc)});
    for (const std::string& text : mData(type)) entries.push_back({text, Entry::Own});
    entries.insert(entries.end(), {{"清除指令", Entry::Clear}, {"清除全部", Entry::ClearAll}, {"", Entry::Edit}});
    return entries;
}

bool give(const Entry& entry, int fighter) {
    if (ObjectMng::meIsMember() && onlyLeaderOrders()) {
        tell("只有队长才能指挥");
        return false;
    }
    constexpr int64_t kNone = FightCommand::kNone;
    FightCommand order{combat().MeIndex, FCMD_CLEAR_COMMAND, entry.op == Entry::ClearAll ? kNone : fighter, kNone,
                       kNone};
    if (entry.op == Entry::Preset || entry.op == Entry::Own) {
        order.cmd_code = FCMD_FIGHT_COMMAND;
        order.command = plain(entry.name);
    }
    order.send();
    return true;
}

void switchPermission() {
    if (ObjectMng::meIsMember()) return tell("只有队长才能操作");
    NetSendScript("c2s_team_command", Value::table({{"op", onlyLeaderOrders() ? 0 : 1}}));
}

std::vector<std::string> mData(int type) {
    std::vector<std::string> texts;
    std::istringstream stored(getUserString(settingKey(type)));
    for (std::string text; std::getline(stored, text, kSeparator);) texts.push_back(text);
    return texts;
}

void SetData(const Value& textsByType) {
    for (const int type : {0, 1}) {
        std::vector<std::string> texts;
        for (const Value& text : textsByType[std::to_string(type)].items()) texts.push_back(text.toText());
        setOwn(type, texts);
    }
}

void setOwn(int type, const std::vector<std::string>& texts) {
    std::string stored;
    for (const std::string& text : texts) {
        if (const std::string kept = plain(text); !kept.empty()) stored += kept + kSeparator;
    }
    setUserString(settingKey(type), stored);
    changed();
}

}  // namespace vuro::TeamOrders
