#include "core/Features.h"
#include "features/chest/Chest.h"
#include "features/chest/ChestReward.h"
#include "features/home/Home.h"
#include "ui/kit/RedCircle.h"
#include "ui/tips/units/PetTips.h"

namespace vuro {
namespace {

void drawRedDot() { Func::SetRedCircle(Home::getChild("btnChest"), ChestData::showRed()); }

void connectSignals() {
    ChestData::Events& chests = ChestData::events();
    chests.freeDrawWaits.connect([](int box) { Chest::getInstance().setSelect(box); });
    chests.drawn.connect([](const auto& prizes) {
        if (Chest::isAwaited()) ChestReward::getInstance().showPrizes(Chest::type, prizes);
    });
    chests.redChanged.connect(drawRedDot);
    Home::events().built.connect(drawRedDot);
    petTipClosed.connect([] { ChestReward::getInstance().showItem(); });
}

}  // namespace

void registerChests(Features& features) {
    features.window<Chest>("Chest");
    features.window<ChestReward>("ChestReward");
    features.script("updateChestItem", ChestData::updateChestItem);
    features.script("updateChestTimes", ChestData::pushTimes);
    features.script("updateChestHotItems", ChestData::pushHotItems);
    features.start(connectSignals);
    features.reset(ResetStage::Models, [] {
        ChestData::Reset();
        Chest::getInstance().setSelect(ChestConf::kSilver);
    });
}

}  // namespace vuro
