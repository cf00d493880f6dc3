#include "features/rewards/events/WordEvents.h"

#include <algorithm>
#include <map>

#include "base/Find.h"
#include "model/items/BackpackData.h"
#include "model/rewards/RewardHub.h"

namespace vuro {

namespace {

using RewardType::jzhdIndex;

std::map<int64_t, WordEvent> jzhdAllData;

}  // namespace

bool WordExchange::hasWords(size_t first) const {
    return std::ranges::all_of(std::span(words).first(std::min(first, words.size())),
                               [](int word) { return BackpackData::getCountByItemId(word) > 0; });
}

WordEvent WordEvent::from(const Value& record) {
    WordEvent event{.id = record["2"].toInt64(),
                    .open = record["1"].toInt() == 1,
                    .name = record["3"].toText(),
                    .statement = record["8"].toText(),
                    .helpHeader = record["9"].toText(),
                    .t1 = record["4"].maybeInt64(),
                    .t2 = record["5"].maybeInt64(),
                    .sources = record["6"],
                    .knowsCounts = record.has("11")};
    for (const auto& [key, fields] : record["7"].entries()) {
        WordExchange row{.index = fields["20"].toInt(), .prize = fields["21"].toInt(), .allowed = fields["23"].toInt()};
        row.done = record["11"][row.index].toInt();
        for (const Value& word : fields["24"].items()) row.words.push_back(word.toInt());
        if (!row.words.empty()) event.rows.push_back(std::move(row));
    }
    std::ranges::stable_sort(event.rows, {}, &WordExchange::index);
    return event;
}

bool WordEvent::checkJzhdRedCircle() const {
    return knowsCounts && std::ranges::any_of(rows, [](const auto& row) { return row.left() > 0 && row.hasWords(); });
}

const WordEvent* WordEvents::find(int64_t id) { return findValue(jzhdAllData, id); }

void WordEvents::store(const WordEvent& event) {
    if (event.id == 0) return;
    jzhdAllData[event.id] = event;
    const HubKey key{jzhdIndex, event.id};
    event.open ? RewardHub::keepEntry(key, event.checkJzhdRedCircle(), event.name) : RewardHub::dropEntry(key);
}

void WordEvents::updateJzhdRedCircle() {
    for (const auto& [id, event] : jzhdAllData)
        RewardHub::updateAwardTypeRed(jzhdIndex, event.checkJzhdRedCircle(), id);
}

void WordEvents::reset() { jzhdAllData.clear(); }

}  // namespace vuro
