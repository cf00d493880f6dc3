/*
 * Generates the prize rows from the stages, six for each, so that neither ids nor member counts
 * are written by hand.
 */
#include "config/guild/FactionChallengePriseConf.h"

#include <iterator>

#include "config/Table.h"
#include "config/guild/FactionChallengeConf.h"

namespace vuro::FactionChallengePriseConf {
namespace {

constexpr int kPerStage = 6;

constexpr auto kRows = Table::make<kPerStage * std::size(FactionChallengeConf::data)>([](int i) {
    const auto& stage = FactionChallengeConf::data[i / kPerStage];
    // For i = 7 the stage is the second, the number 2 and the members 20, in the row with id 8.
    const int number = 1 + i % kPerStage, members = 10 * number;
    return Row{i + 1, stage.id, number, members, stage.name, {"通过", stage.name, "至少", members, "人"}};
});

}  // namespace

const Row* getDataById(int id) { return Table::numbered(kRows, id); }

const Row* getDataByKey(int stage, int number) {
    // The number counts within the stage's own rows, not by id.
    return Table::numbered(Table::findAll(kRows, stage, &Row::levelid), number);
}

}  // namespace vuro::FactionChallengePriseConf
