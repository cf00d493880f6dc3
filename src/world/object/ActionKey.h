#pragma once

#include <string>

#include "engine/world/WorldConstants.h"

namespace vuro {

// An action by its number, or else (as EAction_custom) by its name.
struct ActionKey {
    ActionKey(int id = EAction_IDLE) : id(id) {}
    ActionKey(std::string name) : id(name.empty() ? EAction_IDLE : EAction_custom), name(std::move(name)) {}
    ActionKey(const char* name) : ActionKey(std::string(name)) {}

    bool isNamed() const { return !name.empty(); }
    // The name that bodies know it by: "run", "action5". Empty for a number that has none.
    std::string clipName() const;
    bool operator==(const ActionKey&) const = default;

    int id;
    std::string name;
};

}  // namespace vuro
