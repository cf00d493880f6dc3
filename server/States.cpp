/*
 * Keeps one struct for each saved name, loads it from the restored values when first asked for,
 * and lays the present structs over those values when saving.
 */
#include "server/States.h"

#include <algorithm>
#include <stdexcept>

namespace vuro::server {

States::Kind::Kind(std::string_view name, Value (*save)(const std::any&), void (*load)(const Value&, std::any&))
    : save(save), load(load) {
    // Keeps the first of two kinds with the same name; find() throws when the other is used on the
    // same slot.
    kinds().emplace(name, this);
}

std::map<std::string, const States::Kind*, std::less<>>& States::kinds() {
    // Inside a function, so the table exists whichever static Kind is constructed first.
    static std::map<std::string, const Kind*, std::less<>> all;
    return all;
}

bool States::loadAll() {
    for (const auto& [name, kind] : kinds()) find(name, *kind);
    return std::ranges::all_of(restored_.fields(),
                               [](const auto& entry) { return kinds().contains(entry.key.toText()); });
}

std::any& States::find(std::string_view name, const Kind& kind) {
    auto slot = slots_.find(name);
    if (slot == slots_.end()) {
        slot = slots_.emplace(name, Slot{&kind, {}}).first;
        kind.load(restored_[name], slot->second.state);
    }
    if (slot->second.kind != &kind) throw std::logic_error(valueToString("two structs are saved as \"", name, "\""));
    return slot->second.state;
}

Value States::saved() const {
    Value all = restored_;
    for (const auto& [name, slot] : slots_) all.set(name, slot.kind->save(slot.state));
    return all;
}

void States::restore(const Value& saved) {
    restored_ = saved.isTable() ? saved : Value::table();
    // Structs already handed out are overwritten in place, so references to them stay good.
    for (auto& [name, slot] : slots_) slot.kind->load(restored_[name], slot.state);
}

}  // namespace vuro::server
