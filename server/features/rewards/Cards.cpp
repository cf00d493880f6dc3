#include "server/features/rewards/Cards.h"

#include "core/constants/Items.h"
#include "server/Server.h"
#include "server/features/WallTime.h"
#include "server/features/items/Items.h"
#include "server/features/rewards/Claims.h"

namespace vuro::server {
namespace {

constexpr int64_t kMonth = 30 * kDay, kYear = 365 * kDay;
constexpr int kBoundGold = 10075;

enum Gift { Daily = 1, Weekly = 2 };

struct Cards {
    int64_t monthEnd = 0, yearEnd = 0;
    SAVED_AS("cards", monthEnd, yearEnd)
};

ItemAmount giftOf(CardKind kind, Gift gift) {
    if (kind == CardKind::Year) return {kBoundGold, gift == Daily ? 35 : 120};
    return {kBoundGold, gift == Daily ? 30 : 100};
}

// One for both cards: a gift isn't due again because the card has changed.
Claim claimOf(Gift gift) { return gift == Daily ? Claim{"cardDaily", today()} : Claim{"cardWeekly", calendarWeek()}; }

Value recordOf(const Role& role) {
    const Cards& cards = role.state<Cards>();
    const int daily = isClaimed(role, claimOf(Daily)), weekly = isClaimed(role, claimOf(Weekly));
    const auto ifRunning = [](int64_t end) { return end > wallSeconds() ? end : 0; };
    return Value::table({{"1", ifRunning(cards.monthEnd)},
                         {"2", ifRunning(cards.yearEnd)},
                         {"3", daily},
                         {"4", weekly},
                         {"5", daily},
                         {"6", weekly},
                         {"7", rewardItems({giftOf(CardKind::Month, Daily)})},
                         {"8", rewardItems({giftOf(CardKind::Month, Weekly)})},
                         {"9", rewardItems({giftOf(CardKind::Year, Daily)})},
                         {"10", rewardItems({giftOf(CardKind::Year, Weekly)})}});
}

void addMonths(Role& role, int months) {
    Cards& cards = role.state<Cards>();
    cards.monthEnd = std::max({wallSeconds(), cards.monthEnd, cards.yearEnd}) + months * kMonth;
}

void sendCards(Player& player) {
    if (hasCard(player.role)) player.script("lcm_s2c_msg_1", recordOf(player.role));
}

// Also when the last card has run out, so that the client forgets it.
void sendGifts(Player& player) {
    if (cardsEnd(player.role) > 0) player.script("PGB_S2C_gift", recordOf(player.role));
}

void claimGift(Player& player, const Value& request) {
    const int gift = request["p1"].toInt();
    if (gift != Daily && gift != Weekly) return player.notice("无法领取");
    if (!hasCard(player.role)) return player.notice("你还没有开通月卡或年卡");
    const CardKind kind = cardRuns(player.role, CardKind::Year) ? CardKind::Year : CardKind::Month;
    payClaim(player, claimOf(Gift(gift)), {.items = {giftOf(kind, Gift(gift))}});
}

bool isCardItem(const ItemRow& row) { return row.id == g_ITEM_YUE_KA || row.id == g_ITEM_BAN_NIAN_KA; }

bool useCardItem(Player& player, const ItemUse& use) {
    const int months = use.count * (use.row.id == g_ITEM_BAN_NIAN_KA ? 6 : 1);
    addMonths(player.role, months);
    sendCards(player);
    player.notice(valueToString("月卡延长了", months * kMonth / kDay, "天"));
    return true;
}

}  // namespace

void extendCard(Player& player, CardKind kind) {
    Cards& cards = player.role.state<Cards>();
    if (kind == CardKind::Month) {
        addMonths(player.role, 1);
    } else {
        if (cards.monthEnd > wallSeconds()) cards.monthEnd += kYear;
        cards.yearEnd = std::max(wallSeconds(), cards.yearEnd) + kYear;
    }
    sendCards(player);
}

bool cardRuns(const Role& role, CardKind kind) {
    const Cards& cards = role.state<Cards>();
    return cards.yearEnd > wallSeconds() ? kind == CardKind::Year
                                         : kind == CardKind::Month && cards.monthEnd > wallSeconds();
}

Goods withCardBonus(const Role& role, Goods spoils) {
    const int percent = cardRuns(role, CardKind::Year) ? 10 : cardRuns(role, CardKind::Month) ? 5 : 0;
    spoils.exp += spoils.exp * percent / 100;
    return spoils;
}

int64_t cardsEnd(const Role& role) { return std::max(role.state<Cards>().monthEnd, role.state<Cards>().yearEnd); }

void registerCards(Server& server) {
    server.playerReady.connect(sendCards);
    publish(server, sendGifts);
    onItemUse(server, isCardItem, useCardItem);
    server.onScript("PGB_C2S_award", claimGift);
}

}  // namespace vuro::server
