#pragma once

#include "engine/widget/Widget.h"

namespace vuro {

class Sprite;

// Text with the tags of RichTextParser.h. Anchor: centre. Whatever a player has typed must be escaped before it gets
// here. Only its links take touches, unless touch is switched on for the whole widget.
class RichText2 : public Widget {
public:
    // `tag` is the widget's own, `value` that of the link or func.
    using LinkHandler = std::function<void(Tag tag, const std::string& value)>;

    // Lines wrap at the area's width. A width or height of 0 follows the text. Comes back laid out.
    explicit RichText2(std::string_view markup = {}, float fontSize = 22, Size area = {}, Color color = kWhite);
    RichText2(const RichText2& other);

    // These show, and change the size, at the next `formatText`.
    void setRawString(std::string_view markup) { settings_.markup = markup; }
    void setVerticalSpace(float space) { settings_.verticalSpace = space; }  // between lines
    void setDefaultFontSize(float size) { settings_.fontSize = size; }
    void setDefaultFontColor(Color color) { settings_.color = color; }
    void formatText();

    void setText(std::string_view markup) override;  // lays out at once, as does `setSize`
    std::string text() const override { return settings_.markup; }
    void setSize(Size area) override;

    float getLeftSpaceWidth() const { return width() - widestLine_; }
    float heightOfLastLines(float room) const;  // as many whole ones as fit

    void onLink(LinkHandler handler) { linkHandler_ = std::move(handler); }

    // Null when there is none; good until the next `formatText`.
    Sprite* getSpriteFromTag(Tag tag) const;
    Sprite* getSpriteFromName(std::string_view name) const;
    void runActionByTag(Tag tag, bool run);  // a stopped emoticon shows its first frame

protected:
    Ref<Node> cloneSelf() const override;
    void onEnterScene() override;
    void onRemoved() override;

private:
    struct Settings {
        std::string markup;
        float fontSize;
        Size area;
        Color color;
        float verticalSpace = 0;
    };
    struct Link {
        Rect box;
        std::string value;
    };
    class Typesetter;

    void listenForLinks();
    const Link* linkAt(Vec2 windowPoint) const;

    Settings settings_;
    LinkHandler linkHandler_;
    std::vector<Link> links_;
    std::vector<float> lineTops_;
    float widestLine_ = 0;
    ListenerId linkListener_ = 0;
};

}  // namespace vuro
