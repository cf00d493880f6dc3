#include "features/events/score/ScoreEvents.h"

#include <algorithm>

#include "network/NetSend.h"

namespace vuro {

namespace {

using namespace RewardType;
using enum ScoreEventKind::Rule;

constexpr ScoreEventKind kKinds[] = {
    {hydhdIndex, Points, "HydhdReward", "hydhdListPanel", "hydhdUnitPanel", "CSA_C2S_MSG_1", "HydhdHelpUI"},
    {dhhdIndex, Exchange, "DhhdReward", "dhhdListPanel", "dhhdUnitPanel", "CCA_C2S_MSG_1", "DhhdHelpUI"},
    {hghydIndex, Points, "HghydReward", "listPanel", "unitPanel", "hgsa_get_rwd", "HghydHelpUI"},
    {zhhydIndex, Points, "ZhhydReward", "listPanel", "unitPanel", "zhsa_get_rwd", "ZhhydHelpUI"},
    {zrwlIndex, Goals, "ZrwlReward", "listPanel", "unitPanel", "zrwl_get_rwd", "HellRuleUI"},
};

ScoreTier readTier(ScoreEventKind::Rule rule, const Value& record, const Value& key, const Value& value) {
    ScoreTier tier{.index = key.toInt64(), .itemList = readRewardItems(rule == Goals ? value["3"] : value)};
    tier.target = rule == Goals ? value["2"].toInt64() : tier.index;
    tier.reached = (rule == Goals ? record["12"].get(key) : record["12"]).toInt64();
    if (rule == Goals) tier.descTxt = value["1"].toText();
    if (rule == Exchange) {
        tier.exchangesLeft = int64_t{record["7"].get(key).toInt()} - record["11"].get(key).toInt();
    } else {
        tier.claimed = record["11"].get(key).toInt() == 1;
    }
    return tier;
}

ScoreEvent readEvent(ScoreEventKind::Rule rule, const Value& record) {
    ScoreEvent event{.description = record["8"].toText()};
    for (const auto& [key, value] : record["14"].entries()) {
        if (!value.isNothing()) event.tiers[key.toInt64()] = readTier(rule, record, key, value);
    }
    if (rule == Goals) {
        event.helpText = record["13"].toText();
    } else {
        event.activities = record["6"];
        event.completions = record["13"];
    }
    const bool hasScore = rule == Goals ? record["12"].isTable() : record["12"].toInt64() != 0;
    event.mayLight = hasScore && (rule == Exchange || record.has("11"));
    return event;
}

}  // namespace

ClaimState ScoreTier::state() const {
    if (claimed) return ClaimState::Claimed;
    return reached >= target && exchangesLeft.value_or(1) > 0 ? ClaimState::Claimable : ClaimState::NotReached;
}

std::vector<ScoreTier> ScoreEvent::getListData() const {
    std::vector<ScoreTier> rows;
    for (const auto& [index, tier] : tiers) rows.push_back(tier);
    std::ranges::stable_sort(rows, {}, &ScoreTier::claimed);
    return rows;
}

bool ScoreEvent::checkRedCircle() const {
    return mayLight && std::ranges::count(getListData(), ClaimState::Claimable, &ScoreTier::state) > 0;
}

// A page whose entry has gone stays on the screen, so the hub isn't asked to redraw.
void ScoreEvents::setRecord(const Value& record) {
    const int64_t id = record[idKey()].toInt64();
    if (id == 0) return;
    allData[id] = record;
    if (record["1"] == 1) {
        const bool red = find(id)->checkRedCircle();
        RewardHub::addAwardType(kind.type, red, id, record[kind.rule == Exchange ? "3" : "16"].toText());
        RewardHub::updateAwardTypeRed(kind.type, red, id);
    } else {
        RewardHub::delAwardType(kind.type, id);
    }
    changed(id);
}

void ScoreEvents::setScore(const Value& message) {
    const auto stored = allData.find(message[idKey()].toInt64());
    if (stored == allData.end()) return;
    auto& [id, record] = *stored;
    for (const char* key : {"12", kind.rule == Goals ? "11" : "13"}) {
        if (message.has(key)) record.set(key, message[key]);
    }
    RewardHub::updateAwardTypeRed(kind.type, find(id)->checkRedCircle(), id);
    changed(id);
}

std::optional<ScoreEvent> ScoreEvents::find(int64_t eventId) const {
    const auto stored = allData.find(eventId);
    if (stored == allData.end()) return std::nullopt;
    ScoreEvent event = readEvent(kind.rule, stored->second);
    event.id = kind.type == hydhdIndex ? Value(eventId) : stored->second[idKey()];
    return event;
}

void ScoreEvents::claim(int64_t eventId, int64_t tier) const {
    const std::optional<ScoreEvent> event = find(eventId);
    if (!event || tier <= 0 || !event->tiers.contains(tier)) return;
    NetSendScript(kind.claimRequest, Value::table({{"p1", tier}, {"p2", event->id}}));
}

ScoreEvents& scoreEvents(int type) {
    static std::map<int, ScoreEvents> byType;
    return byType.try_emplace(type, *std::ranges::find(kKinds, type, &ScoreEventKind::type)).first->second;
}

}  // namespace vuro
