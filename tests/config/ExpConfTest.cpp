/*
 * Pins a few values of the players' experience curve and requires it to rise strictly from level 0
 * to g_MaxLevel, beyond which there is no value.
 */
#include "config/combat/ExpConf.h"

#include <gtest/gtest.h>

#include "core/constants/Player.h"

namespace vuro {
namespace {

TEST(ExpConf, ThePlayersCurveRisesToTheTopLevelAndEndsThere) {
    for (const auto& [level, exp] : {std::pair(19, 2300), {20, 2800}, {30, 11100}})
        EXPECT_EQ(expConf::getPlayerMaxExp(level), exp);
    // An empty optional compares less than any number, so a gap fails at its own level.
    for (int level = 1; level <= g_MaxLevel; ++level)
        EXPECT_GT(expConf::getPlayerMaxExp(level), expConf::getPlayerMaxExp(level - 1));
    EXPECT_EQ(expConf::getPlayerMaxExp(g_MaxLevel + 1), std::nullopt);
    EXPECT_EQ(expConf::getMaxExp(1, 4), std::nullopt);
}

}  // namespace
}  // namespace vuro
