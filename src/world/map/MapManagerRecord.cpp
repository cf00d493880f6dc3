// The enter-map record, and the plate that shows where the player is.

#include <algorithm>

#include "world/map/MapManager.h"
#include "world/registry/ObjectRecord.h"

namespace vuro {

namespace {

constexpr int kMazeUnit = 16;  // pixels
constexpr int kLargestMaze = 2048;

// Clamps before it multiplies, so that no number in the message can overflow the product: 100
// units give 1600 pixels, a negative size gives 0, and the largest result is 2048 * 16 = 32768.
int mazePixels(const Value& size) { return std::clamp(size.toInt(), 0, kLargestMaze) * kMazeUnit; }

MapManager::Plate shownPlate;

}  // namespace

// A place or exit that readCell can't make out becomes the default cell, so the record can be used
// without a check. `typeinfo` and `fuBenType` keep their defaults here.
EnterMapRecord EnterMapRecord::read(const Value& message) {
    const Cell arrival = readCell(message["x"], message["y"]).value_or(Cell());
    const Cell exit = readCell(message["41"], message["42"]).value_or(Cell());
    EnterMapRecord record{.oid = message["oid"].toInt64(),
                          .x = arrival.x,
                          .y = arrival.y,
                          .id = message["id"].maybeInt(),
                          .index = message["index"].maybeInt64(),
                          .type = message["type"].toInt(),
                          .mg = message["30"].toInt(),
                          .mgwidth = mazePixels(message["31"]),
                          .mgheight = mazePixels(message["32"]),
                          .mgpasswidth = message["33"].toInt(),
                          .mgpassheight = message["34"].toInt(),
                          .mgpasstile = message["36"].toInt(),
                          .mgmaxdeep = message["37"].toInt(),
                          .mgexitx = exit.x,
                          .mgexity = exit.y};
    // Asks for the key itself, so that a missing name stays apart from an empty one.
    if (message.has("name")) record.name = message["name"].toText();
    if (message.has("35")) record.mgbgmapid = message["35"].toInt();
    // Unlike the own place, a member's cell stays optional: without a readable one the member is
    // still listed.
    for (const Value& entry : message["member"].items())
        record.member.push_back({entry["oid"].toInt64(), readCell(entry["x"], entry["y"])});
    return record;
}

const MapManager::Plate& MapManager::plate() { return shownPlate; }

// The setters signal at each call, even when the value is the one already shown.
void MapManager::setCurrMapName(std::string name) {
    shownPlate.name = std::move(name);
    events().mapNameChanged();
}

void MapManager::setCurrMapId(int mapId) {
    shownPlate.id = mapId;
    events().mapNameChanged();
}

void MapManager::setCurrMapPos(int cellX, int cellY) {
    shownPlate.place = {cellX, cellY};
    events().placeChanged();
}

MapManager::Events& MapManager::events() {
    // Made at the first call and not deleted, so that the reference stays valid even while static
    // objects are destroyed at exit.
    static auto* const signals = new Events;
    return *signals;
}

}  // namespace vuro
