#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <typeinfo>
#include <variant>
#include <vector>

namespace vuro {

// The dynamic value of the edges: payloads, script data, calls by name. Reading never fails: what is missing or of
// another kind reads as nothing, 0 or "". Copies are cheap and independent (a table is copied when first changed).
//
// A table has a list part, whose positions count from 1, and further fields in the order of their first setting.
// The keys 1 and "1" find the same entry, but an entry keeps the kind of key it was set with.
class Value {
public:
    enum class Kind { Nothing, Boolean, Integer, Real, Text, Table, Opaque };
    struct Entry;

    Value();
    Value(const Value&);
    Value(Value&&) noexcept;
    Value& operator=(const Value&);
    Value& operator=(Value&&) noexcept;
    ~Value();

    Value(std::nullptr_t) : Value() {}
    template <std::same_as<bool> T>
    Value(T flag) : Value(Kind::Boolean, flag) {}
    template <class T>
    requires((std::integral<T> && !std::same_as<T, bool>) || std::is_enum_v<T>) Value(T number)
        : Value(Kind::Integer, static_cast<int64_t>(number)) {}
    Value(double number);
    Value(const char* text);
    Value(std::string_view text);
    Value(std::string text);
    template <class T>
    Value(const std::optional<T>& maybe) : Value(maybe ? Value(*maybe) : Value()) {}

    // Value::table({{"fn", name}, {"data", Value::list({1, 2})}}). An empty list is written "[]", an empty table "{}".
    static Value table(std::initializer_list<Entry> entries);
    static Value table();
    static Value list(std::initializer_list<Value> items = {});

    // Carries any C++ object, such as a callback or a node, through a call by name.
    template <class T>
    static Value opaque(T object) {
        return Value(Opaque{std::make_shared<T>(std::move(object)), &typeid(T)});
    }
    template <class T>
    const T* opaqueAs() const {
        return static_cast<const T*>(opaqueOf(typeid(T)));
    }

    Kind kind() const;
    bool isNothing() const { return kind() == Kind::Nothing; }
    bool isBoolean() const { return kind() == Kind::Boolean; }
    bool isNumber() const { return kind() == Kind::Integer || kind() == Kind::Real; }
    bool isText() const { return kind() == Kind::Text; }
    bool isTable() const { return kind() == Kind::Table; }
    bool isList() const;  // a table without fields that has items or was made as a list

    // A number, or a text that spells one (decimal or 0x…, blanks around it allowed); true is 1. Fractions are cut
    // off, and what doesn't fit becomes the nearest number that does.
    std::optional<double> maybeNumber() const;
    std::optional<int64_t> maybeInt64() const;
    std::optional<int> maybeInt() const;
    double toNumber(double otherwise = 0) const { return maybeNumber().value_or(otherwise); }
    int64_t toInt64(int64_t otherwise = 0) const { return maybeInt64().value_or(otherwise); }
    int toInt(int otherwise = 0) const { return maybeInt().value_or(otherwise); }
    std::optional<std::string> maybeText() const;  // of a text or a number
    std::string toText() const;                    // nothing is "", 5.0 is "5"
    bool isTruthy() const;                         // all but nothing and false; 0 and "" count as true

    const Value& operator[](std::string_view key) const;
    const Value& operator[](int64_t position) const;
    const Value& get(const Value& key) const;
    bool has(const Value& key) const { return !get(key).isNothing(); }

    std::span<const Value> items() const;   // the list part; may hold nothing where JSON had null
    std::span<const Entry> fields() const;  // all other entries
    std::vector<Entry> entries() const;     // both, the list part first
    size_t length() const { return items().size(); }
    bool empty() const { return items().empty() && fields().empty(); }

    // These turn any other kind into a table first. Keys are numbers or texts; setting nothing removes the key.
    Value& set(const Value& key, Value value);
    Value& append(Value item);

    // Deep; 5 equals 5.0, and the order of fields doesn't count.
    bool operator==(const Value& other) const;

private:
    struct Table;
    struct Opaque {
        std::shared_ptr<const void> object;
        const std::type_info* type;
    };

    Value(Kind kind, int64_t number);
    explicit Value(Opaque opaque);
    const void* opaqueOf(const std::type_info& type) const;
    const Table* tableOrNull() const;
    Table& ownTable();

    std::variant<std::monostate, bool, int64_t, double, std::string, std::shared_ptr<Table>, Opaque> data_;
};

struct Value::Entry {
    Value key;
    Value value;
};

// Whole numbers exactly and without a point, others with at most 14 significant digits.
std::string numberText(double number);

inline double valueToNumber(const Value& value) { return value.toNumber(); }

// Joins the texts of its arguments: valueToString("Lv.", level).
template <class... Parts>
std::string valueToString(const Parts&... parts) {
    std::string text;
    ((text += Value(parts).toText()), ...);
    return text;
}

}  // namespace vuro
