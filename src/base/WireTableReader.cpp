#include "base/Json.h"
#include "base/Utf8.h"

namespace vuro {

namespace {

class WireTableReader {
public:
    explicit WireTableReader(std::string_view text) : rest_(text) {}

    std::optional<Value> readAll() {
        auto value = readValue(0);
        skipBlanks();
        return rest_.empty() ? value : std::nullopt;
    }

private:
    void skipBlanks() { rest_.remove_prefix(std::min(rest_.find_first_not_of(" \t\r\n"), rest_.size())); }

    bool take(std::string_view token) {
        skipBlanks();
        if (!rest_.starts_with(token)) return false;
        rest_.remove_prefix(token.size());
        return true;
    }

    std::optional<Value> readValue(size_t depth) {
        if (depth >= kMaxNesting) return std::nullopt;
        if (take("{")) return readTable(depth + 1);
        if (take("[")) return readList(depth + 1);
        if (take("nil") || take("null")) return Value();
        if (take("true")) return Value(true);
        if (take("false")) return Value(false);
        return readScalar();
    }

    std::optional<Value> readTable(size_t depth) {
        Value table = Value::table();
        if (take("}")) return table;
        do {
            const auto key = readScalar();
            if (!key || !take(":")) return std::nullopt;
            auto member = readValue(depth);
            if (!member) return std::nullopt;
            table.set(*key, std::move(*member));
        } while (take(","));
        return take("}") ? std::optional(table) : std::nullopt;
    }

    std::optional<Value> readList(size_t depth) {
        Value list = Value::list();
        if (take("]")) return list;
        do {
            auto item = readValue(depth);
            if (!item) return std::nullopt;
            list.append(std::move(*item));
        } while (take(","));
        return take("]") ? std::optional(list) : std::nullopt;
    }

    std::optional<Value> readScalar() {
        if (take("\"")) return readText();
        const std::string_view digits = rest_.substr(0, rest_.find_first_not_of("+-.0123456789eE"));
        rest_.remove_prefix(digits.size());
        const Value spelled(digits);
        const auto number = spelled.maybeNumber();
        if (!number) return std::nullopt;
        return std::to_string(spelled.toInt64()) == digits ? Value(spelled.toInt64()) : Value(*number);
    }

    std::optional<Value> readText() {
        std::string text;
        while (!rest_.empty()) {
            const char byte = takeByte();
            if (byte == '"') return Value(std::move(text));
            if (byte != '\\') {
                text += byte;
            } else if (rest_.empty() || !readEscape(text)) {
                break;
            }
        }
        return std::nullopt;
    }

    bool readEscape(std::string& text) {
        constexpr std::string_view letters = "\"\\/bfnrt", meanings = "\"\\/\b\f\n\r\t";
        const char letter = takeByte();
        if (const size_t known = letters.find(letter); known != std::string_view::npos) {
            text += meanings[known];
            return true;
        }
        if (letter != 'u') return text += letter, true;  // an unescaped text of an older client
        auto unit = readCodeUnit();
        if (unit && *unit >= 0xD800 && *unit <= 0xDFFF) {
            const auto low = *unit < 0xDC00 && take("\\u") ? readCodeUnit() : std::nullopt;
            if (!low || *low < 0xDC00 || *low > 0xDFFF) return false;
            unit = 0x10000 + ((*unit - 0xD800) << 10) + (*low - 0xDC00);
        }
        if (unit) utf8::append(text, static_cast<char32_t>(*unit));
        return unit.has_value();
    }

    std::optional<int> readCodeUnit() {
        if (rest_.size() < 4) return std::nullopt;
        const auto unit = Value(valueToString("0x", rest_.substr(0, 4))).maybeInt();
        rest_.remove_prefix(4);
        return unit;
    }

    char takeByte() {
        const char byte = rest_.front();
        rest_.remove_prefix(1);
        return byte;
    }

    std::string_view rest_;
};

}  // namespace

std::optional<Value> parseWireTable(std::string_view text) { return WireTableReader(text).readAll(); }

}  // namespace vuro
