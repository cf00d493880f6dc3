/*
 * Shows a reminder that an activity has started or is about to, with a button that leads there and
 * a cancel button that counts down. showTips holds a notice back while something else has the
 * screen, then drops it if it no longer applies. Once open, leaving the map or the start of a
 * story stage puts the notice back into waiting and closes the window. go closes it and follows
 * the activity's link.
 */
#include "features/activities/ActivityTipsUI.h"

#include <algorithm>
#include <array>

#include "core/KMTimer.h"
#include "core/state/FightState.h"
#include "features/activities/Joining.h"
#include "features/convoy/Convoy.h"
#include "features/story/stage.h"
#include "model/activities/Activities.h"
#include "model/links/Links.h"
#include "ui/kit/Seconds.h"
#include "ui/page/FloatingPages.h"
#include "ui/page/HomeSignals.h"
#include "ui/page/UIManager.h"
#include "ui/tips/tips.h"
#include "world/map/MapClass.h"
#include "world/walk/OwnWalk.h"

namespace vuro {

namespace {

constexpr std::string_view kWaitTimer = "ActivityTipsWait";
constexpr std::string_view kToWindow = "ui_";  // a link
constexpr float kAboveAllPages = 1000;

}  // namespace

ActivityTipsUI::ActivityTipsUI() : Page("ActivityTipsUI") {
    setOverlay();
    setPartOfPlace();
    button("btn_cancel", [this] { Close(); });
    button("btn_sure", [this] { go(); });
}

void ActivityTipsUI::showTips(const ActivityNotice& notice, bool hasWaited) {
    constexpr std::array kVerdicts{"ChallengeWin", "ChallengeLose", "CampResultUI", "CampOverUI"};
    const bool isBusy = fightState().inFight || g_ShowStage || tips::getCurShowTips() ||
                        std::ranges::any_of(kVerdicts, UIManager::isShow);
    // Two idle checks in a row are needed. Busy at the first check passes true on; idle at the
    // second still waits but passes false; idle at the third goes ahead.
    if (isBusy || hasWaited) {  // a verdict may follow right after the fight
        KMTimer::delayCall(kWaitTimer, 1, [=, this] { showTips(notice, isBusy); });
        return;
    }
    const ActivityRow* row = ActivityConf::getDataById(notice.eventid);
    if (!row || !checkIsNormalMap() || Convoy::checkMeIsEcorting() || Activities::isFinished(row->id)) return;
    // The link "ui_" plus a window name points to that window; if it is already open, the player
    // needs no reminder.
    if (row->dumpUrl.starts_with(kToWindow) && UIManager::isShow(row->dumpUrl.substr(kToWindow.size()))) return;
    // A reminder with no seconds left is not shown.
    if (ActivityReminder::of(*row, notice.key).seconds != 0 && Show()) setData(*row, notice);
}

void ActivityTipsUI::showSample() {
    const ActivityRow& row = *ActivityConf::getDataById(Activities::qiYuanId);
    if (Show()) setData(row, {row.id, ActivityNotice::kStarted});
}

void ActivityTipsUI::AfterCreate() {
    moveToUpperLayer(*this);  // where the NPCs speak
    const float depth = getTopZ() + kAboveAllPages;
    mask()->setDepth(depth - 1);
    // The mask sits one below the panel, and both lie above the top depth measured here.
    bg()->setDepth(depth);
    tips::keepTapsFrom(*bg());
}

// A notice still waiting on this timer is dropped.
void ActivityTipsUI::Reset() { KMTimer::killTimer(kWaitTimer); }

void ActivityTipsUI::setData(const ActivityRow& row, const ActivityNotice& notice) {
    const ActivityReminder reminder = ActivityReminder::of(row, notice.key);
    data = &row;
    setText("msg", reminder.text);
    countDown(get("BitmapLabel_41"), reminder.seconds, [this](int eventLeftTime) {
        // The label runs one behind the time left: 5 shows 4, 1 shows the plain word, and 0 closes
        // the window.
        setText("BitmapLabel_41", eventLeftTime > 1 ? valueToString("取消(", eventLeftTime - 1, ")") : "取 消");
        if (eventLeftTime == 0) Close();
    });
    // Passing true sends the notice to the timer even if nothing is busy at this moment.
    const auto showLater = [notice, this] { showTips(notice, true), Close(); };
    watch(homeSignals.mapShown, [=](bool onMap) {
        if (!onMap) showLater();
    });
    watch(stage::events().started, [=](auto&&...) { showLater(); });
}

void ActivityTipsUI::go() {
    if (!data) return Close();
    // Returns with the window still open, so the player can press again until the countdown ends.
    if (!isPlayedAnywhere(*data) && !ObjectMng::needsNoLeader()) return;
    // Taken before Close, so nothing after it has to read data.
    const std::string_view link = data->dumpUrl;
    Close();
    // If this fails, the reminder is already closed and no trip begins.
    if (!needsOrdinaryMap()) return;
    closeOwn();  // other windows would hide the way
    FuncKey::goTo(link);
}

}  // namespace vuro
