#include "features/trials/DemonsInfoUI.h"

#include "core/constants/Activities.h"
#include "model/links/Links.h"
#include "network/NetSend.h"
#include "ui/kit/Placement.h"
#include "ui/text/RichItems.h"
#include "ui/text/RichMarkup.h"

namespace vuro {

namespace {

constexpr float kFontSize = 22;

}  // namespace

DemonsInfoUI::DemonsInfoUI() : Page("DemonsInfoUI") {
    setOverlay();
    setPartOfPlace();
    button("leaveBtn", [] { NetSendScript("c2s_xm_leave"); });
}

void DemonsInfoUI::showWith(const Value& record) {
    if (!IsShow() && !Show()) return;
    state_ = {record["expire"].toInt() == 1, record["pass"].toInt(), record["nid"].toInt(), record["nn"].toText(),
              record["ft"].toInt()};
    setDataInfo();
}

void DemonsInfoUI::showSample() { showWith(Value::table({{"pass", 3}, {"nn", "痴念心魔"}, {"ft", 2}})); }

void DemonsInfoUI::AfterCreate() {
    Func::setWindowPosBySafeArea(bg(), g_UIPOSTYPE_TOPRIGHT, true);
    RemoveMask();
}

void DemonsInfoUI::setDataInfo() {
    if (!state_) return;
    const auto& [expire, pass, nid, nn, ft] = *state_;
    const bool goesOn = !expire && pass > 0 && pass <= Activities::kInnerDemons;
    write("titlePanel", goesOn ? valueToString("战胜第#green", pass, "#white关心魔") : "");
    write("countPanel", goesOn ? valueToString("挑战次数：", ft) : "");
    write("npcPanel", goesOn   ? valueToString("#yellow<u><link=\"npc_", nid, "\">", escapeRichText(nn), "</link></u>")
                      : expire ? "#yellow副本已重置，请重新进入"
                               : "#yellow心魔副本完成");
}

void DemonsInfoUI::write(std::string_view panel, std::string_view markup) {
    Widget& holder = get(panel);
    holder.removeChildren();
    RichText2* line = holder.add(make<RichText2>(ToNewRichStr(markup), kFontSize), 0, std::string("line"));
    line->setPosition(holder.size().center());
    line->onLink([](Node::Tag, const std::string& key) { FuncKey::goTo(key); });
}

}  // namespace vuro
