#pragma once

#include <functional>
#include <map>
#include <optional>

#include "base/Signal.h"
#include "base/Value.h"

// The player's way through the chapters. A chapter has two sides, g_MISSION_INDEX_NORMAL and g_MISSION_INDEX_ELITE;
// a position counts a side's missions from 1. What opens their screen stands in features/missions/MissionScreens.h.
namespace vuro::MissionData {

using Step = std::function<void()>;

inline constexpr int kNoLimit = -2;
inline constexpr int shouShaJxType = 1, shouShaSsType = 2;  // the two lists of first kills

struct Row {
    int stars = 0;
    int fought = 0, bought = 0;  // today
    int task = 0;                // of the main story, for which the mission waits
};

struct Stars {
    int star = 0;
    int rwd = 0;  // the claimed boxes, the first in the lowest bit
};

struct State {
    std::map<int, Row> data;                       // by mission
    std::map<int, std::map<int, Stars>> starData;  // by side and chapter
    int maxNormalChap = 1, maxEliteChap = 1;       // the highest open chapters
    int maxNormalIndex = 0;                        // the normal mission that is to be won next
    std::optional<int> lastChap, lastChapType;     // proposed after a chapter's last mission
    bool hasGet = false;                           // all open chapters have been asked for
    std::optional<int> mode;                       // g_MISSION_MODE_…: what the next report of one mission confirms
    int sweepn = 0;                                // 1 while a sweep of several times waits for its result
};
State& state();
void init();
void forgetRequests();  // their replies were lost with the link

struct Events {
    Signal<> rowsChanged, starsChanged;
    Signal<> timesBought;
    Signal<int> normalChapterTold;  // the highest, as the server named it
};
Events& events();

// Queries

struct FightCount {
    int stars = -1;  // of a mission that the server hasn't reported
    int allowed = 0, fought = 0;
};
int getStarById(int mission);
int getLeftCountById(int mission);  // or kNoLimit
FightCount getFightCountById(int mission);
int getBuyCountById(int mission);
int getCompTaskById(int mission);
bool isReached(int mission);  // the missions before it are won
Stars starsOf(int chapter, int side);
bool checkChapterAllPass(int chapter, int side);

struct Whereabouts {
    int chapter = 0, side = 0;
    std::optional<int> position;  // a hidden mission has none
};
std::optional<Whereabouts> find(int mission);

// Requests. A step runs once, when the rows that it waits for have come.

void sc2s_mission_get_info(Step step, int chapter);
void getAllMissionInfo(Step step = {});
void sc2s_mission_fight(int chapter, int position);
void sc2s_mission_fight_elite(int chapter, int position);
void sc2s_mission_fight_hide(int chapter, int position);
void c2s_missionBuyTimes(const Value& data);
void missionBuyTimes();
void c2s_missionSweep(int mission, int times);
void c2s_missionVideo(int mission);
void missionVideo(int mission, int job);
void getMSStarRwd(int chapter, int side, int box);
void getFirstKillList(int mission);
void getFirstKillInfo(int mission, int job);

// What the server tells

void ss2c_mission_info(const Value& rows);
void s2c_MSStarInfo(const Value& stars);
void setFbMax(std::optional<int> normalChapter, std::optional<int> eliteChapter);

// Progress

void checkLastMission(int mission);
void checkMaxMission();
void setmaxNormalChap(int chapter);  // or the next lower one that the player's level allows
void setMaxNormalIndex();

}  // namespace vuro::MissionData
