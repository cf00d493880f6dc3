/*
 * Puts many figures on the town map to check model loading, path finding and facing at scale.
 * Crowd lets up to 200 figures arrive while others already walk, and separately checks paths
 * between random free cells. Parade draws 24 figures in a grid, first standing and then walking.
 * Start and goal cells in Crowd come from anyFreeCell(), which needs a loaded map.
 */
#include "base/Random.h"
#include "engine/model/ModelCache.h"
#include "world/object/Figures.h"

namespace vuro {
namespace {

constexpr std::string_view kTown = "map/xiqicheng/xiqicheng.map";

// Draws random cells until one is free, so it would not return on a map that is blocked
// throughout.
Cell anyFreeCell() {
    const BlockGrid& grid = SceneManager::map().blocks;
    while (true) {
        const Cell cell{int(Random::between(0, grid.width() - 1)), int(Random::between(0, grid.height() - 1))};
        if (!grid.isBlocked(cell)) return cell;
    }
}

using Crowd = Figures;

TEST_F(Crowd, StartsToWalkWithoutLoadingAnything) {
    ASSERT_TRUE(scene.loadMap(kTown, 0, 0));
    std::vector<Ref<BaseObject>> crowd;
    // Four arrivals a frame fill the crowd of 200 in 50 frames; the other 35 leave time for the
    // last ones to load and walk.
    for (int frame = 0; frame < 85; ++frame) {
        for (int arrivals = 0; arrivals < 4 && crowd.size() < 200; ++arrivals) {
            const auto object = dressed(1 + int(crowd.size()) % g_ROLE_JOB_MAX, ELoadAni_Async);
            if (crowd.size() % 5 == 0) object->SetBodyPartId(OBJECTBODY_MOUNT, kDeer);
            object->SetPixelPos(centerOf(anyFreeCell()));
            crowd.push_back(object);
        }
        // Counted after this frame's arrivals have been dressed, so any growth below could come
        // just from starting to walk.
        const size_t loaded = ModelCache::count();
        for (const auto& object : crowd) {
            if (!object->IsInMove() && !object->body3D()->isLoading()) object->GotoPxPos(centerOf(anyFreeCell()));
        }
        EXPECT_EQ(ModelCache::count(), loaded) << "the running clips come with the models";
        game.frames();
    }
    EXPECT_TRUE(std::ranges::none_of(crowd, [](const auto& object) { return look(object).empty(); }));
}

TEST_F(Crowd, FindsWaysAcrossTheLargestMap) {
    ASSERT_TRUE(scene.loadMap(kTown, 0, 0));
    const BlockGrid& grid = SceneManager::map().blocks;
    float longest = 0;
    for (int trip = 0; trip < 60; ++trip) {
        Vec2 at = centerOf(anyFreeCell());
        const Vec2 goal = centerOf(anyFreeCell());
        const Path path = findPath(grid, at, goal);
        longest = std::max(longest, pathLength(at, path));
        // exchange hands over the previous corner and moves at forward, so each leg is tested from
        // where the last one ended.
        for (const Vec2 corner : path) EXPECT_TRUE(grid.isLineFree(std::exchange(at, corner), corner));
        // An empty path is accepted, but one with corners must end exactly on the goal.
        EXPECT_TRUE(path.empty() || at == goal);
    }
    EXPECT_GT(longest, SceneManager::GetMapWidth() * 0.7);
}

class Parade : public Figures {
protected:
    Parade() : Figures(true) {}
};

TEST_F(Parade, StandsAndWalksInAllDirections) {
    ASSERT_TRUE(scene.loadMap(kTown, 0, 0));
    scene.SetViewPos(SceneManager::map().size.center());
    std::vector<Ref<BaseObject>> figures;
    for (int i = 0; i < 24; ++i) {
        const auto object = figures.emplace_back(dressed(1 + i % g_ROLE_JOB_MAX, ELoadAni_Async));
        // The third row rides: figures 16 to 22 get the models 1000401 to 1000407, and 23 gets the
        // cloud.
        if (i >= 16) object->SetBodyPartId(OBJECTBODY_MOUNT, i == 23 ? kCloud : kDeer + i % 8);
        if (i % 5 == 4) object->SetBodyPartId(OBJECTBODY_WING1, kWings);
        object->m_ucPathBlock = 0;
        // Eight columns and three rows: figure 10 is in column 2 of row 1, at 90 + 2 * 156 = 402
        // and 520 - 230 = 290.
        object->SetPixelPos(scene.ConvertTouchToMap(Vec2(90 + i % 8 * 156, 520 - i / 8 * 230)));
        object->setFaceDir(i % 8);
    }
    game.frames(10);
    game.shot("figures_standing");
    for (const auto& object : figures) {
        const float angle = toRadians(object->m_fFaceAngle);
        object->m_fSpeed = 30;
        // Angle 0 points towards smaller y and 90 towards larger x, so each figure walks the way
        // it already faces and its direction must not change.
        object->GotoPxPos(object->position() + Vec2(std::sin(angle), -std::cos(angle)) * 100);
    }
    game.frames(4);
    game.shot("figures_walking");
    for (int i = 0; i < 24; ++i) {
        EXPECT_EQ(figures[i]->m_iFaceDir, i % 8);
        // The ending also matches ride_horse_run.c3b, so riders pass the same check.
        EXPECT_THAT(figures[i]->body3D()->mSprite3DActPath(), testing::EndsWith("run.c3b"));
    }
}

}  // namespace
}  // namespace vuro
