/*
 * Keeps the world boss table, at present a single row, and answers lookups by id and the number of
 * rows.
 */
#include "config/world/activities/WorldBossConf.h"

#include "config/Table.h"

namespace vuro {
namespace {

constexpr WorldBossRow kRows[] = {
    {1, "魔神蚩尤", 1000530, 100, {300166, 300164, 300165, 300228, 300327, 1002}, {300340, 300341}},
};

}  // namespace

const WorldBossRow* WorldBossConf::getData(int id) { return Table::find(kRows, id); }
int WorldBossConf::getMaxNum() { return std::ssize(kRows); }

}  // namespace vuro
