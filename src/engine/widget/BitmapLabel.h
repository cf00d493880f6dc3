#pragma once

#include "engine/widget/Widget.h"

namespace vuro {

class BitmapTextNode;

// Text in the pictures of a .fnt file. Its size always follows the text. Anchor: centre.
class BitmapLabel : public Widget {
public:
    explicit BitmapLabel(std::string_view text = {}, std::string_view fontFile = {});
    BitmapLabel(const BitmapLabel& other);

    void setText(std::string_view text) override;
    std::string text() const override;
    bool setFontFile(std::string_view path);  // false, and no change, when it is missing or damaged
    void setSize(Size /*ignored*/) override {}

protected:
    Ref<Node> cloneSelf() const override;

private:
    BitmapTextNode* node_;
};

}  // namespace vuro
