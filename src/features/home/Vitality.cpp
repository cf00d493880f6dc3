#include "features/home/Vitality.h"

#include <utility>

#include "config/shop/EnergyConf.h"
#include "config/shop/VipConf.h"
#include "engine/layout/Layout.h"
#include "engine/widget/Button.h"
#include "features/home/HomeState.h"
#include "model/player/OwnPlayer.h"
#include "network/NetSend.h"
#include "ui/kit/Seconds.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/OpenPages.h"
#include "ui/page/PageSounds.h"
#include "ui/tips/tips.h"
#include "ui/tips/units/InfoTips.h"
#include "world/player/ObjectManager.h"

namespace vuro {

namespace {

constexpr Vec2 kTipPlace(280, 440);  // near the head, clear of the notices in the middle
constexpr float kButtonGap = 8;

void confirmPurchase() {
    PlayDefSound();
    const OwnPlayer& me = OwnPlayer::getInstance();
    const int bought = me.getSelfEnergyBuyCount();
    if (me.getSelfEnergy() + EnergyConf::maxEnergy > EnergyConf::maxBuyEnergy) return tell("体力已达上限");
    if (const std::string objection = VipConf::objectionToBuying(VIP_POWER, me.mMeInfo.mVip, bought);
        !objection.empty())
        return tell(objection);
    const int price = EnergyConf::getNeedGoldByCount(int64_t{bought} + 1);
    if (price > me.getSelfGold()) return tell("元宝不足");
    TipsLayer::Instance().showWarning(valueToString("是否花费", price, "元宝购买", EnergyConf::maxEnergy, "点体力？"),
                                      ObjectManager::buyEnergy);
}

}  // namespace

void Home::askToBuyVitality() {
    changeHome([](HomeState& home) { home.buyAddVitalityCallFun = unlessAnotherOpens(buyAddVitalityTips); });
    NetSendScript("c2s_energy_buycount");
}

void runVitalityCallback() {
    std::function<void()> waiting;
    changeHome([&](HomeState& home) { waiting = std::exchange(home.buyAddVitalityCallFun, nullptr); });
    if (waiting) waiting();
}

void buyAddVitalityTips() {
    VitalityTips* const tip = tips::show<VitalityTips>(kTipPlace);
    if (!tip) return;
    nowAndEverySecond(*tip, [tip] { return tip->initDataView(), true; });
    const Node& box = *tip->find("bg");  // hangs from its upper left corner
    Button& buy = *box.parent()->add(makeStyled<Button>("button"), 0, "btnBuyVitality");
    buy.setText("购买体力");
    buy.setPosition(box.position() + Vec2(box.width() / 2, -box.height() - kButtonGap - buy.height() / 2));
    buy.onClick(confirmPurchase);
}

}  // namespace vuro
