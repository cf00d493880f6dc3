#pragma once

#include <cstdint>
#include <optional>

#include "base/Log.h"
#include "base/Value.h"

// From what the server says about a character to the models and dyes of its parts. Role bodies count in either form
// (3 or 1000003), and a model or effect of 0 means none.
namespace vuro {

// The weapon fields of a character's feature record.
struct WeaponLook {
    std::optional<int64_t> w;      // the weapon shape
    std::optional<int64_t> wbody;  // a model given directly, in records that the client builds itself
};

int64_t GetEquipWeaponShape(int64_t body, const std::optional<WeaponLook>& feature, std::optional<int> objectType = {});
// The same for an object-info record as it came from the server.
int64_t GetEquipWeaponShape(const Value& record, std::optional<int> objectType = {});

int64_t GetEquipWeaponByBodyIndex(int64_t body, int index = 0);
inline int64_t GetEquipWeaponByBody(int64_t body) { return GetEquipWeaponByBodyIndex(body); }

// A rider carries the same weapon as on foot.
constexpr int64_t GetEquipWeaponMountShape() { return 0; }

// The bound effect that makes a weapon of this quality glow.
int GetEquipWeaponEffBody(int64_t body, int64_t quality = 0);
// The same by role number only, and -1 for a quality whose glow is switched off.
int GetRanseWeaponEffColor(int64_t role, int64_t quality);

struct HairDress {
    int64_t hair = 0, clothes = 0;
};
HairDress GetHairDressByBody(int64_t body, int64_t clothesVariant = 0);

// A dye word holds the stage (for clothes also the variant) above the scheme.
constexpr int dyeStage(int64_t dyeWord) { return static_cast<int>(dyeWord >> 16 & 0xFFFF); }
constexpr int dyeScheme(int64_t dyeWord) { return static_cast<int>(dyeWord & 0xFFFF); }

// A hue, 360 for stone grey, 0 for none.
int GetRanseColor(int64_t body, int part, int scheme, int stage);

struct ColorSwitch {
    int mode = 0, value = 0;

    static constexpr ColorSwitch ofHue(int64_t hue) {
        if (hue >= 1 && hue <= 359) return {1, static_cast<int>(hue)};
        return {hue == 360 ? 2 : 0, 0};
    }
    constexpr bool operator==(const ColorSwitch&) const = default;
};

// Nothing for the weapon glow, which takes no dye.
std::optional<ColorSwitch> partColorSwitch(int64_t body, int64_t dyeWord, int part);

// `Object` is the world object, which stands above this layer.
template <class Object>
void SetObjectColorSwitch(Object* object, int64_t body, int64_t dyeWord, int part) {
    if (!object) return cclog("pObject==============nil");
    if (const auto dye = partColorSwitch(body, dyeWord, part)) object->setObjectColorInfo(dye->mode, dye->value, part);
}

// A glow's colour comes with its effect.
inline void SetObjectWeaponEffColor() {}

}  // namespace vuro
