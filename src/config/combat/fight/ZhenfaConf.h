#pragma once

#include <array>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "config/SmallList.h"

// Formations: five positions, each on one of a line-up's nine slots, and five levels.
namespace vuro {

struct ZhenfaRow {
    int id = 0;
    std::string_view name;
    int icon = 0;    // of an item
    int itemid = 0;  // its book
    std::string_view weight;
    SmallList<int, 5> pos;       // the slot of each position
    SmallList<int, 3> kz1, kz2;  // formations that this one restrains by 5 % and by 10 %
    SmallList<int, 3> kz3, kz4;  // those that restrain it
    int bookexp = 100, sheepexp = 10;
    std::array<int, 4> levelup = {4000, 12000, 30000, 60000};
};

namespace ZhenfaConf {

std::span<const ZhenfaRow> data();
const ZhenfaRow* getInfo(int id);
std::optional<int> getPos(int id, int position);  // positions count from 1
int changePos(int position);                      // the battle slot of one of the nine, or 0
int restraint(int id, int otherId);               // what one side's damage gains against the other's, in per cent
std::string_view getKZInfo(int id, int otherId);  // the same as rich text

}  // namespace ZhenfaConf

struct ZhenFaEffectRow {
    int id = 0;  // the formation
    std::string_view desc;
    std::string_view flag;  // "+" or "-"
    SmallList<int, 5> pos;
    SmallList<std::string_view, 5> value;  // by formation level
    int addflag = flag != "-";
};

namespace ZhenFaEffectConf {

const ZhenFaEffectRow* getInfo(int number);                              // from 1
std::vector<const ZhenFaEffectRow*> getInfoByPos(int id, int position);  // gains before losses

}  // namespace ZhenFaEffectConf

}  // namespace vuro
