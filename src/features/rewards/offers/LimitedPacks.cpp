#include "features/rewards/offers/LimitedPacks.h"

#include <algorithm>
#include <map>

#include "base/Find.h"
#include "base/PlainName.h"
#include "base/Text.h"
#include "core/KMTimer.h"
#include "core/func/Times.h"
#include "features/rewards/parts/ClaimButton.h"
#include "features/shortcuts/HomeShortcuts.h"
#include "model/rewards/RewardHub.h"
#include "network/NetSend.h"
#include "ui/page/OpenBy.h"

namespace vuro {

namespace {

using namespace RewardType;

constexpr int kPackGroup = 2;
constexpr char kExpiryTimer[] = "RewardUI_checkXslbEndTime";
constexpr double kGraceSeconds = 5, kSecondsWhileShown = 10;

std::map<int64_t, LimitedPack> allXslbData;
std::vector<LimitedPack> offerRows;

std::vector<std::string> fieldsOf(const Value& text, size_t count) {
    std::vector<std::string> fields = split(text.toText(), "|");
    fields.resize(count);
    return fields;
}

std::string pictureName(const std::string& name, std::string_view otherwise) {
    return isPlainName(name) ? name : std::string(otherwise);
}

double orderOf(const LimitedPack& pack) { return pack.order.toNumber(); }

void showShortcuts() {
    std::vector<const LimitedPack*> packs;
    for (const auto& [group, pack] : allXslbData) packs.push_back(&pack);
    std::ranges::stable_sort(packs, {}, [](const LimitedPack* pack) { return orderOf(*pack); });
    HomeShortcuts::clearGroup(kPackGroup);
    for (const LimitedPack* pack : packs) {
        if (pack->icon > 0)
            HomeShortcuts::setHomeBtnData(kPackGroup, {.btnType = pack->icon, .endTime = pack->end, .id = pack->group});
    }
    HomeShortcuts::ShowHomeBtnData();
}

}  // namespace

LimitedPack LimitedPack::from(const Value& record) {
    const std::vector<std::string> texts = fieldsOf(record["200"], 2), look = fieldsOf(record["203"], 4);
    return {.id = record["1"],
            .secondKey = record["2"],
            .order = record["5"],
            .price = record["4"].maybeInt64(),
            .end = record["10"].maybeInt64(),
            .items = readRecordItems(record["100"]),
            .tip = texts[0],
            .discount = texts[1],
            .group = Value(look[0]).toInt64(),
            .name = record["201"].toText(),
            .background = pictureName(look[1], "bg_qihun"),
            .titleImage = pictureName(look[2], "text_di1dang"),
            .icon = record["202"].toInt(),
            .opensHub = Value(look[3]).toInt() == 1};
}

void LimitedPack::buy() const {
    if (!price) return;
    const Value request = Value::table().set("1", id).set("2", secondKey).set("3", order);
    buyWithGold(*price, [&] { NetSendScript("ltl_c2s_msg_1", request); });
}

const LimitedPack* LimitedPacks::find(int64_t group) { return findValue(allXslbData, group); }

void LimitedPacks::replaceAll(const Value& list) {
    std::vector<LimitedPack> packs;
    for (const Value& record : list.items()) packs.push_back(LimitedPack::from(record));
    std::ranges::stable_sort(packs, {}, orderOf);

    for (const auto& [group, pack] : std::exchange(allXslbData, {})) RewardHub::delAwardType(xslbIndex, group);
    std::optional<int64_t> toOpen;
    for (const LimitedPack& pack : packs) {
        RewardHub::updateAwardTypeRed(xslbIndex, false, pack.group);
        RewardHub::addAwardType(xslbIndex, RewardHub::getFirstLoginFlag({xslbIndex, pack.group}, pack.end.value_or(0)),
                                pack.group, pack.name);
        allXslbData[pack.group] = pack;
        if (pack.opensHub) toOpen = pack.group;
    }
    showShortcuts();

    if (const std::optional<HubKey> shown = RewardHub::shownEntry()) {
        const std::vector<HubEntry>& entries = RewardHub::btnListData();
        const bool stays = entries.empty() || (shown->type == xslbIndex && allXslbData.contains(shown->dataId));
        stays ? RewardHub::updateRewardUI(*shown) : RewardHub::events().selectionWanted(entries.front().key());
    } else if (toOpen) {
        openBy("RewardUI", "showRewardByType", xslbIndex, *toOpen);
    }
    checkXslbEndTime();
}

void LimitedPacks::checkXslbEndTime() {
    if (allXslbData.empty()) return KMTimer::killTimer(kExpiryTimer);
    if (RewardHub::shownEntry())
        return void(KMTimer::delayCall(kExpiryTimer, kSecondsWhileShown + kGraceSeconds, checkXslbEndTime));

    const int64_t now = Func::getCurServerTime();
    std::optional<int64_t> earliest;
    for (const auto& [group, pack] : std::map(allXslbData)) {
        if (const int64_t end = pack.end.value_or(0); end >= now) {
            earliest = std::min(end, earliest.value_or(end));
        } else {
            allXslbData.erase(group);
            RewardHub::delAwardType(xslbIndex, group);
        }
    }
    showShortcuts();
    if (earliest) KMTimer::delayCall(kExpiryTimer, double(*earliest) - double(now) + kGraceSeconds, checkXslbEndTime);
}

const std::vector<LimitedPack>& LimitedPacks::XRechargeData() { return offerRows; }

void LimitedPacks::ProcXRecharge(std::vector<LimitedPack> offers, int64_t id, std::string name) {
    offerRows = std::move(offers);
    if (offerRows.empty()) return RewardHub::dropEntry({xsthIndex, id});
    RewardHub::addAwardType(xsthIndex, true, id, std::move(name));
    RewardHub::updateRewardUI({xsthIndex, id});
}

void LimitedPacks::reset() {
    allXslbData.clear();
    offerRows.clear();
    KMTimer::killTimer(kExpiryTimer);
}

}  // namespace vuro
