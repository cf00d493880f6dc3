#include "features/convoy/EscortLogUI.h"

#include "base/Clock.h"
#include "engine/layout/Layout.h"
#include "engine/widget/ScrollView.h"
#include "network/NetSend.h"

namespace vuro {

namespace {

constexpr float kRowPitch = 100;

std::string redToBrown(std::string text) {
    constexpr std::string_view kRed = "<color=0xDE080EFF>", kBrown = "<color=0x964819FF>";
    for (size_t at = text.find(kRed); at != text.npos; at = text.find(kRed, at)) text.replace(at, kRed.size(), kBrown);
    return text;
}

void fill(Node& row, const ConvoyLogEntry& entry) {
    row.find<Widget>("timeLine")->setText("<color=0xFFFFFFFF>" + EscortLogUI::secToChinese2(entry.time) + "</color>");
    row.find<Widget>("messageLine")->setText(redToBrown(entry.msg));
    Widget& replay = *row.find<Widget>("recordBtn");
    replay.setVisible(entry.video != 0);
    replay.onClick([video = entry.video] { NetSendScript("c2s_playConvoyVideo", Value::table({{"video", video}})); });
}

}  // namespace

EscortLogUI::EscortLogUI() : Page("EscortLogUI") {
    setReopenedAfterFight();  // a replay, most of all
    button("closeBtn", [this] { Close(); });
}

void EscortLogUI::showSample() {
    initLogData({{1700000090, "你已被成功抢夺了2次，激活系统保护，不会再触发抢夺"},
                 {1700000000, "<color=0xDE080EFF>司徒青崖</color>抢走了你的部分生辰纲！", 1}});
    Show();
}

void EscortLogUI::AfterCreate() { setLogList(); }

void EscortLogUI::setLogList() {
    ScrollView& list = get<ScrollView>("logLayer");
    const float height = std::max(list.height(), kRowPitch * float(getLogListCount()));
    list.setInnerSize({list.width(), height});
    int number = 0;
    for (const ConvoyLogEntry& entry : log_) {
        if (entry.time <= 0 || entry.msg.empty()) continue;
        Widget& row = *list.content().add(loadLayout("EscortLogList"), 0, valueToString("log_", ++number));
        row.setPosition(0, height - kRowPitch * float(number));
        fill(row, entry);
    }
}

std::string EscortLogUI::secToChinese2(int64_t time) {
    return Clock::formatLocalTime("%Y-%m-%d %H:%M:%S", double(time));
}

std::string EscortLogUI::secToChinese(int64_t seconds) {
    for (const auto& [unit, word] : {std::pair(86400, "天"), {3600, "小时"}, {60, "分钟"}}) {
        if (seconds >= unit) return valueToString(seconds / unit, word);
    }
    return valueToString(seconds, "秒");
}

}  // namespace vuro
