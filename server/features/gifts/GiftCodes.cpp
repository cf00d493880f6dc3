#include "server/Server.h"
#include "server/features/gifts/Gifts.h"
#include "server/features/items/Prizes.h"
#include "server/features/rewards/Claims.h"

namespace vuro::server {
namespace {

struct Code {
    std::string text, name;
    std::vector<ItemAmount> items;
};

const Code kCodes[] = {
    {kNewcomersCode, "新手礼包", {{10000, 50'000}, {609, 5, true}, {103, 5, true}}},
    {kEventsCode, "西岐礼包", {{10075, 66}, {3008, 6, true}}},
};

void redeem(Player& player, const Value& request) {
    std::string text = request["p1"].toText();
    std::erase(text, ' ');
    for (char& letter : text) letter = char(std::toupper(static_cast<unsigned char>(letter)));
    const Code* code = std::ranges::find(kCodes, text, &Code::text);
    if (code == std::end(kCodes)) return player.notice("礼包码无效，请核对后再试");
    if (payClaim(player, {"code" + code->text}, {.items = code->items})) player.notice("兑换成功，获得" + code->name);
}

}  // namespace

void registerGiftCodes(Server& server) {
    for (const Code& code : kCodes) mustBeOfUse(code.items);
    server.onScript("LR_Redeem", redeem);
}

}  // namespace vuro::server
