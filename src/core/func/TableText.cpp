/*
 * Writes tables as a small Lua statement and reads them back without running Lua. Writing recurses
 * through the entries. Reading is a recursive descent over a view that shrinks from the front; a
 * step that fails hands the failure up, so a broken text gives nothing instead of half a table.
 * Stored texts need the fixed opening and closing, bare literals do not. What quotedLiteral
 * escapes the reader must undo, so the two have to change together.
 */
#include "core/func/TableText.h"

#include <algorithm>
#include <cctype>
#include <cmath>
#include <utility>

#include "base/Json.h"
#include "base/Text.h"
#include "core/func/RichEscape.h"

namespace vuro {
namespace {

constexpr std::string_view kOpening = "do local ret=", kClosing = "return ret end";

// Members that fail this, such as NaN and infinities, are dropped by literal().
bool canBeWritten(const Value& value) {
    return value.isTable() || value.isText() || value.isBoolean() ||
           (value.isNumber() && std::isfinite(value.toNumber()));
}

std::string literal(const Value& value) {
    if (value.isText()) return quotedLiteral(value.toText());
    if (!value.isTable()) return value.toText();
    std::string text = "{";
    std::string_view separator;
    for (const auto& [key, member] : value.entries()) {
        // The separator turns into "," only when a member is written, so a dropped one leaves no
        // stray comma.
        if (canBeWritten(member))
            text += valueToString(std::exchange(separator, ","), "[", literal(key), "]=", literal(member));
    }
    return text + '}';
}

// Sets the innermost slot first and puts each changed table back into its parent on the way out;
// an empty path stands for the value itself.
Value withSlot(Value table, std::span<const Value> path, const Value& value) {
    return path.empty() ? value : table.set(path[0], withSlot(table.get(path[0]), path.subspan(1), value));
}

class LiteralReader {
public:
    explicit LiteralReader(std::string_view text) : rest_(text) {}

    std::optional<Value> readBare() {
        const auto table = readTable(0);
        return trim(rest_).empty() ? table : std::nullopt;
    }

    // Behind the literal, assignments may put one of its tables into further slots.
    std::optional<Value> readStored() {
        const auto original = take(kOpening) ? readTable(0) : std::nullopt;
        if (!original) return std::nullopt;
        Value table = *original;
        // The closing is tried first, as its "return" would also pass for the "ret" of a path.
        while (!take(kClosing)) {
            const auto slot = readPath();
            const auto source = slot && take("=") ? readPath() : std::nullopt;
            if (!source || slot->empty()) return std::nullopt;
            // Sources are looked up in the table as first read, not as changed so far: with
            // {[1]={[2]=5}}, ret[3]=ret[1] puts {[2]=5} under 3 whatever was assigned before.
            const Value* shared = &*original;
            for (const Value& key : *source) shared = &shared->get(key);
            if (!shared->isTable()) return std::nullopt;
            table = withSlot(std::move(table), *slot, *shared);
        }
        return trim(rest_).empty() ? std::optional(table) : std::nullopt;
    }

private:
    bool take(std::string_view token) {
        // Blanks go even when the token does not match; callers that then test the front of rest_
        // with starts_with rely on it.
        rest_ = trim(rest_);
        if (!rest_.starts_with(token)) return false;
        rest_.remove_prefix(token.size());
        return true;
    }

    std::optional<std::vector<Value>> readPath() {
        if (!take("ret")) return std::nullopt;
        std::vector<Value> keys;
        while (take("[")) {
            const auto key = readScalar();
            // The cap on keys also bounds the recursion of withSlot.
            if (!key || !take("]") || keys.size() >= kMaxNesting) return std::nullopt;
            keys.push_back(*key);
        }
        return keys;
    }

