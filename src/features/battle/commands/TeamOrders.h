#pragma once

#include <string>
#include <vector>

#include "base/Signal.h"
#include "base/Value.h"

// The short orders that a player puts over fighters for his team. A `type` is 1 for orders about the own side, else 0.
namespace vuro::TeamOrders {

inline constexpr size_t kMostOwn = 4;  // of a type, in the editor

struct Entry {
    enum Op { Preset, Own, Edit, Clear, ClearAll };

    std::string name;
    Op op = Preset;
};

std::vector<Entry> entriesFor(int type);
bool give(const Entry& entry, int fighter);  // false, and a notice, when only the leader may
void switchPermission();                     // whether members may give orders

// The player's own texts, which are kept on the device until the server sends others.
std::vector<std::string> mData(int type);
void SetData(const Value& textsByType);
void setOwn(int type, const std::vector<std::string>& texts);
inline Signal<> changed;

}  // namespace vuro::TeamOrders
