/*
 * Shows two windows on past red packets: one lists the shares taken from a single packet, the
 * other a log split over two tabs. Server values are flattened into plain vectors that the row
 * callbacks read by index. HongBaoDesc opens itself when its data arrives, while HongBaoJL takes
 * data only if it is already open.
 */
#include "features/guild/packets/HongBaoRecords.h"

#include "core/func/Times.h"
#include "features/guild/frame/Samples.h"
#include "network/NetSend.h"
#include "ui/page/Tabs.h"

namespace vuro {

void HongBaoDesc::AfterCreate() {
    shares_.clear();
    rows_.build(get("PanelList"), &shares_, [this](Button& row, int index) {
        shadeRow(row, index);
        setFitted(row, "txtName", shares_[index].first);
        setFitted(row, "txtAmount", valueToString(shares_[index].second, "元宝"));
    });
}

void HongBaoDesc::SetData(const Value& details) {
    // AfterCreate clears shares_, so the window has to be up before they are filled.
    if (!IsShow() && !Show()) return;
    shares_.clear();
    for (const Value& share : details["20"].items()) shares_.emplace_back(share[1].toText(), share[2].toInt64());
    setFitted(*bg(), "txtSender", details["3"].toText() + "：" + details["4"].toText());
    // The number taken is the count of shares listed: the sample's 5 shares with field 6 at 20
    // give 5 of 20.
    setText("txtTotal", valueToString("共", details["5"].toInt64(), "元宝，已领取",
                                      fraction(std::ssize(shares_), details["6"].toInt64())));
    rows_.update();
}

void HongBaoDesc::showSample() {
    Value shares = Value::list();
    for (int i = 0; i < 5; ++i) shares.append(Value::list({GuildSamples::nameAt(i), 3 + 4 * i}));
    SetData(Value::table(
        {{"3", GuildSamples::kLongestName}, {"4", "恭喜发财，大吉大利！"}, {"5", 100}, {"6", 20}, {"20", shares}}));
}

void HongBaoJL::AfterCreate() {
    data_.clear();
    rows_.build(get("PanelList"), &data_, [this](Button& row, int index) {
        const Record& record = data_[index];
        shadeRow(row, index);
        setFitted(row, "txtTime", ChangeTime(record.time));
        setFitted(row, "txtName", record.sender);
        setFitted(row, "txtAmount", valueToString(record.amount, "元宝"));
    });
    // The request's type is the Tab value, 1 for selFHB and 2 for selQHB. tab_ is set before
    // sending, so that SetData can match the answer to it.
    bindTabs(get("tabs"), selQHB, [this](int tab) {
        tab_ = tab;
        rows_.scrollTo(0);
        NetSendScript("c2s_hongbao_log", Value::table({{"type", tab}}));
    });
}

void HongBaoJL::SetData(const Value& records, Tab tab) {
    // An answer for the tab that the player has just left would otherwise overwrite the rows of
    // the present one.
    if (!IsShow() || tab != tab_) return;
    data_.clear();
    for (const Value& record : records.items())
        data_.push_back({record[1].toInt64(), record[2].toText(), record[3].toInt64()});
    rows_.update();
}

void HongBaoJL::showSample() {
    if (!Show()) return;
    Value records = Value::list();
    for (int i = 0; i < 6; ++i)
        records.append(Value::list({Func::getCurServerTime() - 5000 * i, GuildSamples::nameAt(i), 5 + i}));
    SetData(records, selQHB);
}

}  // namespace vuro
