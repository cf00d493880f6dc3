#include "features/chat/input/BubbleState.h"

#include <algorithm>

#include "config/combat/JobConf.h"
#include "core/constants/Items.h"
#include "core/state/ServerClock.h"
#include "features/chat/windows/QiPaoItemUI.h"
#include "model/items/BackpackData.h"
#include "model/player/OwnPlayer.h"
#include "network/NetSend.h"
#include "ui/notice/Tell.h"
#include "ui/page/UIManager.h"
#include "ui/tips/SourceTip.h"

namespace vuro {

namespace {

constexpr int64_t kForGood = -1, kMinute = 60, kHour = 3600, kDay = 86400;

int ownJob() { return std::max(OwnPlayer::getInstance().getSelfJob(), 1); }

}  // namespace

BubbleState& BubbleState::getInstance() {
    static BubbleState instance;
    return instance;
}

void BubbleState::request() { NetSendScript("L_C2S_M_65"); }

void BubbleState::setQiPaoData(const Value& state) {
    Reset();
    current_ = state["1"].maybeInt();
    for (const auto& [type, end] : state["2"].entries()) ends_[type.toInt()] = end.toInt64();
    changed();
}

void BubbleState::Reset() {
    current_.reset();
    ends_.clear();
}

int64_t BubbleState::endOf(const Row& row) const { return ends_.contains(row.sType) ? ends_.at(row.sType) : 0; }

std::vector<const BubbleState::Row*> BubbleState::qiPaoListTb() const {
    std::vector<const Row*> rows;
    for (const Row& row : ChatQiPaoConf::getDataTb()) {
        if (row.visible == 0 && (row.job == 0 || row.job == jobClassOf(ownJob()))) rows.push_back(&row);
    }
    std::ranges::stable_sort(rows, {}, [this](const Row* row) { return std::pair(endOf(*row) == 0, row->sort); });
    return rows;
}

size_t BubbleState::selectedQiPaoIndex() const {
    const std::vector<const Row*> rows = qiPaoListTb();
    const auto found =
        std::ranges::find(rows, current_ ? ChatQiPaoConf::getDataByTypeJob(*current_, ownJob()) : nullptr);
    return found == rows.end() ? 0 : found - rows.begin();
}

std::string BubbleState::timeText(const Row& row) const {
    if (!row.tsTimeDesc.empty()) return std::string(row.tsTimeDesc);
    if (endOf(row) == kForGood) return "永久";
    int64_t left = endOf(row) > 0 ? endOf(row) - static_cast<int64_t>(serverClock().now()) : 0;
    if (left <= 0) return {};
    left = (left + kMinute - 1) / kMinute * kMinute;  // a part of a minute counts as one
    const int64_t hours = left % kDay / kHour;
    return left >= kDay ? valueToString(left / kDay, "天", hours, "时")
                        : valueToString(hours, "时", left % kHour / kMinute, "分");
}

void BubbleState::choose(const Row& row) const {
    if (ends_.contains(row.sType)) return NetSendScript("L_C2S_M_64", Value::table({{"type", row.sType}}));
    tell(row.tsLockDesc.empty() ? "请先进行解锁才可以使用" : row.tsLockDesc);
}

void BubbleState::unlock(const Row& row) {
    if (row.unlockid.empty()) return;
    if (!BackpackData::GetDataByItemIds(row.unlockid).empty())
        return QiPaoItemUI::getInstance().ShowUIByData(row.unlockid);
    SourceTip{.itemId = row.unlockid.front(), .tipsType = g_ITEM_TIPS_NO_BUTTON_TYPE, .withSources = true}.show();
}

}  // namespace vuro
