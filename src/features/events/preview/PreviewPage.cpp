/*
 * Draws one announcement as a column of heading bars and paragraphs. The stored description is
 * turned into rich text first, then cut into segments, and each segment that isn't blank text
 * becomes a cell. The changed signal carries an event id, and the page redraws just for its own.
 */
#include "features/events/preview/PreviewPage.h"

#include "base/Text.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/ListView.h"
#include "ui/text/RichItems.h"
#include "ui/text/RichMarkup.h"

namespace vuro {

namespace {

constexpr float kFontSize = 22, kHeadingHeight = 45, kBarHeight = 37, kBarMargin = 40;

Ref<RichText2> blueText(std::string_view text, float width) {
    const std::string markup = ConvertRichtextString(valueToString("<color=0X0F3C8CFF>", text, "</color>"), "c2");
    return CreateRichItem2(width, 0, markup, kFontSize, {4});
}

Ref<Node> headingCell(std::string_view heading, float width) {
    const auto cell = make<Widget>();
    cell->setSize({width, kHeadingHeight});
    const Ref<RichText2> text = blueText(heading, width);

    ImageView* bar = cell->add(make<ImageView>("godui/gonggao/bg_biaoqian03.png"), 0, "headingBar");
    bar->setCaps({29, 18, 1, 1});
    // The bar follows the text's own width plus a margin on both sides: with a cell of 500 and 300
    // left over, it is 500 - 300 + 80 = 280 wide.
    bar->setSize({width - text->getLeftSpaceWidth() + 2 * kBarMargin, kBarHeight});
    bar->setAnchor({});
    bar->add(make<ImageView>("godui/gonggao/bg_biaoqian02.png"))->setPosition(20, 18);
    bar->add(text)->setPosition(kBarMargin, (kBarHeight - text->height()) / 2);
    return cell;
}

}  // namespace

void PreviewPage::AfterCreate() {
    watch(previews().changed, [this](int64_t id) {
        if (id == dataId()) redraw();
    });
}

// The line breaks round a heading are dropped: its bar is a line of its own.
void PreviewPage::refresh() {
    auto& column = get<ListView>("descPanel");
    column.clear();
    bool empty = true;
    for (const auto& [isHeading, text] :
         previewSegments(ToNewRichStr(previews().yghdAllData.at(dataId()), allFaces()))) {
        // Blank text, such as line breaks between two headings, makes no cell and leaves the empty
        // notice showing. A heading gets its cell even when its text is blank.
        if (!isHeading && trim(text).empty()) continue;
        column.append(isHeading ? headingCell(text, column.width()) : blueText(trim(text), column.width()));
        empty = false;
    }
    get("emptyTxt").setVisible(empty);
}

}  // namespace vuro
