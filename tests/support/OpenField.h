#pragma once

#include "support/OnlineGame.h"
#include "world/registry/ObjectMng.h"

namespace vuro {

// The player has entered the world and stands alone at kHome, on a map without obstacles or doors.
class OpenField : public testing::Test {
protected:
    static constexpr Cell kHome{131, 68};

    explicit OpenField(Game::Options options = {});

    static BaseObject& me() { return *ObjectMng::getSelfObject(); }
    // No two of these differ once they have been through a double.
    static constexpr int64_t oid(int number) { return (int64_t{1} << 60) + number; }
    static Value record(int64_t oid, int type, Cell cell, std::initializer_list<Value::Entry> more = {});
    static Value walk(int64_t oid, Cell from, Cell to, std::initializer_list<Value::Entry> more = {});
    static void showField(const std::vector<Cell>& walls = {});
    static Cell targetOf(const KMBaseObject& object);
    static float cellsBetween(const KMBaseObject& one, const KMBaseObject& other);
    static bool wasLogged(std::string_view text);

    // The server says it, and the object queue gets its turn.
    void hear(MessageCode code, const Value& payload = {});
    void hearScript(std::string_view fn, const Value& data = {});
    BaseObject& add(const Value& record);
    BaseObject& await(int64_t oid);  // throws when it doesn't come
    void tapGround(Cell cell);
    void letAllArrive();  // until nobody walks, and the place is reported

    OnlineGame game;
};

}  // namespace vuro
