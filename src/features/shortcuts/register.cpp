#include "core/Features.h"
#include "core/constants/Screen.h"
#include "features/home/Home.h"
#include "features/shortcuts/HomeShortcuts.h"
#include "model/gates/GameFunctionOpen.h"
#include "ui/page/UIManager.h"

namespace vuro {

namespace {

void showReleasedIcon(int iconId, const GameFunctionOpen::HeldIcon& held) {
    if (iconId == g_kavremorZhiLuIconBtnId) UIManager::callUIFunction("KavremorZhiLuUI", "delayUpdateHomeBtnData", 1);
    if (iconId > g_kaiFuQiTianPaiHangIconBtnId || !held.group) return;
    HomeShortcuts::clearGroup(*held.group);
    HomeShortcuts::setHomeBtnData(*held.group, held.button);
    HomeShortcuts::ShowHomeBtnData();
}

}  // namespace

// The home screen's strip of timed offers and events.
void registerShortcuts(Features& features) {
    Home::events().built.connect(HomeShortcuts::ShowHomeBtnData);
    GameFunctionOpen::events().iconReleased.connect(showReleasedIcon);
    features.reset(ResetStage::Models, HomeShortcuts::reset);
}

}  // namespace vuro
