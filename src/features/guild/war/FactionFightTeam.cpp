/*
 * Shows the participants of the guild war in two lists, teams and single players, and a small page
 * of actions for a tapped one. SetData sorts the server's rows into `teams_` and `players_`.
 * listTeams then flattens the teams and the members of unfolded ones into `teamLines_`, which is
 * what the rows draw. Folding state lives in `teams_` alone, so each change there has to be
 * followed by listTeams.
 */
#include "features/guild/war/FactionFightTeam.h"

#include <algorithm>

#include "config/combat/JobConf.h"
#include "config/names/Vocabulary.h"
#include "engine/widget/ImageView.h"
#include "features/guild/frame/Samples.h"
#include "model/player/OwnPlayer.h"
#include "network/NetSend.h"
#include "ui/cells/RoleHead.h"
#include "ui/notice/Tell.h"
#include "ui/page/WidgetHelpers.h"

namespace vuro {

namespace {

constexpr int kGuildWarTeam = 5, kGuildWarSubtype = 3;

void drawPlayer(const Node& root, const FactionFightPlayerRow& player) {
    setFitted(root, "txtName", player.name);
    // Without a job the badge, the job's name and the head are hidden, and the function ends
    // before it would read the missing value.
    for (const char* part : {"imgJob", "txtJob", "imgIcon"}) root.find(part)->setVisible(player.job.has_value());
    if (!player.job) return;
    ImageView& badge = *root.find<ImageView>("imgJob");
    // A job class without a picture of its own falls back to the first one.
    if (!badge.load(valueToString("godui/pet/petType", jobClassOf(*player.job), ".png")))
        badge.load("godui/pet/petType1.png");
    SetWidgetText(&root, "txtJob", Func::getJobName(*player.job));
    RoleHead::create(root.find<ImageView>("imgIcon"), *player.job, player.head);
}

}  // namespace

// The job stays empty when the row has none, while the head is raised to at least 1. SetData fills
// in the team fields.
FactionFightPlayerRow FactionFightPlayerRow::from(const Value& row) {
    return {row["110"].toInt64(), row["104"].toText(), row["107"].maybeInt(), std::max(row["108"].toInt(), 1)};
}

FactionFightTeam::FactionFightTeam() : Page("FactionFightTeam") {
    button("btnSX", [] { NetSendScript("CFM_C2S_Team"); });
}

void FactionFightTeam::showSample() {
    const auto player = [](int i) {
        return Value::table({{"104", GuildSamples::nameAt(i)}, {"107", 1 + i % 6}, {"110", i + 1}});
    };
    Value rows = Value::list();
    for (int i = 0; i < 9; ++i)
        rows.append(i < 2 ? player(i).set("103", 1).set("109", Value::list({player(10), player(11)})) : player(i));
    if (!Show()) return;
    SetData(rows);
    // The sample ids are the index plus 1, so this unfolds the first team and shows its two
    // members.
    toggleTeam(1);
}

void FactionFightTeam::AfterCreate() {
    teams_ = teamLines_ = players_ = {};
    // The rows are bound to the vectors by address, so later code refills these same vectors and
    // then calls update.
    teamRows_.build(get("PanelList1"), &teamLines_, [this](Button& row, int i) { drawRow(row, teamLines_[i]); });
    playerRows_.build(get("PanelList2"), &players_, [this](Button& row, int i) { drawRow(row, players_[i]); });
}

void FactionFightTeam::SetData(const Value& rows) {
    // Replacing the rows also forgets which teams were unfolded; after new data all are folded.
    teams_ = players_ = {};
    for (const Value& row : rows.items()) {
        auto& player = (row["103"].toInt() > 0 ? teams_ : players_).emplace_back(FactionFightPlayerRow::from(row));
        // A value of 103 above 0 puts the row among the teams, but only exactly 1 together with a
        // member list makes it one that unfolds.
        player.leadsTeam = row["103"].toInt() == 1 && row.has("109");
        for (const Value& member : row["109"].items()) player.members.push_back(FactionFightPlayerRow::from(member));
    }
    setText("txtTeamCount", teams_.size());
    setText("txtPlayerCount", players_.size());
    listTeams();
    playerRows_.update();
}

void FactionFightTeam::listTeams() {
    teamLines_.clear();
    for (const FactionFightPlayerRow& team : teams_) {
        teamLines_.push_back(team);
        // Members are listed in reverse: a leader with members A and B gives the lines leader, B,
        // A.
        if (team.expanded) teamLines_.insert(teamLines_.end(), team.members.rbegin(), team.members.rend());
    }
    teamRows_.update();
}

void FactionFightTeam::toggleTeam(int64_t leaderId) {
    // The search goes through `teams_`, because the lines are copies that listTeams throws away.
    const auto team = std::ranges::find(teams_, leaderId, &FactionFightPlayerRow::charid);
    if (team == teams_.end()) return;
    team->expanded = !team->expanded;
    listTeams();
}

void FactionFightTeam::drawRow(Button& row, const FactionFightPlayerRow& player) {
    drawPlayer(row, player);
    for (const char* part : {"imgDui", "imgStatus", "PanelTeamClick"}) row.find(part)->setVisible(player.leadsTeam);
    row.find("imgStatus")->setRotation(player.expanded ? 180 : 0);
    // The id is captured by value: toggling rebuilds `teamLines_`, so a reference to the row's
    // player would not outlive the click.
    row.find<Widget>("PanelTeamClick")->onClick([this, id = player.charid] { toggleTeam(id); });
    row.onClick([player] {
        FactionFightTeamTips& tips = FactionFightTeamTips::getInstance();
        if (tips.Show()) tips.SetData(player);
    });
}

FactionFightTeamTips::FactionFightTeamTips() : Page("FactionFightTeamTips") {
    button("btnLT", [this] { ask("L_C2S_M_4_1", Value::table({{"cid", charid_}}), "不能跟自己聊天哦"); });
    button("btnZD", [this] {
        ask("c2s_invite_join_team",
            Value::table({{"char_id", charid_}, {"type", kGuildWarTeam}, {"subtype", kGuildWarSubtype}}),
            "不能跟自己组队哦");
    });
}

void FactionFightTeamTips::showSample() {
    if (Show()) SetData({.charid = 1, .name = GuildSamples::nameAt(0), .job = 3});
}

void FactionFightTeamTips::SetData(const FactionFightPlayerRow& player) {
    charid_ = player.charid;
    drawPlayer(*bg(), player);
}

void FactionFightTeamTips::ask(const char* request, const Value& data, std::string_view refusalOfSelf) {
    // A request to oneself is refused with the given text and leaves the page open; otherwise it
    // is sent and the page closes.
    if (charid_ == OwnPlayer::getInstance().charId()) return tell(refusalOfSelf);
    NetSendScript(request, data);
    Close();
}

}  // namespace vuro
