/*
 * Draws ranking lines, both as rows of a scrolling list and singly for a panel such as the
 * player's own. RankList keeps the lines that its rows read by index, so show() swaps them before
 * it updates the rows.
 */
#include "features/guild/frame/RankList.h"

#include "ui/page/WidgetHelpers.h"

namespace vuro {

void drawRankLine(const Node& row, const RankColumns& columns, const RankLine& line) {
    const bool medal = !columns.medal.empty() && hasMedal(line.place);
    if (!columns.medal.empty()) row.find(columns.medal)->setVisible(medal);
    if (medal) SetImg(&row, columns.medal, valueToString(columns.medalImage, line.place, ".png"));
    // With a medal column place 2 shows only its image, place 5 shows "5" and place 0 shows "未上榜".
    setFitted(row, columns.place, medal ? Value() : line.place > 0 ? Value(line.place) : Value("未上榜"));
    for (size_t i = 0; i < columns.texts.size(); ++i)
        setFitted(row, columns.texts[i], i < line.texts.size() ? line.texts[i] : Value());
}

void RankList::build(Node& panel, RankColumns columns, const Rows::Names& names, Rows::Fill finishRow) {
    lines_.clear();
    // The rows keep a pointer to this list, so it must not move after build. The page's own step
    // runs last and can override the common drawing.
    const auto fill = [this, columns = std::move(columns), finishRow = std::move(finishRow)](Button& row, int index) {
        shadeRow(row, index);
        row.setSelected(lines_[index].marked);
        drawRankLine(row, columns, lines_[index]);
        if (finishRow) finishRow(row, index);
    };
    rows_.build(panel, &lines_, fill, names);
}

void RankList::show(std::vector<RankLine> lines) {
    lines_ = std::move(lines);
    rows_.update();
}

}  // namespace vuro
