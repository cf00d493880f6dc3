#pragma once

#include <array>
#include <map>
#include <span>

#include "config/SmallList.h"
#include "config/world/RowText.h"

namespace vuro {

// An attribute that refining can give an accessory.
struct StarUpAttribute {
    int index = 0;
    std::array<int, 4> figures{};
};

struct ItemRow;

struct StarUpSkill {
    int id = 0, active = 0;
    bool operator==(const StarUpSkill&) const = default;
};

// Stands both for the step up to `starLv` and for the reset of a piece that has reached it (the `down` fields).
struct StarUpRow {
    int downStarLv = 0, downStuffCnt = 0, downStuffCntRate = 500, downStuffId = 0;
    int downStuffMoney = 0, downStuffMoneyRate = 200;
    int id = 0;
    RowText name;
    int quality = 0, starLv = 0, starRate = 0;
    int stuffCnt = 0, stuffId = 0, stuffMoney = 10000, upRate = 0;

    // Of accessories only.
    std::span<const StarUpAttribute> attr;
    SmallList<int, 1> xlid, xlcnt;  // what refining takes
    SmallList<StarUpSkill, 2> skills;
};

// Equipment from level 60 has rows for qualities 1 to 4 and stars 1 to 10; accessories for quality 4, stars 0 to 10.
// The rows are made at the first call.
namespace EquipShengXingConf {

using Rows = std::span<const StarUpRow>;

Rows confData();
const std::map<int, Rows>& getData();  // by item id

Rows getDataByType(int id);               // by quality, then star
Rows getDataByType(int id, int quality);  // by star
const StarUpRow* getDataByType(int id, int quality, int starLv);

// What stars, and each quality above the item's own, add to a worn piece.
int percentOnTop(const ItemRow& item, int quality, int stars);

}  // namespace EquipShengXingConf

}  // namespace vuro
