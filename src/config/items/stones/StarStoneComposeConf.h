#pragma once

#include <vector>

#include "config/world/RowText.h"

namespace vuro {

struct StarStoneComposeRow {
    enum Type { Family = 0, Stone = 1 };

    int id = 0;  // item id
    RowText name;
    Type type = Family;
    int weight = 0;  // a family's number, a stone's level
    int nextId = 0;  // what composing makes
    int openLevel = 0;
    int rate = 0;  // of success, in thousandths
    int stoneCnt = 0, stuffId = 0, stuffCnt = 0;
};

namespace StarStoneComposeConf {

using Rows = std::vector<const StarStoneComposeRow*>;

const StarStoneComposeRow* getDataById(int id);
Rows getTypeData();                       // the families, by weight
Rows getListData(int itemId, int level);  // the stones of the item's kind that are open at the level, by weight

}  // namespace StarStoneComposeConf

struct StarStoneCombineCostRow {
    int level = 0, type = 0, cost = 0;
};

namespace StarStoneCombineCostConf {
const StarStoneCombineCostRow* getCombineCost(int level, int type);
}

}  // namespace vuro
