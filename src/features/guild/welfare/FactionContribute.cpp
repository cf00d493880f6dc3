/*
 * Lets a player donate silver, items or gold to the guild and shows how much was given today. A
 * tap is first checked against what the player holds, and gold also against the day's limit and a
 * confirmation; then donate sends the request. Replies come back through showResult for one
 * donation and showTotals for the three totals, and both end in showTotal, which draws a total and
 * dims the buttons at the limit. The gold total is also kept in goldGiven_, which the next tap on
 * gold reads.
 */
#include "features/guild/welfare/FactionContribute.h"

#include "config/guild/GuildRules.h"
#include "features/guild/frame/Rows.h"
#include "features/home/Home.h"
#include "features/rewards/parts/ClaimButton.h"
#include "model/items/BackpackData.h"
#include "model/player/OwnPlayer.h"
#include "network/NetSend.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"
#include "ui/tips/SourceTip.h"

namespace vuro {

namespace {

using namespace GuildRules;

// Ten thousand and a hundred million, the units in which large sums of silver are written.
constexpr int64_t kWan = 10'000, kYi = 100'000'000;

OwnPlayer& me() { return OwnPlayer::getInstance(); }

void donate(Donation kind, int64_t amount) {
    NetSendScript("c2s_faction_donate", Value::table({{"type", kind}, {"cnt", amount}}), kEachTapCounts);
}

void SendMoney(int64_t amount) {
    amount <= me().getSelfMoney() ? donate(kSilver, amount) : tell("拥有银两不足，捐赠失败");
}

void SendItem(int64_t amount) {
    const int64_t held = BackpackData::getCountByItemId(kDonationItem);
    // With 7 held, a tap on ten gives 7. With none held the amount stays as it is, for a cut to 0
    // would pass the check below and send an empty donation.
    if (held > 1) amount = std::min(amount, held);
    amount <= held ? donate(kItems, amount) : tell("拥有数量不足，捐赠失败");
}

// Cuts the amount to what the day still allows: with 5 left, a tap on a hundred asks for 5. The
// player's gold is compared after the cut, so 5 gold is then enough.
void sendGold(int64_t amount, int64_t givenToday) {
    amount = std::min(amount, kDonationLimits[kGold] - givenToday);
    if (amount <= 0) return tell("今天的捐赠已达上限");
    if (amount > me().getSelfGold()) return tell("元宝不足，捐赠失败");
    TipsLayer::Instance().showWarning(
        {valueToString("捐赠 ", amount, " 元宝，赠送同额帮派红包一个\n捐赠后：帮贡+", kContributionPerGold * amount,
                       " 帮派经验+", kExpPerGold * amount, "\n红包没人领取的话系统会回收掉，是否继续？"),
         [amount] { donate(kGold, amount); }});
}

}  // namespace

FactionContribute::FactionContribute() : GuildPage("FactionContribute", "帮派捐献") {
    button("btnMoneyJZ1", [] { SendMoney(kWan); });
    button("btnMoneyJZ2", [] { SendMoney(10 * kWan); });
    button("btnMoneyJZ3", [] { SendMoney(100 * kWan); });
    button("btnItemJZ1", [] { SendItem(1); });
    button("btnItemJZ2", [] { SendItem(10); });
    // Captures the page rather than the total, so that goldGiven_ is read at the tap and not when
    // the button is made.
    button("btnGold10", [this] { sendGold(10, goldGiven_); });
    button("btnGold100", [this] { sendGold(100, goldGiven_); });
    button("btnItemGet1", [] { SourceTip{.itemId = kDonationItem}.show(); });
}

void FactionContribute::fill() {
    leadBackTo("FactionFunction");
    closeOnLeaving();
    watch(me().coinsChanged, [this] { UpdateItemCount(); });
    watch(BackpackData::events().changed, [this] { UpdateItemCount(); });
    UpdateItemCount();
    for (const Donation kind : {kSilver, kItems, kGold}) showTotal(kind, 0);
    NetSendScript("c2s_faction_donate_value");
}

// Drops what is below the smallest unit shown: 12,345 becomes "1万" and 250,000,000 becomes
// "2亿5000万". The comparisons are strict, so exactly 10,000 is still written in digits.
std::string FactionContribute::silverText(int64_t silver) {
    if (silver <= kWan) return valueToString(silver);
    const int64_t rest = silver > kYi ? silver % kYi : silver;
    return (silver > kYi ? valueToString(silver / kYi, "亿") : "") +
           (rest > kWan ? valueToString(rest / kWan, "万") : "");
}

void FactionContribute::UpdateItemCount() const {
    setText("itemCount", BackpackData::getCountByItemId(kDonationItem));
    setText("moeyCount", silverText(me().getSelfMoney()));
    setText("goldCount", me().getSelfGold());
}

void FactionContribute::showTotal(int kind, const Value& total) {
    // A missing total leaves the old one standing. The range check protects the lookups by kind
    // below.
    if (total.isNothing() || !IsShow() || kind < kSilver || kind > kGold) return;
    const int64_t given = total.toInt64();
    // Indexed by kind, so the rows must keep the order of the Donation values.
    const std::vector<const char*> ways[] = {
        {"btnMoneyJZ1", "btnMoneyJZ2", "btnMoneyJZ3"}, {"btnItemJZ1", "btnItemJZ2"}, {"btnGold10", "btnGold100"}};
    for (const char* way : ways[kind]) get(way).setBright(given < kDonationLimits[kind]);
    // Whole units only: 123,456 given shows as 12.
    if (kind == kSilver) setText("txtMoneyTotal", valueToString("（", given / kWan, "万/50万）"));
    if (kind == kItems) setText("txtItemTotal", valueToString("（", given, "/50）"));
    if (kind == kGold) goldGiven_ = given, setText("txtGoldTotal", valueToString("(", given, "/100)"));
}

void FactionContribute::showResult(const Value& reply) {
    Home::updateIsCanImprove();
    // Success needs the result 1 and all three fields; if one is missing, the donation is reported
    // as failed.
    if (reply["rst"].toInt() != 1 || !reply.has("exp") || !reply.has("type") || !reply.has("contri"))
        return tell("捐赠失败");
    tell(
        valueToString("捐赠成功，增加", reply["exp"].toInt64(), "帮派经验，获得", reply["contri"].toInt64(), "点帮贡"));
    // "cnt" is taken as the day's total of that kind, not as the amount just given. It may be
    // missing, in which case the shown total stays.
    showTotal(reply["type"].toInt(), reply["cnt"]);
}

void FactionContribute::showTotals(const Value& reply) {
    Home::updateIsCanImprove();
    if (!reply.has("money")) return;
    showTotal(kSilver, reply["money"]);
    showTotal(kItems, reply["item"]);
    showTotal(kGold, reply["coin"]);
}

}  // namespace vuro
