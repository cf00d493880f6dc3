/*
 * Checks that the maps, doors, npcs and pictures of the world fit together. The first test
 * gathers, for each map file, the cells where someone is placed or arrives, then floods the free
 * cells from one of them to see that all are joined. Others check that doors lead back and keep
 * their distance, that pictures exist and that no prop covers an npc. The tests only read the
 * tables, except the last, which adds a row to the map table.
 */
#include <gtest/gtest.h>

#include <map>
#include <set>

#include "config/tasks/TaskNpcConf.h"
#include "config/world/maps/GuajiMapConf.h"
#include "config/world/maps/HomeFightPosConf.h"
#include "config/world/maps/MapInfoConf.h"
#include "config/world/maps/MapMigongConf.h"
#include "config/world/maps/MapTeleportsConf.h"
#include "config/world/maps/NpcInfoConf.h"
#include "core/constants/Tasks.h"
#include "engine/map/MapFile.h"
#include "engine/render/TextureCache.h"
#include "server/Role.h"

namespace vuro {
namespace {

// The free cells that can be walked to from `start`.
BlockGrid reachedFrom(const BlockGrid& blocks, Cell start) {
    // In this grid a marked cell means visited, so isBlocked on it asks whether the walk has been
    // there already.
    BlockGrid reached(blocks.width(), blocks.height());
    for (std::vector<Cell> open{start}; !open.empty();) {
        const auto [x, y] = open.back();
        open.pop_back();
        // A cell can be pushed by several neighbours, and this check drops the repeats. The walk
        // has no bounds check of its own: it ends only because cells outside the grid count as
        // blocked.
        if (blocks.isBlocked({x, y}) || reached.isBlocked({x, y})) continue;
        reached.set({x, y}, 1);
        open.insert(open.end(), {{x + 1, y}, {x - 1, y}, {x, y + 1}, {x, y - 1}});
    }
    return reached;
}

TEST(MapTables, EveryDoorNpcAndStartCellIsFreeAndAllFreeCellsAreJoined) {
    // The first cell in each list is where the walk on that map starts.
    std::map<std::string, std::vector<Cell>> places{{"map/kavremortai/kavremortai.map", {{64, 72}}}};
    const auto add = [&](int mapId, int x, int y) {
        const MapRow* row = MapInfoConf::getMapInfoDataById(mapId);
        // The assertion leaves only the lambda, so an unknown map is reported and the remaining
        // places are still gathered.
        ASSERT_TRUE(row) << mapId;
        places[row->path()].push_back({x, y});
    };
    const auto& [startMap, start] = server::kStartPlace;
    add(startMap, start.x, start.y);
    for (const NpcRow& npc : NpcInfoConf::data()) {
        // Map 0 stands for an npc that is placed on no map.
        if (npc.mapId != 0) add(npc.mapId, npc.mapX, npc.mapY);
    }
    for (const DoorRow& door : MapTeleportsConf::data()) {
        add(door.id, door.x, door.y);
        add(door.teleportTo, door.px, door.py);
    }

    for (const auto& [path, cells] : places) {
        const auto map = MapFile::read(path);
        ASSERT_TRUE(map) << path;
        // Steps work both ways, so any free cell serves as the start. Should cells[0] be blocked,
        // nothing is reached and the check below fails for it.
        const BlockGrid reached = reachedFrom(map->blocks, cells[0]);
        for (const Cell cell : cells) {
            // The contains test is needed because a cell outside the grid would also answer true
            // to isBlocked.
            EXPECT_TRUE(reached.contains(cell) && reached.isBlocked(cell)) << path << " " << cell.x << "," << cell.y;
        }
        // Who lands or is set down on any free cell must get away again, and no way may aim at one that has none.
        for (int index = 0; index < reached.width() * reached.height(); ++index) {
            // Cells are numbered row by row: with a width of 100, index 205 is the cell 5,2.
            const Cell cell{index % reached.width(), index / reached.width()};
            ASSERT_TRUE(map->blocks.isBlocked(cell) || reached.isBlocked(cell))
                << path << " " << cell.x << "," << cell.y;
        }
    }
}

TEST(MapTables, NobodyArrivesInADoorAndEveryWayFromTheTownLeadsBack) {
    for (const DoorRow& door : MapTeleportsConf::data()) {
        bool leadsBack = false;
        for (const DoorRow& next : MapTeleportsConf::getTeleportsData(door.teleportTo)) {
            // Distance is the larger of the two differences, so the forbidden area is a square: 5
            // cells from a door is still too near, 6 is enough.
            EXPECT_GT(std::max(std::abs(next.x - door.px), std::abs(next.y - door.py)), 5) << door.id;
            leadsBack |= next.teleportTo == door.id;
        }
        // Map 1003 has no doors of its own, as LookUps checks, so a door into it needs no way
        // back.
        EXPECT_TRUE(leadsBack || door.teleportTo == 1003) << door.id;
        for (const std::span npcs : {NpcInfoConf::data(), TaskNpcConf::data()}) {
            for (const NpcRow& npc : npcs) {
                const int distance = std::max(std::abs(npc.mapX - door.x), std::abs(npc.mapY - door.y));
                EXPECT_TRUE(npc.mapId != door.id || distance > 4 + g_iDropStep)
                    << "who comes to talk to " << npc.npcName << " is carried off";
            }
        }
    }
}

TEST(MapTables, EveryPictureOfTheMapsExists) {
    std::set<std::string> paths{"map/kavremortai/kavremortai.map"}, pictures{"migong/wall.png"};
    for (const MapRow& row : MapInfoConf::data()) paths.insert(row.path());
    for (int position = 1; const MazeTileRow* tile = MapMigongConf::getInfo(position); ++position) {
        pictures.insert("migong/" + std::string(tile->imgname));
    }
    for (const std::string& path : paths) {
        const MapFile map = MapFile::read(path).value();
        // A part of a tile needs a whole one. A map of 2.5 by 1.5 tiles takes 3 by 2, so its last
        // tile has index 5, the only one looked for below.
        const auto tilesAlong = [](float pixels) { return int(std::ceil(pixels / MapGround::kTileSide)); };
        pictures.insert(map.ground.tilePath(tilesAlong(map.size.width) * tilesAlong(map.size.height) - 1));
        pictures.insert(map.ground.overviewPath());
        for (const MapProp& prop : map.props) {
            if (!prop.flat) pictures.insert(prop.picture());
        }
    }
    for (const std::string& picture : pictures) EXPECT_TRUE(TextureCache::imageExists(picture)) << picture;
}

TEST(MapTables, NoPropHidesAnNpc) {
    std::map<std::string, Image> pictures;
    for (const NpcRow& npc : NpcInfoConf::data()) {
        if (npc.mapId == 0) continue;
        const Vec2 feet = centerOf({npc.mapX, npc.mapY});
        const MapFile map = MapFile::read(MapInfoConf::getMapInfoDataById(npc.mapId)->path()).value();
        for (const MapProp& prop : map.props) {
            // Flat props and those that sort above the npc's feet are passed over; the rest count
            // as standing before the npc.
            if (prop.flat || prop.sortY > feet.y) continue;
            Image& picture = pictures[prop.kind];
            // Each kind of prop is loaded once and then shared by all npcs; an empty image means
            // not loaded yet.
            if (picture.empty()) picture = Image::load(prop.picture()).value();
            const Vec2 belly = feet + Vec2(0, 30) - prop.foot;
            // The foot is at the middle of the picture, and flipping mirrors around it: in a
            // picture 100 wide, a belly 10 to the right falls on column 60, or 40 when flipped.
            // Rows count from the top while the map's y grows upwards, hence the subtraction
            // below.
            const int x = picture.width / 2 + int(prop.flipped ? -belly.x : belly.x);
            const int y = picture.height - MapProp::kFootMargin - int(belly.y);
            // A belly beside or above the picture is not hidden, nor is one behind a fully
            // transparent pixel.
            const bool hides = x >= 0 && x < picture.width && y >= 0 && picture.at(x, y).a > 0;
            EXPECT_FALSE(hides) << prop.kind << " before " << npc.npcName;
        }
    }
}

TEST(MapTables, LookUps) {
    std::set<int> targets;
    for (const DoorRow& door : MapTeleportsConf::getTeleportsData(2050)) targets.insert(door.teleportTo);
    EXPECT_EQ(targets, (std::set{1003, 2049}));
    EXPECT_TRUE(MapTeleportsConf::getTeleportsData(1003).empty());

    EXPECT_EQ(MapMigongConf::getInfoById(2).at(0).offsety, 10);
    EXPECT_TRUE(MapMigongConf::getInfoById(3).empty());
    EXPECT_FALSE(MapMigongConf::getInfo(0) || MapMigongConf::getInfo(3));
    EXPECT_EQ(HomeFightPosConf::getInfo("PanelPetIcon")->fight, Vec2(241, -7));

    EXPECT_FALSE(NpcInfoConf::getDataById(140002)->labelOffset());
    EXPECT_EQ(NpcRow{.offsetyx = {30}}.labelOffset(), Vec2(0, 30));
    // The table stores y before x, so {30, 4} becomes (4, 30), and a lone 30 is the y.
    EXPECT_EQ((NpcRow{.offsetyx = {30, 4}}.labelOffset()), Vec2(4, 30));

    // The level bands start at 5 and must join without gap or overlap: each begins one above the
    // end of the band before.
    for (int level = 5; const GuajiMapRow& row : GuajiMapConf::getData()) {
        EXPECT_EQ(row.minlv, level);
        level = row.maxlv + 1;
        ASSERT_TRUE(MapInfoConf::getMapInfoDataById(row.mapid));
        EXPECT_TRUE(row.name.starts_with(MapInfoConf::getMapInfoDataById(row.mapid)->name)) << row.name;
    }
}

TEST(MapTables, TheTestRowExistsOnlyOnceEntered) {
    // This holds only while nothing in the process has called addLocalTestRow, as the table is
    // shared.
    EXPECT_FALSE(MapInfoConf::getMapInfoDataById(9001));
    MapInfoConf::addLocalTestRow();
    ASSERT_TRUE(MapInfoConf::getMapInfoDataById(9001));
    EXPECT_EQ(MapInfoConf::data().back().path(), "map/localtest/localtest.map");
}

}  // namespace
}  // namespace vuro
