#include "features/exit/PlatformEvents.h"

#include <algorithm>

#include "base/Clock.h"
#include "base/Log.h"
#include "core/state/FightState.h"
#include "core/state/GlobalValues.h"
#include "engine/Director.h"
#include "engine/platform/KMGameInterface.h"
#include "features/exit/ExitUI.h"
#include "features/guide/Guide.h"
#include "features/home/Home.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/uisys.h"

namespace vuro {

namespace {

constexpr std::string_view kLoginWindows[] = {"Login", "ServerUI", "ChuangjianUI"};
constexpr int kMapTypeWithoutHome = 2;

void onKeyReleased(Key key) {
    cclogex("keycode:", key);
    if (key != Key::Escape) return;
    ExitUI& question = ExitUI::getInstance();
    question.IsShow() ? question.playOn() : TipsLayer::Instance().showExitUI();
}

void closeWindowStack() {
    if (!uisys::winUI::getShowUI() || std::ranges::any_of(kLoginWindows, uisys::winUI::isShowUI)) return;
    uisys::winUI::closeUI();
    if (Home::mapType() != kMapTypeWithoutHome) Home::setVisible(true);
    if (!fightState().inFight) Guide::Fighting(false);
}

void nativeResponseHandler(int id, const std::string& /*data*/) {
    cclogex("type:", id);
    if (id != static_cast<int>(nativeEvent::game_exit)) return;
    closeWindowStack();
    TipsLayer::Instance().showExitUI();
}

// It must always lead out: pressed again, or when the question can't be shown, it quits.
void onCloseButton() {
    const ExitUI& question = ExitUI::getInstance();
    const bool asked = question.IsShow();
    if (!asked) NativeResponse::getInstance().raise(static_cast<int>(nativeEvent::game_exit), "");
    if (asked || !question.IsShow()) Director::quit();
}

}  // namespace

void registerKeypad() {
    Director::events().keyReleased.connect(onKeyReleased);
    Director::events().active.connect([] { g_globalValues.lastPressKeyTime = Clock::monotonic(); });
    cclog("register keyboard");
}

void registerNativeResponse() {
    NativeResponse::getInstance().listen(NativeEvents::kEveryEvent, nativeResponseHandler, "nativeResponseHandler");
    Director::events().onCloseButton = onCloseButton;
}

}  // namespace vuro
