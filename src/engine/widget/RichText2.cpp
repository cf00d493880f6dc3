#include "engine/widget/RichText2.h"

#include <limits>
#include <utility>

#include "base/Text.h"
#include "base/Utf8.h"
#include "engine/sprite/ColorLayer.h"
#include "engine/sprite/Sprite.h"
#include "engine/text/Font.h"
#include "engine/text/TextNode.h"
#include "engine/widget/RichTextParser.h"

namespace vuro {

namespace {

constexpr TextShadow kShadow{Color::rgba(0x000000C8), {1, -1}};
constexpr TextOutline kPaleOutline{Color::rgb(0x2A2014), 1.5f};
constexpr float kDarkUpTo = 0.3f, kPaleFrom = 0.55f;

float brightnessOf(Color color) { return (0.3f * color.r + 0.59f * color.g + 0.11f * color.b) / 255; }
constexpr float kLinkMargin = 4;

// Runs on updates, not on an action, so that it goes on in a text that was removed and is added again.
class EmoticonSprite : public Sprite {
public:
    EmoticonSprite(const richtext::Emoticon& emoticon, float sideWhenMissing) : emoticon_(emoticon) {
        SpriteFrameCache::addSheet(strformat("ui/richTextImg/f%d.plist", emoticon.number / 10));
        setTag(emoticon.tag.value_or(kNoTag));
        if (!setImage(framePath(0))) setSize({sideWhenMissing, sideWhenMissing});
        setUpdating(emoticon.frames > 1 && texture());
    }

    void setRunning(bool run) {
        time_ = 0;
        show(0);
        setUpdating(run);
    }

private:
    std::string framePath(int frame) const { return strformat("ui/richTextImg/f%d/%05d.png", emoticon_.number, frame); }

    void show(int frame) {
        const Size room = size();
        if (std::exchange(frame_, frame) != frame && setImage(framePath(frame))) setSize(room);
    }

    void update(double delta) override {
        time_ = std::fmod(time_ + delta, emoticon_.secondsPerFrame * emoticon_.frames);
        show(std::min(static_cast<int>(time_ / emoticon_.secondsPerFrame), emoticon_.frames - 1));
    }

    richtext::Emoticon emoticon_;
    double time_ = 0;
    int frame_ = 0;
};

}  // namespace

// Sets pieces from the top down, with y = 0 at the top, until the height is known. Texts share a baseline.
class RichText2::Typesetter {
public:
    explicit Typesetter(RichText2& owner)
        : owner_(owner),
          settings_(owner.settings_),
          pieces_(richtext::parse(settings_.markup)),
          room_(settings_.area.width > 0 ? settings_.area.width : std::numeric_limits<float>::max()) {}

    void run() {
        while (next_ < pieces_.size()) {
            const richtext::Piece& piece = pieces_[next_++];
            style_ = piece.style;
            std::visit([this](const auto& content) { set(content); }, piece.content);
        }
        if (!line_.empty() || top_ == 0) endLine();

        const Size area = settings_.area;
        const float height = area.height > 0 ? area.height : -top_ - settings_.verticalSpace;
        owner_.Widget::setSize({area.width > 0 ? area.width : owner_.widestLine_, height});
        for (Node* part : owner_.innerChildren()) part->setY(part->position().y + height);
        for (Link& link : owner_.links_) link.box.y += height;
        for (float& top : owner_.lineTops_) top += height;
    }

private:
    struct Placed {
        Node* node;
        float descent;  // how far it reaches below the baseline
        std::optional<std::string> link;
    };

    static constexpr char32_t kPicture = 0xFFFC;  // as which a picture counts where lines are broken

    float fontSize() const { return fontSize(style_); }
    float fontSize(const richtext::Style& style) const { return style.size.value_or(settings_.fontSize); }

    bool endsLine(size_t next) const {
        return next >= pieces_.size() || std::holds_alternative<richtext::LineBreak>(pieces_[next].content);
    }

