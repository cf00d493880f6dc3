#pragma once

#include "engine/text/TextLayout.h"
#include "engine/widget/Widget.h"

namespace vuro {

class TextNode;

// Plain text: markup means nothing here. Its size follows the text; an empty one measures as a space. Anchor: centre.
class Label : public Widget {
public:
    explicit Label(std::string_view text = {}, float fontSize = 22, Color color = kWhite);
    Label(const Label& other);

    void setText(std::string_view text) override;
    std::string text() const override;
    float fontSize() const;
    void setFontSize(float size);
    Color color() const;
    void setColor(Color color);
    void setBold(bool bold);
    void setShadow(Color color, Vec2 offset = {1, -1}, float blur = 0);  // a transparent colour removes it
    void setOutline(Color color, float width = 1);                       // likewise

    // A fixed box in which lines wrap; a side of 0 still follows the text. Lines below the box are left out.
    void setSize(Size box) override;
    void setAutoSize(bool on) { setSize(on ? Size() : size()); }
    void setAlign(TextAlign across, VerticalAlign down = VerticalAlign::Center);  // inside the box
    void setLineGap(float gap);
    void setMaxWidth(float width);  // a wider text is drawn smaller; 0: there is room
    Size textSize() const;          // whatever the box

protected:
    Ref<Node> cloneSelf() const override;

private:
    void followText();

    TextNode* node_;
    float maxWidth_ = 0;
};

}  // namespace vuro