    std::optional<Value> readTable(size_t depth) {
        if (depth >= kMaxNesting || !take("{")) return std::nullopt;
        Value table = Value::table();
        for (int64_t position = 1; !take("}");) {
            std::optional<Value> key;
            if (take("[")) {
                key = readScalar();
                if (!key || !take("]") || !take("=")) return std::nullopt;
            } else if (key = readNameKey(); !key) {
                // Only members without a key move the count on: {5,x=8,9} puts 5 under 1 and 9
                // under 2.
                key = Value(position++);
            }
            auto member = readValue(depth);
            if (!member) return std::nullopt;
            table.set(*key, std::move(*member));
            // A comma may stand before the closing brace, as in {1,}, but two members need one
            // between them.
            if (!take(",") && !rest_.starts_with('}')) return std::nullopt;
        }
        return table;
    }

    std::optional<Value> readNameKey() {
        const std::string_view before = rest_;
        const std::string_view name = readWord("_");
        if (!name.empty() && leadingDigits(name).empty() && take("=")) return Value(name);
        // Steps back, since the word may be a value, such as the true in {true}.
        rest_ = before;
        return std::nullopt;
    }

    std::optional<Value> readValue(size_t depth) {
        if (take("true")) return Value(true);
        if (take("false")) return Value(false);
        return rest_.starts_with('{') ? readTable(depth + 1) : readScalar();
    }

    std::optional<Value> readScalar() {
        if (take("\"")) return readText('"');
        if (take("'")) return readText('\'');
        const Value number = numberOrText(readWord("+-."));
        return number.isNumber() ? std::optional(number) : std::nullopt;
    }

    std::string_view readWord(std::string_view signs) {
        const auto belongs = [signs](char byte) {
            return std::isalnum(static_cast<unsigned char>(byte)) || signs.find(byte) != std::string_view::npos;
        };
        const std::string_view word(rest_.begin(), std::ranges::find_if_not(rest_, belongs));
        rest_.remove_prefix(word.size());
        return word;
    }

    std::optional<Value> readText(char quote) {
        std::string text;
        while (!rest_.empty()) {
            // Not through take(), which would strip blanks that belong to the text.
            const char byte = takeByte();
            if (byte == quote) return Value(std::move(text));
            text += byte == '\\' && !rest_.empty() ? readEscape() : byte;
        }
        return std::nullopt;
    }

    char readEscape() {
        // Up to three decimal digits name a byte: \065 is "A".
        if (const std::string_view digits = leadingDigits(rest_.substr(0, 3)); !digits.empty()) {
            rest_.remove_prefix(digits.size());
            return static_cast<char>(Value(digits).toInt());
        }
        const char letter = takeByte();
        // Any other byte stands for itself, which covers quotes, backslashes and the real line
        // break that quotedLiteral puts behind a backslash.
        return letter == 'n' ? '\n' : letter == 'r' ? '\r' : letter == 't' ? '\t' : letter;
    }

    char takeByte() {
        const char byte = rest_.front();
        rest_.remove_prefix(1);
        return byte;
    }

    std::string_view rest_;
};

}  // namespace

std::string tableToString(const Value& table) {
    return valueToString(kOpening, table.isTable() ? literal(table) : "{}", " ", kClosing);
}

std::optional<Value> tableLoadString(std::string_view text) { return LiteralReader(text).readStored(); }

std::optional<Value> Str2Table(std::string_view text) { return LiteralReader(replaceAll(text, ";", ",")).readBare(); }

Value numberOrText(std::string_view text) {
    const Value spelled(text);
    const auto number = spelled.maybeNumber();
    if (!number) return spelled;
    // A whole value is kept as an integer, a fraction such as 2.5 as a double.
    return static_cast<double>(spelled.toInt64()) == *number ? Value(spelled.toInt64()) : Value(*number);
}

std::string quotedLiteral(std::string_view text) {
    std::string quoted = "\"";
    for (const char byte : text) {
        if (byte == '"' || byte == '\\' || byte == '\n') quoted += '\\';
        // The zero byte takes three digits, or a digit after it would be read as part of the
        // escape.
        quoted += byte == '\r' ? "\\r" : byte == '\0' ? "\\000" : std::string(1, byte);
    }
    return quoted + '"';
}

}  // namespace vuro