    // The room for what follows the present piece, which ends in `last`, without a place to break.
    float joinedWidth(char32_t last) const {
        constexpr size_t kLongestJoint = 32;
        float width = 0;
        const auto joins = [&](char32_t character) {
            return character != ' ' && !mayBreakBetween(std::exchange(last, character), character);
        };
        for (size_t index = next_, count = 0; index < pieces_.size(); ++index) {
            const richtext::Piece& piece = pieces_[index];
            if (const auto* more = std::get_if<richtext::Text>(&piece.content)) {
                for (size_t at = 0; at < more->text.size(); ++count) {
                    const char32_t character = utf8::next(more->text, at);
                    if (!joins(character) || count == kLongestJoint) return width;
                    width += Font::advance(character, fontSize(piece.style));
                }
            } else {
                const bool isJoined = joins(kPicture) || endsLine(index + 1);  // or it would stand alone
                const Ref<Node> picture = isJoined ? pictureOf(piece) : nullptr;
                if (!picture) return width;
                width += picture->width();
            }
        }
        return width;
    }

    void set(const richtext::LineBreak&) { endLine(); }

    void set(const richtext::Text& piece) {
        std::string_view rest = piece.text;
        // What follows takes some room, if next to none, even where it may be parted from this.
        const float least = endsLine(next_) ? 0 : std::numeric_limits<float>::min();
        const float behind = std::max(joinedWidth(utf8::last(rest)), least);
        while (!rest.empty()) {
            const TextLine fitting = fitLine(rest, fontSize(), room_ - x_, line_.empty(), behind);
            if (!fitting.text.empty()) setRun(fitting);
            rest.remove_prefix(std::min(fitting.next, rest.size()));
            if (!rest.empty()) endLine();
        }
    }

    void setRun(const TextLine& run) {
        const Color color = style_.color.value_or(settings_.color);
        auto node = make<TextNode>(run.text, fontSize(), color);
        if (style_.shadow) node->setShadow(kShadow);
        // Dark writing stands on a light ground, into which a pale run would fade.
        if (brightnessOf(settings_.color) <= kDarkUpTo && brightnessOf(color) >= kPaleFrom)
            node->setOutline(kPaleOutline);
        if (style_.underline) {
            auto* line = node->addInner(make<ColorLayer>(color, Size(run.width, std::ceil(fontSize() / 24))));
            line->setY(std::max(0.f, Font::baseline(fontSize()) - std::round(fontSize() / 5)));
        }
        put(node, Font::baseline(fontSize()));
    }

    void set(const richtext::Picture&) { setPicture(); }
    void set(const richtext::Emoticon&) { setPicture(); }

    // A picture's middle stands level with that of the text.
    void setPicture() {
        const Ref<Node> picture = pictureOf(pieces_[next_ - 1]);
        if (!line_.empty() && x_ + picture->width() + joinedWidth(kPicture) > room_) endLine();
        put(picture, Font::baseline(fontSize()) + std::round((picture->height() - Font::lineHeight(fontSize())) / 2));
    }

    // Null for a line break.
    Ref<Node> pictureOf(const richtext::Piece& piece) const {
        if (const auto* emoticon = std::get_if<richtext::Emoticon>(&piece.content))
            return make<EmoticonSprite>(*emoticon, fontSize(piece.style));
        const auto* picture = std::get_if<richtext::Picture>(&piece.content);
        if (!picture) return nullptr;
        auto sprite = make<Sprite>();
        if (!picture->path.empty()) sprite->setImage(picture->path);
        sprite->setName(picture->name);
        sprite->setSize({picture->size.width > 0 ? picture->size.width : sprite->width(),
                         picture->size.height > 0 ? picture->size.height : sprite->height()});
        return sprite;
    }

    void put(const Ref<Node>& node, float descent) {
        node->setAnchor({});
        node->setX(x_);
        x_ += node->width();
        line_.push_back({owner_.addInner(node), descent, style_.link});
    }

