#include "features/guide/Guide.h"

#include <algorithm>

#include "base/Find.h"
#include "core/audio/AudioMananger.h"
#include "core/state/FightState.h"
#include "core/state/RoleFlags.h"
#include "core/state/Startup.h"
#include "engine/platform/KMGameInterface.h"
#include "features/guide/FlyingFinger.h"
#include "features/guide/GuideChecks.h"
#include "features/guide/StepTargets.h"
#include "features/guide/TouchLayer.h"
#include "model/items/BackpackData.h"
#include "network/NetSend.h"
#include "network/http/JournalHttp.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/UIManager.h"
#include "world/map/MapClass.h"
#include "world/player/ObjectManager.h"
#include "world/team/Team.h"

namespace vuro::Guide {

namespace {

constexpr int kStartSign = 0, kEndSign = 100;
constexpr int kFormationTask = 20023, kGuideWithoutRepeats = 16;
constexpr int kLastCheckedStep = 2, kStepBeforeInlay = 2;
constexpr Node::Tag kFallBackTag = 19983;
constexpr double kFallBackSeconds = 5;

Entry* entryOf(int guideid) { return findValue(state().guidelist, guideid); }

Entry& startAnew(const GuideRow& row, int taskId) {
    const int first = row.chick == 0 ? 1 : 2;
    return state().guidelist[row.guideid] = {row.id, row.guideid, first, first, first == 1, taskId, row.bindtask == 1};
}

void forgetShownStep() { state().currTaskId = state().currStep = 0; }

void reportMission(std::string_view event, const GuideRow& row) {
    if (startup().g_TalkingDataGAOpen && !row.name.empty())
        gameInterfaceCall0(event, {valueToString("新手指引id:", row.id, ":", row.name)});
}

void SendDoGuideLog(int guideid, int sign) {
    const GuideRow* row = GuideConf::getGuideInfo(guideid);
    if (!row) return;
    JournalHttp::newPlayerGuideLog(
        Value::table({{"tutorial_id", row->id}, {"tutorial_name", row->name}, {"type_sign", sign}}));
    if (sign == kEndSign) forgetShownStep();
}

void sendGuideLevelAdd(int guideid) { NetSendScript("c2s_guidelevel_add", Value::table({{"id", guideid}})); }

bool PushLevelGuide(int guideid) { return state().levellist.insert(guideid).second; }

// False when it was finished before.
bool reportFinished(int guideid) {
    const bool isNew = PushLevelGuide(guideid);
    if (isNew) sendGuideLevelAdd(guideid);
    return isNew;
}

void finish(int guideid) {
    reportFinished(guideid);
    state().guidelist.erase(guideid);
}

void UpdateTaskGuide() {
    for (const int guideid : state().levellist) {
        const GuideRow* row = GuideConf::getGuideInfo(guideid);
        if (!row || row->taskid <= 0) state().guidelist.erase(guideid);
    }
}

void pushDoList(const Entry& entry) {
    if (entry.guideid == kGuideWithoutRepeats) state().dolist[entry.guideid] = entry.curstep;
    if (const GuidestepRow* shown = GuidestepConf::getGuidestepInfo(entry.id, entry.curstep - 1)) {
        for (const int sound : shown->sound) AudioMananger::getInstance().playEffect(sound);
    }
    SendDoGuideLog(entry.guideid, entry.curstep - 1);
}

bool show(Entry& entry, int step) {
    const Shown shown = ShowGuideByIdStep(entry.id, step);
    if (shown == Shown::Nothing) return false;
    const bool detour = shown == Shown::StoneInlay;
    state().currTaskId = entry.guideid;
    state().currStep = detour ? kStepBeforeInlay : step;
    entry.curstep = detour ? kStepBeforeInlay : step + 1;
    pushDoList(entry);
    return true;
}

// Such a step has its turn right after the one before it, and none once the window is closed.
const GuidestepRow* closingStep(int id, int step) {
    const GuidestepRow* row = GuidestepConf::getGuidestepInfo(id, step);
    return row && row->control == "btnClose" ? row : nullptr;
}

bool showNextOf(Entry& entry, bool advance) {
    if (const auto* closing = closingStep(entry.id, entry.curstep); closing && !UIManager::isShow(closing->ui))
        ++entry.curstep;
    const int steps = GuidestepConf::getMaxStep(entry.id);
    const int reached = entry.curstep - (entry.startstep - 1);
    if (advance && steps > 0 && steps < reached) {
        if (entry.level || !entry.bindtask) finish(entry.guideid);
        return false;
    }
    const auto done = state().dolist.find(entry.guideid);
    if (done != state().dolist.end() && reached <= done->second) return false;
    if (entry.curstep <= kLastCheckedStep && !CheckGuideFunc(entry.guideid)) return false;

    const bool atStart = entry.curstep == entry.startstep || (entry.doing && entry.curstep < entry.startstep);
    if (atStart && show(entry, entry.curstep)) return entry.doing = true;
    for (int step = entry.curstep + atStart; step <= GuidestepConf::kMostSteps; ++step) {
        if ((step > entry.curstep && closingStep(entry.id, step)) || !show(entry, step)) continue;
        if (!entry.bindtask && steps < entry.curstep) finish(entry.guideid);
        return true;
    }
    return false;
}

// A free-standing guide that has lost the screen halfway counts as finished, and sits out this one choice.
std::vector<int> candidates() {
    std::vector<int> guides;
    for (const auto& [guideid, entry] : state().guidelist) {
        const bool leftHalfway = guideid != state().currTaskId && !entry.bindtask && entry.curstep > entry.startstep;
        if (!leftHalfway || !reportFinished(guideid)) guides.push_back(guideid);
    }
    std::ranges::sort(guides, {}, [](int guideid) { return entryOf(guideid)->id; });
    return guides;
}

bool CheckFightRound(int bout, const GuideFightRow::Bouts& bouts) {
    return bouts.entry(1) == 0 || bouts.contains(bout);
}

void checkPutEquip() {
    for (const auto& [oid, item] : ItemTable(BackpackData::getBackPackData())) {
        if (UIManager::callUIFunction("QuickUseUI", "checkItem", oid).isTruthy()) return;
    }
}

void fallBack(int guideid) {
    state().tempEffect = false;
    Entry* entry = entryOf(guideid);
    if (!entry || !entry->doing || state().currTaskId != guideid || state().currStep != 1) return;
    entry->curstep = entry->startstep;
    entry->doing = false;
    RemoveEffect();
    ShowTaskGuide();
}

// There he does without being shown, as on an activity's map, or sees what he lacks, such as silver.
void openLessonsWindow(int id) {
    const GuidestepRow* second = GuidestepConf::getGuidestepInfo(id, 2);
    if (second && second->newui == 1) UIManager::showUI(second->ui);
}

void leadIn(int taskId, int guideid) {
    state().tempEffect = true;
    flyFingerFromTask(taskId);
    TipsLayer::Instance().stopActionsByTag(kFallBackTag);
    TipsLayer::Instance().after(
        kFallBackSeconds, [guideid] { fallBack(guideid); }, kFallBackTag);
}

}  // namespace

State& state() {
    static State tutorial;
    return tutorial;
}

const GuidestepRow* shownStep() {
    const GuideRow* row = GuideConf::getGuideInfo(state().currTaskId);
    return row ? GuidestepConf::getGuidestepInfo(row->id, state().currStep) : nullptr;
}

const GuideRow* getGuideInfoById(int id) {
    const auto rows = GuideConf::data();
    return findEntry(rows, id, &GuideRow::id);
}

int GetGuideCount() {
    return int(std::ranges::count_if(state().guidelist, [](const auto& listed) { return listed.second.doing; }));
}

std::vector<const GuideFightRow*> fightHints(bool ofPet, int bout) {
    std::vector<const GuideFightRow*> hints;
    for (const auto& [task, rows] : state().fightlist) {
        for (const GuideFightRow* row : rows) {
            if (CheckFightRound(bout, ofPet ? row->petround : row->meround)) hints.push_back(row);
        }
    }
    return hints;
}

void SetLevelList(std::set<int> finished) {
    state().g_LevelList = true;
    state().levellist = std::move(finished);
    CheckLevelGuide(ObjectManager::myLevel());
    UpdateTaskGuide();
}

void CheckLevelGuide(int level) {
    bool started = false;
    for (const int guideid : GuideConf::getGuideByLevel(level)) {
        if (!state().g_LevelList || state().levellist.contains(guideid) || entryOf(guideid)) continue;
        started = startAnew(*GuideConf::getGuideInfo(guideid), 0).level = true;
    }
    if (!started) return;
    LayoutListener(true);
    ShowTaskGuide();
}

void CheckNewGuide(int taskId) {
    const GuideRow* row = GuideConf::getInfoByTaskId(taskId);
    if (!row) return;
    reportMission("TDGAMission.onBegin", *row);
    SendDoGuideLog(row->guideid, kStartSign);
}

void CheckTaskGuide(int taskId) {
    if (const GuideRow* row = GuideConf::getInfoByTaskId(taskId)) {
        startAnew(*row, taskId);
        LayoutListener(true);
        dropPendingAdvance();
        if (state().g_LevelList) ShowTaskGuide();
    }
    if (auto rows = GuideFightConf::getFightInfo(taskId); !rows.empty()) state().fightlist[taskId] = std::move(rows);
}

void DelTaskGuide(int taskId) {
    state().fightlist.erase(taskId);
    const GuideRow* row = GuideConf::getInfoByTaskId(taskId);
    if (!row || row->bindtask != 1) return;
    state().guidelist.erase(row->guideid);
    if (GetGuideCount() == 0) LayoutListener(false);
    reportMission("TDGAMission.onCompleted", *row);
    if (state().currTaskId == row->guideid) RemoveEffect();
    SendDoGuideLog(row->guideid, kEndSign);
}

void StartGuideTask(int taskId, std::string_view arg) {
    if (taskId == kFormationTask && Team::getInstance().getMyLeaveStatus() == 1) return tell("请退出队伍再进行操作");
    if (arg == "QuickUseUI") return checkPutEquip();
    const GuideRow* row = GuideConf::getInfoByTaskId(taskId);
    if (!row) return;
    Entry* entry = arg == "reset" ? &startAnew(*row, taskId) : entryOf(row->guideid);
    if (!entry) return;
    entry->curstep = 1;
    entry->doing = true;
    LayoutListener(true);
    dropPendingAdvance();  // the tap on the task is no answer to the step that it shows
    if (ShowTaskGuide()) return leadIn(taskId, row->guideid);
    if (arg != "reset" && !arg.empty()) tell(arg);
    if (arg == "reset" && (!checkIsNormalMap() || !CheckGuideFunc(row->guideid))) openLessonsWindow(row->id);
}

bool ShowTaskGuide(bool advance) {
    roleFlags().g_ShowGuideFirst = true;
    state().mForce = false;
    if (TipsLayer::Instance().showOpenBtnFlag || !checkIsNormalMap() || fightState().inFight) {
        releaseUnmarkedHole();
        return false;
    }
    for (const int guideid : candidates()) {
        if (Entry* entry = entryOf(guideid); entry && showNextOf(*entry, advance)) return true;
    }
    if (!state().tempEffect) {
        RemoveEffect();
        procNoTouchLayout(false);
    }
    forgetShownStep();
    return false;
}

void repeatStep() {
    Entry* entry = entryOf(state().currTaskId);
    if (entry && touchRules().TouchGuide) entry->curstep = state().currStep;
}

void skipCurGuide() {
    const int guideid = state().currTaskId;
    if (guideid == 0) return;
    sendGuideLevelAdd(guideid);
    PushLevelGuide(guideid);
    state().guidelist.erase(guideid);
    RemoveEffect();
    SendDoGuideLog(guideid, kEndSign);
}

void clearData() {
    RemoveEffect();
    state().guidelist.clear();
}

void Reset() {
    state() = {};
    roleFlags().g_ShowGuideFirst = false;
    TipsLayer::Instance().stopActionsByTag(kFallBackTag);
    LayoutListener(false);
    procNoTouchLayout(false);
}

}  // namespace vuro::Guide
