/*
 * Keeps the latest scores and ranking and draws them on a page whose ranking panel slides in and
 * out. setData() stores a record whether or not the page is open; redraw() brings it to the
 * widgets, either at once or from AfterCreate() on the next opening. requestShow() opens the page
 * only once there are scores, and forget() takes them away again. The details and the slide are
 * separate states: hiding the panels leaves rankingIsOut_ as it was.
 */
#include "features/guild/gauntlet/PointStaticsUI.h"

#include <cmath>

#include "core/func/KeyedRows.h"
#include "features/guild/frame/Samples.h"
#include "ui/kit/Placement.h"
#include "ui/kit/ScreenHelpers.h"

namespace vuro {

namespace {

constexpr float kRankingOut = 350, kRankingIn = -10;
constexpr float kBelowTop = 450;  // of the page's lower edge
constexpr double kSlideSeconds = 0.8, kStepSeconds = 0.015;

// A tenth of the rest of the way at each step.
float slowingDown(float share) {
    // Half the time is about 27 steps, which covers 94% of the way. The full 53 steps would still
    // leave 0.4%, over one unit of the 360, hence the plain 1 at the end.
    return share >= 1 ? 1 : 1 - static_cast<float>(std::pow(0.9, share * kSlideSeconds / kStepSeconds));
}

}  // namespace

PointStaticsUI::PointStaticsUI() : Page("PointStaticsUI") {
    setOverlay();
    setPartOfPlace();
    button("pointBtn", [this] { showDetails(true); });
    button("rankBtn", [this] { slideRanking(!rankingIsOut_); });
    button("incomBtn", [this] { slideRanking(false); });
    button("helpBtn", [] { Func::showHelpDescByKey("FactionDesc"); });
}

void PointStaticsUI::showSample() {
    Value rows = Value::list();
    for (int i = 0; i < 8; ++i) rows.append(Value::list({i + 1, GuildSamples::nameAt(i), 900 - 90 * i}));
    const Value key = Value::table({{"rank", 0}, {"name", 1}, {"score", 2}});
    setData(Value::table({{"ts", 4680}, {"ms", 4000}, {"sc", 810}, {"key", key}, {"value", rows}}));
    if (!Show()) return;
    showDetails(true);
    slideRanking(true);
}

void PointStaticsUI::setData(const Value& record) {
    pointData = Scores{record["ts"].toInt64(), record["ms"].toInt64(), record["sc"].toInt64()};
    cellData.clear();
    // The key table names the columns: with rank 0, name 1 and score 2, the row {1, name, 900}
    // becomes place 1 with the texts name and 900.
    for (const Value& row : Func::parseValueByKey(record["key"], record["value"]))
        cellData.push_back({row["rank"].toInt(), {row["name"], row["score"]}});
    if (IsShow()) redraw();
}

void PointStaticsUI::requestShow() {
    if (pointData && !IsShow()) Show();
}

void PointStaticsUI::forget() {
    // With no scores left, requestShow() does nothing until the next setData().
    pointData.reset();
    if (IsShow()) Close();
}

void PointStaticsUI::AfterCreate() {
    RemoveMask();
    Func::setWindowPosBySafeArea(bg(), g_UIPOSTYPE_TOPLEFT, true);
    // Works from the position set just above, so the order matters. A bg 300 high at scale 1 has
    // 150 taken from its y.
    bg()->setY(bg()->position().y - (kBelowTop - bg()->height()) * bg()->scale().y);
    list_.build(get("rankListLayer"), {"rankTxt", "", {"nameTxt", "pointTxt"}}, {"unitPanel", "bg"},
                [this](Button& row, int index) {
                    const int rank = cellData[index].place;
                    // Rank 1 takes ban4.png, rank 2 ban5.png.
                    if (hasMedal(rank)) row.setImage(valueToString("godui/credit/ban", rank + 3, ".png"));
                });
    rankingIsOut_ = false;
    showDetails(false);
    watchTouches();
    if (pointData) redraw();
}

// Reads pointData unchecked, so callers make sure that it is set.
void PointStaticsUI::redraw() {
    setText("allPointTxt", fraction(pointData->ts, pointData->ms));
    setText("myPointTxt", pointData->sc);
    get("passImage").setVisible(pointData->ts >= pointData->ms);
    list_.show(cellData);
}

void PointStaticsUI::showDetails(bool shown) const {
    for (const char* panel : {"infoLayer", "rankLayer"}) get(panel).setVisible(shown);
}

void PointStaticsUI::slideRanking(bool out) {
    rankingIsOut_ = out;
    Node& panel = get("rankLayer");
    // Ends a slide still under way, so that a quick second tap doesn't leave two moves pulling at
    // the panel.
    panel.stopAllActions();
    panel.runAction(
        act::moveTo(kSlideSeconds, {out ? kRankingOut : kRankingIn, panel.position().y}).eased(slowingDown));
}

// The page's own buttons keep their touches from it.
void PointStaticsUI::watchTouches() {
    const auto ended = [this](Touch& touch) {
        // With the ranking out, a touch that ends inside touchBg keeps the details; with it in,
        // any touch reported here hides them.
        if (!rankingIsOut_ || !get("touchBg").contains(touch.location)) showDetails(false);
    };
    get("touchBg").addTouchListener({.ended = ended, .swallow = false});
}

}  // namespace vuro
