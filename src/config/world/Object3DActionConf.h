#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace vuro {

struct ActionEntry {
    int quality = 0;               // below 1: the model has no such action
    float speed = 0;               // play rate; below 0.001 counts as 1
    int number = 0;                // frames into which the played length is divided for the hits
    std::span<const int> attacks;  // frames at which a hit falls
};

struct NamedAction {
    std::string_view name;
    ActionEntry entry;
};

struct ActionRow {
    int id = 0;
    std::string_view name;
    std::span<const NamedAction> actions;
};

// How a rider model sits. Its actions count under `actionSpKey` + their name.
struct RidingPostureRow {
    std::string_view actionSpKey;
    int id = 0;
    std::string_view name;
    std::span<const NamedAction> actions;
};

// The actions of one model as the game sees them: its riding posture laid over its action row, and repaired.
class ActionMap {
public:
    constexpr ActionMap() = default;
    constexpr ActionMap(const ActionRow* own, const RidingPostureRow* posture) : own_(own), posture_(posture) {}

    std::optional<ActionEntry> find(std::string_view name) const;
    std::vector<std::string> names() const;  // sorted

private:
    const ActionEntry* written(std::string_view name) const;

    const ActionRow* own_ = nullptr;
    const RidingPostureRow* posture_ = nullptr;
};

namespace Object3DActionConf {
std::span<const ActionRow> data();
const ActionRow* getDataById(int64_t body);
}  // namespace Object3DActionConf

namespace MountActionInfoConf {
std::span<const RidingPostureRow> data();
const RidingPostureRow* getDataById(int position);  // from 1
const RidingPostureRow* findByBody(int64_t body);
}  // namespace MountActionInfoConf

}  // namespace vuro
