// The main story from role creation to level 60, in stretches. Each starts where the one before ends.

#include "journey/Traveller.h"
#include "model/gates/OpenFunctions.h"
#include "model/player/OwnPlayer.h"
#include "model/tasks/StoryTaskData.h"
#include "server/features/Pets.h"
#include "server/features/items/Items.h"
#include "server/features/tasks/Ledger.h"

namespace vuro {
namespace {

// At the end the ledger itself must hold 0, since storyTask() gives -1 for an empty one. The
// client then has no main task, which value_or turns into 0 as well.
constexpr int kNewRole = 20130, kEnd = 0;

struct Stretch {
    const char* name;
    int from, to;
    int level;  // at its end
    int job;
};

// A row's from is the to of the row before, so stretches can run alone and in any order:
// enterAtTask grants what the earlier tasks would have paid.
constexpr Stretch kStretches[] = {
    {"Kunlun", kNewRole, 20101, 12, 1},  {"TheGate", 20101, 17031, 22, 3}, {"Errands", 17031, 17613, 28, 5},
    {"TheCapital", 17613, 17800, 39, 7}, {"TheSea", 17800, 18000, 48, 9},  {"TheFoxes", 18000, kEnd, 60, 13},
};

void PrintTo(const Stretch& stretch, std::ostream* out) { *out << stretch.name; }

class Journey : public testing::TestWithParam<Stretch> {};

TEST_P(Journey, IsPlayedByTaps) {
    const Stretch& stretch = GetParam();
    Traveller player;
    // Scenes are watched to their end in the first stretch and skipped in the others.
    player.watchesStories = stretch.from == kNewRole;
    stretch.from == kNewRole ? player.enterAsNewRole(stretch.job) : player.enterAtTask(stretch.from, stretch.job);
    player.playUntilTask(stretch.to);
    player.game.wait(1);

    EXPECT_EQ(OwnPlayer::getInstance().getSelfLevel(), stretch.level);
    EXPECT_EQ(StoryTaskData::getTaskByType(kMainStoryClass).value_or(kEnd), stretch.to);
    // The forge opens at level 40: still closed after TheCapital at 39, open after TheSea at 48.
    EXPECT_EQ(openFunctions().GetOpenFun(g_OpenFunFORGE), stretch.level >= 40);
    const server::Pet* pet = server::fightingPetOf(player.role());
    ASSERT_NE(pet, nullptr);
    EXPECT_EQ(pet->level, stretch.level);
}

INSTANTIATE_TEST_SUITE_P(, Journey, testing::ValuesIn(kStretches));

}  // namespace
}  // namespace vuro
