/*
 * Hands the server's exchange shop messages to the window that fits their type, calling it by
 * name. A list of an unknown type goes to the common ExchangeUI, while an update of an unknown
 * type is dropped.
 */
#include "features/relay/ExchangeShops.h"

#include <algorithm>

#include "ui/page/UIManager.h"

namespace vuro {

namespace {

using UIManager::callUIFunction;

constexpr int kFurniture = 10, kTournament = 14;
constexpr int kUpdatedTypes[] = {1, 4, 6, 8, 12, 21};  // of the common shop

// The festival shop's type isn't fixed, so its window is asked each time. A missing type never
// matches, even if the window has none either.
bool isFestivalShop(std::optional<int> type) {
    return type && type == callUIFunction("JrdjdhUI", "getExchangeType").maybeInt();
}

}  // namespace

void s2c_echgshop_items(const Value& goods) {
    const std::optional<int> type = goods["type"].maybeInt();
    if (type == kFurniture) {
        callUIFunction("HouseShop", "SetData", goods);
    } else if (isFestivalShop(type)) {
        callUIFunction("JrdjdhUI", "setGoodsData", goods);
    } else if (type == kTournament) {
        callUIFunction("KuaFuJBSDH", "setGoodsData", goods);
    } else {
        callUIFunction("ExchangeUI", "setGoodsData", goods);
    }
}

void s2c_echgshop_update(const Value& change) {
    const std::optional<int> type = change["type"].maybeInt();
    if (!type || type == kFurniture) return;
    if (isFestivalShop(type)) {
        callUIFunction("JrdjdhUI", "updateGoodsData", change);
    } else if (std::ranges::count(kUpdatedTypes, *type) > 0) {
        callUIFunction("ExchangeUI", "updateGoodsData", change);
    } else if (type == kTournament) {
        callUIFunction("KuaFuJBSDH", "updateGoodsData", change);
    }
}

void ZYTZ_jifen(const Value& points) {
    // Stored before the calls, so that the windows find the new score when they redraw.
    g_ExchangeUI_SCORE = points.toInt64();
    UIManager::callShownUIFunction("ExchangeUI", "updateMyMoney");
    UIManager::callShownUIFunction("RoleInfoUI", "updateJiFenValue");
}

}  // namespace vuro
