/*
 * Holds the player's rows, stars and open chapters, and turns the server's reports into progress.
 * A request for a chapter raises the count of outstanding replies, and steps wait until their
 * share of the replies has come. A report first updates the rows and the current mission; then it
 * either counts as a reply to such a request or may confirm the fight or purchase noted in
 * State::mode. A confirmed first win can open the next chapter. All of it works on the one State,
 * which init() must clear together with the waiting steps.
 */
#include "model/tasks/MissionData.h"

#include <algorithm>
#include <utility>

#include "config/names/Vocabulary.h"
#include "config/tasks/ChapterConf.h"
#include "config/tasks/MissionEntryConf.h"
#include "model/player/OwnPlayer.h"
#include "network/NetSend.h"

namespace vuro::MissionData {
namespace {

using ChapterConf::kAllStars, ChapterConf::maxChap;

// Replies come in the order of their requests, so a step waits for a number of them.
struct Waiter {
    // Replies still to come before the step may run, its own included.
    int replies = 0;
    Step step;
};
std::vector<Waiter> waiters;
int getChapNum = 0;  // replies that are still to come

// A step waits for the requests that are outstanding now, not for later ones; with none
// outstanding it runs at once. An empty step is dropped.
void whenAnswered(Step step) {
    if (!step) return;
    getChapNum > 0 ? waiters.push_back({getChapNum, std::move(step)}) : step();
}

void countReply() {
    --getChapNum;
    // The list is taken out first, because a step that runs here may ask for more and add waiters
    // while the loop is still going. Waiters with 1 and 3 replies to go: the first runs, the
    // second goes back with 2.
    for (Waiter& waiter : std::exchange(waiters, {})) {
        --waiter.replies > 0 ? waiters.push_back(std::move(waiter)) : void(guarded("a chapter's rows", waiter.step));
    }
}

Row rowOf(int mission) {
    const auto found = state().data.find(mission);
    return found == state().data.end() ? Row() : found->second;
}

Row readRow(const Value& row) {
    // A missing or negative number becomes 0, and the stars are also capped at kAllStars, so the
    // comparisons with it elsewhere hold.
    const auto count = [&](const char* key) { return std::max(row[key].toInt(), 0); };
    return {std::min(count(g_MISSION_DEAL_STAR), kAllStars), count(g_MISSION_DEAL_LEFT), count(g_MISSION_DEAL_BUYCOUNT),
            count(g_MISSION_DEAL_TASK)};
}

int lastOf(const auto& missions) { return missions.entry(static_cast<int>(missions.size())); }

void askToFight(std::string_view request, int chapter, int position) {
    state().mode = g_MISSION_MODE_WIN;
    // Positions count from 1 here but from 0 in the request: the third mission is sent as 2.
    NetSendScript(request, Value::table({{"chap", chapter}, {"id", position - 1}}));
}

void confirm(int mission, bool firstClear) {
    // Taking the mode out lets one request be confirmed once at most; the next report finds none
    // unless another request has set it.
    const std::optional<int> mode = std::exchange(state().mode, std::nullopt);
    // A repeated win must not propose the next chapter again, so only a first clear goes on.
    if (mode == g_MISSION_MODE_WIN && firstClear) checkLastMission(mission);
    if (mode == g_MISSION_MODE_BUY_COUNT) events().timesBought();
}

}  // namespace

State& state() {
    static State held;
    return held;
}

Events& events() {
    static Events signals;
    return signals;
}

void init() {
    state() = {};
    forgetRequests();
}

void forgetRequests() {
    state().hasGet = false;
    waiters.clear();
    getChapNum = 0;
}

int getStarById(int mission) { return rowOf(mission).stars; }
int getBuyCountById(int mission) { return rowOf(mission).bought; }
int getCompTaskById(int mission) { return rowOf(mission).task; }

FightCount getFightCountById(int mission) {
    const MissionRow* entry = MissionEntryConf::getDataByIndex(mission);
    const Row row = rowOf(mission);
    // -1 keeps a mission that was never reported apart from one reported with 0 stars;
    // ss2c_mission_info relies on the difference to recognise a first win.
    return {state().data.contains(mission) ? row.stars : -1, entry ? entry->times : 0, row.fought};
}

int getLeftCountById(int mission) {
    const FightCount count = getFightCountById(mission);
    // 0 allowed fights means no limit, and a mission without a config row ends up there too.
    // Otherwise the rest stops at 0: 3 allowed and 5 fought gives 0, not -2, which would read as
    // kNoLimit.
    return count.allowed == 0 ? kNoLimit : std::max(count.allowed - count.fought, 0);
}

// The chapter before may not have been fetched, but an open chapter's first mission needs nothing of it.
bool isReached(int mission) {
    const auto at = find(mission);
    if (!at) return false;
    const int highest = at->side == g_MISSION_INDEX_ELITE ? state().maxEliteChap : state().maxNormalChap;
    const int firstOfChapter = ChapterConf::getDataById(at->chapter)->team[0];
    return ChapterConf::isReached(mission, [&](int other) {
        // In an open chapter, missions with ids below its first normal one count as fully won,
        // whether or not their rows are held. Those from the first one on are judged by their real
        // stars. This relies on ids that grow from chapter to chapter.
        return other < firstOfChapter && at->chapter <= highest ? kAllStars : getStarById(other);
    });
}

// A chapter that hasn't been reported reads as 0 stars and no claimed boxes; the lookup leaves
// such an empty entry behind.
Stars starsOf(int chapter, int side) { return state().starData[side][chapter]; }

bool checkChapterAllPass(int chapter, int side) {
    const auto isPassed = [](int mission) {
        const bool boss = Func::judgeMissionType(MissionEntryConf::getDataByIndex(mission)->mtype) == g_MISSION_BOSS;
        // A boss has to be won with all stars, other missions with one. An unreported mission has
        // 0 and so keeps its chapter from passing.
        return getStarById(mission) >= (boss ? kAllStars : 1);
    };
    const ChapterConf::Row* row = ChapterConf::getDataById(chapter);
    if (!row) return false;
    return side == g_MISSION_INDEX_NORMAL ? std::ranges::all_of(row->team, isPassed)
                                          : std::ranges::all_of(row->elite, isPassed);
}

std::optional<Whereabouts> find(int mission) {
    const auto positionIn = [mission](const auto& missions) {
        const auto found = std::ranges::find(missions, mission);
        // Counting from 1 leaves 0 free for "not in this list", which the tests below use as
        // false.
        return found == missions.end() ? 0 : static_cast<int>(found - missions.begin()) + 1;
    };
    for (const ChapterConf::Row& chapter : ChapterConf::data) {
        if (const int at = positionIn(chapter.team)) return Whereabouts{chapter.id, g_MISSION_INDEX_NORMAL, at};
        if (const int at = positionIn(chapter.elite)) return Whereabouts{chapter.id, g_MISSION_INDEX_ELITE, at};
        // The first hidden mission of a chapter belongs to the normal side, a later one to the
        // elite side.
        if (const int at = positionIn(chapter.hide))
            return Whereabouts{chapter.id, at == 1 ? g_MISSION_INDEX_NORMAL : g_MISSION_INDEX_ELITE, {}};
    }
    return std::nullopt;
}

void sc2s_mission_get_info(Step step, int chapter) {
    // Counted before the step is queued, so that the step waits for this reply as well: with two
    // outstanding, it gets 3 to wait for.
    ++getChapNum;
    whenAnswered(std::move(step));
    NetSendScript("sendMissionInfo", Value::table({{"chap", chapter}}), kEachTapCounts);
}

void getAllMissionInfo(Step step) {
    // Only the first call since forgetRequests() sends anything. Later calls just queue their step
    // behind the replies still to come, or run it at once.
    if (!std::exchange(state().hasGet, true)) {
        for (const ChapterConf::Row& chapter : ChapterConf::data) {
            // A chapter whose first normal mission is held counts as fetched and isn't asked for
            // again.
            if (chapter.id <= state().maxNormalChap && !state().data.contains(chapter.team[0]))
                sc2s_mission_get_info({}, chapter.id);
        }
    }
    whenAnswered(std::move(step));
}

void sc2s_mission_fight(int chapter, int position) { askToFight("missionFight", chapter, position); }
void sc2s_mission_fight_elite(int chapter, int position) { askToFight("missionFightElite", chapter, position); }
void sc2s_mission_fight_hide(int chapter, int position) { askToFight("missionFightHide", chapter, position); }

void c2s_missionBuyTimes(const Value& data) {
    state().mode = g_MISSION_MODE_BUY_COUNT;
    NetSendScript("missionBuyTimes", data);
}

void missionBuyTimes() { NetSendScript("missionBuyTimes"); }

void c2s_missionSweep(int mission, int times) {
    state().mode.reset();  // or the sweep's report would confirm a purchase that was refused
    if (times >= 2) state().sweepn = 1;
    NetSendScript("missionSweep", Value::table({{"id", mission}, {"times", times}}));
}

void c2s_missionVideo(int mission) { NetSendScript("missionVideo", Value::table({{"id", mission}})); }

void missionVideo(int mission, int job) {
    NetSendScript("missionVideo", Value::table({{"id", mission}, {"jobid", job}}));
}

void getMSStarRwd(int chapter, int side, int box) {
    NetSendScript("getMSStarRwd", Value::table({{"chap", chapter}, {"type", side}, {"rwd", box}}));
}

void getFirstKillList(int mission) { NetSendScript("getFirstKillList", Value::table({{"id", mission}})); }

void getFirstKillInfo(int mission, int job) {
    NetSendScript("getFirstKillInfo", Value::table({{"id", mission}, {"jobid", job}}));
}

void ss2c_mission_info(const Value& rows) {
    const std::vector<Value::Entry> entries = rows.entries();
    bool firstClear = false;
    for (const auto& [key, fields] : entries) {
        const int mission = key.toInt();
        if (!MissionEntryConf::getDataByIndex(mission)) continue;
        const Row row = readRow(fields);
        // This must be read before the row is overwritten. Only a mission held with 0 stars can be
        // won for the first time; an unreported one has -1, so old wins that arrive with a fetch
        // aren't taken for new ones.
        firstClear |= row.stars > 0 && getFightCountById(mission).stars == 0;
        state().data[mission] = row;
    }
    // Moved before the waiting steps and the signals run, so that they find the new current
    // mission.
    setMaxNormalIndex();
    // While requests are outstanding, a report counts as the reply to the oldest of them: the mode
    // stays as it is and rowsChanged isn't raised.
    if (getChapNum > 0) return countReply();
    if (entries.size() == 1 && getStarById(entries[0].key.toInt()) > 0) confirm(entries[0].key.toInt(), firstClear);
    events().rowsChanged();
}

void s2c_MSStarInfo(const Value& stars) {
    const int chapter = stars["chap"].toInt();
    if (!ChapterConf::getDataById(chapter)) return;
    state().starData[g_MISSION_INDEX_NORMAL][chapter] = {stars["n_star"].toInt(), stars["n_rwd"].toInt()};
    state().starData[g_MISSION_INDEX_ELITE][chapter] = {stars["e_star"].toInt(), stars["e_rwd"].toInt()};
    events().starsChanged();
}

void setFbMax(std::optional<int> normalChapter, std::optional<int> eliteChapter) {
    if (eliteChapter) state().maxEliteChap = std::clamp(*eliteChapter, 1, maxChap);
    if (!normalChapter) return;
    setmaxNormalChap(*normalChapter);
    // Listeners get the number as it was told, even when the player's level holds maxNormalChap
    // lower.
    events().normalChapterTold(*normalChapter);
}

// Opens the next chapter when the mission is the last of its side's highest open chapter; other
// missions change nothing. With maxNormalChap at 4, winning chapter 4's last normal mission asks
// for 5. lastChap becomes 5 even if the level keeps maxNormalChap at 4. The elite branch doesn't
// look at the stars itself, so a caller has to make sure that the mission is won.
void checkLastMission(int mission) {
    const auto at = find(mission);
    if (!at) return;
    State& progress = state();
    const ChapterConf::Row& chapter = *ChapterConf::getDataById(at->chapter);
    const int next = chapter.id + 1;
    if (mission == lastOf(chapter.team) && getStarById(mission) > 0 && chapter.id == progress.maxNormalChap) {
        setmaxNormalChap(next);
    } else if (mission == lastOf(chapter.elite) && chapter.id == progress.maxEliteChap) {
        progress.maxEliteChap = std::min(next, maxChap);
    } else {
        return;
    }
    // After the final chapter there is nothing left to propose.
    if (next > maxChap) return;
    progress.lastChap = next;
    progress.lastChapType = at->side;
}

void checkMaxMission() {
    // Both missions are picked before the loop starts, so opening a chapter on one side can't
    // change which mission is checked for the other.
    for (const int mission : {lastOf(ChapterConf::getDataById(state().maxNormalChap)->team),
                              lastOf(ChapterConf::getDataById(state().maxEliteChap)->elite)}) {
        if (getStarById(mission) > 0) checkLastMission(mission);
    }
}

void setmaxNormalChap(int chapter) {
    // Walks down to the first chapter that the level allows: told 7 with a level that suffices for
    // 5, it tries 7, 6 and 5. If none above 1 fits, the old value stays.
    for (int id = std::min(chapter, maxChap); id > 1; --id) {
        if (OwnPlayer::getInstance().getSelfLevel() < ChapterConf::getDataById(id)->level) continue;
        state().maxNormalChap = id;
        return;
    }
}

void setMaxNormalIndex() {
    const auto& missions = ChapterConf::getDataById(state().maxNormalChap)->team;
    int& current = state().maxNormalIndex;
    if (current == 0) current = missions[0];
    // A current mission that isn't won yet stays current.
    if (getStarById(current) == 0) return;
    for (const int mission : missions) {
        // Steps on past each won mission and stops at the first open one behind it: of 11, 12 and
        // 13 with the first two won, it goes from 11 to 12 to 13. A later mission that has stars
        // pulls it over a gap. The ids in a chapter must ascend for this.
        if (mission > current && (getStarById(mission) > 0 || getStarById(current) > 0)) current = mission;
    }
}

}  // namespace vuro::MissionData
