#pragma once

#include <string_view>
#include <vector>

#include "engine/widget/Widget.h"
#include "ui/text/OldMarkup.h"

namespace vuro {

// Shows the old rich string, each run in the quality colour of its header. Anchor: upper left. The rows are stacked
// from the bottom and hang below their places by `size`, which doesn't size the text.
class OldMarkupWidget : public Widget {
public:
    void initRichTextTxt(std::string_view text, float rowWidth);  // adds to the rows that are there
    void setRichTextTxt(std::string_view text);
    void clearRichText();
    void Destroy() { clearRichText(); }
    virtual float getRichTextHeight() const { return _calculateHeight; }

    // Appends labels to a row, each of as many characters as fit the width.
    void createMultiLineText(Node& row, Color color, std::string_view text, Tag firstTag) const;

    void setText(std::string_view text) override { setRichTextTxt(text); }

protected:
    OldMarkupWidget(Size box, float size, float spacing);

    virtual void buildRichTxt(const std::vector<OldMarkup::Line>& lines, float rowWidth) = 0;
    Widget& addRow(float width);

    float _w, _h, _size, _padding;
    float _calculateHeight = 0;

private:
    std::vector<Weak<Widget>> _richTextArr;
};

// Image tags name pictures in "ui/richTextImg". It stands centred on its parent's x = 0 until it is moved.
class MarkupRichText final : public OldMarkupWidget {
public:
    MarkupRichText(Size box, float size, float spacing) : OldMarkupWidget(box, size, spacing) {}

    // Adds it to the parent; null without one.
    static MarkupRichText* createMS(Node* parent, float w, float h, std::string_view text, float size = 20,
                                    float spacing = 5);

private:
    void buildRichTxt(const std::vector<OldMarkup::Line>& lines, float rowWidth) override;
};

// Image tags name emoticons.
class RichText final : public OldMarkupWidget {
public:
    RichText(Size box, float size, float spacing) : OldMarkupWidget(box, size, spacing) {}

    static RichText* createMS(Node* parent, float w, float h, std::string_view text, float size = 20,
                              float spacing = 5);

    float getRichTextWidth() const { return _calculateWidth; }  // the widest row that it ever built
    float getRichTextHeight() const override;

private:
    void buildRichTxt(const std::vector<OldMarkup::Line>& lines, float rowWidth) override;

    float _calculateWidth = 0;
};

}  // namespace vuro
