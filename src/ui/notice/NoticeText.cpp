#include "ui/notice/NoticeText.h"

#include "ui/text/RichItems.h"
#include "ui/text/RichMarkup.h"

namespace vuro {

Ref<RichText2> makeNoticeText(std::string_view text, float width, const NoticeTextStyle& style) {
    const std::string colored = ChatColorChange(valueToString("#cc000", text), style.colorStyle);
    const std::string tagged = ToNewRichStr(colored, style.faces ? allFaces() : 0);
    auto item = CreateRichItem2(width, 0, tagged, style.fontSize, {style.lineSpace});
    item->setPassesColorDown(true);
    if (style.links) {
        item->onLink([self = item.get()](Node::Tag, const std::string& value) {
            if (self->isOnScreen()) noticeLinkTapped(value);
        });
    }
    return item;
}

}  // namespace vuro
