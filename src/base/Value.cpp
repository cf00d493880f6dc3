/*
 * Holds a value whose kind is known only at run time, with conversions between kinds. A table has
 * list items, counted from 1, and fields under other keys. Copies share one Table until a change:
 * set and append go through ownTable, which first makes a shared table this value's own. Readers
 * go through tableOrNull, which closes the gaps that removed fields left, so the references and
 * spans they return stay good until the next change.
 */
#include "base/Value.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>
#include <map>
#include <utility>

#include "base/Text.h"

namespace vuro {

namespace {

// One lasting empty value, so that a lookup which finds nothing can still return a reference.
const Value& nothing() {
    static const Value none;
    return none;
}

// The number must take up the entire text: "12x", an empty text and a number out of range give
// nullopt.
template <class Number, class... Form>
std::optional<Number> parseWhole(std::string_view text, Form... form) {
    Number number{};
    const char* end = text.data() + text.size();
    auto [stop, error] = std::from_chars(text.data(), end, number, form...);
    if (error != std::errc{} || stop != end) return std::nullopt;
    return number;
}

Value parseNumber(std::string_view text) {
    text = trim(text);
    // from_chars refuses a plus sign, so it is taken off, but "+-5" must not pass as -5.
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    // Tried before double, which can't hold every integer above 2^53. Integers too large for 64
    // bits go on to the double below.
    if (auto whole = parseWhole<int64_t>(text)) return *whole;
    const bool negative = text.starts_with('-');
    const std::string_view digits = text.substr(negative ? 1 : 0);
    if (digits.starts_with("0x") || digits.starts_with("0X")) {
        // from_chars knows no 0x prefix, so sign and prefix are off by now. An unsigned type also
        // refuses a second sign, as in "0x-1".
        auto bits = parseWhole<uint64_t>(digits.substr(2), 16);
        return bits ? Value(negative ? 0 - *bits : *bits) : Value();
    }
    auto real = parseWhole<double>(text);
    // from_chars also reads "inf" and "nan", which don't count as numbers here.
    return real && std::isfinite(*real) ? Value(*real) : Value();
}

// The bound lies below 2^63, so numberText can cast the number to int64_t. NaN and infinity fail
// the first comparison.
bool isWhole(double number) { return std::abs(number) < 9e18 && number == std::floor(number); }

// The list position that a key spells, or 0.
size_t positionOf(std::string_view key) {
    // Only the plain spelling is a position: "0", "01" and "+1" remain field names, and so does a
    // number too large for size_t.
    if (key.empty() || key[0] < '1' || key[0] > '9') return 0;
    return parseWhole<size_t>(key).value_or(0);
}

}  // namespace

// Outsiders choose which keys come and go, and in what order: no step may cost more than the last.
struct Value::Table {
    // With fewer fields the index stays empty and findField searches one by one.
    static constexpr size_t kIndexedFrom = 24;

    std::vector<Value> items;
    std::vector<Entry> fields;                         // a removed one leaves a gap, which holds nothing
    std::map<std::string, size_t, std::less<>> index;  // of the fields, once a search through them would be slow
    size_t gaps = 0;
    bool madeAsList = false;

    std::optional<size_t> findField(std::string_view key) const {
        if (!index.empty()) {
            const auto found = index.find(key);
            return found == index.end() ? std::nullopt : std::optional(found->second);
        }
        // No gap can turn up here: below kIndexedFrom, takeField closes them at once. A gap's key
        // would read as an empty text.
        for (size_t i = 0; i < fields.size(); ++i) {
            const auto* text = std::get_if<std::string>(&fields[i].key.data_);
            if (text ? *text == key : fields[i].key.toText() == key) return i;
        }
        return std::nullopt;
    }

    void addField(const Value& key, Value value) {
        fields.push_back({key, std::move(value)});
        // Does nothing for a small table; the 24th field builds the whole index.
        if (index.empty()) return reindex();
        index.emplace(key.toText(), fields.size() - 1);
    }

    Value takeField(size_t at) {
        Entry taken = std::exchange(fields[at], {});
        index.erase(taken.key.toText());
        // A large table waits until over half its fields are gaps, which spreads the cost of
        // moving the rest over many removals. With 40 fields, the 21st removal closes them.
        if (++gaps; fields.size() < kIndexedFrom || gaps > fields.size() / 2) closeGaps();
        return std::move(taken.value);
    }

    // Whoever reads does this first, so that what he is given a reference to stays where it is until the next change.
    // Threads may share a table only once it has been read.
    void closeGaps() {
        if (gaps == 0) return;
        gaps = 0;
        // Matches gaps only, since set never stores nothing in a field. The rest keep their order
        // but change places, so the index must be rebuilt.
        std::erase_if(fields, [](const Entry& entry) { return entry.value.isNothing(); });
        reindex();
    }

    void reindex() {
        index.clear();
        if (fields.size() < kIndexedFrom) return;
        for (size_t i = 0; i < fields.size(); ++i) index.emplace(fields[i].key.toText(), i);
    }

