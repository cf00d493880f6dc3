/*
 * Sells goods for contribution in three shops, of which the higher ones open with the guild's
 * level. Goods are kept by shop in `list`, which outlives a closing of the page: SetOpenShopIndex
 * asks the server only for a shop that has no entry, and AddData stores the answer. The rows read
 * goods() anew at each update, so switching shops or receiving data comes down to a call of
 * ShowInfo. Buying and refreshing both pass a check of contribution and a confirmation, and
 * neither starts while a refresh is awaited.
 */
#include "features/guild/welfare/FactionShop.h"

#include "config/guild/GuildRules.h"
#include "config/items/ItemsConf.h"
#include "core/func/KeyedRows.h"
#include "core/func/Times.h"
#include "engine/layout/Layout.h"
#include "engine/widget/Label.h"
#include "features/guild/frame/Samples.h"
#include "model/guild/Guild.h"
#include "network/NetSend.h"
#include "network/http/JournalHttp.h"
#include "ui/cells/ItemGrid.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/OnTap.h"
#include "ui/page/Tabs.h"
#include "ui/page/UIManager.h"

namespace vuro {

constexpr char kRefresh[] = "c2s_faction_shop_rfsh";  // until its answer, all goods are about to change

FactionShop::FactionShop() : Page("FactionShop") {
    button("btnRefresh", [this] { refresh(); });
}

void FactionShop::AfterCreate() {
    // Once the refresh time has passed, the goods held are out of date; without an entry they are
    // asked for again. If no time is known, they are kept.
    if (rftm && *rftm <= Func::getCurServerTime()) list.clear();
    rows_.build(
        get("PanelList"), [this] { return goods().size(); },
        [this](Button& cell, int index) { drawGood(cell, goods()[index]); });
    bindTabs(get("tabs"), _index, [this](int shop) { SetOpenShopIndex(shop); });
    watch(Guild::events().contributionChanged, [this] { ShowInfo(); });
    watch(Guild::events().recordChanged, [this] { ShowInfo(); });
    watch(Guild::events().cleared, [this] { Close(); });
    JournalHttp::caoZuoLog(Value::table({{"caozuo", "帮派商店UI"}}));
}

void FactionShop::Reset() {
    _index = 1;
    list.clear();
    rftm.reset();
    rfcnt = 0;
}

// Answers with a reference, so a shop without data needs an empty list that lives on.
const std::vector<FactionShop::Good>& FactionShop::goods() const {
    static const std::vector<Good> kNone;
    return list.contains(_index) ? list.at(_index) : kNone;
}

// The first shop is open at any guild level.
bool FactionShop::isLocked() const { return _index > 1 && Guild::GetFacLevel() < GuildRules::guildLevelOfShop(_index); }

void FactionShop::AddData(const Value& reply) {
    if (reply.has("rftm")) rftm = reply["rftm"].toInt64();
    // A reply without the number of refreshes leaves the known one, on which the next price
    // depends.
    rfcnt = reply["rfcnt"].toInt(rfcnt);
    if (const int shop = reply["type"].toInt(); shop >= 1 && shop <= GuildRules::kShops) {
        // Replaces the shop's goods as a whole. Even an empty reply makes an entry, so the shop
        // isn't asked for again. A shop number out of range touches no goods, but the time and the
        // count above still hold.
        std::vector<Good>& held = list[shop] = {};
        for (const auto& [serial, good] : Func::recordsByRowNumber(reply["keys"], reply["value"])) {
            // A missing price stays empty, and buy refuses such goods. A missing stock does not
            // mean sold out; only a stock of 0 does.
            held.push_back({serial, good["id"].toInt(), good["cnt"].toInt(1), good["price"].maybeInt64(),
                            good["stock"].maybeInt() == 0});
        }
    }
    if (IsShow()) ShowInfo();
}

void FactionShop::forgetGoods() {
    // Reset goes back to the first shop, so the open one is remembered to be asked for and shown
    // again.
    const int shown = _index;
    Reset();
    _index = shown;
    if (IsShow()) SetOpenShopIndex(shown);
}

void FactionShop::SetOpenShopIndex(int shop) {
    _index = shop;
    if (!list.contains(shop)) NetSendScript("c2s_faction_shop_info", Value::table({{"type", shop}}));
    // Drawn at once, perhaps with no goods; AddData draws again when they arrive.
    ShowInfo();
}

void FactionShop::ShowInfo() {
    // Used only while the shop is locked, which the first never is, so two texts are enough.
    const char* condition = _index == 2 ? "帮派到达3级开放中级商店" : "帮派到达5级开放高级商店";
    setText("txtSX", isLocked() ? condition : "下次刷新时间：");
    setText("refreshTimeTxt", ChangeTime(rftm));
    get("refreshTimeTxt").setVisible(!isLocked());
    get("btnRefresh").setVisible(!isLocked());
    setText("txtBG", Guild::GetMyContri());
    rows_.update();
}

void FactionShop::drawGood(Button& cell, const Good& good) {
    const ItemRow* item = ItemsConf::getItemsDataByItemId(good.id);
    Node& icon = *cell.find("PanelIcon");
    icon.removeChildren();  // the item's cell has a txtCount of its own
    auto& price = *cell.find<Label>("txtCount");
    price.setText(valueToString(good.price));
    // An empty price compares as less than any number and is therefore drawn in ink.
    price.setColor(styleColor(good.price > Guild::GetMyContri() ? "cinnabar" : "ink"));
    setFitted(cell, "txtName", item ? item->name : "");
    if (item) placeInMiddle(*icon.add(Func::createItemGridByItemidAndCount(good.id, good.cnt)));
    cell.find("imgLock")->setVisible(isLocked());
    cell.find("PanelMask")->setVisible(good.soldOut);
    // The tap holds a copy of the goods, because AddData may replace the list while the row is on
    // show.
    onTap(cell, [this, good] { buy(good); });
    cell.setTouchEnabled(!good.soldOut);
}

void FactionShop::buy(const Good& good) {
    const ItemRow* item = ItemsConf::getItemsDataByItemId(good.id);
    if (!item || !good.price || isAwaited(kRefresh)) return;
    if (*good.price > Guild::GetMyContri()) return tell(valueToString("帮贡不足，需要", good.price, "帮贡"));
    TipsLayer::Instance().showWarning(
        {valueToString("是否花费", good.price, "帮贡购买", good.cnt, "个", item->name), [this, shop = _index, good] {
             // The goods may have been renewed while the question was open. All fields are
             // compared, so a changed price or stock also stops the purchase, not just a missing
             // serial.
             if (std::ranges::count(list[shop], good) == 0) return tell("商店已经刷新了");
             NetSendScript("c2s_faction_shop_buy", Value::table({{"type", shop}, {"sn", good.serial}}));
         }});
}

void FactionShop::refresh() const {
    // Nothing to refresh until the shop's goods have come, and a second request has to wait for
    // the answer to the first.
    if (!list.contains(_index) || isAwaited(kRefresh)) return;
    const int64_t price = GuildRules::refreshPrice(rfcnt);
    if (price > Guild::GetMyContri()) return tell(valueToString("帮贡不足，本次刷新需要", price, "帮贡"));
    TipsLayer::Instance().showWarning(
        {valueToString("是否花费", price, "帮贡立即刷新帮派商店？"), [] { NetSendScript(kRefresh); }});
}

void FactionShop::showSample() {
    GuildSamples::join();
    // Also forgets the refresh time, or AfterCreate could throw away the sample goods.
    Reset();
    for (const int id : {301, 302, 5041, 90011, 600, 601, 3008, 4013, 5100})
        list[1].push_back({std::ssize(list[1]) + 1, id, 1 + id % 3, id * 2, id == 600});
    Show();
}

}  // namespace vuro
