/*
 * Shows the conditions for founding a guild beside what the player has, and sends the request once
 * name, VIP level and coins are in order. showConditions() runs on opening and again whenever the
 * player's numbers change. create() checks everything afresh and doesn't close the page; the
 * server's reply does that.
 */
#include "features/guild/joining/FactionBuild.h"

#include "config/guild/GuildRules.h"
#include "config/shop/VipConf.h"
#include "features/guild/frame/Rows.h"
#include "features/guild/joining/GuildName.h"
#include "features/purchase/Purchase.h"
#include "model/player/OwnPlayer.h"
#include "network/NetSend.h"
#include "ui/notice/Tell.h"
#include "ui/page/UIManager.h"
#include "ui/page/WidgetHelpers.h"

namespace vuro {

namespace {

using GuildRules::kFoundingPrice;

constexpr int kNeededVip = VipConf::lowestLevelWith(VIP_FACTION);

const MeInfo& me() { return OwnPlayer::getInstance().mMeInfo; }

const char* markFor(bool met) { return met ? "newui/faction/icon2.png" : "newui/faction/icon3.png"; }

}  // namespace

FactionBuild::FactionBuild() : Page("FactionBuild") {
    button("btnCreateOk", [this] { create(); });
    button("btnClose", [this] {
        UIManager::showUI("FactionList");
        Close();
    });
}

void FactionBuild::AfterCreate() {
    watch(OwnPlayer::getInstance().numbersChanged, [this] { showConditions(); });
    showConditions();
}

void FactionBuild::showConditions() const {
    const int64_t coins = me().mGoldCoin;
    setText("needVipTxt", valueToString("需要VIP等级：VIP", kNeededVip));
    setText("myVipTxt", valueToString("当前VIP等级：VIP", me().mVip));
    setText("needMoneyTxt", kFoundingPrice);
    // Rounds down for display: 25'999 shows as "2万", while 10'000 is still written out. The mark
    // below compares the exact amount.
    setText("myMoneyTxt", coins > 10'000 ? valueToString(coins / 10'000, "万") : valueToString(coins));
    SetImg(bg(), "ImgVip", markFor(me().mVip >= kNeededVip));
    SetImg(bg(), "ImgMoney", markFor(coins >= kFoundingPrice));
}

void FactionBuild::create() const {
    const std::string name = get("input").text();
    // The name comes first, so that nobody buys coins for one that is refused.
    if (const std::string objection = GuildName::objectionToFounding(name); !objection.empty()) return tell(objection);
    if (me().mVip < kNeededVip) return tell("VIP等级不足");
    // Holds its own copy of the name, as it may run only after the purchase, when the input could
    // have changed.
    const auto send = [name] { NetSendScript("c2s_create_faction", Value::table({{"name", name}})); };
    // Buys just the coins that are missing, not the whole price.
    me().mGoldCoin >= kFoundingPrice ? send() : Purchase::autoExchangeGoldCoin(kFoundingPrice - me().mGoldCoin, send);
}

}  // namespace vuro
