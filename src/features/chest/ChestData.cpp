#include "features/chest/ChestData.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "base/Clock.h"
#include "base/Log.h"
#include "config/items/ItemsConf.h"
#include "config/shop/ChestConf.h"
#include "config/shop/VipConf.h"
#include "core/KMTimer.h"
#include "model/gates/OpenFunctions.h"
#include "network/NetSend.h"
#include "world/player/ObjectManager.h"

namespace vuro::ChestData {
namespace {

using ChestConf::kGold, ChestConf::kSilver;

constexpr char kTimer[] = "chesk";
constexpr size_t kMostHotItems = 5, kMostPrizes = 10;

struct State {
    std::optional<Times> times;
    std::optional<HotItems> hot;
    double countedAt = 0;  // on the monotonic clock, which goes on while the client sleeps
    bool showRed = false;
    std::function<void()> callback;
} state;

void tick() {
    if (!state.times) return KMTimer::killTimer(kTimer);
    const double now = Clock::monotonic();
    const auto passed = int(std::lround(now - std::exchange(state.countedAt, now)));
    bool running = false, free = false;
    for (const int box : {kSilver, kGold}) {
        if (int& left = box == kSilver ? state.times->silver : state.times->gold; left > 0) {
            left = std::max(left - passed, 0);
            running = true;
        } else if (state.times->isFree(box) && (box == kSilver || isOpen(box))) {
            events().freeDrawWaits(box);
            free = true;
        }
    }
    events().changed();
    if (!running) KMTimer::killTimer(kTimer);
    if (std::exchange(state.showRed, free) != free) events().redChanged();
}

void addTimer() {
    state.countedAt = Clock::monotonic();
    KMTimer::setTimer(kTimer, 1, KMTimer::kEndless, tick);
}

}  // namespace

int Times::of(int box) const { return box == kSilver ? silver : box == kGold ? gold : 0; }

bool Times::hasDrawsLeft(int box) const {
    return box == kSilver ? silvercount < ChestConf::getConig(box)->maxcnt : box == kGold;
}

const std::optional<Times>& getTimes() { return state.times; }
const std::optional<HotItems>& getHotItems() { return state.hot; }
bool showRed() { return state.showRed; }

bool isOpen(int box) {
    const ChestConf::Row& row = *ChestConf::getConig(box);
    return row.vip ? VipConf::getBox(ObjectManager::myVip()) != 0 : openFunctions().GetOpenFun(row.function);
}

void getLeftTime(std::function<void()> callback) {
    if (callback) state.callback = std::move(callback);
    NetSendScript("treasure_getLeftTime");
}

void pushTimes(const Value& reply) {
    const Times before = state.times.value_or(Times());
    const auto merged = [&](std::string_view key, int kept) { return std::max(0, reply[key].toInt(kept)); };
    state.times = {merged("silver", before.silver), merged("gold", before.gold),
                   merged("silvercount", before.silvercount)};
    if (const auto callback = std::exchange(state.callback, nullptr)) callback();
    events().changed();
    addTimer();
}

void pushHotItems(const Value& reply) {
    HotItems& hot = state.hot ? *state.hot : state.hot.emplace(HotItems());
    const Value& week = reply["weekhot"];
    if (!week.isNothing()) hot.weekhot = (week.isTable() ? week[1] : week).toInt();
    if (reply.has("dayhot")) hot.dayhot.clear();
    for (const auto& [position, id] : reply["dayhot"].entries()) {
        if (hot.dayhot.size() < kMostHotItems) hot.dayhot.push_back(id.toInt());
    }
    events().changed();
}

// An entry is an item's id, or a reward: [id, bound, count].
void updateChestItem(const Value& reply) {
    std::vector<Prize> prizes;
    for (const auto& [position, entry] : reply["itemidlist"].entries()) {
        const Prize prize{(entry.isTable() ? entry[1] : entry).toInt(), entry[3].toInt(1)};
        if (ItemsConf::getItemsDataByItemId(prize.id) && prizes.size() < kMostPrizes) {
            prizes.push_back(prize);
        } else {
            cclogex("prize of a chest dropped: ", prize.id);
        }
    }
    if (!prizes.empty()) events().drawn(prizes);
}

void Reset() { state = {}; }

Events& events() {
    static Events instance;
    return instance;
}

}  // namespace vuro::ChestData
