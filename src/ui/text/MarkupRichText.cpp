/*
 * Draws the old markup as one widget per row, filled with labels, pictures or emoticons. The text
 * goes through OldMarkup::explainTxt() to the subclass's buildRichTxt(), which has it wrapped by
 * buildBr() and gets the rows bottom first. It then stacks them upwards from y = 0, while a Pen
 * sets the nodes of each row from left to right. When the rows are done, the widget takes its size
 * and height from them. setRichTextTxt() clears the old rows first; initRichTextTxt() alone would
 * draw over them.
 */
#include "ui/text/MarkupRichText.h"

#include <limits>

#include "base/Log.h"
#include "base/Utf8.h"
#include "config/names/Vocabulary.h"
#include "engine/text/TextNode.h"
#include "ui/text/EmoteSprite.h"

namespace vuro {
namespace {

using OldMarkup::Element;
using OldMarkup::Images;
using OldMarkup::Line;
using OldMarkup::Run;

constexpr float kEmoteSlot = 30;

Color colorOf(const Run& run) {
    // A quality without a colour takes that of quality 0. That one must exist, since it is
    // dereferenced even when it isn't needed.
    return Func::getColorByQuality(run.header.color).value_or(*Func::getColorByQuality(0));
}

// Fills a row from the left, on its bottom edge.
struct Pen {
    Node& row;
    float x = 0;
    Node::Tag tag = 1;

    void put(const Ref<Node>& node, float slot) {
        node->setAnchor({0, 0});
        // Centres the node in its slot: 20 wide in a slot of 30, it moves 5 to the right. A
        // label's slot is its own width, so it doesn't move.
        node->setPosition(x + (slot - node->boundingBox().width) / 2, 0);
        row.add(node, 0, tag++);
        x += slot;
    }

    void write(std::string_view text, float size, Color color) {
        const auto label = make<TextNode>(text, size, color);
        put(label, label->width());
    }

    // Answers its height.
    float drawPicture(const std::string& name, Color color) {
        const auto frame = SpriteFrameCache::load("ui/richTextImg/" + name + ".png");
        // A missing picture still puts an empty sprite into the row.
        const auto picture = frame ? make<Sprite>(*frame) : make<Sprite>();
        picture->setTint(color);
        put(picture, picture->width());
        return picture->height();
    }

