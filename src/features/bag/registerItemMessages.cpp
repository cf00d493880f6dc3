#include <algorithm>
#include <utility>
#include <vector>

#include "base/Log.h"
#include "config/items/ItemsConf.h"
#include "core/Features.h"
#include "core/KMTimer.h"
#include "core/func/Excerpt.h"
#include "core/func/Values.h"
#include "model/items/BackpackData.h"
#include "model/items/ItemRequests.h"
#include "model/player/GameData.h"
#include "model/player/OwnPlayer.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/UIManager.h"

namespace vuro {
namespace {

void takeRecord(const Value& sent) {
    const auto record = ItemRecord::from(sent);
    // A missing count must not pass for 0, which ends the stack.
    const bool counted = sent["3"].maybeInt() || sent["count"].maybeInt();
    if (!record || record->oid <= 0 || record->id <= 0 || !counted)
        return cclogex("item dropped: a field is missing in ", valueToOneStringEx(excerpt(sent)));
    BackpackData::updateItemInfoData(*record);
}

void updateItemInfo(const NetMessage& message) { takeRecord(message.msg); }

void s2cAllItemInfo(const NetMessage& message) {
    for (const Value& record : message.msg.items()) {
        if (record.isNothing()) break;
        takeRecord(record);
    }
}

void s2cItemRemove(const NetMessage& message) {
    BackpackData::updateItemRemove({.oid = message.msg["1"].toInt64(), .pos = message.msg["2"].toInt()});
}

void knapsackSize(const NetMessage& message) {
    BackpackData::setSizes(message.msg["2"].maybeInt(), message.msg["3"].maybeInt());
}

void extendKnapsack(const NetMessage& message) {
    const int pos = message.msg["pos"].toInt();
    if (pos == g_ITEM_POSITION_POCKET) tell("成功扩容背包");
    if (pos == g_ITEM_POSITION_STORE) tell("成功扩容仓库");
}

void itemClear(const NetMessage& message) {
    const int pos = message.msg["pos"].toInt();
    const auto page = message.msg["sub_pos"].maybeInt();
    if (pos == g_ITEM_POSITION_STORE && !page) return cclog("clearing of the warehouse dropped: no page");
    BackpackData::itemClear(pos, page.value_or(0));
}

void clearUpKnapsack(const Value& data) { BackpackData::setSorting(data["pos"].toInt(), data["flag"].maybeInt() == 0); }

// Shops tell of a purchase themselves.
bool isShopping() { return UIManager::isShow("MallUI") || UIManager::isShow("Market") || UIManager::isShow("SHBuyUI"); }

constexpr char kGainsTimer[] = "gains";
constexpr double kGatherSeconds = 0.1;
constexpr size_t kMostInANotice = 6;

std::vector<std::pair<std::string_view, int64_t>> gains;  // what came together is told together

void tellGains() {
    if (ItemRequests::isResolving()) return;  // its end tells them
    std::string text;
    for (size_t told = 0; const auto& [name, count] : std::exchange(gains, {})) {
        if (told++ % kMostInANotice == 0 && !text.empty())
            TipsLayer::Instance().showNoticeMsg_1(std::exchange(text, ""), {.allowDuplicate = true});
        text += valueToString(text.empty() ? "获得 #cc005" : "</color>，#cc005", count, " </color>个 #cc002", name);
    }
    if (!text.empty()) TipsLayer::Instance().showNoticeMsg_1(text, {.allowDuplicate = true});
}

void addGain(std::string_view name, int64_t count) {
    const auto known = std::ranges::find(gains, name, &decltype(gains)::value_type::first);
    known == gains.end() ? void(gains.emplace_back(name, count)) : void(known->second += count);
    KMTimer::delayCall(kGainsTimer, kGatherSeconds, tellGains);
}

void onResolved(const Value& answer) {
    ItemRequests::resolveAnswered(answer["ret"].toInt() == 1);
    tellGains();
}

void s2cNewItemInfo(const NetMessage& message) {
    const Value& news = message.msg;
    const NewItem item{.oid = news["1"].toInt64(), .id = news["2"].toInt(), .count = news["3"].toInt()};
    const ItemRow* row = ItemsConf::getItemsDataByItemId(item.id);
    if (!row) return cclogex("new item dropped: unknown id ", item.id);
    if (news.has("4") ? news["4"].toInt() == 1 : !isShopping()) addGain(row->name, item.count);
    BackpackData::events().itemGained(item);
}

// An answer that was on its way when the link broke never comes.
void stopWaiting() {
    BackpackData::endSorting();
    ItemRequests::stopResolving();
    gains.clear();
}

void connectSignals() {
    OwnPlayer::getInstance().enteredWorld.connect(stopWaiting);
    BackpackData::events().changed.connect([] { OwnPlayer::getInstance().improvementsChanged(); });
}

}  // namespace

void registerItemMessages(Features& features) {
    features.frame("updateItemInfo", updateItemInfo);
    features.frame("s2cAllItemInfo", s2cAllItemInfo);
    features.frame("s2cItemRemove", s2cItemRemove);
    features.frame("knapsackSize", knapsackSize);
    features.frame("extendKnapsack", extendKnapsack);
    features.frame("itemClear", itemClear);
    features.frame("s2cNewItemInfo", s2cNewItemInfo);
    features.script("clearUpKnapsack", clearUpKnapsack);
    features.script("S68", onResolved);
    features.start(connectSignals);
    for (const auto reset : {BackpackData::Reset, stopWaiting, GameData::Reset})
        features.reset(ResetStage::Models, reset);
}

}  // namespace vuro
