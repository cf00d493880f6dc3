/*
 * Puts a signed-in player alone on an open map and gives tests of the world short ways to build
 * server records, deliver them and wait for their effect. The constructor first plays the whole
 * entry through client and server, then strips the world down. After that a test builds a record,
 * has the server send it with hear() or hearScript(), and looks at the client's objects when the
 * wait is over.
 */
#include "support/OpenField.h"

#include <algorithm>

#include "base/Log.h"
#include "core/constants/ObjectKeys.h"
#include "engine/world/SceneManager.h"
#include "network/Protocol.h"
#include "world/map/Doors.h"
#include "world/registry/ObjectQueue.h"

namespace vuro {

namespace {

constexpr int kColumns = 260, kRows = 160;
constexpr double kTwoTicks = 0.25;

// `more` is applied after the defaults, so a caller's entry has the last word over one with the
// same key.
Value with(Value table, std::initializer_list<Value::Entry> more) {
    for (const auto& [key, value] : more) table.set(key, value);
    return table;
}

}  // namespace

OpenField::OpenField(Game::Options options) : game(std::move(options)) {
    game.enterWorld();
    if (!game.waitUntil([] { return ObjectMng::getSelfObject() && ObjectMng::playerTouchMove; }))
        throw std::runtime_error("the player can't walk");
    ObjectMng::removeAllObjectNoMe();
    MapManager::teleportersArr.clear();
    showField();
    me().SetPos(kHome.x, kHome.y);
    letAllArrive();
    // Comes last, so that a test finds none of the requests that the entry and the move home
    // caused.
    game.server.requests.clear();
}

Value OpenField::record(int64_t oid, int type, Cell cell, std::initializer_list<Value::Entry> more) {
    return with(Value::table({{g_OBJ_OID, oid},
                              {g_OBJ_TYPE, type},
                              {g_OBJ_NAME, "路人"},
                              {g_OBJ_X, cell.x},
                              {g_OBJ_Y, cell.y},
                              {g_OBJ_BODY, 2}}),
                more);
}

Value OpenField::walk(int64_t oid, Cell from, Cell to, std::initializer_list<Value::Entry> more) {
    return with(Value::table({{"oid", oid}, {"x", from.x}, {"y", from.y}, {"ex", to.x}, {"ey", to.y}}), more);
}

void OpenField::showField(const std::vector<Cell>& walls) {
    MapFile map;
    // The size is in pixels while the grid counts cells; both come from the same two constants, so
    // they agree.
    map.size = {kColumns * kCellPixels, kRows * kCellPixels};
    map.blocks = BlockGrid(kColumns, kRows);
    for (const Cell wall : walls) map.blocks.set(wall, BlockGrid::kWall);
    SceneManager::getInstance().showMap(std::move(map), kHome);
}

Cell OpenField::targetOf(const KMBaseObject& object) {
    return {object.GetGotoTargetCellX(), object.GetGotoTargetCellY()};
}

float OpenField::cellsBetween(const KMBaseObject& one, const KMBaseObject& other) {
    // Straight-line distance: 3 cells across and 4 down make 5, not 7.
    return (one.position() - other.position()).length() / kCellPixels;
}

bool OpenField::wasLogged(std::string_view text) { return Log::collected().find(text) != std::string::npos; }

void OpenField::hear(MessageCode code, const Value& payload) {
    game.server.player().send(code, payload);
    game.wait(kTwoTicks);
}

void OpenField::hearScript(std::string_view fn, const Value& data) {
    game.server.player().script(fn, data);
    game.wait(kTwoTicks);
}

BaseObject& OpenField::add(const Value& record) {
    hear(S2C_ADDOBJECT, record);
    return await(record[g_OBJ_OID].toInt64());
}

BaseObject& OpenField::await(int64_t oid) {
    if (!game.waitUntil([oid] { return ObjectMng::getObject(oid) != nullptr; }))
        throw std::runtime_error("the object didn't appear");
    return *ObjectMng::getObject(oid);
}

void OpenField::tapGround(Cell cell) { game.touch(SceneManager::getInstance().toWorld(centerOf(cell))); }

void OpenField::letAllArrive() {
    // Gives a walk that was just ordered time to begin; otherwise nobody might be moving yet and
    // the check below would hold at once.
    game.wait(kTwoTicks);
    EXPECT_TRUE(
        game.waitUntil([] { return std::ranges::none_of(ObjectMng::allObjects(), &BaseObject::IsInMove); }, 20));
    game.wait(1.2);
}

}  // namespace vuro
