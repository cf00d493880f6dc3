#include "features/guild/members/FactionMsg.h"

#include <algorithm>

#include "base/Clock.h"
#include "config/guild/FactionMsgConf.h"
#include "core/func/Times.h"
#include "features/guild/frame/Samples.h"
#include "network/NetSend.h"
#include "ui/text/RichMarkup.h"

namespace vuro {

namespace {

constexpr int kEntriesWanted = 100;

// An entry is [time, type, p1, p2, p3]. In one pass, so that no parameter is taken for a placeholder.
std::string markupOf(const Value& entry) {
    const auto* row = FactionMsgConf::getConf(entry[2].toInt());
    std::string_view rest = row ? row->msg : "";
    std::string text;
    for (size_t at; (at = rest.find("#p")) != rest.npos; rest.remove_prefix(at + 3)) {
        const Value& parameter = entry[2 + rest[at + 2] - '0'];
        text += rest.substr(0, at);
        text += escapeRichText(parameter.isNothing() ? std::string(rest.substr(at, 3)) : parameter.toText());
    }
    return ToNewRichStr(text.append(rest), allFaces());
}

}  // namespace

void FactionMsg::fill() {
    data.clear();
    rows_.build(get("PanelList"), &data, [this](Button& row, int index) {
        shadeRow(row, index);
        setFitted(row, "txtTime", Clock::formatLocalTime("%Y-%m-%d %H:%M", static_cast<double>(data[index].time)));
        row.find<Widget>("PanelInfo")->setText(data[index].markup);
    });
    NetSendScript("c2s_fct_log", Value::table({{"s", 0}, {"e", kEntriesWanted}}));
}

void FactionMsg::SetData(const Value& reply) {
    data.clear();
    for (const Value& entry : reply["l"].items()) data.push_back({entry[1].toInt64(), markupOf(entry)});
    std::ranges::stable_sort(data, std::greater(), &Entry::time);
    rows_.update();
}

void FactionMsg::showSample() {
    GuildPage::showSample();
    const char* name = GuildSamples::kLongestName;
    Value entries = Value::list();
    for (const auto& kind : FactionMsgConf::data) {
        const Value second = kind.id <= 4 ? Value(name) : Value(20'000);
        entries.append(Value::list({Func::getCurServerTime() - kind.id * 5000, kind.id, name, second, "副帮主"}));
    }
    SetData(Value::table({{"l", entries}}));
}

}  // namespace vuro
