#include "features/npc/NpcFuncData.h"

#include <utility>

#include "base/Log.h"
#include "config/tasks/NpcTalkConf.h"
#include "config/world/maps/NpcInfoConf.h"
#include "features/npc/NpcTalkUI.h"
#include "features/npc/NpcTasks.h"
#include "model/tasks/AutoTask.h"
#include "world/click/NpcClicks.h"
#include "world/object/BaseObject.h"
#include "world/player/ObjectManager.h"

namespace vuro::NpcFuncData {

namespace {

constexpr char kDefaultGreeting[] = "有事吗？没事别在我面前晃来晃去";

NpcMenu menu;
int NpcFuncSvr_npcid = 0;
bool mNpcTalkRecvEnd = false;

void startAfresh() {
    NpcFuncSvr_npcid = 0;
    clear();
}

bool acceptEntriesOf(int npcId) {
    if (std::exchange(mNpcTalkRecvEnd, false) && !NpcTalkUI::getInstance().IsShow()) startAfresh();
    if (checkNpcid() != 0 && checkNpcid() != npcId) return false;
    NpcFuncSvr_npcid = npcId;
    return true;
}

// True when the menu's one entry needed no window.
bool routeSingleTask() {
    if (getShowBtnCount() != 1 || !menu.services.empty()) return false;
    if (menu.mainTask) {
        cclog("showNpcUIData===============NpcFuncMainTask");
        NpcTasks::showStoryTalk(*menu.mainTask);
        return true;
    }
    const NpcTaskEntry entry = menu.tasks.front();
    if (entry.type == NpcTaskEntry::Type::Talk || NpcTasks::hasStoryTalk(entry.taskId)) {
        NpcTasks::showStoryTalk(entry.taskId);
        return true;
    }
    return entry.type == NpcTaskEntry::Type::HandIn && NpcTasks::handIn(entry.taskId);
}

void drawOwnLine(NpcLine& line) {
    const NpcTalkRow* drawn = NpcTalkConf::getNpcTalkMsg(line.npcId);
    line.text = drawn ? drawn->msg : kDefaultGreeting;
    if (drawn && drawn->soundId > 0) line.soundId = drawn->soundId;
}

}  // namespace

const NpcMenu& data() { return menu; }

int checkNpcid() { return getShowBtnCount() > 0 ? NpcFuncSvr_npcid : 0; }

int getShowBtnCount() { return static_cast<int>(menu.mainTask.has_value() + menu.tasks.size() + menu.services.size()); }

void clear() { menu = {}; }

void reset() {
    startAfresh();
    mNpcTalkRecvEnd = false;
}

void pushMainTask(int npcId, int taskId) {
    if (acceptEntriesOf(npcId)) menu.mainTask = taskId;
}

void pushTasks(int npcId, const std::vector<NpcTaskEntry>& tasks) {
    if (acceptEntriesOf(npcId)) menu.tasks.insert(menu.tasks.end(), tasks.begin(), tasks.end());
}

void pushServices(int npcId, std::vector<NpcService> services) {
    if (acceptEntriesOf(npcId)) menu.services = std::move(services);
}

void showNpcUIData(const NpcLine& greeting) {
    mNpcTalkRecvEnd = true;
    if (checkNpcid() != 0 && checkNpcid() != greeting.npcId) {
        cclogex("showNpcUIData===============npc error:_npcid", greeting.npcId, " ", checkNpcid());
        return startAfresh();
    }
    if (autoTask().autoTalkNpcId != greeting.npcId) autoTask().autoTalkNpcId.reset();
    if (!routeSingleTask()) setNpcTalk(greeting);
}

void setNpcTalk(NpcLine line) {
    cclogex("setNpcTalk======================npcid:", line.npcId);
    if (!line.text) drawOwnLine(line);
    const NpcRow* row = NpcInfoConf::getDataById(line.npcId);
    const BaseObject* object = ObjectManager::getNpc(line.npcId);
    if (!row && !object) return;
    const bool likeObject = object && (!row || row->npcShape == 0);
    const std::string name = line.name.value_or(likeObject ? object->mShowName : std::string(row->npcName));
    const int body = line.body.value_or(likeObject ? portraitBodyOf(*object) : row->npcShape);

    NpcTalkUI& window = NpcTalkUI::getInstance();
    window.setNpcTalkSoundId(line.soundId);
    if (!window.Show()) return;
    window.setInfo(*line.text, name, body);
    if (!line.withoutButtons) window.setBtn();
}

}  // namespace vuro::NpcFuncData
