/*
 * Gathers the keys of one widget from its includes, its styles and its own description, and hands
 * them out converted and checked. The constructor merges them into keys_ and sets up the
 * variables. The readers here then go through raw(), which notes each key it finds, so that
 * failOnUnknownKeys() can name one nobody asked for. Faults are thrown as LayoutErrors with the
 * file and widget from where_. The parsed styles and the paths found for bare names are shared by
 * all Specs and kept between layouts.
 */
#include "engine/layout/LayoutSpec.h"

#include <charconv>
#include <map>

#include "base/Json.h"
#include "base/Text.h"
#include "engine/io/Files.h"

namespace vuro::layout {

namespace {

constexpr std::string_view kStylesName = "styles";
constexpr int kDeepestMix = 16;

struct StyleSheet {
    std::string source;
    Value parsed;
};

StyleSheet& sheet() {
    static StyleSheet instance;
    return instance;
}

std::optional<std::string> sourceOf(std::string_view name) {
    return Files::isResourcePath(name) ? Files::read(pathOf(name)) : std::nullopt;
}

Value parsed(std::string_view name, const std::optional<std::string>& source) {
    std::string error = "there is no such file";
    auto value = source ? parseJson(*source, &error) : std::nullopt;
    if (!value) throw LayoutError(pathOf(name) + ": " + error);
    return std::move(*value);
}

const Value& styles() {
    // For a style or colour that is wanted before any layout was loaded.
    if (sheet().parsed.isNothing()) refreshStyles();
    return sheet().parsed;
}

std::optional<Color> findColor(std::string_view name) {
    const std::string code = name.starts_with('#') ? std::string(name) : styles()["colors"][name].toText();
    if (code.size() != 7 && code.size() != 9) return {};
    uint32_t bits = 0;
    const char* end = code.data() + code.size();
    // Reading stops short of the end at anything but a hex digit, as in "#12G456".
    if (std::from_chars(code.data() + 1, end, bits, 16).ptr != end) return {};
    return code.size() == 7 ? Color::rgb(bits) : Color::rgba(bits);
}

}  // namespace

std::string pathOf(std::string_view name) {
    static std::map<std::string, std::string, std::less<>> byBareName;
    std::string path = "layouts/" + std::string(name) + ".json";
    // A bare name means layouts/NAME.json if that is there, and otherwise a file of that name in a
    // folder below.
    if (name.find('/') != name.npos || Files::exists(path)) return path;
    // The folders are listed only for a name not in the map yet; of two files with the same bare
    // name the one listed last holds.
    if (!byBareName.contains(name)) {
        for (const std::string& file : Files::list("layouts")) {
            // Without a slash rfind() gives npos, and npos + 1 is 0.
            const size_t start = file.rfind('/') + 1;
            if (file.ends_with(".json")) byBareName[file.substr(start, file.rfind('.') - start)] = file;
        }
    }
    const auto found = byBareName.find(name);
    return found == byBareName.end() ? path : found->second;
}

void Where::fail(const std::string& fault) const { throw LayoutError(file + ", widget " + widget + ": " + fault); }

Value readFile(std::string_view name) { return parsed(name, sourceOf(name)); }

void refreshStyles() {
    auto source = sourceOf(kStylesName);
    if (source == sheet().source) return;
    // Parsed before the source is stored: if this throws, the old styles stay and the next call
    // tries again.
    sheet().parsed = parsed(kStylesName, source);
    sheet().source = std::move(*source);
}

Spec::Spec(const Value& description, Where where, Variables variables)
    : where_(std::move(where)), variables_(std::move(variables)) {
    // Before mixIn(), so that its faults already name the widget.
    if (description["name"].isText()) where_.widget = "'" + filledIn(description["name"].toText()) + "'";
    mixIn(description, 0);
    // An included file lists its variables with their defaults in "with", and the widget that
    // includes it may set them as keys. With {"title": "Shop"} there and "title": "Bag" here,
    // {title} becomes Bag. raw() marks such keys as known.
    for (const auto& [key, fallback] : raw("with").fields()) {
        const Value& given = raw(key.toText());
        variables_.emplace_back(key.toText(), filledIn((given.isNothing() ? fallback : given).toText()));
    }
}

// Later keys replace earlier ones: first the include, then the styles from left to right, then the
// description's own keys. Styles and included files are merged by the same steps, down to
// kDeepestMix.
void Spec::mixIn(const Value& description, int depth) {
    if (!description.isTable() || description.isList()) where_.fail("a widget is written { … }");
    if (depth > kDeepestMix) where_.fail("its styles or includes go round in a circle");
    if (description.has("include")) {
        const std::string name = filledIn(description["include"].toText());
        if (!layoutExists(name)) where_.fail("there is no " + pathOf(name) + " to include");
        // Grows into a trail like "layouts/a.json > layouts/b.json", which the widgets inside take
        // over.
        where_.file += " > " + pathOf(name);
        mixIn(readFile(name), depth + 1);
    }
    if (description.has("style")) {
        for (const std::string& name : split(filledIn(description["style"].toText()), " ")) {
            const Value style = styles()["styles"][name];
            if (style.isNothing()) where_.fail("unknown style '" + name + "'");
            mixIn(style, depth + 1);
        }
    }
    for (const auto& [key, value] : description.fields()) {
        const std::string name = key.toText();
        if (name == "size") {
            if (!value.isText() && value.length() != 2) fail("size", "[width, height] or \"fill\"");
            // Split up so that either half can be replaced alone: a style's size [200, 60] and a
            // widget's own width 300 make 300 by 60. Places in a list count from 1.
            keys_.set("width", value.isText() ? value : value[1]).set("height", value.isText() ? value : value[2]);
        } else if (name != "style" && name != "include" && name != "note") {
            keys_.set(key, value);
        }
    }
}

std::string Spec::filledIn(std::string text) const {
    // The last variable goes first, so an inner one hides an outer one of the same name. A name in
    // braces that no variable has stays as it is.
    for (auto next = variables_.rbegin(); next != variables_.rend() && text.find('{') != std::string::npos; ++next) {
        text = replaceAll(text, "{" + next->first + "}", next->second);
    }
    return text;
}

void Spec::fail(std::string_view key, std::string_view expectation) const {
    where_.fail("\"" + std::string(key) + "\" must be " + std::string(expectation));
}

void Spec::failOnUnknownKeys() const {
    for (const auto& entry : keys_.fields()) {
        const std::string key = entry.key.toText();
        if (std::ranges::find(asked_, key) == asked_.end()) where_.fail("unknown key \"" + key + "\"");
    }
}

const Value& Spec::raw(std::string_view key) {
    const Value& value = keys_[key];
    if (!value.isNothing()) asked_.emplace_back(key);
    return value;
}

std::optional<std::string> Spec::text(std::string_view key) {
    const Value& value = raw(key);
    if (value.isNothing()) return {};
    if (!value.isText() && !value.isNumber()) fail(key, "a text");
    return filledIn(value.toText());
}

// Takes no variables, as "{n}" is a text; integer() reads through text() and does.
std::optional<float> Spec::number(std::string_view key) {
    const Value& value = raw(key);
    if (value.isNothing()) return {};
    if (!value.isNumber()) fail(key, "a number");
    return static_cast<float>(value.toNumber());
}

std::optional<int64_t> Spec::integer(std::string_view key) {
    const auto digits = text(key);
    if (!digits) return {};
    const auto whole = Value(*digits).maybeInt64();
    if (!whole) fail(key, "a whole number");
    return whole;
}

std::optional<bool> Spec::flag(std::string_view key) {
    const Value& value = raw(key);
    if (value.isNothing()) return {};
    if (!value.isBoolean()) fail(key, "true or false");
    return value.isTruthy();
}

std::optional<Color> Spec::color(std::string_view key) {
    const auto name = text(key);
    if (!name) return {};
    const auto found = findColor(*name);
    if (!found) fail(key, "a colour's name, #RRGGBB or #RRGGBBAA");
    return found;
}

std::vector<float> Spec::numbers(std::string_view key, std::initializer_list<size_t> counts) {
    const Value& value = raw(key);
    if (value.isNothing()) return {};
    // A single number counts as a list of one.
    const auto items = value.isList() ? value.items() : std::span(&value, 1);
    if (std::ranges::count(counts, items.size()) == 0 || !std::ranges::all_of(items, &Value::isNumber)) {
        std::string allowed;
        for (size_t count : counts) allowed += (allowed.empty() ? "" : " or ") + std::to_string(count);
        fail(key, allowed + " numbers");
    }
    std::vector<float> result;
    for (const Value& item : items) result.push_back(static_cast<float>(item.toNumber()));
    return result;
}

std::optional<Vec2> Spec::point(std::string_view key) {
    const auto both = numbers(key, {2});
    // Empty only when the key is missing, since any count but 2 has failed by then.
    return both.empty() ? std::nullopt : std::optional(Vec2(both[0], both[1]));
}

}  // namespace vuro::layout

namespace vuro {

bool layoutExists(std::string_view name) { return Files::isResourcePath(name) && Files::exists(layout::pathOf(name)); }

Color styleColor(std::string_view name) {
    if (const auto color = layout::findColor(name)) return *color;
    throw LayoutError("unknown colour '" + std::string(name) + "'");
}

}  // namespace vuro
