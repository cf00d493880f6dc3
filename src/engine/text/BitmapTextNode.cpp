/*
 * Lays out and draws text with glyphs cut from a bitmap font's page textures. A font description
 * is parsed line by line, cached by path and shared between nodes. A change of text, font or
 * alignment rebuilds a list of textured rectangles, which draw merely replays. Characters the font
 * lacks go to a separate list of substitutes, drawn at the font's size.
 */
#include "engine/text/BitmapTextNode.h"

#include <charconv>
#include <map>

#include "base/Log.h"
#include "base/Text.h"
#include "base/Utf8.h"
#include "engine/io/Files.h"
#include "engine/render/TextureCache.h"

namespace vuro {

struct BitmapFont {
    struct Character {
        Rect source;
        Vec2 offset;  // right of the pen and down from the line's top
        float advance = 0;
        int page = 0;
    };

    // These defaults serve a node without a font file: with no characters, all its text is laid
    // out as substitutes.
    float size = 20, lineHeight = 24;
    std::map<int, TexturePtr> pages;
    std::map<char32_t, Character> characters;
    // Keyed by the character before and the one after; the amount moves the second.
    std::map<std::pair<char32_t, char32_t>, float> kernings;
};

namespace {

// A line reads: char id=65 x=0 y=0 … file="a b.png"
std::string_view field(std::string_view line, std::string_view name) {
    // The leading space keeps a short name from matching the end of a longer one.
    const size_t at = line.find(" " + std::string(name) + "=");
    if (at == line.npos) return {};
    line.remove_prefix(at + name.size() + 2);
    // A quoted value may contain spaces and runs to the next quote; others end at a space.
    return line.starts_with('"') ? line.substr(1, line.find('"', 1) - 1) : line.substr(0, line.find(' '));
}

int number(std::string_view line, std::string_view name) {
    const std::string_view digits = field(line, name);
    // Stays 0 when the field is absent or not a number, so a character without a page belongs to
    // page 0.
    int value = 0;
    std::from_chars(digits.data(), digits.data() + digits.size(), value);
    return value;
}

// Page lines have to come before the characters that use them: a character whose page is unknown
// is skipped, which lets layOutLine look pages up without a check. One page that fails to load
// rejects the font.
std::shared_ptr<const BitmapFont> parseFont(std::string_view text, const std::string& folder) {
    auto font = std::make_shared<BitmapFont>();
    for (const std::string& untrimmed : split(text, "\n")) {
        const std::string_view line = trim(untrimmed);
        const auto get = [&](std::string_view name) { return number(line, name); };
        if (line.starts_with("common ")) {
            font->lineHeight = float(get("lineHeight"));
            // Used for the substitutes only: a line height of 30 gives size 24.
            font->size = std::round(font->lineHeight * 0.8f);
        } else if (line.starts_with("page ")) {
            const TexturePtr page = TextureCache::load(folder + std::string(field(line, "file")));
            if (!page) return nullptr;
            font->pages[get("id")] = page;
        } else if (line.starts_with("char ") && font->pages.contains(get("page"))) {
            font->characters[char32_t(get("id"))] = {Rect(get("x"), get("y"), get("width"), get("height")),
                                                     Vec2(get("xoffset"), get("yoffset")), float(get("xadvance")),
                                                     get("page")};
        } else if (line.starts_with("kerning ")) {
            font->kernings[{char32_t(get("first")), char32_t(get("second"))}] = float(get("amount"));
        }
    }
    // A font without characters or with no line height could not be laid out, so it counts as
    // missing.
    return font->characters.empty() || font->lineHeight <= 0 ? nullptr : font;
}

// Fonts are few and small, and tabs swap them at every tap: they stay loaded.
std::shared_ptr<const BitmapFont> loadFont(std::string_view path) {
    static auto& fonts = *new std::map<std::string, std::shared_ptr<const BitmapFont>>;
    const std::string key = Files::normalized(path);
    // A failed font leaves a null entry. Later calls try the file again, but the message is logged
    // just the first time.
    const auto [entry, isNew] = fonts.try_emplace(key);
    if (!entry->second) entry->second = parseFont(Files::read(key).value_or(""), key.substr(0, key.rfind('/') + 1));
    if (!entry->second && isNew) cclogex("No bitmap font: ", key);
    return entry->second;
}

}  // namespace

BitmapTextNode::BitmapTextNode(std::string_view text, std::string_view fontFile)
    : text_(text), font_(std::make_shared<BitmapFont>()) {
    setAnchor({0.5, 0.5});
    // A successful setFontFile has laid out the text already.
    if (!setFontFile(fontFile)) layOut();
}

void BitmapTextNode::setText(std::string_view text) {
    if (text == text_) return;
    text_ = text;
    layOut();
}

bool BitmapTextNode::setFontFile(std::string_view path) {
    auto font = path.empty() ? nullptr : loadFont(path);
    // The old font and layout stay when the new one cannot be loaded.
    if (!font) return false;
    font_ = std::move(font);
    layOut();
    return true;
}

void BitmapTextNode::setAlignment(TextAlign across) {
    across_ = across;
    layOut();
}

// Answers the line's width; without a place it only measures.
float BitmapTextNode::layOutLine(std::string_view line, std::optional<Vec2> lowerLeft) {
    float x = 0;
    char32_t before = 0;
    for (size_t at = 0; at < line.size();) {
        const size_t start = at;
        const char32_t code = utf8::next(line, at);
        // Kerning moves the pen before the character is placed, so it counts in measuring and
        // drawing alike.
        if (const auto pair = font_->kernings.find({before, code}); pair != font_->kernings.end()) x += pair->second;
        before = code;

        const auto found = font_->characters.find(code);
        if (found == font_->characters.end()) {
            // The substitute is placed at the pen, and the pen then moves by that other font's
            // advance.
            if (lowerLeft) substitutes_.addLine(line.substr(start, at - start), font_->size, *lowerLeft + Vec2(x, 0));
            x += Font::advance(code, font_->size);
            continue;
        }
        const auto& [source, offset, advance, page] = found->second;
        if (lowerLeft) {
            // Offsets count down from the line's top, while y goes up. With line height 30, offset
            // 4 and glyph height 20 the glyph starts 6 above the line's bottom.
            const Vec2 corner = *lowerLeft + Vec2(x + offset.x, font_->lineHeight - offset.y - source.height);
            // The quad holds a plain page pointer, which font_ keeps alive; each change of font
            // must therefore be followed by layOut.
            quads_.push_back({font_->pages.at(page).get(), source, {corner, source.size()}});
        }
        x += advance;
    }
    return x;
}

void BitmapTextNode::layOut() {
    quads_.clear();
    substitutes_.clear();
    // Empty text is laid out as one space, so the node keeps a line's height.
    const auto lines = split(text_.empty() ? std::string_view(" ") : text_, "\n");
    Size whole(0, float(lines.size()) * font_->lineHeight);
    // Every line is measured before one is placed, since alignment needs the widest.
    for (const auto& line : lines) whole.width = std::max(whole.width, layOutLine(line, std::nullopt));
    setSize(whole);

    // Goes down from the top: two lines of 24 start at 24 and 0.
    float y = whole.height;
    for (const auto& line : lines) {
        y -= font_->lineHeight;
        layOutLine(line, Vec2(alignedOffset(across_, whole.width - layOutLine(line, std::nullopt)), y));
    }
}

// The copy holds the same font, so the page pointers in its quads stay valid.
Ref<Node> BitmapTextNode::cloneSelf() const { return make<BitmapTextNode>(*this); }

void BitmapTextNode::draw(Renderer& renderer, const Transform& toWindow, Color tint) {
    for (const auto& [page, source, target] : quads_) renderer.drawTexture(*page, source, target, toWindow, tint);
    substitutes_.draw(renderer, toWindow, tint);
}

}  // namespace vuro
