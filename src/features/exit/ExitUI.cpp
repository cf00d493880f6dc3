#include "features/exit/ExitUI.h"

#include "core/Channel.h"
#include "core/KMTimer.h"
#include "core/platform/JavaGameInterface.h"
#include "core/state/CrossServer.h"
#include "core/state/Session.h"
#include "features/guide/Guide.h"
#include "features/login/LoginFlow.h"
#include "ui/notice/TipsLayer.h"
#include "world/map/MapManager.h"

namespace vuro {

namespace {

constexpr double kFarewellSeconds = 0.5;  // for the quit message to go out

// What leaving now would cost the player, if anything.
std::optional<std::string> leavingWarning() {
    if (!crossServer().g_KUAFU_SEV || !MapManager::mapInfo) return std::nullopt;
    const std::optional<int>& mapType = MapManager::mapInfo->typeinfo;
    if (!mapType || mapType == kTournamentPlay) return std::nullopt;  // it is left without a loss
    if (mapType == kBrawlPlay) return "正在跨服大乱斗中，是否离开？";
    return "跨服竞技阶段下线就会失去参赛资格，不能参加活动，确认要离开吗？";
}

}  // namespace

ExitUI::ExitUI() : Page("ExitUI") {
    button("btnClose", [this] { playOn(); });
    button("btnContinue", [this] { playOn(); });
    button("btnExit", [this] { askToLeave(Goal::Quit); });
    button("btnChange", [this] { askToLeave(Goal::SwitchAccount); });
}

void ExitUI::AfterCreate() {
    const bool maySwitch = !JavaGameInterface::isNoSwitchAccount();
    setChildWidgetVisible("btnChange", maySwitch);
    setChildWidgetVisible("BitmapLabel_33", maySwitch);
    Guide::Fighting(false);  // its message would cover the buttons
}

void ExitUI::BeforeClose() { Guide::Fighting(true); }

void ExitUI::playOn() {
    if (!session().g_QuitGame) Close();
}

void ExitUI::askToLeave(Goal goal) {
    const std::optional<std::string> warning = leavingWarning();
    if (!warning) return leave(goal);
    Close();
    TipsLayer::Instance().showWarning(*warning, [this, goal] { leave(goal); });
}

void ExitUI::leave(Goal goal) {
    sayFarewell();
    KMTimer::delayCall("QuitGameClose", kFarewellSeconds, [this, goal] {
        if (IsShow()) Close();
        if (goal == Goal::Quit) {
            JavaGameInterface::exitGame();
        } else {
            setLoginWin(/*changeAccount=*/true);
        }
    });
}

}  // namespace vuro
