#pragma once

#include "features/guild/frame/Rows.h"
#include "ui/page/BasePage.h"

namespace vuro {

struct FactionFightPlayerRow {
    int64_t charid = 0;
    std::string name;
    std::optional<int> job;
    int head = 1;
    bool leadsTeam = false, expanded = false;
    std::vector<FactionFightPlayerRow> members;

    static FactionFightPlayerRow from(const Value& row);  // without the members
};

// Who takes part in the guild war: teams, whose members fold out, and single players.
class FactionFightTeam final : public Page<FactionFightTeam> {
public:
    FactionFightTeam();

    void SetData(const Value& rows);
    void showSample() override;

private:
    void AfterCreate() override;
    void drawRow(Button& row, const FactionFightPlayerRow& player);
    void toggleTeam(int64_t leaderId);
    void listTeams();

    std::vector<FactionFightPlayerRow> teams_, teamLines_, players_;
    Rows teamRows_, playerRows_;
};

// What can be done with one of them.
class FactionFightTeamTips final : public Page<FactionFightTeamTips> {
public:
    FactionFightTeamTips();

    void SetData(const FactionFightPlayerRow& player);
    void showSample() override;

private:
    void AfterCreate() override { AddMask(true, 1); }
    void ask(const char* request, const Value& data, std::string_view refusalOfSelf);

    int64_t charid_ = 0;
};

}  // namespace vuro
