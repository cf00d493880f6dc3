/*
 * Translates server numbers for weapons, hair, clothes and dyes into model ids and colour values
 * by way of the configuration tables. Weapon shapes are resolved in `weaponOfShape`, and a dye
 * word passes from `partColorSwitch` through `GetRanseColor` to a hue. A shape, glow or dye
 * without a table row gives 0.
 */
#include "ui/figure/EquipShapes.h"

#include <algorithm>

#include "config/world/BodyIds.h"
#include "config/world/Object3DBodyConf.h"
#include "config/world/WeaponConf.h"
#include "config/world/roles/RanseConf.h"
#include "core/constants/ObjectKeys.h"

namespace vuro {
namespace {

constexpr int kDefaultWeaponRow = 6;

int64_t weaponOfShape(int64_t shape) {
    const EquipShapeRow* row = EquipShapeConf::getConf(shape);
    if (!row) return 0;
    const int model = row->body[0];
    if (Object3DBodyConf::getConfig(model)) return model;
    // Without a configured model the shape falls back on `roleWeaponModel`. Offsets 0 to
    // `kBandSize - 1` mean role 1, and `kBandSize` itself role 2. Negative offsets are tested for
    // because integer division would round -1 to 0 and so pick role 1.
    const int offset = model % kBody3DBase - kFirstWeaponShape;
    return offset >= 0 && offset < g_ROLE_JOB_MAX * kBandSize ? roleWeaponModel(offset / kBandSize + 1) : 0;
}

}  // namespace

int64_t GetEquipWeaponShape(int64_t body, const std::optional<WeaponLook>& feature, std::optional<int> objectType) {
    // With a record, only a monster whose `w` is present and 0 gets the default; without one, any
    // known type but a human does.
    const bool carriesDefault =
        feature ? feature->w == 0 && objectType == OBJECT_MONSTER : objectType && objectType != OBJECT_HUMAN;
    if (carriesDefault) return weaponConf::getBody(kDefaultWeaponRow, body);
    if (!feature) return 0;
    // A `w` that is present wins over `wbody`, even at 0.
    return feature->w ? weaponOfShape(*feature->w) : feature->wbody.value_or(0);
}

int64_t GetEquipWeaponShape(const Value& record, std::optional<int> objectType) {
    const Value& feature = record.has("feature") ? record["feature"] : record[g_OBJ_FEATURE];
    const Value& body = record.has("body") ? record["body"] : record[g_OBJ_BODY];
    std::optional<WeaponLook> look;
    // Absent fields stay empty instead of turning into 0, since a `w` of 0 has its own meaning.
    if (feature.isTable()) look = WeaponLook{feature["w"].maybeInt64(), feature["wbody"].maybeInt64()};
    return GetEquipWeaponShape(body.toInt64(), look, objectType);
}

int64_t GetEquipWeaponByBodyIndex(int64_t body, int index) {
    const int role = roleNumber(body);
    return role > 0 ? weaponOfShape(int64_t{firstWeaponShape(role)} + index) : 0;
}

int GetEquipWeaponEffBody(int64_t body, int64_t quality) {
    // Turns the -1 of a switched-off glow into 0, no effect.
    return std::max(0, GetRanseWeaponEffColor(roleNumber(body), quality));
}

int GetRanseWeaponEffColor(int64_t role, int64_t quality) {
    const WeaponGlowRow* row = weaponEffQuaConf::getInfo(quality);
    if (!row) return 0;
    if (row->isopen != 1) return -1;
    return role >= 1 && role <= g_ROLE_JOB_MAX ? row->effcolor[role - 1] : 0;
}

HairDress GetHairDressByBody(int64_t body, int64_t clothesVariant) {
    const int role = roleNumber(body);
    if (role == 0) return {};
    return {roleHairModel(role), roleClothesModel(role) + std::max<int64_t>(clothesVariant, 0)};
}

int GetRanseColor(int64_t body, int part, int scheme, int stage) {
    const DyeRow* row = ranseConf::getInfo(part, scheme, stage);
    const int role = roleNumber(body);
    return row && role > 0 ? row->jobcolor[role - 1] : 0;
}

std::optional<ColorSwitch> partColorSwitch(int64_t body, int64_t dyeWord, int part) {
    if (part == OBJECTBODY_WEAPONEFF) return std::nullopt;
    // A word of 0x20005 means stage 2, scheme 5. Without a matching row the hue is 0, which still
    // yields a switch, of mode 0.
    return ColorSwitch::ofHue(GetRanseColor(body, part, dyeScheme(dyeWord), dyeStage(dyeWord)));
}

}  // namespace vuro
