#include "features/chat/input/TesterCommands.h"

#include "base/Json.h"
#include "base/Log.h"
#include "base/Text.h"
#include "core/KMTimer.h"
#include "core/LogFile.h"
#include "core/Settings.h"
#include "core/func/RichEscape.h"
#include "core/platform/Device.h"
#include "core/state/GlobalValues.h"
#include "core/state/TesterFlags.h"
#include "features/home/Home.h"
#include "features/story/stage.h"
#include "network/NetSend.h"
#include "ui/kit/ColorTheme.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/BasePage.h"
#include "ui/page/UIManager.h"
#include "world/map/MapLook.h"
#include "world/object/BaseObject.h"
#include "world/player/ObjectManager.h"

namespace vuro {

namespace {

void setLogs(bool on) {
    setFileLog(on);
    testerFlags().g_testerCombatLog = settings().g_releasecclog = on;
}

void setFlag(bool& flag, const Value& word, const char* on, const char* off) {
    if (word == on || word == off) flag = word == on;
}

void setTheme(const Value& words) {
    if ((words[1] != "gray" && words[1] != "switchcolor") || !words.has(2)) return;
    testerTheme() = {words[1].toText(), words[2].maybeInt()};
    ChangeNewColorTmp(Home::screen());
    ChangeNewColorTmp(GetPageInst("ChatPanel")->bg());
}

Value memoryRecordIn(const Value& process) {
    for (const auto& [name, field] : process.entries()) {
        if (field.has("nativePrivateDirty")) return field;
    }
    return {};
}

void showMemory(const Value&) {
    const Value memory = memoryRecordIn(getGameProcessInfo());
    if (!memory.isTable()) return;
    const int64_t dirty = memory["dalvikPrivateDirty"].toInt64() + memory["nativePrivateDirty"].toInt64() +
                          memory["otherPrivateDirty"].toInt64();
    TipsLayer::Instance().showWarning(valueToString(dirty, "-", escapeRichText(toJson(memory))));
}

void showMemoryPanel(const Value&) {
    if (Node* panel = settings().g_DisplayStats ? Home::getChild("mMemInfoRoot") : nullptr) panel->setVisible(true);
}

void setAutoTask(const Value& words) {
    const bool off = words[1] == "false" || words[1] == "0" || words[1] == "FALSE";
    g_globalValues.closeAutoTask = off;
    tell(off ? "关闭自动任务" : "开启自动任务");
}

struct Switch {
    std::string_view command;
    void (*run)(const Value& words);  // those after the command
};
constexpr Switch kSwitches[] = {
    {"##logopen", [](const Value&) { setLogs(true); }},
    {"##logclose", [](const Value&) { setLogs(false); }},
    {"##showconsole", [](const Value& words) { Log::setConsole(words[1] != "false"); }},
    {"##setmapcolor", [](const Value& words) { MapManager::updateMapRenderer(words[1].toText(), words[2].toInt()); }},
    {"##setuicolor", setTheme},
    {"##switchsocketlog",
     [](const Value& words) { setFlag(testerFlags().g_logsocketsend, words[1], "open", "close"); }},
    {"##switchmovelog", [](const Value& words) { setFlag(testerFlags().g_log_moveinfo, words[1], "open", "close"); }},
    {"##showmem", showMemory},
    {"##viewmem", showMemoryPanel},
    {"##forceOldTouchRange",
     [](const Value& words) { setFlag(testerFlags().g_forceOldTouchRange, words[1], "true", "false"); }},
    {"##autotask", setAutoTask},
};

void openDyeTest() {
    UIManager::showUI("TestRanseUI");
    KMTimer::delayCall("closeChatPanal", 0.1, [] { UIManager::closeUI("ChatPanel"); });
}

void reloadLayout(std::string_view window) {
    const std::string name(window.empty() ? "ChatPanel" : window);
    UIManager::reloadUI(name);
    tell("重置:" + escapeRichText(name) + ".json");
}

void playStage(std::string_view id) {
    const int64_t story = id.empty() ? 1 : stage::idOf(id);
    UIManager::closeUI("ChatPanel");
    stage::init(story);
}

void setOwnPart(int slot, int id) {
    if (BaseObject* own = ObjectManager::getSelfObject()) own->SetBodyPartId(slot, id);
}

void setCloak(std::string_view text) {
    const int id = Value(text).toInt();
    if (id <= 0) return;
    setOwnPart(OBJECTBODY_CLOAK, id);
    tell(valueToString("成功设置披风资源:", id));
}

void dyePart(std::string_view text) {
    BaseObject* own = ObjectManager::getSelfObject();
    if (!own || leadingDigits(text).empty()) return;
    const int hue = Value(text.substr(1)).toInt();
    own->setObjectColorInfo(hue >= 1 && hue <= 359 ? 1 : hue == 360 ? 2 : 0, hue, text[0] - '0');
}

void fakeRedPacketEvent(std::string_view text) {
    const int code = Value(text.substr(0, 1)).toInt();
    Value record = Value::table({{"1", code >= 1 && code <= 3 ? code : 4}});
    if (code == 2) record.set("2", 108).set("3", 10);
    redPacketEventFaked(record);
}

void setWeapon(std::string_view text) {
    const int number = Value(text).toInt(), last = number % 10;
    if (number / 10 == 4) setOwnPart(OBJECTBODY_WEAPON, last == 0 ? 0 : 90011 + last);
    if (number / 10 == 5) setOwnPart(OBJECTBODY_WEAPONEFF, last == 0 ? 0 : 90041 + last);
}

struct Test {
    std::string_view start;
    void (*run)(std::string_view rest);
};
// The first that fits counts.
constexpr Test kTests[] = {
    {"#rld", reloadLayout},
    {"#stage", playStage},
    {"##cloak ", setCloak},
    {"##reload ", [](std::string_view) { cclog("design tables are part of the program: nothing to reload"); }},
    {"###", dyePart},
    {"##yiy ", fakeRedPacketEvent},
    {"##qrj ", [](std::string_view text) { TipsLayer::Instance().showMoveingLeftEffectGlobalNoticeMsg(text); }},
    {"##", setWeapon},
};

}  // namespace

bool testerLocalCmd(std::string_view text) {
    const std::vector<std::string> pieces = split(text, "|");
    const Switch* found = std::ranges::find(kSwitches, pieces.empty() ? "" : pieces[0], &Switch::command);
    if (found == std::end(kSwitches)) return false;
    Value words = Value::list();
    for (size_t i = 1; i < pieces.size(); ++i) words.append(pieces[i]);
    found->run(words);
    return true;
}

bool testerLocalCmd2(std::string_view text) {
    if (!settings().g_ShowErrorLog) return false;
    if (text == "##rs") return openDyeTest(), true;
    if (text == "##hide") return Home::hideHome(), true;
    if (const auto id = text.starts_with("#f") ? Value(text.substr(2)).maybeInt() : std::nullopt) {
        if (*id >= 1 && *id <= 3) NetSendScript("L_C2S_M_3_1", Value::table({{"id", *id}}));
        return true;
    }
    const Test* test = std::ranges::find_if(kTests, [text](const Test& each) { return text.starts_with(each.start); });
    if (test == std::end(kTests)) return false;
    test->run(trim(text.substr(test->start.size())));
    return true;
}

}  // namespace vuro
