#pragma once

#include <string>
#include <vector>

#include "base/Value.h"

namespace vuro {

struct DailyPack {
    int index = 0;  // its number, from 1
    std::string name;
    int64_t price = 0;  // gold
    int limit = 0;
    int itemId = 0;  // that it shows; 0: none
};

// The packs that are sold for gold every day, and the free gifts of both daily pages.
namespace DailyPacks {

inline constexpr int maxLiBaoCnt = 4;
inline constexpr int kFreePack = 0, kFreeLimitedGift = 5;  // numbered beside the packs

const std::vector<DailyPack>& packs();
int64_t remaining(const DailyPack& pack);
bool isTaken(int freeGift);

void order(int index);  // a pack or a free gift

void setMrlbData(const Value& counts);
void setMrlbCnfData(const Value& definitions);
void reset();

}  // namespace DailyPacks

}  // namespace vuro
