/*
 * Works out whom a peerless skill may hit and puts markers on them. showTargetsOf turns a skill
 * into a rule number, and NodoubleGetTarget takes the rule's group of places, drops those without
 * a valid target and hands the rest to ShowLoopTarget. If the rule hits all who remain, their
 * markers stay fixed; otherwise a window of markers goes round among the candidates until
 * ClearAllTarget ends it. Places are numbered 1 to 15 on each side.
 */
#include "features/battle/peerless/PeerlessTargets.h"

#include <algorithm>

#include "base/Log.h"
#include "config/combat/SkillsConf.h"
#include "features/battle/fighter/TFighter.h"
#include "features/battle/peerless/PeerlessChoice.h"

namespace vuro {

namespace {

using Nodouble::getActorByPos;
using Nodouble::overlay;
using Places = std::vector<int>;

enum class Group { FrontRow, BackRow, FacingLine, Enemies, Friends, OtherFriends };
// kAll is larger than any list of places, so the window always covers all of them and the markers
// are fixed. kSingle picks one certain target in a row, whereas a hit of 1 lets one marker go
// round.
constexpr int kAll = 99, kSingle = 0;  // in place of the number of those who are hit

// Who can be hit, and how many of them at once.
struct Rule {
    int id;
    Group group;
    int hit;
};

using enum Group;
constexpr Rule kRules[] = {{8, FrontRow, kSingle}, {10, FrontRow, kAll},  {12, BackRow, kSingle}, {13, BackRow, 1},
                           {17, FacingLine, kAll}, {19, Enemies, 1},      {20, Enemies, 2},       {21, Enemies, 3},
                           {22, Enemies, kAll},    {36, OtherFriends, 3}, {37, Friends, kAll},    {38, OtherFriends, 1},
                           {45, Enemies, 4},       {46, Enemies, 5},      {47, Enemies, 6},       {48, FrontRow, 2},
                           {49, FacingLine, kAll}};

// Any other peerless skill hits one enemy.
constexpr std::pair<int, int> kRuleOfSkill[] = {{10602, 37}, {11702, 37}, {11902, 21}, {12202, 22}};
constexpr int kOneEnemy = 19;

constexpr int kDefiniteMarker = 1, kCandidateMarker = 2, kLines = 7;
constexpr double kRotationSeconds = 0.5;

// The order of the two lists is also the order in which a moving marker visits the places.
const Places kEnemyOrder = {5, 1, 3, 10, 4, 2, 6, 12, 15, 13, 9, 7, 8, 11, 14};
const Places kOwnOrder = {14, 11, 8, 7, 9, 13, 15, 10, 6, 2, 4, 12, 3, 1, 5};
// From the front row to the back row. Each has at least three places, which singleTarget relies
// on.
const Places kEnemyRows[] = {{14, 11, 8, 7, 9, 13, 15}, {10, 4, 2, 6, 12}, {3, 1, 5}};
// The own side's line n faces the enemy's line n, which has these places from the other end.
const Places kOwnLines[kLines] = {{14}, {11, 10}, {8, 4, 3}, {7, 2, 1}, {9, 6, 5}, {13, 12}, {15}};

// Friends may be raised; a fallen enemy is past hurting.
Places ChangeTarget(Places places, int side, int except = 0) {
    // Works on its own copy and keeps the order of the places. No place has the number 0, so the
    // default excludes nobody.
    std::erase_if(places, [&](int place) {
        const TFighter* fighter = getActorByPos(side, place);
        return place == except || !fighter || (side == OTHER_SIDE && fighter->life.deadcheck);
    });
    return places;
}

bool holdsEnemy(const Places& places) { return !ChangeTarget(places, OTHER_SIDE).empty(); }

// Returns the whole row, empty places included, as singleTarget needs the fixed positions in it.
// Empty if no row holds a living enemy.
Places firstRow(bool fromTheFront) {
    for (int row = 0; row < 3; ++row) {
        if (const Places& places = kEnemyRows[fromTheFront ? row : 2 - row]; holdsEnemy(places)) return places;
    }
    return {};
}

// The nearest line that holds an enemy.
Places GetTargetByLine(int place) {
    const auto own =
        std::ranges::find_if(kOwnLines, [&](const Places& line) { return std::ranges::count(line, place); }) -
        kOwnLines;
    for (int distance = 0; own < kLines && distance < kLines; ++distance) {
        for (const auto line : {own - distance, own + distance}) {
            if (line >= 0 && line < kLines && holdsEnemy(kOwnLines[kLines - 1 - line]))
                return kOwnLines[kLines - 1 - line];
        }
    }
    return {};
}

Places placesOf(Group group, int actor) {
    switch (group) {
        case FrontRow: return firstRow(true);
        case BackRow: return firstRow(false);
        case FacingLine: return GetTargetByLine(actor);
        case Enemies: return kEnemyOrder;
        default: return kOwnOrder;
    }
}

// The first who stands on the row's first three places, taken backwards.
Places singleTarget(const Places& row) {
    // For the front row 14, 11, 8 and so on, the places are tried in the order 8, 11, 14. Just an
    // empty row has to be kept from the indexing.
    const Places taken = row.empty() ? row : ChangeTarget({row[2], row[1], row[0]}, OTHER_SIDE);
    return taken.empty() ? taken : Places{taken.front()};
}

// Marks `window` places from `start` on and takes the marker from the others. An empty list counts
// as fixed, so it neither divides by zero nor starts a timer.
void ShowLoopTarget(const Places& places, int side, int window, int start = 0) {
    const int count = int(places.size());
    const bool fixed = window >= count;
    for (int at = 0; at < count; ++at) {
        TFighter* fighter = getActorByPos(side, places[at]);
        // The distance from start wraps round: with 4 places, a window of 2 and start 3, places[3]
        // and places[0] have the distances 0 and 1 and are marked.
        const bool marked = (at - start + count) % count < window;
        // Fighters are looked up again at each turn, since one may have gone in the meantime.
        if (fighter)
            fighter->marks.setTarget(marked ? std::optional(fixed ? kDefiniteMarker : kCandidateMarker) : std::nullopt);
    }
    // The next turn is booked on bg, the node whose actions ClearAllTarget stops. Without an open
    // overlay the markers stay where they are.
    if (!fixed && overlay().bg)
        overlay().bg->after(kRotationSeconds, [=] { ShowLoopTarget(places, side, window, (start + 1) % count); });
}

// An empty text brings back Image_16, which otherwise gives way to the description.
void showText(std::string_view text) {
    if (!overlay().layer) return;
    overlay().layer->find("Image_16")->setVisible(text.empty());
    overlay().layer->find<Widget>("txtTarget")->setText(text);
}

}  // namespace

void NodoubleGetTarget(int number, int place, std::string_view text) {
    const Rule* rule = std::ranges::find(kRules, number, &Rule::id);
    // An unknown rule returns before anything is cleared, so the former markers and text remain.
    if (rule == std::end(kRules)) return cclogex("no NodoubleTarget", number);
    // Has to come before showText, because it empties the text too, and before the new markers,
    // because it takes away all of them.
    Nodouble::ClearAllTarget();
    showText(text);
    const Places group = placesOf(rule->group, place);
    if (rule->hit == kSingle) return ShowLoopTarget(singleTarget(group), OTHER_SIDE, 1);
    const int side = rule->group == Friends || rule->group == OtherFriends ? MY_SIDE : OTHER_SIDE;
    // OtherFriends leaves out the acting fighter's own place.
    Places places = ChangeTarget(group, side, rule->group == OtherFriends ? place : 0);
    const auto called = std::ranges::find_if(
        places, [&](int one) { return side == OTHER_SIDE && getActorByPos(side, one)->marks.showsJiHuo(); });
    // A skill that hits one enemy goes for the one who carries the JiHuo mark. The list then has a
    // single place, so the marker is fixed instead of going round.
    if (rule->hit == 1 && called != places.end()) places = {*called};
    ShowLoopTarget(places, side, rule->hit);
}

void Nodouble::showTargetsOf(const TFighter& fighter) {
    const SkillRow* skill = SkillsConf::find(fighter.wushuang);
    if (!skill) return ClearAllTarget();
    // Skill 11902 leads to rule 21, three enemies, and a skill that isn't listed to rule 19, one
    // enemy.
    const auto* known = std::ranges::find(kRuleOfSkill, skill->id, &std::pair<int, int>::first);
    NodoubleGetTarget(known == std::end(kRuleOfSkill) ? kOneEnemy : known->second, fighter.loc, skill->wsdesc);
}

// The markers belong to the fighter chosen last, so only that one's targets are worked out again.
void Nodouble::renewTargets() {
    if (!overlay().layer || overlay().Selects.empty()) return;
    if (const TFighter* last = getActorById(overlay().Selects.back())) showTargetsOf(*last);
}

void Nodouble::ClearAllTarget() {
    for (TFighter* fighter : TFighter::all()) fighter->marks.setTarget();
    showText("");
    // Stops every action on bg, not just those of the markers.
    if (overlay().bg) overlay().bg->stopAllActions();
}

}  // namespace vuro
