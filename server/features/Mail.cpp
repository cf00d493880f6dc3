// Each role's mailbox. Only the server writes mails.

#include "server/features/Mail.h"

#include <algorithm>

#include "network/Protocol.h"
#include "server/Collections.h"
#include "server/Server.h"
#include "server/features/WallTime.h"
#include "server/features/gifts/Gifts.h"
#include "server/features/items/Prizes.h"

namespace vuro::server {

namespace {

constexpr size_t kListed = 20, kMostPlainMails = 50;
constexpr int kSystemMail = 1;
constexpr int kEnergyItem = 10003;

struct Letter {
    Mail mail;
    int64_t time = 0;
    bool read = false;
    SAVED_FIELDS(mail, time, read)

    bool hasAttachment() const { return !mail.goods.isEmpty(); }
};

struct Mailbox {
    std::map<int64_t, Letter> letters;
    int64_t lastIndex = 0;
    SAVED_AS("mailbox", letters, lastIndex)
};

Value headerOf(int64_t index, const Letter& letter) {
    return Value::table({{"index", index},
                         {"title", letter.mail.title},
                         {"from", letter.mail.sender},
                         {"t", letter.time},
                         {"attach", letter.hasAttachment() ? 1 : 0},
                         {"flags", letter.read ? 1 : 0},
                         {"type", kSystemMail}});
}

// What still asks for the player comes first, so that no attachment is out of reach behind old news.
void sendList(Player& player) {
    const auto& letters = player.role.state<Mailbox>().letters;
    std::vector<std::pair<int64_t, Letter>> listed(letters.rbegin(), letters.rend());
    std::ranges::stable_partition(listed,
                                  [](const auto& one) { return !one.second.read || one.second.hasAttachment(); });
    listed.resize(std::min(listed.size(), kListed));

    Value key = Value::table(), rows = Value::list();
    for (const auto& [index, letter] : listed) {
        const Value header = headerOf(index, letter);
        Value row = Value::list();
        for (const auto& [name, cell] : header.fields()) {
            key.set(name, row.length());
            row.append(cell);
        }
        rows.append(row);
    }
    player.send(S2C_MAIL_LIST, Value::table({{"mailCount", letters.size()}, {"key", key}, {"value", rows}}));
}

std::string withEntities(std::string_view text) {
    std::string written;
    for (const char sign : text)
        written += sign == '<' ? "&lt;" : sign == '>' ? "&gt;" : sign == '"' ? "&quot;" : std::string(1, sign);
    return written;
}

Value bodyOf(int64_t index, const Mail& mail) {
    Value coins = Value::list(), items = Value::list();
    for (const auto& [kind, amount] : mail.goods.coins) {
        if (amount > 0) coins.append(Value::table({{"type", kind}, {"count", amount}}));
    }
    const auto addItem = [&](int id, int64_t count) {
        if (count > 0) items.append(Value::table({{"id", id}, {"count", count}}));
    };
    addItem(kExpItem, mail.goods.exp);
    addItem(kEnergyItem, mail.goods.energy);
    for (const ItemAmount& item : mail.goods.items) addItem(item.id, item.count);
    return Value::table(
        {{"index", index}, {"content", withEntities(mail.content)}, {"attachCoin", coins}, {"attachItem", items}});
}

void onRead(Player& player, const Value& request) {
    const int64_t index = request["index"].toInt64();
    Letter* letter = findValue(player.role.state<Mailbox>().letters, index);
    if (!letter) return player.notice("这封邮件已经不在了");
    letter->read = true;
    player.send(S2C_MAIL_DETAIL, bodyOf(index, letter->mail));
}

void onClaim(Player& player, const Value& request) {
    auto& letters = player.role.state<Mailbox>().letters;
    const int64_t index = request["index"].toInt64();
    const Letter* letter = findValue(letters, index);
    const bool taken = letter && letter->hasAttachment() && grant(player, letter->mail.goods);
    if (taken) letters.erase(index);
    player.send(S2C_MAIL_ATTACHMENT, Value::table({{"index", index}, {"status", taken ? 1 : 0}}));
}

void dropOldestPlainMail(Mailbox& box, const Player* player) {
    const auto isPlain = [](const auto& entry) { return !entry.second.hasAttachment(); };
    if (static_cast<size_t>(std::ranges::count_if(box.letters, isPlain)) <= kMostPlainMails) return;
    const auto oldest = std::ranges::find_if(box.letters, isPlain);
    if (player) player->send(S2C_MAIL_DELETE, Value::table({{"index", oldest->first}}));
    box.letters.erase(oldest);
}

const Mail kWelcome[] = {
    {.title = "江湖须知",
     .content = valueToString("点一点身边的侠士，便可加为好友、私聊或邀请组队。\n"
                              "队长领路，队员随行；野外遇敌并肩而战，人人有赏。\n"
                              "初次见面，送你一个礼包码：",
                              kNewcomersCode, "。在“奖励”的“礼包码兑换”里输入即可。"),
     .sender = "引路仙子"},
    {.title = "初入江湖的盘缠",
     .content = "少侠初下昆仑，山高路远。\n些许银两，聊作盘缠，还望一路珍重。",
     .goods = Goods::coin(g_COINS_MONEY, 2000) + Goods::coin(g_COINS_GMONEY, 50),
     .sender = "引路仙子"},
};

}  // namespace

void sendMail(Server& server, Role& role, Mail mail) {
    Mailbox& box = role.state<Mailbox>();
    mail.goods = withCurrenciesAsCoins(std::move(mail.goods));
    const int64_t index = ++box.lastIndex;
    const Letter& letter = box.letters[index] = {std::move(mail), wallSeconds()};
    const Player* player = server.world.find(role.charid);
    if (player) player->send(S2C_MAIL_NEW, headerOf(index, letter));
    dropOldestPlainMail(box, player);
}

Goods deliver(Server& server, Role& role, Mail prize) {
    prize.goods = withCurrenciesAsCoins(std::move(prize.goods));
    prize.goods.exp = expTaken(role, prize.goods.exp);
    const Goods given = prize.goods;
    if (Player* player = server.world.find(role.charid)) {
        Goods atOnce = given;
        const bool hasRoom = objectionTo(*player, {}, given).empty();
        if (!hasRoom) atOnce.items.clear();
        grant(*player, atOnce);
        if (hasRoom) return given;
        prize.goods = {.items = given.items};
        player->notice(valueToString("背包已满，", inWords(prize.goods), "已寄到邮箱"));
    }
    if (!prize.goods.isEmpty()) sendMail(server, role, std::move(prize));
    return given;
}

void registerMail(Server& server) {
    for (const Mail& mail : kWelcome) mustBeOfUse(mail.goods.items);
    server.onFrame(C2S_MAIL_LIST, [](Player& player, const Value&) { sendList(player); });
    server.onFrame(C2S_MAIL_READ, onRead);
    server.onFrame(C2S_MAIL_ATTACHMENT, onClaim);
    server.playerReady.connect([](Player& player) {
        if (!player.role.state<Mailbox>().letters.empty()) sendList(player);
    });
    server.roleCreated.connect([&server](Role& role) {
        if (!server.options.inhabited) return;
        for (const Mail& mail : kWelcome) sendMail(server, role, mail);
    });
}

}  // namespace vuro::server
