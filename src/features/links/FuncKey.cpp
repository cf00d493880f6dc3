#include <algorithm>

#include "base/Log.h"
#include "core/constants/Activities.h"
#include "core/state/CrossServer.h"
#include "features/guide/Guide.h"
#include "features/links/LinkKinds.h"
#include "features/treasuremap/TreasureMap.h"
#include "model/tasks/StoryTaskData.h"
#include "network/NetSend.h"
#include "ui/notice/Tell.h"
#include "ui/page/OpenBy.h"
#include "world/tasks/Patrol.h"

namespace vuro {

namespace {

constexpr int kRoadActivity = 1;

bool startGuide(const Link& link) {
    Guide::StartGuideTask(link.taskId.value_or(0), link.key.has(2) ? link.key.text(2) : "");
    return true;
}

bool showTip(const Link& link) {
    if (link.key.has(2)) tell(link.key.text(2));
    return true;
}

bool startPatrol(const Link& link) {
    if (!needsNoFight()) return false;
    const TaskRecord* task = link.taskId ? StoryTaskData::find(*link.taskId) : nullptr;
    if (!allowedOrTell(task != nullptr, "任务数据错误")) return false;
    if (task->ptrl) StoryTaskData::s2c_pt_enter_patrol({.id = task->ptrl->id, .pt = task->ptrl->pt});
    return true;
}

bool enterGuildMap(const Link& link) {
    if (link.key.text(2) == "faction") NetSendScript("c2s_faction_map_in");
    return true;
}

bool useTreasureMap(const Link& link) {
    if (const auto itemId = link.key.smallNumber(2)) TreasureMap::useItemById(*itemId, link.taskId);
    return true;
}

bool joinActivity(const Link& link) {
    if (link.key.number(2) == kRoadActivity) openBy("KavremorZhiLuUI", "gotoKavremorZhiLu");
    return link.key.number(2) != Activities::xingJiangXiaFanId || startHunt();
}

struct Kind {
    std::string_view name;
    bool (*follow)(const Link&);
};

constexpr Kind kKinds[] = {
    {"ui", openLinkedScreen}, {"npc", walkToNpc},       {"map", walkToCell},
    {"guide", startGuide},    {"tips", showTip},        {"round", startPatrol},
    {"fun", enterGuildMap},   {"item", useTreasureMap}, {"activity", joinActivity},
};

// "commit_KEY" reports the task's step, once however often the word stands there, and leaves KEY.
void commit(Link& link) {
    if (link.key.text(1) != "commit") return;
    NetSendScript("c2s_task_client_set", Value::table({{"taskid", link.taskId}}));
    while (link.key.text(1) == "commit") link.key.dropFirst();
}

}  // namespace

bool followLink(std::string_view key, std::string_view extra, std::optional<int> taskId) {
    if (key.empty()) return false;
    cclogex("FuncKey.goTo key ", key);
    if (!allowedOrTell(!crossServer().g_KUAFU_SEV, "跨服竞技场禁止该操作")) return false;
    Link link{LinkParts(key), LinkParts(extra), taskId};
    commit(link);
    const Kind* kind = std::ranges::find(kKinds, link.key.text(1), &Kind::name);
    return kind == std::end(kKinds) || kind->follow(link);
}

}  // namespace vuro
