/*
 * Draws the lines of a ranking event: list rows, the player's own line and the reward tiers. List
 * rows and the own line go through showPosition to showPlace, which the tiers call directly, so
 * the choice between medal and text is made in one spot. Colours follow the same medal test.
 */
#include "features/events/ranking/RankCells.h"

#include "base/Clock.h"
#include "engine/layout/Layout.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/Label.h"
#include "features/events/parts/EventParts.h"
#include "features/rewards/parts/RewardCells.h"
#include "ui/kit/FittedText.h"
#include "ui/kit/ScreenHelpers.h"
#include "ui/kit/SmallHelpers.h"
#include "ui/list/ReusingGrid.h"

namespace vuro {

namespace {

constexpr int kMedals = 3;
constexpr float kBandWidth = 60;
constexpr Color rankColor[kMedals] = {{178, 50, 34}, {126, 62, 168}, {30, 96, 170}};

// Also guards the lookup in rankColor: position 0, which stands for unranked, and positions from 4
// on take the ink colour.
bool hasMedal(int position) { return position >= 1 && position <= kMedals; }
Color colorOf(int position) { return hasMedal(position) ? rankColor[position - 1] : styleColor("ink"); }

// The medal, or else the text.
void showPlace(const Node& line, std::string_view label, int medal, std::string_view text) {
    // Sets the visibility of both image and label on each call, so a unit that showed a medal can
    // be filled again with text.
    ImageView& image = *line.find<ImageView>("rankImg");
    image.setVisible(hasMedal(medal));
    if (hasMedal(medal)) LoadTextureByImageView(&image, valueToString("newui/award/rankImg_", medal, ".png"));
    line.find(label)->setVisible(!hasMedal(medal));
    setTextWithin(*line.find<Widget>(label), text, kBandWidth);
}

void showPosition(const Node& line, std::string_view label, int position) {
    showPlace(line, label, position, position > 0 ? std::to_string(position) : "未上榜");
}

// Only the exchange time category is formatted as a date. An empty value stays empty instead of
// turning into a date.
std::string valueText(const Value& value, int category) {
    if (category != RankEventRecord::kExchangeTime || value.toText().empty()) return value.toText();
    return Clock::formatLocalTime("%m-%d %H:%M:%S", value.toNumber());
}

void showTierItems(Node& panel, const RewardItems& items) {
    const std::vector<ItemGrid*> cells = showRewardStrip(panel, items);
    for (size_t index = 0; index < cells.size(); ++index) {
        cells[index]->setCount(items[index].count, true);
        useSourceTip(*cells[index], items[index], false);
    }
}

}  // namespace

void showRankRow(Widget& unit, int place, const RankRow* row, int category) {
    // A null row still shows the number of its seat, while a row that came without a position
    // counts as 0 and reads as unranked.
    const int position = row ? row->position.value_or(0) : place;
    unit.find("bg")->setVisible(place % 2 == 1);
    showPosition(unit, "rankinfo1", position);
    unit.find<Widget>("rankinfo2")->setText(row ? row->name : "虚席以待");
    unit.find<Widget>("rankinfo3")->setText(row ? valueText(row->value, category) : "-");
    unit.find<Widget>("rankinfo5")->setText(row ? row->guild : "-");
    for (const char* label : {"rankinfo1", "rankinfo2", "rankinfo3"})
        unit.find<Label>(label)->setColor(row ? colorOf(position) : styleColor("inkSoft"));

    ImageView& badge = *unit.find<ImageView>("rankinfo4");
    badge.setVisible(row && row->body);
    // The badge is visible only if both row and body exist, so this test also protects the two
    // dereferences.
    if (badge.isVisible()) LoadTextureByImageView(&badge, getIconByPMSmallType(*row->body, row->form));
}

void showOwnRank(Widget& panel, const RankRow& own, int category) {
    const int position = own.position.value_or(0);
    showPosition(panel, "myinfo1", position);
    // A zero exchange time means no exchange yet and is shown as such, not as the date that zero
    // would give.
    const bool never = category == RankEventRecord::kExchangeTime && own.value.toInt64() == 0;
    panel.find<Widget>("myinfo2")->setText(never ? "无" : valueText(own.value, category));
    for (const char* label : {"myinfo1", "myinfo2"}) panel.find<Label>(label)->setColor(colorOf(position));
}

void listRankTiers(Node& panel, Widget& pattern, std::vector<RankRewardTier> tiers, bool medals) {
    panel.removeChildren();
    // Read before the tiers are moved into the lambda, which leaves the vector without its
    // contents.
    const size_t count = tiers.size();
    const auto fill = [tiers = std::move(tiers), medals](Widget& unit, int index) {
        // Medal 0 forces the band text. With medals on, indexes 0 to 2 show medals 1 to 3, and
        // index 3 shows its band, such as "4~10".
        showPlace(unit, "rankTxt", medals ? index + 1 : 0, tiers[index].band);
        unit.find("bgImg")->setVisible(!medals || index > 0);
        showTierItems(*unit.find("itemPanel"), tiers[index].items);
    };
    InitGrid(panel, count, pattern, fill);
}

}  // namespace vuro
