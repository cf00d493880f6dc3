/*
 * Shows who has passed a level of the guild challenge, by class and by one of three measures.
 * rankingType() packs level, measure and class into one number that goes out with the request and
 * is compared with the one in the reply. The same number tells whether the rows held still fit the
 * choice. Tabs and outside callers both go through showRank; showRankTab then draws the choice and
 * requests it, and recvData stores a matching reply and redraws through updateRank.
 */
#include "features/guild/challenge/FactionChallengeRank.h"

#include <algorithm>

#include "base/Clock.h"
#include "config/combat/JobConf.h"
#include "config/guild/FactionChallengeConf.h"
#include "config/names/Vocabulary.h"
#include "features/guild/challenge/FactionChallengePrise.h"
#include "features/guild/frame/Samples.h"
#include "model/guild/Guild.h"
#include "model/guild/GuildChallenge.h"
#include "model/player/OwnPlayer.h"
#include "network/NetSend.h"
#include "network/Protocol.h"
#include "ui/kit/RedCircle.h"
#include "ui/kit/ScreenHelpers.h"
#include "ui/page/UIManager.h"

namespace vuro {

namespace {

constexpr int kLatest = 1, kFastest = 2, kDefaultClass = 2, kPageCount = 10;
constexpr double kPressPause = 3;

struct Measure {
    const char *typeName, *titleMsg;
};
constexpr Measure mRankTypeInfo[] = {{"最近通过", "通过日期"}, {"最快通过", "最快通过"}, {"最低战力", "最低战力"}};

struct JobTab {
    int jobClass;
    const char* button;
};
constexpr JobTab mRankJobTypeInfo[] = {
    {2, "btnTypeWizard"}, {3, "btnTypeArcher"}, {4, "btnTypeDoctor"}, {5, "btnTypeTaoist"}, {7, "btnTypeSummoner"}};

const RankColumns kColumns{"infoRank", "imgRank", {"txtName", "infoFaction", "infoGrade"}};

// Keeps a class only if it has a tab: 7 stays 7, while 6 becomes 2. Otherwise a ranking could be
// requested for which no button shows as selected.
int withTab(int jobClass) {
    return std::ranges::count(mRankJobTypeInfo, jobClass, &JobTab::jobClass) > 0 ? jobClass : kDefaultClass;
}

std::string tabName(int rankType) { return valueToString("ButtonTab", rankType); }

// Up to 60 seconds stay in seconds: 45 gives "45秒" and 61 gives "1分1秒". From an hour on all three
// parts are shown, so 3700 gives "1时1分40秒" and 3605 keeps its zero minutes.
std::string durationText(int64_t seconds) {
    const bool hasHours = seconds >= 3600;
    const std::string hours = hasHours ? valueToString(seconds / 3600, "时") : "";
    seconds %= 3600;
    if (!hasHours && seconds <= 60) return valueToString(seconds, "秒");
    return valueToString(hours, seconds / 60, "分", seconds % 60, "秒");
}

// A time outside the bounds gives an empty text, so a missing one (0) does not show up as a date
// in 1970.
std::string dateText(int64_t time) {
    constexpr int64_t kEarliest = 100'000, kLatestTime = int64_t{1} << 37;
    return time > kEarliest && time < kLatestTime ? Clock::formatLocalTime("%Y-%m-%d", double(time)) : "";
}

}  // namespace

// Fields are read by position, counted from 1. An empty guild name and "0" both mean that the
// player has no guild.
FactionChallengeRank::Pass FactionChallengeRank::Pass::from(const Value& row) {
    const std::string faction = row[5].toText();
    return {.rank = row[1].toInt(),
            .charid = row[2].toInt64(),
            .name = row[3].toText(),
            .info = row[4].toInt64(),
            .faction = faction.empty() || faction == "0" ? "没有帮派" : faction,
            .combatid = row[6].toInt64()};
}

FactionChallengeRank::FactionChallengeRank() : Page("FactionChallengeRank") {
    for (const JobTab& tab : mRankJobTypeInfo)
        button(tab.button, [this, tab] { showRank(mRankLevelId, {}, tab.jobClass); });
    // Measures count from 1, as the button names do; only the lookup in mRankTypeInfo subtracts 1.
    for (int type = 1; type <= std::ssize(mRankTypeInfo); ++type)
        button(tabName(type), [this, type] { showRank(mRankLevelId, type); });
    button("btnPrise", [this] { showPrizes(); });
    button("btnHelp", [] { Func::showHelpDescByKey("FactionChallengeRank"); });
    button("btnClose", [this] {
        Close();
        if (!UIManager::isShow("FactionChallengeUI")) UIManager::showUI("FactionChallengeUI");
    });
}

void FactionChallengeRank::showSample() {
    showRank(15, kFastest);
    Value rows = Value::list();
    // The times run from 55 to 3655 seconds, so that durationText is seen with seconds only, with
    // minutes and with hours.
    for (int i = 0; i < kPageCount; ++i)
        rows.append(Value::list({i + 1, 0, GuildSamples::nameAt(i), 55 + 400 * i, GuildSamples::kLongestName, i % 2}));
    // The type has to be read after showRank has made its choice, or recvData would drop the
    // sample.
    recvData(Value::table({{"type", rankingType()}, {"data", rows}, {"own", rows[4]}}));
}

void FactionChallengeRank::showRank(int levelId, std::optional<int> rankType, std::optional<int> jobClass) {
    // An unknown level changes nothing and opens nothing; showRankTab relies on this when it uses
    // the config row unchecked.
    if (!FactionChallengeConf::getDataById(levelId)) return;
    const int before = rankingType();
    mRankLevelId = levelId;
    // A measure or class that is left out keeps its present value, so a tab has to pass only what
    // it changes.
    mRankType = rankType.value_or(mRankType);
    if (mRankType < 1 || mRankType > std::ssize(mRankTypeInfo)) mRankType = kLatest;
    mRankJobType = withTab(jobClass.value_or(mRankJobType));
    // A closed page draws and requests in AfterCreate. An open one does so only if the choice has
    // changed, so a tap on the selected tab sends nothing.
    if (!IsShow()) return void(Show());
    if (rankingType() != before) showRankTab();
}

void FactionChallengeRank::AfterCreate() {
    mRankJobType = withTab(jobClassOf(OwnPlayer::getInstance().getSelfJob()));
    for (const JobTab& tab : mRankJobTypeInfo) setText(tab.button, Func::getNameByJob(tab.jobClass));
    for (int type = 1; const Measure& measure : mRankTypeInfo) setText(tabName(type++), measure.typeName);
    list_.build(get("PanelList"), kColumns, {"PanelListItem", "PanelRankTouch", "LabelEmpty"},
                [this](Button& row, int index) { setItemRankInfo(row, mRankData[index]); });
    watch(GuildChallenge::events().claimableChanged, [this] { updateRedCircle(); });
    watch(Guild::events().cleared, [this] { Close(); });
    showRankTab();
}

// Class 2, level 15 and measure 2 give 30000 + 2000 + 150 + 2 = 32152. Levels must stay below 100,
// or they would run into the digit of the class. The dispatch of ranking replies relies on the
// resulting range.
int FactionChallengeRank::rankingType() const { return 30000 + mRankJobType * 1000 + mRankLevelId * 10 + mRankType; }

void FactionChallengeRank::showRankTab() {
    setText("LabelLevelName", FactionChallengeConf::getDataById(mRankLevelId)->name);
    setText("titleGrade", mRankTypeInfo[mRankType - 1].titleMsg);
    for (const JobTab& tab : mRankJobTypeInfo) get<Button>(tab.button).setSelected(tab.jobClass == mRankJobType);
    for (int type = 1; type <= std::ssize(mRankTypeInfo); ++type)
        get<Button>(tabName(type)).setSelected(type == mRankType);
    // Rows of another ranking go at once, so they do not stand under the new titles until the
    // reply comes. Rows of the same ranking stay while they are refreshed.
    if (heldType_ != rankingType()) Reset();
    updateRank();
    updateRedCircle();
    requestRank();
}

void FactionChallengeRank::requestRank() const {
    NetSend(C2S_RANKING_GET, Value::table({{"page", 1}, {"page_count", kPageCount}, {"type", rankingType()}}));
}

void FactionChallengeRank::recvData(const Value& reply) {
    // After a quick change of tabs the reply to the earlier request can still arrive, and its rows
    // would appear under the wrong tab.
    if (reply["type"].toInt() != rankingType()) return;
    Reset();
    heldType_ = rankingType();
    for (const Value& row : reply["data"].items()) mRankData.push_back(Pass::from(row));
    // Without a place of 1 or more the own entry stays empty, and updateRank shows LabelNotExist
    // instead.
    if (reply["own"][1].toInt() >= 1) mSelfRankData = Pass::from(reply["own"]);
    if (IsShow()) updateRank();
}

// The meaning of info depends on the measure: a point in time, a duration in seconds, or a plain
// number.
RankLine FactionChallengeRank::lineOf(const Pass& pass) const {
    const std::string grade = mRankType == kLatest    ? dateText(pass.info)
                              : mRankType == kFastest ? durationText(pass.info)
                                                      : valueToString(pass.info);
    return {pass.rank, {pass.name, pass.faction, grade}};
}

void FactionChallengeRank::updateRank() {
    std::vector<RankLine> lines;
    // The lines must match mRankData in number and order, because the list's finishing step looks
    // up the pass by the row's index.
    for (const Pass& pass : mRankData) lines.push_back(lineOf(pass));
    list_.show(std::move(lines));

    Widget& own = get("PanelSelfItem__ownPass");
    own.setVisible(mSelfRankData.has_value());
    get("LabelNotExist").setVisible(!mSelfRankData);
    if (!mSelfRankData) return;
    drawRankLine(own, kColumns, lineOf(*mSelfRankData));
    // The own panel has the same child names as a list row, so the same columns and the same
    // handlers serve both.
    setItemRankInfo(own, *mSelfRankData);
}

void FactionChallengeRank::setItemRankInfo(Widget& row, const Pass& pass) {
    row.find("infoRank")->setVisible(pass.rank > 0);
    // The ids are captured by value, since the next reply replaces the passes. Each drawing sets
    // the handlers anew, so a row acts for the pass it now shows.
    row.onClick([charid = pass.charid] {
        if (charid > 0) NetSend(C2S_RANKING_DETAIL, Value::table({{"type", 1}, {"charid", charid}}));
    });
    Widget& replay = *row.find<Widget>("btnViewCombat");
    replay.setVisible(pass.combatid > 0);
    replay.onClick([video = pass.combatid] { NetSendScript("BPTZ_C2S_5", Value::table({{"video", video}})); });
}

void FactionChallengeRank::updateRedCircle() const {
    Func::SetRedCircle(&get("btnPrise"), GuildChallenge::checkRedCircle(mRankLevelId));
}

void FactionChallengeRank::showPrizes() {
    // After a press at 10.0 seconds one at 12.9 is ignored and one at 13.0 counts. Ignored presses
    // do not prolong the pause.
    if (mTouchPriseTime && Clock::monotonic() < *mTouchPriseTime + kPressPause) return;
    mTouchPriseTime = Clock::monotonic();
    // The level must be set before Show, since the prize page reads it for its request while being
    // created.
    FactionChallengePrise::getInstance().mRankLevelId = mRankLevelId;
    FactionChallengePrise::getInstance().Show();
}

}  // namespace vuro
