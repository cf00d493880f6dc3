#include "features/team/TeamBoard.h"

#include "network/KeyChange.h"

namespace vuro {

TeamBoard& TeamBoard::getInstance() {
    static TeamBoard instance;
    return instance;
}

void TeamBoard::setTeamList(const Value& rows) {
    static const KeyMap kKeys =
        numberedKeys({"id", "type", "subType", "cnt", "char_id", "name", "job", "level", "apply", "msg"});
    teams.clear();
    for (const auto& [key, row] : rows.entries()) {
        const Value team = NetKeyChange(kKeys, row);
        if (!team.has("id")) continue;
        teams.push_back({.id = team["id"].toInt64(),
                         .target = {team["type"].toInt(), team["subType"].toInt()},
                         .cnt = team["cnt"].toInt(),
                         .name = team["name"].toText(),
                         .job = team["job"].toInt(),
                         .level = team["level"].toInt(),
                         .apply = team["apply"].toInt() == 1,
                         .msg = team["msg"].toText()});
    }
    teamsAreKnown = true;
    changed();
}

void TeamBoard::UpdateApply(int64_t teamId) {
    for (ListedTeam& team : teams) team.apply |= team.id == teamId;
    changed();
}

void TeamBoard::setAutoMatch(bool on) {
    autoMatch = on;
    changed();
}

void TeamBoard::addApplier(const Value& record) {
    const TeamMember applier = TeamMember::read(record);
    if (applier.oid <= 0) return;
    std::erase_if(appliers, [&](const TeamMember& one) { return one.oid == applier.oid; });
    appliers.push_back(applier);
    changed();
}

void TeamBoard::deleteApplier(int64_t oid) {
    std::erase_if(appliers, [oid](const TeamMember& one) { return one.oid == oid; });
    changed();
}

void TeamBoard::clearAllApplier() {
    appliers.clear();
    changed();
}

void TeamBoard::Reset() {
    teams.clear();
    teamsAreKnown = false;
    appliers.clear();
    setAutoMatch(false);
}

TeamTarget ownTeamTarget() {
    const Value& info = Team::getInstance().teamInfo();
    return {info["type"].toInt(TeamConf::kNoTarget), info["sub_type"].toInt(TeamConf::kNoTarget)};
}

}  // namespace vuro
