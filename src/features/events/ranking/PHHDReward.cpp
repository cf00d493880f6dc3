/*
 * Runs the page of one ranking event. A refresh picks the category, draws the header and the
 * stored rows, and asks the server for more when at most one page is stored; pulling past the
 * list's end asks as well. Replies arrive through the replied signal and are merged into the
 * ranking shared by category, after which the list is redrawn.
 */
#include "features/events/ranking/PHHDReward.h"

#include <algorithm>

#include "base/Find.h"
#include "engine/widget/ImageView.h"
#include "features/events/ranking/PHHDRankRewardUI.h"
#include "features/events/ranking/RankCells.h"
#include "features/rewards/parts/Countdown.h"
#include "network/NetSend.h"
#include "ui/kit/ScreenHelpers.h"
#include "ui/list/GridList.h"
#include "ui/list/ReusingGrid.h"

namespace vuro {

namespace {

constexpr const char* kMeasures[RankEventRecord::kCategories] = {"等级", "充值",     "消费",
                                                                 "战力", "宠物战力", "兑换时间"};
constexpr float kPullDistance = 30;
constexpr double kScrollDelay = 0.1;
constexpr Node::Tag kScrollAction = 1;

}  // namespace

void PHHDReward::AfterCreate() {
    createRankList();
    button("jlBtn", [this] { jlBtn(); });
    watch(rankEvents().replied, [this](const RankReply& reply) { setRankInfo(reply); });
}

void PHHDReward::refresh() {
    // Must come first: ranking() and the measure's title both use this index, which categoryIndex
    // keeps between 1 and 6.
    selectedRankIdx = data().categoryIndex();
    showHeader();
    showRanks(1);
    if (storedRows() <= m_RankLoadSize) requireRank();
    listRankTiers(get("rewardListPanel"), get("rewardUnitPanel"), data().tiers.value_or(std::vector<RankRewardTier>()),
                  true);
}

// Counts from position 1 up to the first gap: rows 1, 2, 3 and 5 give 3.
int PHHDReward::storedRows() const {
    int count = 0;
    while (ranking().rows.contains(count + 1)) ++count;
    return count;
}

void PHHDReward::createRankList() {
    view_ = InitGrid(
        get("phhdListPanel"), [this] { return std::max(storedRows(), m_RankLoadSize); }, *get("unitPanel").detach(),
        [this](Widget& unit, int index) {
            const RankRow unknown{.position = index + 1};
            // Before the first reply a seat shows its number with blank fields. After it, a
            // position without a row gives null and is drawn as an open seat.
            const RankRow* row = ranking().hasCome ? findValue(ranking().rows, index + 1) : &unknown;
            showRankRow(unit, index + 1, row, selectedRankIdx);
        });
    view_->onMoved([this](float, float beyond) {
        if (beyond < -kPullDistance) requireRank();
    });
}

void PHHDReward::showHeader() const {
    LoadTextureByImageView(&get<ImageView>("titleImg"),
                           valueToString("newui/award/title_phhd_", data().category.toInt(), ".png"));
    setText("descTxt", data().description);
    if (data().end)
        runCountdown(get("timeTxt"), {.end = *data().end, .prefix = "剩余时间：", .format = daysHoursMinutes});
    setText("title3", kMeasures[selectedRankIdx - 1]);
}

// The list may still be springing back from the pull, and is moved a moment later.
void PHHDReward::showRanks(int topRow) {
    view_->Update();
    // Drops a move still waiting from an earlier call, so the latest topRow wins.
    view_->stopActionsByTag(kScrollAction);
    view_->after(
        kScrollDelay, [this, topRow] { SetMTVContentOffsetByIndex(view_, topRow); }, kScrollAction);
    showOwnRank(get("myRankPanel"), ranking().own, selectedRankIdx);
    // Until a reply has come, the default own row would read as unranked, so both texts are
    // cleared after showOwnRank has set them.
    if (!ranking().hasCome) setText("myinfo1", ""), setText("myinfo2", "");
}

// The page number follows from the rows stored: 0 to 7 rows ask for page 1, 8 for page 2. A partly
// filled page is therefore asked for again. Nothing is sent from 100 rows on.
void PHHDReward::requireRank() const {
    if (!hasData() || data().category.isNothing() || storedRows() >= m_RankMax) return;
    NetSendScript(
        "L_C2S_M_44",
        Value::table({{"code", 1}, {"activity_type", data().category}, {"page", storedRows() / m_RankLoadSize + 1}}));
}

void PHHDReward::setRankInfo(const RankReply& reply) {
    if (reply.type != selectedRankIdx) return;
    // Has to be read before the new rows go in, since it marks where the old list ended.
    const int before = std::max(storedRows(), m_RankLoadSize);
    ranking().hasCome = true;
    int64_t position = reply.top;
    for (const RankRow& row : reply.data) ranking().rows[position++] = row;
    // A later page without an own line keeps the stored one; a reply from the top of the list
    // without one resets it to unranked.
    if (reply.own || reply.top <= 2) ranking().own = reply.own.value_or(RankRow());

    // The view is one page high; its last line is the first new row, or the end.
    const int lastShown = std::min(before + 1, std::max(storedRows(), m_RankLoadSize));
    // With 8 rows before and 16 now, lastShown is 9 and the top row 2, so one new row comes into
    // view. A first page of 8 gives top row 1.
    showRanks(lastShown - m_RankLoadSize + 1);
}

void PHHDReward::jlBtn() const {
    if (hasData() && data().tiers) PHHDRankRewardUI::getInstance().showUI(*data().tiers);
}

}  // namespace vuro
