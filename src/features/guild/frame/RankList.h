#pragma once

#include "features/guild/frame/Rows.h"

namespace vuro {

// The widgets of a ranking's line.
struct RankColumns {
    std::string_view place, medal;  // without a medal all places show as numbers
    std::vector<std::string_view> texts;
    std::string_view medalImage = "res/godui/rank/icon_no";  // followed by the place and ".png"
};

struct RankLine {
    int place = 0;             // 0: not ranked
    std::vector<Value> texts;  // plain; a column without one is empty
    bool marked = false;
};

inline bool hasMedal(int place) { return place >= 1 && place <= 3; }
void drawRankLine(const Node& row, const RankColumns& columns, const RankLine& line);

// A ranking in rows of alternating shade. It is blank until it is first given lines.
class RankList {
public:
    void build(Node& panel, RankColumns columns, const Rows::Names& names, Rows::Fill finishRow = {});
    void show(std::vector<RankLine> lines);
    void jumpToTop() { rows_.scrollTo(0); }

private:
    Rows rows_;
    std::vector<RankLine> lines_;
};

}  // namespace vuro
