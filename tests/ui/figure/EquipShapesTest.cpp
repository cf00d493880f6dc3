/*
 * Checks the lookups that turn an object's body, feature and type into the numbers of its weapon,
 * hair and clothes, and the dye word into a colour mode. A body may be given in a short or a full
 * form, 3 or 1000003, and both have to lead to the same parts. The functions are called directly
 * on tables and numbers, without a Game.
 */
#include "ui/figure/EquipShapes.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Json.h"
#include "core/constants/ObjectKeys.h"
#include "core/constants/Objects.h"

namespace vuro {
namespace {

TEST(EquipShapes, TheWeaponFollowsFeatureAndObjectType) {
    const struct {
        Value feature;
        // Empty means that the caller names no type. The type matters only where the feature is
        // null or its "w" is 0: a monster or NPC then gets 1000606 and a human nothing. An empty
        // table gives 0 even for a monster.
        std::optional<int> type;
        int64_t weapon;
    } cases[] = {
        {Value::table({{"w", 3053}}), {}, 1003053},
        {Value::table({{"w", 3057}}), {}, 1003050},  // no model of its own
        {Value::table({{"w", 3720}, {"wbody", 7}}), {}, 0},
        {Value::table({{"wbody", 1003200}}), {}, 1003200},
        {Value::table({{"w", 0}}), OBJECT_MONSTER, 1000606},
        {Value::table({{"w", 0}}), OBJECT_HUMAN, 0},
        {Value::table(), OBJECT_MONSTER, 0},
        {{}, {}, 0},
        {{}, OBJECT_HUMAN, 0},
        {{}, OBJECT_NPC, 1000606},
    };
    for (const auto& [feature, type, weapon] : cases) {
        SCOPED_TRACE(toJson(feature));
        EXPECT_EQ(GetEquipWeaponShape(Value::table({{g_OBJ_BODY, 3}}).set(g_OBJ_FEATURE, feature), type), weapon);
        // The feature has to be found under its plain name too, and a different body must not
        // change the weapon.
        EXPECT_EQ(GetEquipWeaponShape(Value::table({{g_OBJ_BODY, 5}, {"body", 1000003}}).set("feature", feature), type),
                  weapon);
    }
}

TEST(EquipShapes, ARoleHasItsPartsInEitherForm) {
    for (int64_t body : {3, 1000003}) {
        EXPECT_EQ(GetEquipWeaponByBody(body), 1003100);
        // The index is added to the weapon's number. For hair and clothes below, it moves only the
        // clothes: 2 gives 1004102 and leaves the hair at 1005100.
        EXPECT_EQ(GetEquipWeaponByBodyIndex(body, 4), 1003104);
        EXPECT_EQ(GetHairDressByBody(body, 2).hair, 1005100);
        EXPECT_EQ(GetHairDressByBody(body, 2).clothes, 1004102);
        EXPECT_EQ(GetEquipWeaponEffBody(body, 1), 1);
        EXPECT_EQ(GetEquipWeaponEffBody(body, 0), 0);
    }
    EXPECT_EQ(GetEquipWeaponByBody(1000201), 0);
    EXPECT_EQ(GetHairDressByBody(15).hair, 0);
    // Here -1 means no colour, since 0 is a valid answer, as the next line shows.
    EXPECT_EQ(GetRanseWeaponEffColor(3, 0), -1);
    EXPECT_EQ(GetRanseWeaponEffColor(1000003, 1), 0);
}

TEST(EquipShapes, ADyeWordSetsThePartsColourMode) {
    // Records the last call it gets. The vector stays empty when no call is made, which is how the
    // weapon effect's case is told from a mode of 0.
    struct Object {
        std::vector<int> got;
        void setObjectColorInfo(int mode, int value, int part) { got = {mode, value, part}; }
    };
    const auto dyed = [](int64_t word, int part) {
        Object object;
        SetObjectColorSwitch(&object, 1000005, word, part);
        return object.got;
    };
    // The same word acts by part: for clothes 0x10001 gives mode 1 with 320, for hair mode 0 with
    // 0.
    EXPECT_THAT(dyed(0x10001, OBJECTBODY_CLOTHES), testing::ElementsAre(1, 320, 7));
    EXPECT_THAT(dyed(8, OBJECTBODY_CLOTHES), testing::ElementsAre(2, 0, 7));
    EXPECT_THAT(dyed(0x10001, OBJECTBODY_HAIR), testing::ElementsAre(0, 0, 6));
    EXPECT_THAT(dyed(1, OBJECTBODY_WEAPON), testing::ElementsAre(0, 0, 4));
    EXPECT_TRUE(dyed(1, OBJECTBODY_WEAPONEFF).empty());
}

}  // namespace
}  // namespace vuro
