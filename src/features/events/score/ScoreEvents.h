#pragma once

#include <map>
#include <string>

#include "model/rewards/RewardHub.h"
#include "model/rewards/RewardItem.h"

namespace vuro {

// The five kinds of event that pay by tiers differ in these.
struct ScoreEventKind {
    enum Rule {
        Points,    // a tier is the points that it asks for, and is claimed once
        Exchange,  // a tier is its price in points, and has a limit
        Goals,     // a tier has a text, a target and a progress of its own
    };

    int type = 0;  // of the hub
    Rule rule = Points;
    const char *layout, *listPanel, *unitPanel;
    const char* claimRequest;
    const char* helpWindow;
};

struct ScoreTier {
    int64_t index = 0;  // names it in a claim
    RewardItems itemList;
    std::string descTxt;
    int64_t target = 0, reached = 0;
    bool claimed = false;
    std::optional<int64_t> exchangesLeft;

    ClaimState state() const;
};

struct ScoreEvent {
    Value id;  // as it came
    std::string description;
    std::map<int64_t, ScoreTier> tiers;
    Value activities, completions;  // for the help list
    std::string helpText;
    bool mayLight = false;  // the record has all that the red dot asks for

    std::vector<ScoreTier> getListData() const;  // the claimed ones last
    bool checkRedCircle() const;
};

// The events of one kind, each with its entry of the hub.
class ScoreEvents {
public:
    explicit ScoreEvents(const ScoreEventKind& kind) : kind(kind) {}

    void setRecord(const Value& record);
    void setScore(const Value& message);
    void reset() { allData.clear(); }

    std::optional<ScoreEvent> find(int64_t eventId) const;
    void claim(int64_t eventId, int64_t tier) const;

    const ScoreEventKind kind;
    Signal<int64_t> changed;

private:
    const char* idKey() const { return kind.rule == ScoreEventKind::Exchange ? "2" : "15"; }

    std::map<int64_t, Value> allData;  // score messages replace single keys of these records
};

ScoreEvents& scoreEvents(int type);

}  // namespace vuro
