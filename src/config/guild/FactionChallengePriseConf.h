#pragma once

#include <iterator>
#include <string_view>

#include "config/Table.h"
#include "config/guild/FactionChallengeConf.h"
#include "config/world/RowText.h"

// The prizes of the guild challenge: six a stage, for every ten members who have cleared it.
namespace vuro::FactionChallengePriseConf {

struct Row {
    int id = 0;
    int levelid = 0, taskid = 0;  // the stage, and the prize's number there
    int members = 0;              // who must have cleared it
    std::string_view name;
    RowText desc;
    std::string_view iconId = "icon_tiaozhan";
};

inline constexpr int kPerStage = 6;

inline constexpr auto kRows = Table::make<kPerStage * std::size(FactionChallengeConf::data)>([](int i) {
    const auto& stage = FactionChallengeConf::data[i / kPerStage];
    const int number = 1 + i % kPerStage, members = 10 * number;
    return Row{i + 1, stage.id, number, members, stage.name, {"通过", stage.name, "至少", members, "人"}};
});

constexpr const Row* getDataById(int id) { return Table::numbered(kRows, id); }

constexpr const Row* getDataByKey(int stage, int number) {
    return Table::numbered(Table::findAll(kRows, stage, &Row::levelid), number);
}

}  // namespace vuro::FactionChallengePriseConf