    // Number keys that were set ahead of the list join it as soon as it reaches them.
    void append(Value item) {
        items.push_back(std::move(item));
        while (!fields.empty()) {
            // If 2 and 3 were set first, appending item 1 draws both in, one per round. A text key
            // "2" stays a field and ends the loop.
            const auto next = findField(std::to_string(items.size() + 1));
            if (!next || !fields[*next].key.isNumber()) break;
            items.push_back(takeField(*next));
        }
    }
};

Value::Value() = default;
Value::Value(const Value&) = default;
Value::Value(Value&&) noexcept = default;
Value::~Value() = default;

// The source may lie inside this value (v = v["data"]), so it is taken before the old content goes.
Value& Value::operator=(const Value& other) { return *this = Value(other); }
Value& Value::operator=(Value&& other) noexcept {
    // Going through a local also keeps the content when a value is moved onto itself.
    auto taken = std::move(other.data_);
    data_ = std::move(taken);
    return *this;
}

Value::Value(Kind kind, int64_t number) : data_(number) {
    if (kind == Kind::Boolean) data_ = number != 0;
}
Value::Value(double number) : data_(number) {}
// A null pointer gives nothing, while "" gives an empty text.
Value::Value(const char* text) {
    if (text) data_ = std::string(text);
}
Value::Value(std::string_view text) : data_(std::string(text)) {}
Value::Value(std::string text) : data_(std::move(text)) {}
Value::Value(Opaque opaque) : data_(std::move(opaque)) {}

Value Value::table() {
    Value result;
    result.ownTable();
    return result;
}

Value Value::table(std::initializer_list<Entry> entries) {
    Value result = table();
    // Going through set means that a repeated key keeps its last value and that entries holding
    // nothing are left out.
    for (const Entry& entry : entries) result.set(entry.key, entry.value);
    return result;
}

Value Value::list(std::initializer_list<Value> items) {
    Value result;
    Table& table = result.ownTable();
    table.items = items;
    // Lets a list without items still count as a list, which an empty table() doesn't.
    table.madeAsList = true;
    return result;
}

// The type must match exactly; asking for a base class gives null.
const void* Value::opaqueOf(const std::type_info& type) const {
    const auto* opaque = std::get_if<Opaque>(&data_);
    return opaque && *opaque->type == type ? opaque->object.get() : nullptr;
}

const Value::Table* Value::tableOrNull() const {
    const auto* table = std::get_if<std::shared_ptr<Table>>(&data_);
    if (!table) return nullptr;
    (*table)->closeGaps();
    return table->get();
}

Value::Table& Value::ownTable() {
    // Any other content is lost here and an empty table takes its place.
    if (!isTable()) data_ = std::make_shared<Table>();
    auto& table = std::get<std::shared_ptr<Table>>(data_);
    // The copy is one level deep: tables inside it stay shared until they are changed themselves.
    if (table.use_count() > 1) table = std::make_shared<Table>(*table);
    return *table;
}

// Kind must list its members in the order of the alternatives in data_.
Value::Kind Value::kind() const { return static_cast<Kind>(data_.index()); }

bool Value::isList() const {
    const Table* table = tableOrNull();
    return table && fields().empty() && (table->madeAsList || !table->items.empty());
}

std::optional<double> Value::maybeNumber() const {
    switch (kind()) {
        case Kind::Boolean: return std::get<bool>(data_) ? 1 : 0;
        case Kind::Integer: return static_cast<double>(std::get<int64_t>(data_));
        case Kind::Real: return std::get<double>(data_);
        // parseNumber never returns a text, so this goes only one step deeper.
        case Kind::Text: return parseNumber(std::get<std::string>(data_)).maybeNumber();
        default: return std::nullopt;
    }
}

std::optional<int64_t> Value::maybeInt64() const {
    // Integers and texts skip maybeNumber, whose double would round large integers.
    if (const auto* whole = std::get_if<int64_t>(&data_)) return *whole;
    if (const auto* text = std::get_if<std::string>(&data_)) return parseNumber(*text).maybeInt64();
    const auto number = maybeNumber();
    if (!number || std::isnan(*number)) return std::nullopt;
    // Casting a double outside the range is undefined, so it is held at the limits. Within them
    // fractions are cut towards zero: -2.7 gives -2.
    if (*number >= 0x1p63) return std::numeric_limits<int64_t>::max();
    if (*number <= -0x1p63) return std::numeric_limits<int64_t>::min();
    return static_cast<int64_t>(*number);
}

std::optional<int> Value::maybeInt() const {
    const auto whole = maybeInt64();
    if (!whole) return std::nullopt;
    using Limits = std::numeric_limits<int>;
    // Clamps instead of wrapping: 3000000000 gives 2147483647.
    return static_cast<int>(std::clamp<int64_t>(*whole, Limits::min(), Limits::max()));
}

std::optional<std::string> Value::maybeText() const {
    return isText() || isNumber() ? std::optional(toText()) : std::nullopt;
}

std::string Value::toText() const {
    switch (kind()) {
        case Kind::Nothing: return "";
        case Kind::Boolean: return std::get<bool>(data_) ? "true" : "false";
        case Kind::Integer: return std::to_string(std::get<int64_t>(data_));
        case Kind::Real: return numberText(std::get<double>(data_));
        case Kind::Text: return std::get<std::string>(data_);
        case Kind::Table: return "table";
        case Kind::Opaque: return "opaque";
    }
    return "";
}

// Only nothing and false are untrue; 0 and an empty text are true.
bool Value::isTruthy() const { return isBoolean() ? std::get<bool>(data_) : !isNothing(); }

const Value& Value::operator[](std::string_view key) const {
    const Table* table = tableOrNull();
    if (!table) return nothing();
    // List items come before fields, so "2" finds the second item if there is one.
    if (const size_t position = positionOf(key); position >= 1 && position <= table->items.size()) {
        return table->items[position - 1];
    }
    const auto field = table->findField(key);
    return field ? table->fields[*field].value : nothing();
}

const Value& Value::operator[](int64_t position) const {
    const auto list = items();
    if (position >= 1 && static_cast<size_t>(position) <= list.size()) return list[static_cast<size_t>(position - 1)];
    // Zero, negative numbers and positions behind the list may still be keys of fields.
    return (*this)[std::to_string(position)];
}

const Value& Value::get(const Value& key) const {
    return key.isNumber() || key.isText() ? (*this)[key.toText()] : nothing();
}

std::span<const Value> Value::items() const {
    const Table* table = tableOrNull();
    return table ? std::span(table->items) : std::span<const Value>();
}

std::span<const Value::Entry> Value::fields() const {
    const Table* table = tableOrNull();
    return table ? std::span(table->fields) : std::span<const Entry>();
}

std::vector<Value::Entry> Value::entries() const {
    std::vector<Entry> all;
    int64_t position = 0;
    for (const Value& item : items()) {
        // Counts empty items too, so the others keep their positions: a list of a, nothing, b
        // gives the keys 1 and 3.
        ++position;
        if (!item.isNothing()) all.push_back({position, item});
    }
    all.insert(all.end(), fields().begin(), fields().end());
    return all;
}

Value& Value::set(const Value& key, Value value) {
    // Keys of other kinds are ignored and leave the value untouched.
    if (!key.isNumber() && !key.isText()) return *this;
    const std::string name = key.toText();
    Table& table = ownTable();
    const size_t position = positionOf(name);
    if (position >= 1 && position <= table.items.size()) {
        // Asked before the value is moved away. Clearing the last item also drops the empty ones
        // before it: a, nothing, b without b leaves just a. Clearing one in the middle leaves an
        // empty place.
        const bool shortens = value.isNothing();
        table.items[position - 1] = std::move(value);
        while (shortens && !table.items.empty() && table.items.back().isNothing()) table.items.pop_back();
    } else if (const auto field = table.findField(name)) {
        if (value.isNothing()) {
            table.takeField(*field);
        } else {
            table.fields[*field].value = std::move(value);
        }
    } else if (!value.isNothing()) {
        // Only a number key right behind the end lengthens the list. In a list of two, 3 is
        // appended, while 5 waits as a field until the list has four items.
        if (key.isNumber() && position == table.items.size() + 1) {
            table.append(std::move(value));
        } else {
            table.addField(key, std::move(value));
        }
    }
    return *this;
}

Value& Value::append(Value item) {
    ownTable().append(std::move(item));
    return *this;
}

bool Value::operator==(const Value& other) const {
    // Different kinds can be equal only as numbers: the integer 1 equals the real 1.0.
    if (kind() != other.kind()) return isNumber() && other.isNumber() && toNumber() == other.toNumber();
    switch (kind()) {
        case Kind::Nothing: return true;
        case Kind::Boolean:
        case Kind::Integer: return toInt64() == other.toInt64();
        case Kind::Real: return toNumber() == other.toNumber();
        case Kind::Text: return std::get<std::string>(data_) == std::get<std::string>(other.data_);
        // Opaque values are equal only if they hold the same object.
        case Kind::Opaque: return std::get<Opaque>(data_).object == std::get<Opaque>(other.data_).object;
        case Kind::Table: break;
    }
    const auto own = entries();
    // Equal counts come first, or a table would equal a larger one that contains it. The order of
    // the fields doesn't matter.
    return own.size() == other.entries().size() &&
           std::ranges::all_of(own, [&](const Entry& entry) { return other.get(entry.key) == entry.value; });
}

std::string numberText(double number) {
    // A whole real prints like an integer, so the keys 3.0, 3 and "3" mean the same. Others get 14
    // significant digits, which turns 0.1 + 0.2 into "0.3".
    return isWhole(number) ? std::to_string(static_cast<int64_t>(number)) : strformat("%.14g", number);
}

}  // namespace vuro
