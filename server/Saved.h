#pragma once

#include <string>
#include <string_view>
#include <type_traits>

#include "base/Value.h"

// A struct lists its fields once, and can then be saved and loaded:
//
//     struct Letter {
//         std::string text;
//         std::optional<int64_t> sender;
//         std::vector<ItemAmount> gifts;
//         SAVED_FIELDS(text, sender, gifts)
//     };
//
// Fields are numbers, texts, enums, Values, optionals, vectors, deques, arrays, sets, maps with number or text keys,
// and such structs. They are saved under their names; one that a file lacks keeps its initial value. For a struct that
// can't carry the macro, write in this namespace:
//
//     inline void savedFields(Fields& field, Cell& cell) { field("x", cell.x), field("y", cell.y); }
#define SAVED_FIELDS(...) \
    void savedFields(::vuro::server::Fields& fields_) { fields_.all(#__VA_ARGS__, __VA_ARGS__); }

// The same for a struct that is kept under a name of its own: see States.h.
#define SAVED_AS(name, ...)                  \
    static constexpr char kSavedAs[] = name; \
    SAVED_FIELDS(__VA_ARGS__)

namespace vuro::server {

template <class T>
Value toSaved(const T& thing);
template <class T>
void fromSaved(const Value& saved, T& thing);

// Writes the fields that it is shown to a table, or fills them from one.
class Fields {
public:
    Fields() = default;
    explicit Fields(const Value& source) : table(source), loads_(true) {}

    template <class T>
    void operator()(std::string_view name, T& field) {
        if (!loads_) {
            table.set(name, toSaved(field));
        } else if (const Value& saved = table[name]; !saved.isNothing()) {
            fromSaved(saved, field);
        }
    }

    template <class... T>
    void all(std::string_view names, T&... fields) {
        ((*this)(takeName(names), fields), ...);
    }

    Value table = Value::table();

private:
    static std::string_view takeName(std::string_view& names);

    bool loads_ = false;
};

template <class T>
auto savedFields(Fields& fields, T& thing) -> decltype(thing.savedFields(fields)) {
    thing.savedFields(fields);
}

template <class T>
Value toSaved(const T& thing) {
    if constexpr (std::is_scalar_v<T> || std::is_same_v<T, std::string> || std::is_same_v<T, Value>) {
        return thing;
    } else if constexpr (requires { thing.has_value(); }) {
        return thing ? toSaved(*thing) : Value();
    } else if constexpr (requires { typename T::mapped_type; }) {
        Value table = Value::table();
        for (const auto& [key, entry] : thing) table.set(Value(key).toText(), toSaved(entry));
        return table;
    } else if constexpr (requires { thing.begin(); }) {
        Value list = Value::list();
        for (const auto& item : thing) list.append(toSaved(item));
        return list;
    } else {
        Fields fields;
        savedFields(fields, const_cast<T&>(thing));  // only read
        return fields.table;
    }
}

template <class T>
T loaded(const Value& saved) {
    T thing{};
    fromSaved(saved, thing);
    return thing;
}

template <class T>
void fromSaved(const Value& saved, T& thing) {
    if constexpr (std::is_same_v<T, Value>) {
        thing = saved;
    } else if constexpr (std::is_same_v<T, std::string>) {
        thing = saved.toText();
    } else if constexpr (std::is_floating_point_v<T>) {
        thing = static_cast<T>(saved.toNumber());
    } else if constexpr (std::is_scalar_v<T>) {
        thing = static_cast<T>(saved.toInt64());
    } else if constexpr (requires { thing.has_value(); }) {
        thing = saved.isNothing() ? T() : T(loaded<typename T::value_type>(saved));
    } else if constexpr (requires { typename T::mapped_type; }) {
        thing.clear();
        for (const auto& [key, entry] : saved.entries()) fromSaved(entry, thing[loaded<typename T::key_type>(key)]);
    } else if constexpr (requires { thing.begin(), thing.clear(); }) {
        thing.clear();
        for (const Value& item : saved.items()) thing.insert(thing.end(), loaded<typename T::value_type>(item));
    } else if constexpr (requires { thing.begin(); }) {
        for (size_t i = 0; i < thing.size() && i < saved.length(); ++i) fromSaved(saved.items()[i], thing[i]);
    } else {
        Fields fields(saved);
        savedFields(fields, thing);
    }
}

}  // namespace vuro::server
