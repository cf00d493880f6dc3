/*
 * Shows the levels of the guild challenge side by side, each with its figure, rewards, state and
 * buttons. AfterCreate draws the levels already held and then requests fresh ones; levelsChanged
 * rebuilds the whole strip, while claimableChanged touches only the red dots. Cells are named by
 * level id, which is how the dots find them again. A challenge is sent only after the player
 * confirms it, and the ranking button opens the ranking page for its level.
 */
#include "features/guild/challenge/FactionChallengeUI.h"

#include <algorithm>

#include "base/Clock.h"
#include "config/guild/FactionChallengeConf.h"
#include "features/guild/challenge/FactionChallengeRank.h"
#include "features/rewards/parts/RewardCells.h"
#include "model/guild/Guild.h"
#include "ui/figure/Figure.h"
#include "ui/kit/RedCircle.h"
#include "ui/list/GridList.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/OnTap.h"
#include "ui/page/PageSounds.h"
#include "ui/page/WidgetHelpers.h"
#include "ui/text/RichItems.h"
#include "ui/text/RichMarkup.h"

namespace vuro {

namespace {

using GuildChallenge::Level;
using GuildChallenge::levels;

constexpr double kPressPause = 3;

std::string cellName(int levelId) { return valueToString("PanelListItem_", levelId); }

void updateRedCircleOnBtn(const Node& cell, int levelId) {
    Func::SetRedCircle(cell.find("btnRank"), GuildChallenge::checkRedCircle(levelId));
}

// The last open level, or the end when all have been challenged.
int positionToBeginWith() {
    const auto challenged = std::ranges::count(levels(), Level::kChallenged, &Level::levelstate);
    int position = static_cast<int>(levels().size());
    // One past the last level; updateList limits the scroll, so the strip then rests at its end.
    if (challenged == position) return position;
    while (position > 0 && levels()[position - 1].levelstate != Level::kOpen) --position;
    // With 13 challenged levels, then an open one and closed ones, the loop stops at 14 and the
    // result is index 13. If no level is open it stops at 0, and the strip begins with the first
    // level.
    return std::max(position - 1, 0);
}

// A done level shows only its icon in place of the button. One not done shows the button if it is
// open or challenged, but can be pressed only while open; in any other state it shows the "not
// open" label. The mask depends on state 0 alone.
void drawState(const Node& cell, const Level& level) {
    const bool reached = level.levelstate == Level::kOpen || level.levelstate == Level::kChallenged;
    cell.find("PanelMask")->setVisible(level.levelstate == 0);
    cell.find("iconDone")->setVisible(level.isDone());
    cell.find("LabelNotOpen")->setVisible(!level.isDone() && !reached);
    cell.find("btnChallengeUI")->setVisible(!level.isDone() && reached);
    cell.find<Widget>("btnChallengeUI")->setEnabled(level.levelstate == Level::kOpen);
}

}  // namespace

void FactionChallengeUI::showSample() {
    Show();
    const Value items = Value::list({Value::list({10005, 0, 30}), Value::list({5001, 1, 2})});
    Value all = Value::table();
    for (const auto& row : FactionChallengeConf::data)
        all.set(row.id, Value::table({{"1", row.id < 14 ? 2 : row.id == 14}, {"2", row.id < 13}, {"3", items}}));
    GuildChallenge::setLevels(all);
}

void FactionChallengeUI::AfterCreate() {
    updateList();
    watch(GuildChallenge::events().levelsChanged, [this](bool) { updateList(); });
    watch(GuildChallenge::events().claimableChanged, [this] { updateRedCircle(); });
    watch(Guild::events().cleared, [this] { Close(); });
    GuildChallenge::requstChallenge();
}

void FactionChallengeUI::updateList() {
    Node& panel = get("PanelList");
    const Size size = get("PanelListItem").size();
    const auto makeCell = [this](TableViewCell& cell, int number, int, int) {
        // Cells are numbered from 1, and a number past the end of the list is left blank.
        if (number <= std::ssize(levels())) initListItem(cell, levels()[number - 1]);
    };
    // The old view has to go first, since each update builds a new one in the same panel.
    panel.removeChildren();
    TableViewWrap& view =
        *InitMTV2(panel, &levels(), 1, 1, size.width, size.height, {}, makeCell, ScrollDirection::Horizontal);
    // The part of the strip that does not fit, and so the farthest it may scroll. With 15 levels
    // of width 200 in a panel of 700 it is 2300, so a start at index 13 is cut from 2600 to 2300.
    // A strip that fits does not scroll.
    const float overhang = std::max(float(levels().size()) * size.width - panel.width(), 0.f);
    view.setContentOffset({-std::min(float(positionToBeginWith()) * size.width, overhang), 0});
}

void FactionChallengeUI::initListItem(Node& holder, const Level& level) {
    const FactionChallengeConf::Row* row = FactionChallengeConf::getDataById(level.levelId);
    if (!row) return;
    Node& cell = *holder.add(get("PanelListItem").clone(), 0, cellName(row->id));
    cell.setVisible(true);
    // The clone brings along the template's position, which would shift it within its cell.
    cell.setPosition({});
    SetWidgetText(&cell, "LevelName", row->name);
    Node& stage = *cell.find("PanelObject");
    Figure& figure = *stage.add(makeFigure({.body = row->bodyid}));
    figure.setSizeKey(GetClassName());
    figure.setPosition(stage.width() / 2, 0);
    SetScrollViewRichText(cell.find<ScrollView>("PanelDesc"), ToNewRichStr(row->desc, allFaces()));
    showRewardStrip(*cell.find("pnPriseList"), level.itemList, StripAlign::Centre);
    drawState(cell, level);
    updateRedCircleOnBtn(cell, row->id);
    // The level is copied, as the model's list may be replaced while the cell is on screen. The
    // ranking button below keeps a pointer to the config row instead, so that row must stay in
    // place.
    cell.find<Widget>("btnChallengeUI")->onClick([this, level] { onClickChallenge(level); });
    onTap(*cell.find<Widget>("btnRank"), [row] { FactionChallengeRank::getInstance().showRank(row->id); });
}

void FactionChallengeUI::updateRedCircle() const {
    for (const Level& level : levels()) {
        // A level without a config row has no cell to update.
        if (const Node* cell = GetChild(cellName(level.levelId))) updateRedCircleOnBtn(*cell, level.levelId);
    }
}

void FactionChallengeUI::onClickChallenge(const Level& level) {
    // Presses up to and including 3 seconds after the last accepted one are ignored. The time
    // counts from the press, so it also runs when the player declines the question.
    if (lastPress_ && Clock::monotonic() <= *lastPress_ + kPressPause) return;
    lastPress_ = Clock::monotonic();
    PlayDefSound();
    const auto start = [id = level.levelId] { GuildChallenge::challenge(id); };
    // The config row is used unchecked, since initListItem makes a button only for levels that
    // have one.
    TipsLayer::Instance().showWarning(
        {valueToString("你确定要挑战【", FactionChallengeConf::getDataById(level.levelId)->name, "】吗？"), start});
}

}  // namespace vuro
