#include "config/world/activities/MineConf.h"
#include "core/Features.h"
#include "features/mines/MineIncomeLevelUI.h"
#include "features/mines/MineIncomeUI.h"
#include "features/mines/MiningInfoUI.h"
#include "features/shortcuts/HomeShortcuts.h"
#include "model/player/OwnPlayer.h"
#include "ui/effects/particleEffect.h"
#include "ui/kit/RedCircle.h"

namespace vuro {

namespace {

constexpr int kGroup = 58, kButtonType = 59;

// False when it is so already.
bool showShortcut(bool shown) {
    if (HomeShortcuts::isHomeBtnDataExist(kGroup, kButtonType) == shown) return false;
    shown ? HomeShortcuts::setHomeBtnData(kGroup, {.btnType = kButtonType}) : HomeShortcuts::clearGroup(kGroup);
    HomeShortcuts::ShowHomeBtnData();
    return true;
}

void checkMineHomeBtn(int level) {
    const bool reached = level >= MineInfoConf::getMineUnlockLevel(1);
    if (showShortcut(reached) && reached) Mines::askState();
}

void updateHomeBtnMine() {
    Node* button = HomeShortcuts::unit(kGroup);
    if (!button) return;
    Func::SetRedCircle(button, Mines::checkRedCircle());
    if (!Mines::checkRedCircle()) return particleEffect::stopParticleEffect(button);
    if (!particleEffect::isNodeParticleRunning(button)) HomeShortcuts::glow(*button);
}

}  // namespace

void registerMines(Features& features) {
    features.window<MiningInfoUI>("MiningInfoUI");
    features.window<MineIncomeUI>("MineIncomeUI");
    features.window<MineIncomeLevelUI>("MineIncomeLevelUI");
    features.script("SQKD_S2C_1", [](const Value& state) {
        showShortcut(true);
        Mines::recvData(state);
    });
    features.script("SQKD_S2C_2", Mines::recvUpdateData);
    features.reset(ResetStage::Models, Mines::Reset);

    Mines::changed.connect(updateHomeBtnMine);
    HomeShortcuts::drawn.connect(updateHomeBtnMine);
    OwnPlayer& me = OwnPlayer::getInstance();
    me.levelRose.connect([](int, int level) { checkMineHomeBtn(level); });
    me.entryFinished.connect([&me] { checkMineHomeBtn(me.getSelfLevel()); });
}

}  // namespace vuro
