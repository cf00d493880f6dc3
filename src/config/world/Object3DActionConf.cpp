/*
 * Holds compile-time tables that say which actions a body can play, at what quality and speed and
 * on which frames its hits fall, plus postures for models that ride. An ActionMap lays a posture
 * row over an action row: written picks the raw entry, find repairs or rejects it, and names
 * passes each candidate through find so that both agree. The spans in the rows point at the
 * constant arrays here, so those need static storage.
 */
#include "config/world/Object3DActionConf.h"

#include <algorithm>
#include <array>

#include "config/Table.h"
#include "config/world/BodyIds.h"

namespace vuro {
namespace {

constexpr int kSwingHit[] = {16}, kSpellHit[] = {22}, kNoHit[] = {0}, kDefaultHit[] = {2};
constexpr int kDefaultFrames = 3;

constexpr NamedAction kRoleActions[] = {
    {"idle", {1, 1}},
    {"combatidle", {2, 1.3f}},
    {"run", {1, 1.15f}},
    {"attack", {2, 1.95f, 30, kSwingHit}},
    {"parry", {0, 0}},
    {"underattack", {2, 1.3f}},
    {"dead", {2, 1.3f}},
    {"rush", {2, 1}},
    {"magic", {2, 1.95f, 30, kSpellHit}},
    {"ride_horse_idle", {2, 1}},
    {"ride_horse_run", {2, 1}},
    {"action1", {0, 0}},
    {"action2", {0, 0}},
    {"action3", {0, 0}},
    {"action4", {0, 0}},
    {"action5", {0, 0}},
};

constexpr NamedAction kPersonActions[] = {
    {"idle", {1, 1}},
    {"combatidle", {2, 1.3f}},
    {"run", {1, 1.15f}},
    {"attack", {2, 1.95f, 30, kSwingHit}},
    {"parry", {2, 1}},
    {"underattack", {2, 1.3f}},
    {"dead", {2, 1.3f}},
    {"rush", {2, 1}},
    {"magic", {2, 1.95f, 30, kSpellHit}},
    {"ride_horse_idle", {2, 1}},
    {"ride_horse_run", {2, 1}},
};

constexpr NamedAction kCreatureActions[] = {
    {"idle", {1, 1}},           {"combatidle", {2, 1.3f}}, {"run", {1, 1.15f}}, {"attack", {2, 1.95f, 30, kSwingHit}},
    {"underattack", {2, 1.3f}}, {"dead", {2, 1.3f}},       {"rush", {2, 1}},    {"magic", {2, 1.95f, 30, kSpellHit}},
};

constexpr NamedAction kMountActions[] = {
    {"idle", {1, 1}},
    {"run", {1, 1.5f}},
    {"ride_horse_idle", {1, 1}},
    {"ride_horse_run", {1, 1.5f}},
};

constexpr NamedAction kWeaponActions[] = {
    {"idle", {1, 1}},
    {"run", {1, 1.15f}},
    {"attack", {2, 1.95f, 0, kNoHit}},
    {"magic", {2, 1.95f, 0, kNoHit}},
};

constexpr NamedAction kPlainActions[] = {{"idle", {1, 1}}, {"run", {1, 1.15f}}};

constexpr NamedAction kFallenActions[] = {{"idle", {1, 1}}, {"combatidle", {1, 1}}, {"dead", {2, 1}}};

constexpr NamedAction kHorsePosture[] = {
    {"idle", {1, 1}},
    {"combatidle", {0, 0}},
    {"run", {1, 1.5f}},
    {"attack", {0, 0, 0, kNoHit}},
    {"parry", {0, 0}},
    {"underattack", {0, 0}},
    {"dead", {0, 0}},
    {"rush", {0, 0}},
    {"magic", {0, 0, 0, kNoHit}},
};

// Weapons and hair only stand and run on a mount.
constexpr NamedAction kPartPosture[] = {{"idle", {1, 1}}, {"run", {1, 1.5f}}};

// Bodies that move alike clone one of the rows here (`actionClone`).
constexpr ActionRow kSharedRows[] = {
    {1000015, "同骑", kPlainActions},  {1000101, "人物", kPersonActions}, {1000201, "妖兽", kCreatureActions},
    {1000401, "坐骑", kMountActions},  {1000700, "翅膀", kMountActions},  {1030000, "披风", kPlainActions},
    {1001086, "倒下", kFallenActions},
};

// The size must match what is copied and generated, three rows per role: a slot left over would
// keep id 0 and sort to the front.
constexpr auto kActionRows = [] {
    std::array<ActionRow, 3 * g_ROLE_JOB_MAX + std::size(kSharedRows)> rows;
    auto next = std::ranges::copy(kSharedRows, rows.begin()).out;
    for (int role = 1; role <= g_ROLE_JOB_MAX; ++role) {
        *next++ = {roleBodyModel(role), "主角", kRoleActions};
        *next++ = {roleWeaponModel(role), "武器", kWeaponActions};
        *next++ = {roleHairModel(role), "头发", kPlainActions};
    }
    std::ranges::sort(rows, {}, &ActionRow::id);
    return rows;
}();

constexpr auto kPostureRows = [] {
    std::array<RidingPostureRow, 3 * g_ROLE_JOB_MAX> rows;
    auto next = rows.begin();
    for (int role = 1; role <= g_ROLE_JOB_MAX; ++role) {
        *next++ = {"ride_horse_", roleBodyModel(role), "主角", kHorsePosture};
        *next++ = {"ride_horse_", roleWeaponModel(role), "武器", kPartPosture};
        *next++ = {"ride_horse_", roleHairModel(role), "头发", kPartPosture};
    }
    // MountActionInfoConf::getDataById counts positions in this sorted order, so a new row can
    // shift the positions of those after it.
    std::ranges::sort(rows, {}, &RidingPostureRow::id);
    return rows;
}();

// These are dropped when marked as missing; any other action stays as it is written.
constexpr std::string_view kDroppable[] = {
    "combatidle",     "run",     "attack",  "underattack", "rush",    "magic",  "ride_horse_idle",
    "ride_horse_run", "action1", "action2", "action3",     "action4", "action5"};

const ActionEntry* entryNamed(std::span<const NamedAction> actions, std::string_view name) {
    const auto found = std::ranges::find(actions, name, &NamedAction::name);
    return found == actions.end() ? nullptr : &found->entry;
}

}  // namespace

// A prefixed name is first looked up in the posture without its prefix: for a role body
// "ride_horse_run" becomes "run" and gives speed 1.5, hiding the {2, 1} of its own row. If the
// posture lacks the action, the full name is tried in the own row.
const ActionEntry* ActionMap::written(std::string_view name) const {
    if (posture_ && name.starts_with(posture_->actionSpKey)) {
        if (const auto* entry = entryNamed(posture_->actions, name.substr(posture_->actionSpKey.size()))) return entry;
    }
    return own_ ? entryNamed(own_->actions, name) : nullptr;
}

std::optional<ActionEntry> ActionMap::find(std::string_view name) const {
    if (!own_ && !posture_) return std::nullopt;
    const ActionEntry* found = written(name);
    ActionEntry entry = found ? *found : ActionEntry{};
    // Idle survives even when neither row writes it: the blank entry with quality 0 and speed 0 is
    // lifted to quality 1.
    if (name == "idle") {
        entry.speed = std::max(entry.speed, 0.f);
        entry.quality = std::clamp(entry.quality, 1, 2);
        return entry;
    }
    if (!found) return std::nullopt;
    // An action marked as missing goes only if kDroppable names it: a role's action1 gives
    // nullopt, while its parry, also {0, 0}, comes back with quality 0.
    const bool missing = entry.speed < 0 || entry.quality < 1;
    if (missing && std::ranges::count(kDroppable, name) > 0) return std::nullopt;
    // Weapon attacks are written with number 0, so they come out as 3 frames with the hit on frame
    // 2, while a role body's attack keeps 30 and 16. A prefixed name such as "ride_horse_attack"
    // does not match and stays as written.
    if ((name == "attack" || name == "magic") && (entry.number <= 0 || entry.attacks.empty())) {
        entry.number = kDefaultFrames;
        entry.attacks = kDefaultHit;
    }
    return entry;
}

std::vector<std::string> ActionMap::names() const {
    // Idle is put in by hand since find can supply it without an entry. With neither row set, find
    // rejects it too and the list ends empty.
    std::vector<std::string> names{"idle"};
    if (own_) {
        for (const NamedAction& action : own_->actions) names.emplace_back(action.name);
    }
    if (posture_) {
        for (const NamedAction& action : posture_->actions) names.emplace_back(posture_->actionSpKey) += action.name;
    }
    std::ranges::sort(names);
    // unique drops only neighbours, so the sort has to come first. Own row and posture can both
    // yield "ride_horse_idle".
    names.erase(std::unique(names.begin(), names.end()), names.end());
    std::erase_if(names, [this](const std::string& name) { return !find(name); });
    return names;
}

std::span<const ActionRow> Object3DActionConf::data() { return kActionRows; }
const ActionRow* Object3DActionConf::getDataById(int64_t body) { return Table::find(kActionRows, body); }

std::span<const RidingPostureRow> MountActionInfoConf::data() { return kPostureRows; }
const RidingPostureRow* MountActionInfoConf::findByBody(int64_t body) { return Table::find(kPostureRows, body); }

const RidingPostureRow* MountActionInfoConf::getDataById(int position) {
    return position >= 1 && position <= std::ssize(kPostureRows) ? &kPostureRows[position - 1] : nullptr;
}

}  // namespace vuro
