#include "features/campwar/CampRanking.h"

#include "engine/widget/ImageView.h"
#include "ui/list/ReusingGrid.h"

namespace vuro {

namespace {

constexpr int kMedals = 3;

void fill(Widget& cell, const CampRankRow& row) {
    const bool hasMedal = row.rank <= kMedals;
    cell.setVisible(true);
    cell.find("btnSelect")->setVisible(row.rank % 2 == 0);
    ImageView& medal = *cell.find<ImageView>("medal");
    medal.setVisible(hasMedal);
    if (hasMedal) medal.load(valueToString("godui/rank/icon_no", row.rank, ".png"));
    cell.find<Widget>("rank")->setText(hasMedal ? "" : valueToString(row.rank));
    cell.find<Widget>("name")->setText(row.name);
    cell.find<Widget>("score")->setText(valueToString(row.score));
    cell.find<Widget>("wins")->setText(valueToString(row.wincnt, "/", row.ftcnt));
}

}  // namespace

ScrollView& showCampRanking(Node& panel, Widget& unit, std::vector<CampRankRow> rows) {
    panel.removeChildren();
    const size_t count = rows.size();
    return *InitGrid(panel, count, unit,
                     [rows = std::move(rows)](Widget& cell, int index) { fill(cell, rows[index]); });
}

Value sampleCampRanks() {
    Value rows = Value::list();
    for (int rank = 0; const char* name :
                       {"司徒青崖", "柳疏桐", "燕归迟", "乾元山金光洞太乙真人门下", "慕容听雪", "沈子衿", "陆问天"}) {
        ++rank;
        rows.append(Value::list({rank, name, 1000 - 90 * rank, 10 - rank, 10}));
    }
    const Value key = Value::table({{"rank", 0}, {"name", 1}, {"score", 2}, {"wincnt", 3}, {"ftcnt", 4}});
    return Value::table({{"sc1", 5200},
                         {"sc2", 3100},
                         {"lmp1", 7},
                         {"mp1", 9},
                         {"lmp2", 8},
                         {"mp2", 9},
                         {"win", 1},
                         {"key", key},
                         {"rank1", rows},
                         {"rank2", rows}});
}

}  // namespace vuro