    // Func::explainFace writes the number behind an "f".
    void drawEmote(const std::string& name) {
        // Both "f12" and "12" give 12.
        const int number = Value(name.substr(name.starts_with('f') ? 1 : 0)).toInt();
        if (const EmoteSprite emote = createEmoteSpriteByEmoteId(number)) {
            // Only shrinks: 60 wide is scaled by 30 / 60 = 0.5, while 20 wide gives 30 / 30 and
            // keeps its size. Either way it takes up the whole slot.
            emote.sprite->setScale(kEmoteSlot / std::max(kEmoteSlot, emote.size.width));
            put(emote.sprite, kEmoteSlot);
        } else {
            cclogex("error: No file found at ", name, " or _faceData is nil at _faceId");
        }
    }
};

// Sets only x, because buildRichTxt() sets y from the height of the text. An empty text builds
// nothing, and y stays as it was.
template <class Variant>
Variant* create(Node* parent, float x, Size box, std::string_view text, float size, float spacing) {
    if (!parent) return nullptr;
    Variant* widget = parent->add(make<Variant>(box, size, spacing));
    widget->setX(x);
    widget->initRichTextTxt(text, box.width);
    return widget;
}

}  // namespace

OldMarkupWidget::OldMarkupWidget(Size box, float size, float spacing)
    : _w(box.width), _h(box.height), _size(size), _padding(spacing) {
    setAnchor({0, 1});
    setSize(box);
}

void OldMarkupWidget::initRichTextTxt(std::string_view text, float rowWidth) {
    if (!text.empty()) buildRichTxt(OldMarkup::explainTxt(text), rowWidth);
}

void OldMarkupWidget::setRichTextTxt(std::string_view text) {
    clearRichText();
    initRichTextTxt(text, _w);
}

void OldMarkupWidget::clearRichText() {
    for (Widget* row : _richTextArr) {
        // The rows are held weakly, so one that was destroyed elsewhere is null here.
        if (row) row->remove();
    }
    _richTextArr.clear();
}

void OldMarkupWidget::createMultiLineText(Node& row, Color color, std::string_view text, Tag firstTag) const {
    Pen pen{row, 0, firstTag};
    // Starts behind the rightmost node that the row already has.
    for (const Node* earlier : row.children()) pen.x = std::max(pen.x, earlier->boundingBox().right());
    // A width of 200 at size 20 gives pieces of 10 characters. At least 1, or a narrow box would
    // take empty pieces and the loop wouldn't end.
    const auto characters = static_cast<size_t>(std::max(1, Value(_w / _size).toInt()));
    while (!text.empty()) {
        const std::string_view piece = utf8::firstCharacters(text, characters);
        pen.write(piece, _size, color);
        text.remove_prefix(piece.size());
    }
}

Widget& OldMarkupWidget::addRow(float width) {
    Widget* row = add(make<Widget>());
    row->setAnchor({0, 1});
    row->setSize({width, _size});
    _richTextArr.emplace_back(row);
    return *row;
}

MarkupRichText* MarkupRichText::createMS(Node* parent, float w, float h, std::string_view text, float size,
                                         float spacing) {
    return create<MarkupRichText>(parent, -w / 2, {w, h}, text, size, spacing);
}

void MarkupRichText::buildRichTxt(const std::vector<Line>& lines, float rowWidth) {
    float y = 0;
    // Wrapped by the box's width; rowWidth only sizes the row widgets.
    for (const Line& fragments : OldMarkup::buildBr(lines, _w, Images::Pictures)) {
        Pen pen{addRow(rowWidth)};
        float rowHeight = _size;
        for (const Run& run : fragments) {
            const auto fontSize = static_cast<float>(run.header.size);
            rowHeight = fontSize;
            for (const Element& element : run.elements) {
                if (element.isImage) {
                    rowHeight = std::max(rowHeight, pen.drawPicture(element.text, colorOf(run)));
                } else {
                    pen.write(element.text, fontSize, colorOf(run));
                }
            }
        }
        pen.row.setY(y + _padding);
        // Two rows of 20 with a spacing of 5 stand at 5 and 30, and the total is 50.
        y += rowHeight + _padding;
    }
    _calculateHeight = y;
    setSize({_w, y});
    // The anchor is the upper edge, so a text lower than the box lines up with the box's top: 50
    // in a box of 100 covers 50 to 100. A taller one starts at 0 and grows past the box.
    setY(std::max(_h, y));
}

RichText* RichText::createMS(Node* parent, float w, float h, std::string_view text, float size, float spacing) {
    return create<RichText>(parent, 0, {w, h}, text, size, spacing);
}

float RichText::getRichTextHeight() const {
    cclogex("富文本实际宽度和高度  self._calculateWidth = ", _calculateWidth,
            "  self._calculateHeight = ", _calculateHeight);
    return _calculateHeight;
}

void RichText::buildRichTxt(const std::vector<Line>& lines, float rowWidth) {
    float y = 0, lowestRow = std::numeric_limits<float>::max();
    for (const Line& fragments : OldMarkup::buildBr(lines, _w, Images::Emotes)) {
        Pen pen{addRow(rowWidth)};
        float rowHeight = _size;
        for (const Run& run : fragments) {
            rowHeight = static_cast<float>(run.header.size);
            for (const Element& element : run.elements) {
                if (element.isImage) {
                    pen.drawEmote(element.text);
                } else {
                    pen.write(element.text, rowHeight, colorOf(run));
                }
            }
        }
        pen.row.setY(y);
        // Unlike in MarkupRichText, the spacing comes after the row: two rows of 20 with 5 between
        // them stand at 0 and 25.
        y += rowHeight + _padding;
        lowestRow = std::min(lowestRow, rowHeight);
        _calculateWidth = std::max(_calculateWidth, pen.x);
    }
    _calculateHeight = y;
    // Drops the spacing above the top row, so those two rows make the widget 45 high, while
    // getRichTextHeight() answers 50.
    setSize({_w, y - _padding});
    // The height of the lowest row, 20 for rows of 20 and 24. The starting value never gets here,
    // since each line wraps to at least one row.
    setY(lowestRow);
}

}  // namespace vuro
