/*
 * Draws a ranking by time from a single reply, which also opens the page. s2c_S51() turns the
 * records into RankLines with lineOf(), puts the player's own into a fixed panel and the others
 * into the list, where colourRow() tints them. Nothing of the reply is kept outside the list.
 */
#include "features/guild/gauntlet/QiXinXieLiRankUI.h"

#include "engine/layout/Layout.h"
#include "engine/widget/Label.h"
#include "features/guild/frame/Samples.h"
#include "ui/kit/ScreenHelpers.h"

namespace vuro {

namespace {

constexpr int kHelpText = 36;
constexpr Color rankColor[] = {{197, 37, 231}, {46, 75, 246}, {16, 136, 176}};

// 85 seconds read "1分25秒", 45 just "45秒". A record that is no table gives an empty line.
RankLine lineOf(const Value& row, int place) {
    if (!row.isTable()) return {};
    const int64_t seconds = row["34"].toInt64();
    const std::string minutes = seconds >= 60 ? valueToString(seconds / 60, "分") : "";
    return {place, {row["33"], row["32"], valueToString(minutes, seconds % 60, "秒")}};
}

void colourRow(Button& row, int index) {
    for (const char* name : {"txt_1", "txt_2", "txt_3", "txt_4"}) {
        // rankColor has three entries, so the medal test must hold for the first three places at
        // most. The other colour is set too, since a row may have been tinted before.
        row.find<Label>(name)->setColor(hasMedal(index + 1) ? rankColor[index] : styleColor("ink"));
    }
}

}  // namespace

QiXinXieLiRankUI::QiXinXieLiRankUI() : Page("QiXinXieLiRankUI") {
    button("descBtn", [] { showHelpText(kHelpText); });
}

void QiXinXieLiRankUI::showSample() {
    Value rows = Value::list();
    for (int i = 0; i < 10; ++i) {
        rows.append(Value::table(
            {{"33", GuildSamples::nameAt(i)}, {"32", GuildSamples::kLongestName}, {"34", 45 + 40 * i}, {"35", i + 1}}));
    }
    s2c_S51(Value::table({{"50", rows}, {"51", rows[2]}}));
}

void QiXinXieLiRankUI::s2c_S51(const Value& data) {
    if (!Show()) return;
    drawRankLine(get("PanelMe"), {"m_txt_1", "m_rankImg", {"m_txt_2", "m_txt_3", "m_txt_4"}},
                 lineOf(data["51"], data["51"]["35"].toInt()));
    std::vector<RankLine> lines;
    // Places follow the order of the reply, not field "35", which counts for the own line only.
    for (int place = 0; const Value& row : data["50"].items()) lines.push_back(lineOf(row, ++place));
    list_.build(get("listSv"), {"txt_1", "rankImg", {"txt_2", "txt_3", "txt_4"}}, {"unitPanel", "bgImg"}, colourRow);
    list_.show(std::move(lines));
}

}  // namespace vuro
