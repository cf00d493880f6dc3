/*
 * Turns incoming NPC messages and local signals into the services, tasks and marks that a talk
 * shows. Most handlers push what they read into NpcFuncData; npcFuncEnd and showStatueMenu then
 * have it shown, so pushes must come first. Head marks and the remembered NPC oid go to
 * ObjectManager instead. registerNpcs ties the handlers to their message names and signals, and
 * forgetTalks empties the shared state on a reset.
 */
#include "core/Features.h"
#include "features/npc/Chatter.h"
#include "features/npc/NpcFuncData.h"
#include "features/npc/NpcTalkUI.h"
#include "features/npc/NpcTasks.h"
#include "network/KeyChange.h"
#include "ui/page/UIManager.h"
#include "world/click/GuidedWalk.h"
#include "world/click/NpcClicks.h"
#include "world/map/MapManager.h"
#include "world/player/ObjectManager.h"

namespace vuro {

namespace {

using EntryType = NpcTaskEntry::Type;

constexpr int kRewardBoxNpc = 200700;

void npcFunc(const NetMessage& message) {
    const int npcId = message.msg["id"].toInt();
    // The reward box has its own window. npcFuncEnd skips the same id, so no talk page follows it.
    if (npcId == kRewardBoxNpc) return void(UIManager::showUI("UnKnowRewardBoxUI"));
    if (!message.msg.has("func")) return;
    std::vector<NpcService> services;
    for (const Value& pair : message.msg["func"].items()) {
        // A pair lacking its label or its request is left out.
        if (pair.has(1) && pair.has(2)) services.push_back({pair[1].toText(), pair[2].toText()});
    }
    NpcFuncData::pushServices(npcId, std::move(services));
}

void npcFuncEnd(const NetMessage& message) {
    const Value& end = message.msg;
    const auto npcId = end["id"].maybeInt();
    if (!npcId || *npcId == kRewardBoxNpc) return;
    NpcFuncData::showNpcUIData({.npcId = *npcId,
                                .text = end["text"].maybeText(),
                                .body = end["bid"].maybeInt(),
                                .name = end["name"].maybeText()});
}

// A statue's menu takes the path of npcFunc and npcFuncEnd in one go: services first, then the
// page.
void showStatueMenu(const StatueMenu& menu) {
    std::vector<NpcService> services;
    for (const auto& [label, request] : menu.options) services.push_back({label, request});
    NpcFuncData::pushServices(menu.npcId, std::move(services));
    NpcFuncData::showNpcUIData({.npcId = menu.npcId, .text = menu.text, .body = menu.body, .name = menu.name});
}

void onTalkTask(const Value& data) {
    const Value record = NetKeyChange(numberedKeys({"task_id", "id"}), data);
    const auto taskId = record["task_id"].maybeInt();
    if (!taskId) return;
    // A main story task has its own push; other tasks join the list as Talk entries.
    if (NpcTasks::isMainStory(*taskId)) return NpcFuncData::pushMainTask(record["id"].toInt(), *taskId);
    NpcFuncData::pushTasks(record["id"].toInt(), {{*taskId, EntryType::Talk}});
}

// Both lists go into one push, offers first: "1" = [5] and "2" = [7] give 5 as Offered, then 7 as
// HandIn.
void s2cNpcTask(const Value& data) {
    std::vector<NpcTaskEntry> tasks;
    for (const Value& id : data["1"].items()) tasks.push_back({id.toInt(), EntryType::Offered});
    for (const Value& id : data["2"].items()) tasks.push_back({id.toInt(), EntryType::HandIn});
    NpcFuncData::pushTasks(data["id"].toInt(), tasks);
}

void clear_btn(const Value& data) {
    NpcFuncData::clear();
    // Without an oid in the message the one remembered before stays.
    if (const auto oid = data["npc_oid"].maybeInt64()) ObjectManager::cashTalkToNpcOid = *oid;
}

void s2cNpcTaskState(const Value& data) {
    if (!data.has("state")) return;
    const char* mark = data["state"].toText() == "accept" ? "newui/task/npcstatus2.png" : "newui/task/npcstatus1.png";
    // Here "oid" is a list, while s2cDelNpcTaskState gets a single one. A state other than
    // "accept" takes the second picture.
    for (const Value& oid : data["oid"].items()) ObjectManager::showHeadImg(oid.toInt64(), mark);
}

void s2cDelNpcTaskState(const Value& data) {
    if (data.has("state") && data.has("oid")) ObjectManager::showHeadImg(data["oid"].toInt64(), "");
}

// Talk state is spread over several owners, so a new piece of it needs its line here, or it
// outlives the reset.
void forgetTalks() {
    NpcFuncData::reset();
    Chatter::stop();
    StoryTaskData::setTaskCallback();
    StoryTaskData::talkAhead.reset();
    ObjectManager::cashTalkToNpcOid = 0;
}

}  // namespace

void registerNpcs(Features& features) {
    features.window<NpcTalkUI>("NpcTalkUI").opener("showLine", &NpcTalkUI::showLine);
    MapManager::events().loaded.connect(Chatter::start);
    statueSpoke.connect(showStatueMenu);
    npcMenuAsked.connect(NpcFuncData::clear);
    features.frame("npcFunc", npcFunc);
    features.frame("npcFuncEnd", npcFuncEnd);
    features.script("S23", onTalkTask);
    features.script("s2cNpcTask", s2cNpcTask);
    features.script("clear_btn", clear_btn);
    features.script("s2cNpcTaskState", s2cNpcTaskState);
    features.script("s2cDelNpcTaskState", s2cDelNpcTaskState);
    features.reset(ResetStage::Models, forgetTalks);
}

}  // namespace vuro
