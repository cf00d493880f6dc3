#include "ui/text/RichItems.h"

#include "base/Text.h"
#include "engine/widget/ScrollView.h"
#include "ui/text/RichMarkup.h"

namespace vuro {
namespace {

constexpr float kItemSize = 24, kBodySize = 20, kBodyMargin = 5;

void finish(RichText2& item, LineSpace vspace) {
    item.setAnchor({0, 0});
    if (vspace.extra == 0) return;
    item.setVerticalSpace(vspace.extra);
    item.formatText();
}

// The part of the free room that an alignment digit leaves before the text.
float roomBefore(int digit, float room) { return room <= 0 ? 0 : digit == 1 ? room / 2 : digit == 2 ? room : 0; }

Ref<RichText2> bodyText(const Node& holder, std::string_view text) {
    const std::string tagged = ToNewRichStr(valueToString("<color=0x680D00FF>", text, "</color>"), allFaces());
    return CreateRichItemEx(holder.width() - kBodyMargin, 0, tagged, kBodySize);
}

}  // namespace

Ref<RichText2> CreateRichItemEx(float width, float height, std::string_view text, float size, LineSpace vspace) {
    auto item = make<RichText2>(text, size, Size(width, height));
    finish(*item, vspace);
    return item;
}

Ref<RichText2> CreateRichItem(float width, float height, std::string_view text, LineSpace vspace) {
    return CreateRichItem2(width, height, text, kItemSize, vspace);
}

Ref<RichText2> CreateRichItem2(float width, float height, std::string_view text, float size, LineSpace vspace) {
    return CreateRichItemEx(width, height, replaceAll(text, "\r", ""), size, vspace);
}

RichText2* CreateRichItemInScrollView(Node* view, std::string_view text, int align, LineSpace vspace) {
    if (!view) return nullptr;
    const auto item = CreateRichItem(view->width(), 0, ToNewRichStr(text, allFaces()), vspace);
    const float room = view->height() - item->height();
    item->setPosition(roomBefore(align % 10, item->getLeftSpaceWidth()), room - roomBefore(align / 10 % 10, room));

    auto* scrollView = dynamic_cast<ScrollView*>(view);
    if (!scrollView) return view->add(item);
    scrollView->setInnerSize(room > 0 ? view->size() : item->size());
    scrollView->jumpToTop();
    if (room < 0) item->setY(0);
    return scrollView->content().add(item);
}

void SetPanelRichText(Node* panel, std::string_view text) {
    if (!panel) return;
    const auto item = bodyText(*panel, text);
    item->setPosition(0, panel->height() - item->height());
    panel->removeChildren();
    panel->add(item);
}

void SetScrollViewRichText(ScrollView* view, std::string_view text) {
    if (!view) return;
    const auto item = bodyText(*view, text);
    const float innerHeight = std::max(view->height(), item->height());
    item->setPosition(0, innerHeight - item->height());
    view->content().removeChildren();
    view->setInnerSize({view->width(), innerHeight});
    view->setClipping(true);
    view->setBarImage("");
    view->jumpToTop();
    view->content().add(item);
}

RichItemNode::RichItemNode(float width, float height, std::string_view text, float size, LineSpace vspace)
    : RichText2(text, size, {width, height}), bgLayer(make<Widget>()) {
    finish(*this, vspace);
    bgLayer->setAnchor({0, 0});
    bgLayer->setSize({this->width() - getLeftSpaceWidth(), this->height()});
}

RichText2* createRichtext(Node& parent) {
    constexpr std::string_view kSample =
        "#white富文本可以#yellow换颜色，#green插图片<img=\"skin/knob.png\">#orange和动画#12";
    return parent.add(CreateRichItem(400, 0, ToNewRichStr(kSample)));
}

}  // namespace vuro
