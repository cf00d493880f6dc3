#pragma once

#include <any>
#include <map>
#include <string>

#include "server/Saved.h"

namespace vuro::server {

// What the features keep for one role or for the world, one struct each:
//
//     struct Mailbox {
//         std::vector<Letter> letters;
//         SAVED_AS("mailbox", letters)
//     };
//
// A struct is made or loaded when it is first asked for, and references to it stay good. What was saved under a name
// that nobody asks for is saved again as it was.
class States {
public:
    template <class T>
    T& get() {
        return std::any_cast<T&>(find(T::kSavedAs, kKind<T>));
    }
    // Loads now what is otherwise loaded when first asked for. False when something is saved under a name of no struct.
    bool loadAll();

    Value saved() const;
    void restore(const Value& saved);

private:
    struct Kind {
        Kind(std::string_view name, Value (*save)(const std::any&), void (*load)(const Value&, std::any&));

        Value (*save)(const std::any&);
        void (*load)(const Value&, std::any&);
    };
    template <class T>
    static inline const Kind kKind{
        T::kSavedAs, [](const std::any& state) { return toSaved(std::any_cast<const T&>(state)); },
        [](const Value& saved, std::any& state) {
            (state.has_value() ? std::any_cast<T&>(state) : state.emplace<T>()) = loaded<T>(saved);
        }};
    struct Slot {
        const Kind* kind;
        std::any state;
    };

    static std::map<std::string, const Kind*, std::less<>>& kinds();  // of all structs that the program keeps
    std::any& find(std::string_view name, const Kind& kind);

    Value restored_ = Value::table();
    std::map<std::string, Slot, std::less<>> slots_;
};

}  // namespace vuro::server
