/*
 * Fills a map with named figures that wander around a cell. placeCrowd starts a chain of timer
 * calls, in which arriveFrom places a few figures and then schedules the rest. placeWalker gives
 * each its look, its name and an endless action that sends it to a new random cell whenever it
 * stands still.
 */
#include "features/offline/Crowd.h"

#include "base/Random.h"
#include "config/names/NameConf.h"
#include "config/world/BodyIds.h"
#include "core/KMTimer.h"
#include "engine/world/SceneManager.h"
#include "features/offline/localtest.h"
#include "world/looks/ObjectDecorations.h"
#include "world/map/MapManager.h"

namespace vuro::localtest {

namespace {

constexpr char kArrivalTimer[] = "localtest_Crowd";
constexpr int kArrivalsPerFrame = 4;
constexpr Cell kReach{38, 20};
constexpr double kLongestRest = 0.1;

Cell freeCellNear(Cell around) {
    const BlockGrid& blocks = SceneManager::map().blocks;
    const auto scatter = [](int middle, int reach, int side) {
        // Clips the range to the grid without letting it turn round: middle 10, reach 38 and side
        // 100 give 0 to 48; middle 200 gives 162 to 162.
        const int least = std::max(middle - reach, 0);
        return Random::between(least, std::max(least, std::min(middle + reach, side - 1)));
    };
    const Cell wanted{scatter(around.x, kReach.x, blocks.width()), scatter(around.y, kReach.y, blocks.height())};
    return blocks.nearestFree(wanted, around).value_or(around);
}

// The stride makes given names advance faster than family names, so neighbours differ in both.
// Number 3 takes family 3 and given name 21, each modulo its list's size.
std::string nameOf(int number, int role) {
    constexpr size_t kStride = 7;
    const auto families = FirstNameConf::getData();
    const auto given = role % 2 == 1 ? BoyNameConf::getData() : GirlNameConf::getData();
    const auto place = static_cast<size_t>(number);
    return families[place % families.size()] + given[place * kStride % given.size()];
}

// A count of 10 arrives as 4, 4 and 2; the next call finds nothing left and kills the timer.
void arriveFrom(int first, int count, Cell around) {
    if (first >= count) return KMTimer::killTimer(kArrivalTimer);
    KMTimer::delayCall(kArrivalTimer, KMTimer::kEveryFrame, [=, map = MapManager::loadMapValue] {
        // A changed load value means that the map has been switched, so the cell no longer
        // applies.
        if (map != MapManager::loadMapValue) return;
        const int end = std::min(first + kArrivalsPerFrame, count);
        for (int number = first; number < end; ++number) placeWalker(number, around);
        arriveFrom(end, count, around);
    });
}

}  // namespace

BaseObject* placeWalker(int number, Cell around) {
    const int role = 1 + number % g_ROLE_JOB_MAX;
    BaseObject* const walker = placePlayer(BodyInfo::ofRole(role), freeCellNear(around));
    if (!walker) return nullptr;
    walker->m_ucPathBlock = BlockGrid::kAnyBlock;
    walker->DelNotifyObjMsg(EMessageObjectTouchObject);  // so that the ground can be tapped among them
    walker->decorations().setObjName(nameOf(number, role), ObjectDecorations::kPlayerNameColor);
    const auto stroll = [walker, around] {
        if (walker->IsInMove()) return;
        // Goals lie around the first cell, not the present one, so the figure doesn't drift away.
        const Cell goal = freeCellNear(around);
        walker->GotoPos(goal.x, goal.y);
    };
    walker->runAction(act::forever(act::sequence({act::call(stroll), act::delay(kLongestRest)})));
    return walker;
}

void placeCrowd(int count, Cell around) { arriveFrom(0, count, around); }

}  // namespace vuro::localtest
