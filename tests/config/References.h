#pragma once

#include <gtest/gtest.h>

#include "base/Value.h"
#include "config/combat/SkillsConf.h"
#include "config/items/ItemsConf.h"
#include "engine/io/Files.h"

namespace vuro {

// What a row names must exist. The id 0 names nothing.
inline void expectItem(int id) { EXPECT_TRUE(id == 0 || ItemsConf::getItemsDataByItemId(id)) << "item " << id; }
inline void expectSkill(int id) { EXPECT_TRUE(id == 0 || SkillsConf::find(id)) << "skill " << id; }
inline void expectImage(std::string_view folder, int number) {
    EXPECT_TRUE(Files::exists(valueToString(folder, number, ".png"))) << folder << number;
}

}  // namespace vuro
