/*
 * Copies a value until a fixed number of entries is used up, going depth first, so one large early
 * member can leave no room for those after it.
 */
#include "core/func/Excerpt.h"

namespace vuro {
namespace {

constexpr int kMostEntries = 300;  // of all depths together

Value take(const Value& value, int& room) {
    if (!value.isTable() || value.empty()) return value;
    Value taken = value.isList() ? Value::list() : Value::table();
    for (const auto& [key, member] : value.entries()) {
        if (room == 0) break;
        // The member itself is counted before its own entries.
        taken.set(key, take(member, --room));
    }
    return taken;
}

}  // namespace

Value excerpt(const Value& value) {
    int room = kMostEntries;
    return take(value, room);
}

}  // namespace vuro
