/*
 * Decides whether a feature is open, by the player's level or by the server's list of functions,
 * and on request signals the reason for a refusal. It also stores the history of announced
 * functions in the user settings and holds back icons whose level is not reached. A held icon
 * comes out only through updateIconBtnShow, which therefore has to run after the level rises.
 */
#include "model/gates/GameFunctionOpen.h"

#include <map>

#include "config/guide/IconBtnShowConf.h"
#include "config/guild/FactionFunctionConf.h"
#include "core/func/TableText.h"
#include "core/func/UserSettings.h"
#include "model/gates/OpenFunctions.h"
#include "model/player/OwnPlayer.h"

namespace vuro::GameFunctionOpen {

namespace {

constexpr std::string_view kHistoryKey = "openfuninfo";

std::map<int, HeldIcon> iconBtnData;

int ownLevel() { return OwnPlayer::getInstance().getSelfLevel(); }

bool answer(bool open, bool tell, std::string_view notice) {
    if (!open && tell) events().refused(notice);
    return open;
}

// An icon without a configuration row counts as open and is never held back.
bool isIconOpen(int iconId) {
    const auto* row = IconBtnShowConf::getDataById(iconId);
    return !row || ownLevel() >= row->level;
}

}  // namespace

Events& events() {
    static Events all;
    return all;
}

bool LevelCheck::operator()(bool tell) const { return answer(ownLevel() >= level, tell, notice); }

bool checkOpenFactionDiscipline(bool tell) {
    // Without a row there is no level to reach, so the function counts as open.
    const auto* row = FactionFunctionConf::getDataById(g_Faction_XiuLian);
    return !row || LevelCheck{row->level, valueToString("等级达到", row->level, "级开放帮派修炼功能！")}(tell);
}

bool FunctionCheck::operator()(bool tell) const {
    return answer(openFunctions().GetOpenFun(id), tell, FunOpenTipsConf::getClosedNotice(id));
}

const FunOpenTipsConf::Row* getOpenFun() { return FunOpenTipsConf::getNextTip(ownLevel(), getHistoryFun()); }

void addOpenFun(int id) {
    Value history = Value::list();
    for (const int earlier : getHistoryFun()) history.append(earlier);
    history.append(id);
    setUserString(kHistoryKey, tableToString(history));
}

std::vector<int> getHistoryFun() {
    const Value stored = tableLoadString(getUserString(kHistoryKey)).value_or(Value());
    std::vector<int> ids;
    for (const Value& id : stored.items()) {
        // A single entry that is not a number discards the whole history; the next addOpenFun then
        // writes a list with just its own id.
        if (!id.isNumber()) return {};
        ids.push_back(id.toInt());
    }
    return ids;
}

bool checkIconBtnShowById(int iconId, std::optional<HeldIcon> held) {
    if (isIconOpen(iconId)) return true;
    // Without `held`, an icon that is already kept stays as it is.
    if (held) iconBtnData[iconId] = std::move(*held);
    return false;
}

void delIconBtnShowById(int iconId) { iconBtnData.erase(iconId); }

void updateIconBtnShow() {
    // The loop runs over a copy because erasing, or a handler of the signal, may change the map.
    // The erase count skips icons that an earlier handler has already removed.
    for (const auto& [iconId, held] : std::map(iconBtnData)) {
        if (isIconOpen(iconId) && iconBtnData.erase(iconId) > 0) events().iconReleased(iconId, held);
    }
}

void resetIconBtnData() { iconBtnData.clear(); }

}  // namespace vuro::GameFunctionOpen
