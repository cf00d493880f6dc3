/*
 * Turns property list XML into nested values by walking a shrinking view of the text from tag to
 * tag. The element under the root is read by its tag name, and dictionaries and arrays call back
 * into the same step for their items. A nothing value signals damage; each container passes it up
 * at once, so one bad item makes the whole result nothing.
 */
#include "engine/sprite/Plist.h"

#include "base/Text.h"

namespace vuro {
namespace {

// Bounds the recursion between element and container, so that deep nesting cannot exhaust the
// stack; deeper input counts as damaged.
constexpr int kMaxDepth = 32;

class PlistReader {
public:
    explicit PlistReader(std::string_view xml) : rest_(xml) {}

    Value document() { return nextTag().starts_with("plist") ? element(nextTag(), 0) : Value(); }

private:
    // Skips declarations and comments. Empty at the end.
    std::string_view nextTag() {
        while (true) {
            const size_t open = rest_.find('<');
            if (open == rest_.npos) return {};
            // A comment may contain ">", so it ends at "-->" instead.
            const size_t close = rest_.find(rest_.substr(open).starts_with("<!--") ? "-->" : ">", open);
            if (close == rest_.npos) return {};
            const std::string_view tag = rest_.substr(open + 1, close - open - 1);
            rest_.remove_prefix(close + 1);
            if (!tag.starts_with('?') && !tag.starts_with('!')) return trim(tag);
        }
    }

    Value text(std::string_view tag) {
        std::string content(rest_.substr(0, rest_.find('<')));
        if (nextTag() != "/" + std::string(tag)) return {};
        // The ampersand comes last: "&amp;lt;" must become "&lt;" and not go on to "<".
        static constexpr std::pair<const char*, const char*> kEntities[] = {
            {"&lt;", "<"}, {"&gt;", ">"}, {"&quot;", "\""}, {"&apos;", "'"}, {"&amp;", "&"}};
        for (const auto& [entity, character] : kEntities) content = replaceAll(content, entity, character);
        return content;
    }

    Value container(bool hasKeys, int depth) {
        Value table = Value::table();
        // Text that ends early gives an empty tag, which fails below as a key or as an element, so
        // the loop ends.
        for (auto tag = nextTag(); tag != (hasKeys ? "/dict" : "/array"); tag = nextTag()) {
            const Value key = hasKeys && tag == "key" ? text(tag) : Value();
            if (hasKeys && key.isNothing()) return {};
            Value item = element(hasKeys ? nextTag() : tag, depth + 1);
            if (item.isNothing()) return {};
            hasKeys ? table.set(key, std::move(item)) : table.append(std::move(item));
        }
        return table;
    }

    Value element(std::string_view tag, int depth) {
        // A closing tag where a value should begin counts as damage.
        if (tag.empty() || tag.starts_with('/') || depth > kMaxDepth) return {};
        if (tag == "dict" || tag == "array") return container(tag == "dict", depth);
        if (!tag.ends_with('/')) return text(tag);
        if (tag.starts_with("true") || tag.starts_with("false")) return tag.starts_with("true");
        // Other self-closed tags, an empty dictionary or array included, become empty text.
        return "";
    }

    std::string_view rest_;
};

}  // namespace

Value parsePlist(std::string_view xml) { return PlistReader(xml).document(); }

}  // namespace vuro
