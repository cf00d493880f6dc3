/*
 * Shows the levels of worship with their rewards and prices, and sends the one the player
 * confirms. The page opens on the server's answer: requestShow stores the opening and asks, and
 * InitData runs it when the reply comes. InitData also keeps `count`, the number of times left,
 * which SendSXToSvr checks before anything else. A successful worship brings a reply that passes
 * through InitData again, so the counters follow it.
 */
#include "features/guild/welfare/FactionSanders.h"

#include "config/guild/GuildRules.h"
#include "core/constants/Items.h"
#include "core/func/Numbers.h"
#include "features/guild/frame/Rows.h"
#include "features/purchase/Purchase.h"
#include "model/activities/Activities.h"
#include "model/player/OwnPlayer.h"
#include "network/NetSend.h"
#include "network/http/JournalHttp.h"
#include "ui/cells/ItemGrid.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/OpenPages.h"
#include "ui/page/UIManager.h"

namespace vuro {

namespace {

using namespace GuildRules;

constexpr int kLevels = std::size(kWorships);

const char* currencyOf(const Worship& worship) { return worship.coin == g_COINS_MONEY ? "银两" : "金币"; }

}  // namespace

FactionSanders::FactionSanders() : GuildPage("FactionSanders", "帮派祭天") {
    for (int level = 1; level <= kLevels; ++level)
        button(valueToString("btnJT", level), [this, level] { SendSXToSvr(level); });
}

void FactionSanders::fill() {
    // Until a reply brings the real number, a tap is refused.
    count = 0;
    leadBackTo("FactionFunction");
    closeOnLeaving();
    for (int level = 1; level <= kLevels; ++level) {
        const Worship& worship = kWorships[level - 1];
        const std::pair<int, int> rewards[] = {
            {kContributionItem, worship.bg}, {worship.itemId, worship.expItem}, {kGuildExpItem, worship.exp}};
        // Each panel must have at least three children, one for each reward; `at` throws if there
        // are fewer.
        const std::vector<Node*> slots = get(valueToString("PanelItem", level)).children();
        for (size_t i = 0; const auto& [itemId, amount] : rewards)
            placeInMiddle(*slots.at(i++)->add(Func::createItemGridByItemidAndCount(itemId, amount)));
        setText(valueToString("txtCost", level), valueToString("花费 ", worship.price, currencyOf(worship)));
    }
    watch(OwnPlayer::getInstance().coinsChanged, [this] { showCoins(); });
    showCoins();
    // A new day changes the number left, so it is asked for again while the page is open.
    watch(Activities::events().dayTurned, [] { NetSendScript("c2s_faction_pray_info"); });
    JournalHttp::caoZuoLog(Value::table({{"caozuo", "帮派祭天UI"}}));
}

void FactionSanders::showCoins() const {
    const MeInfo& me = OwnPlayer::getInstance().mMeInfo;
    setText("txtMyMoney", Func::toMoneyStr(me.mMoney));
    setText("txtMyGold", Func::toMoneyStr(me.mGoldCoin));
}

void FactionSanders::requestShow() {
    // The opening is put off, and the page it was called from stays up until this one is shown.
    openWhenTold_ = unlessAnotherOpens([this] {
        Show();
        UIManager::closeUI("FactionFunction");
    });
    NetSendScript("c2s_faction_pray_info");
}

void FactionSanders::InitData(const Value& reply) {
    // Taking the function out of the member makes it run once; later replies merely refresh. It
    // must run before the check below, which would otherwise drop the very reply that opens the
    // page, and before `count` is read, since fill sets that to 0.
    if (const auto open = std::exchange(openWhenTold_, nullptr); open && !IsShow()) open();
    if (!IsShow()) return;
    count = reply["cnt"].toInt();
    if (reply.has("total")) setText("txtJTCount", reply["total"].toInt());
    if (!reply.has("cnt")) return;
    setText("txtLeftCount", count);
    for (int level = 1; level <= kLevels; ++level) get(valueToString("btnJT", level)).setBright(count > 0);
}

void FactionSanders::showSample() {
    GuildPage::showSample();
    InitData(Value::table({{"cnt", 1}, {"total", 37}}));
}

// A reply without "rst" is ignored in silence; a result other than 1 is told as a failure and
// changes no counter.
void FactionSanders::showResult(const Value& reply) {
    if (!reply.has("rst")) return;
    if (reply["rst"].toInt() != 1) return tell("祭天操作失败，请联系客服");
    InitData(reply);
    tell("祭天成功");
}

void FactionSanders::SendSXToSvr(int level) const {
    if (count <= 0) return tell("今天已经祭天过了");
    const Worship& worship = kWorships[level - 1];
    const MeInfo& me = OwnPlayer::getInstance().mMeInfo;
    const bool inSilver = worship.coin == g_COINS_MONEY;
    // The price is held against the currency of this level alone. If it falls short, the player is
    // offered the matching purse to buy and told why the worship failed.
    if (worship.price > (inSilver ? me.mMoney : me.mGoldCoin)) {
        Purchase::showStarGeneralBuyById(inSilver ? g_ITEM_YIN_QIAN_DAI : g_ITEM_JIN_QIAN_DAI, 1);
        return tell(valueToString(currencyOf(worship), "不足，祭天失败"));
    }
    TipsLayer::Instance().showWarning(
        {valueToString("本次祭天将要花费 ", worship.price, currencyOf(worship), "\n祭天后：帮贡+", worship.bg,
                       " 帮派经验+", worship.exp, "，是否继续？"),
         [level] {
             // The server counts the levels from 0, so the first button sends 0.
             NetSendScript("c2s_faction_pray", Value::table({{"type", level - 1}}));
         }});
}

}  // namespace vuro
