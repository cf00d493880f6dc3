#include "features/chat/windows/CallMsgUI.h"

#include <cmath>

#include "core/state/ServerClock.h"
#include "engine/layout/Layout.h"
#include "features/chat/Mentions.h"
#include "features/chat/cells/CellParts.h"
#include "features/chat/cells/SampleLines.h"
#include "features/chat/windows/ChatPanel.h"
#include "ui/kit/ScreenHelpers.h"
#include "ui/notice/NoticeText.h"

namespace vuro {

namespace {

constexpr float kTextWidth = 335, kOneLine = 20, kBubbleHeight = 65, kBubbleSides = 47;
constexpr Vec2 kBubblePlace{66, 38};
constexpr int kHelpText = 34, kBubbleColors = 2;

std::string ageOf(double sendTime) {
    const double seconds = serverClock().now() - sendTime;
    return seconds < 60 ? "刚刚" : valueToString(std::ceil(seconds / 60), "分钟前");
}

Ref<Widget> makeCell(const Mentions::Mention& mention) {
    const ChatMessage& line = mention.line;
    const Ref<Widget> cell = loadLayout("chat/MentionCell");
    if (!cell) throw LayoutError("a mention has no layout");
    const auto text = makeChatText("#cc000" + line.msg, kTextWidth, kBubbleColors, LinkSurface::MentionList);
    const float extra = std::max(0.f, text->height() - kOneLine);
    cell->setSize({cell->width(), cell->height() + extra});
    cell->find("upper")->setY(extra);
    Node* bubble =
        cell->add(makeChatBubble(nullptr, {writtenWidth(*text) + kBubbleSides, kBubbleHeight + extra}, false));
    bubble->setPosition(kBubblePlace);
    bubble->add(text)->setPosition(26, (bubble->height() - text->height()) / 2);

    cell->find("portrait")->add(makeChatHead(*line.info));
    cell->find<ImageView>("badge")->load(channelBadgePath(line.type));
    cell->find<Widget>("name")->setText(line.info->name);
    cell->find<Widget>("age")->setText(ageOf(mention.sendTime));
    for (const auto& [name, act] :
         {std::pair("btnLocate", &ChatPanel::callMsgDingWei), {"btnReply", &ChatPanel::callMsgHuiFu}}) {
        cell->find<Widget>(name)->onClick([line, act = act] {
            CallMsgUI::getInstance().Close();
            (ChatPanel::getInstance().*act)(line);
        });
    }
    return cell;
}

// A new one comes on top, and the one that is being read stays where it is.
void list(CallMsgUI& page, const std::deque<Mentions::Mention>& mentions) {
    auto& view = page.get<ScrollView>("msgScrollView");
    const float offset = view.getContentOffset().y;
    const bool reads = offset > view.minOffset().y;
    page.get("npcPanel").setVisible(mentions.empty());
    view.setVisible(!mentions.empty());
    view.content().removeChildren();
    std::vector<Node*> cells;
    float total = 0;
    for (const Mentions::Mention& mention : mentions)
        total += cells.emplace_back(view.content().add(makeCell(mention)))->height();
    float y = std::max(total, view.height());
    view.setInnerSize({view.width(), y});
    for (Node* cell : cells) cell->setPosition(0, y -= cell->height());
    view.setContentOffset({0, reads ? std::max(offset, view.minOffset().y) : view.minOffset().y});
}

}  // namespace

CallMsgUI::CallMsgUI() : Page("CallMsgUI") {
    button("descBtn", [] { showHelpText(kHelpText); });
}

void CallMsgUI::AfterCreate() {
    redraw();
    watch(Mentions::getInstance().added, [this] {
        if (!bg()->hasActions()) bg()->after(0, [this] { redraw(); });
    });
}

void CallMsgUI::redraw() { list(*this, Mentions::getInstance().all()); }

void CallMsgUI::showSample() {
    const std::vector<ChatMessage> lines = sampleChatLines(factionChannel);
    if (Show()) list(*this, {{lines[3], serverClock().now()}, {lines[4], serverClock().now() - 150}});
}

}  // namespace vuro