    void endLine() {
        float ascent = line_.empty() ? Font::lineHeight(fontSize()) : 0, descent = 0;
        for (const Placed& placed : line_) {
            ascent = std::max(ascent, placed.node->height() - placed.descent);
            descent = std::max(descent, placed.descent);
        }
        for (const Placed& placed : line_) {
            placed.node->setY(top_ - ascent - placed.descent);
            if (placed.link) owner_.links_.push_back({placed.node->boundingBox(), *placed.link});
        }
        owner_.widestLine_ = std::max(owner_.widestLine_, x_);
        owner_.lineTops_.push_back(top_);
        top_ -= ascent + descent + settings_.verticalSpace;
        x_ = 0;
        line_.clear();
    }

    RichText2& owner_;
    const Settings& settings_;
    const std::vector<richtext::Piece> pieces_;
    size_t next_ = 0;  // the piece behind the present one
    float room_, x_ = 0, top_ = 0;
    richtext::Style style_;
    std::vector<Placed> line_;
};

RichText2::RichText2(std::string_view markup, float fontSize, Size area, Color color)
    : settings_{std::string(markup), fontSize, area, color} {
    setAnchor({0.5, 0.5});
    formatText();
}

RichText2::RichText2(const RichText2& other)
    : Widget(other), settings_(other.settings_), linkHandler_(other.linkHandler_) {
    formatText();
}

Ref<Node> RichText2::cloneSelf() const { return make<RichText2>(*this); }

void RichText2::formatText() {
    for (Node* part : innerChildren()) part->remove();
    links_.clear();
    lineTops_.clear();
    widestLine_ = 0;
    Typesetter(*this).run();
    listenForLinks();
}

float RichText2::heightOfLastLines(float room) const {
    const auto fitting = std::ranges::find_if(lineTops_, [room](float top) { return top <= room; });
    return fitting == lineTops_.end() ? 0 : *fitting;
}

void RichText2::setText(std::string_view markup) {
    setRawString(markup);
    formatText();
}

void RichText2::setSize(Size area) {
    settings_.area = area;
    formatText();
}

Sprite* RichText2::getSpriteFromTag(Tag tag) const {
    const auto parts = innerChildren();
    const auto found = std::ranges::find(parts, tag, &Node::tag);
    return tag == kNoTag || found == parts.end() ? nullptr : dynamic_cast<Sprite*>(*found);
}

Sprite* RichText2::getSpriteFromName(std::string_view name) const {
    const auto parts = innerChildren();
    const auto found = std::ranges::find(parts, name, &Node::name);
    return name.empty() || found == parts.end() ? nullptr : dynamic_cast<Sprite*>(*found);
}

void RichText2::runActionByTag(Tag tag, bool run) {
    if (auto* emoticon = dynamic_cast<EmoticonSprite*>(getSpriteFromTag(tag))) emoticon->setRunning(run);
}

void RichText2::onEnterScene() {
    Widget::onEnterScene();
    listenForLinks();
}

void RichText2::onRemoved() {
    Widget::onRemoved();
    linkListener_ = 0;
}

void RichText2::listenForLinks() {
    if (linkListener_ != 0 || links_.empty() || !isInScene()) return;
    const auto began = [this](Touch& touch) { return linkHandler_ && isEnabled() && linkAt(touch.location); };
    const auto ended = [this](Touch& touch) {
        const Link *pressed = linkAt(touch.start), *released = linkAt(touch.location);
        if (!pressed || !released || pressed->value != released->value || !isOnScreen()) return;
        if (const auto handler = linkHandler_) handler(tag(), std::string(released->value));
    };
    linkListener_ = addTouchListener({.began = began, .ended = ended});
}

const RichText2::Link* RichText2::linkAt(Vec2 windowPoint) const {
    const Vec2 point = toLocal(windowPoint);
    for (const float margin : {0.f, kLinkMargin}) {
        for (const Link& link : links_) {
            if (link.box.grown(margin).contains(point)) return &link;
        }
    }
    return nullptr;
}

}  // namespace vuro
