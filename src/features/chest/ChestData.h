#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "base/Signal.h"
#include "base/Value.h"

// The waits for the treasure chests' free draws, and their featured items. Prices are in ChestConf.
namespace vuro::ChestData {

struct Times {
    int silver = 0, gold = 0;  // seconds until the next free draw
    int silvercount = 0;       // free silver draws that are taken

    int of(int box) const;
    bool hasDrawsLeft(int box) const;  // free ones, now or later
    bool isFree(int box) const { return hasDrawsLeft(box) && of(box) == 0; }
};

struct HotItems {
    int weekhot = 0;  // 0: none
    std::vector<int> dayhot;

    bool operator==(const HotItems&) const = default;
};

struct Prize {
    int id = 0, count = 1;
};

// Nothing until the server has told.
const std::optional<Times>& getTimes();
const std::optional<HotItems>& getHotItems();
bool showRed();  // a free draw waits
bool isOpen(int box);

void getLeftTime(std::function<void()> callback = {});  // asks for the times; the callback runs when they come

// What the server says.
void pushTimes(const Value& reply);
void pushHotItems(const Value& reply);
void updateChestItem(const Value& reply);

void Reset();

struct Events {
    Signal<> changed;           // also each second, while a countdown runs
    Signal<int> freeDrawWaits;  // each second, for each such box; the better one last
    Signal<> redChanged;
    Signal<const std::vector<Prize>&> drawn;
};
Events& events();

}  // namespace vuro::ChestData
