#include "engine/widget/RichTextParser.h"

#include <charconv>
#include <utility>

#include "base/TakeText.h"
#include "base/Text.h"
#include "base/Utf8.h"
#include "base/Value.h"
#include "engine/io/Files.h"

namespace vuro::richtext {

namespace {

constexpr std::pair<std::string_view, char> kEntities[] = {
    {"&lt;", '<'}, {"&gt;", '>'}, {"&amp;", '&'}, {"&#35;", '#'}};

std::string unescaped(std::string_view text) {
    std::string plain;
    while (!text.empty()) {
        const auto* entity = std::ranges::find_if(kEntities, [&](const auto& e) { return text.starts_with(e.first); });
        const bool found = entity != std::end(kEntities);
        plain += found ? entity->second : text.front();
        text.remove_prefix(found ? entity->first.size() : 1);
    }
    return plain;
}

template <class T>
std::optional<T> wholeNumber(std::string_view digits, int base = 10) {
    T number{};
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number, base);
    if (error != std::errc() || end != digits.data() + digits.size()) return {};
    return number;
}

std::string_view unquoted(std::string_view value) {
    return value.size() >= 2 && value.front() == '"' && value.back() == '"' ? value.substr(1, value.size() - 2) : value;
}

std::optional<Color> readColor(std::string_view value) {
    value = unquoted(value);
    const bool hex = skip(value, "0x") || skip(value, "0X");
    const auto bits = hex ? wholeNumber<uint32_t>(value.substr(0, 8), 16) : wholeNumber<uint32_t>(value);
    if (!bits) return {};
    return (hex ? value.size() > 6 : *bits > 0xFFFFFF) ? Color::rgba(*bits) : Color::rgb(*bits);
}

float boundedNumber(std::string_view text, float low, float high) {
    const double number = Value(text).toNumber();
    return std::isnan(number) ? low : static_cast<float>(std::clamp<double>(number, low, high));
}

// `tag` stands behind the opening quote of the path.
std::optional<Picture> readPicture(std::string_view& tag) {
    const auto path = takeUntil(tag, "\"");
    if (!path) return {};
    Picture picture;
    if (Files::isResourcePath(*path)) picture.path = *path;
    while (!skip(tag, ">")) {
        if (skip(tag, " ")) continue;
        const auto key = takeUntil(tag, "=\"");
        const auto value = key ? takeUntil(tag, "\"") : std::nullopt;
        if (!value) return {};
        if (key == "NAME") {
            picture.name = *value;
        } else if (key == "w" || key == "h") {
            (key == "w" ? picture.size.width : picture.size.height) = boundedNumber(*value, 0, kMaxPictureSide);
        } else {
            return {};
        }
    }
    return picture;
}

std::optional<Emoticon> readEmoticon(std::string_view& tag) {
    const auto value = takeUntil(tag, "\">");
    const auto fields = split(value.value_or(""), ",");
    if (fields.size() != 3 && fields.size() != 5) return {};
    const auto number = wholeNumber<int>(trim(fields[0])), frames = wholeNumber<int>(trim(fields[1]));
    if (!number || !frames || *number < 0) return {};
    return Emoticon{*number, std::clamp(*frames, 1, kMaxFrames), boundedNumber(fields[2], 0.01f, 60),
                    fields.size() == 5 ? wholeNumber<int64_t>(trim(fields[3])) : std::nullopt};
}

template <class T>
std::optional<T> top(const std::vector<T>& stack) {
    return stack.empty() ? std::nullopt : std::optional(stack.back());
}

class Parser {
public:
    std::vector<Piece> run(std::string_view markup) {
        while (!markup.empty() && pieces_.size() < kMaxPieces) {
            const size_t stop = std::min(markup.find_first_of("<\n"), markup.size());
            pending_ += markup.substr(0, stop);
            markup.remove_prefix(stop);
            if (skip(markup, "\n")) {
                put(LineBreak{});
            } else if (!markup.empty() && !readTag(markup)) {
                pending_ += '<';
                markup.remove_prefix(1);
            }
        }
        flush();
        if (pieces_.size() > kMaxPieces) pieces_.resize(kMaxPieces);
        return std::move(pieces_);
    }

private:
    bool readTag(std::string_view& markup) {
        std::string_view tag = markup.substr(1, kMaxTagBytes);
        const size_t before = tag.size();
        if (!(skip(tag, "/") ? readClosing(tag) : readOpening(tag))) return false;
        markup.remove_prefix(1 + before - tag.size());
        return true;
    }

    bool readOpening(std::string_view& tag) {
        if (skip(tag, "shadow>")) return push(shadows_, std::optional(true));
        if (skip(tag, "u>")) return push(underlines_, std::optional(true));
        if (skip(tag, "color=")) return push(colors_, readColor(takeUntil(tag, ">").value_or("")));
        if (skip(tag, "size=")) {
            const auto size = wholeNumber<int>(unquoted(takeUntil(tag, ">").value_or("")));
            return size && push(sizes_, std::optional(std::clamp<float>(*size, kMinFontSize, kMaxFontSize)));
        }
        if (skip(tag, "link=\"")) {
            const auto value = takeUntil(tag, "\">");
            return value && push(links_, std::optional(unescaped(*value)));
        }
        if (skip(tag, "func='")) return push(links_, std::optional<std::string>(takeUntil(tag, "'>")));
        if (skip(tag, "img=\"")) return putPicture(readPicture(tag));
        if (skip(tag, "em4=\"")) return putPicture(readEmoticon(tag));
        return false;
    }

    bool readClosing(std::string_view& tag) {
        const std::string_view inside = takeUntil(tag, ">").value_or("");
        const std::string_view name = inside.substr(0, inside.find('='));
        if (name == "img" || name == "em4" || (name != inside && (name == "color" || name == "size"))) return true;
        if (inside == "color") return pop(colors_);
        if (inside == "size") return pop(sizes_);
        if (inside == "shadow") return pop(shadows_);
        if (inside == "u") return pop(underlines_);
        return (inside == "link" || inside == "func") && pop(links_);
    }

    template <class T>
    bool push(std::vector<T>& stack, std::optional<T> value) {
        if (!value) return false;
        flush();
        stack.push_back(std::move(*value));
        return true;
    }

    template <class T>
    bool pop(std::vector<T>& stack) {
        if (stack.empty()) return true;
        flush();
        stack.pop_back();
        return true;
    }

    template <class T>
    bool putPicture(std::optional<T> picture) {
        if (picture && ++pictures_ <= kMaxPictures) put(std::move(*picture));
        return picture.has_value();
    }

    template <class T>
    void put(T content) {
        flush();
        pieces_.push_back({std::move(content), style()});
    }

    void flush() {
        std::erase(pending_, '\r');
        if (!pending_.empty()) pieces_.push_back({Text{unescaped(std::exchange(pending_, {}))}, style()});
    }

    Style style() const { return {top(colors_), top(sizes_), !shadows_.empty(), !underlines_.empty(), top(links_)}; }

    std::vector<Piece> pieces_;
    std::string pending_;
    size_t pictures_ = 0;
    std::vector<Color> colors_;
    std::vector<float> sizes_;
    std::vector<bool> shadows_, underlines_;
    std::vector<std::string> links_;
};

}  // namespace

std::vector<Piece> parse(std::string_view markup) {
    return Parser().run(utf8::repaired(utf8::firstBytes(markup, kMaxBytes)));
}

}  // namespace vuro::richtext
