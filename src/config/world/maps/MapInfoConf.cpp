/*
 * Lists the maps with their names, files and music, and finds one by id. The last row is for local
 * tests and stays hidden until addLocalTestRow sets a flag. data() applies that flag and the
 * lookup searches what data() returns, so the two agree.
 */
#include "config/world/maps/MapInfoConf.h"

#include "config/Table.h"

namespace vuro {
namespace {

// house and yard both set kHouse; the three helpers after them leave the type at kOrdinary.
constexpr MapRow house(int id, std::string_view name) { return {id, name, "minju", "room.mp3", MapRow::kHouse}; }
constexpr MapRow yard(int id, std::string_view name) { return {id, name, "bangpai", "19033.mp3", MapRow::kHouse}; }
constexpr MapRow country(int id, std::string_view name) { return {id, name, "shanye", "19022.mp3"}; }
constexpr MapRow pass(int id, std::string_view name) { return {id, name, "guanwai", "19022.mp3"}; }
constexpr MapRow orchard(int id, std::string_view name) { return {id, name, "taoyuan", "19022.mp3"}; }

constexpr MapRow kMaps[] = {
    {1001, "西岐城", "xiqicheng", "town.mp3"},
    {1002, "昆仑山", "xinshoucun", "19022.mp3"},
    {1003, "朝歌城", "chaoge", "town.mp3"},
    country(1004, "黄河古道"),
    {1005, "西岐山", "xiqishan", "19022.mp3"},
    country(1006, "金鳌岛"),
    pass(1007, "陈塘关外"),
    {1009, "东海碧游宫", "donghai", "19022.mp3"},
    country(1010, "终南山"),
    pass(1011, "临潼关"),
    country(1012, "朝歌城外"),
    {1013, "清河县", "qinghexian", "19022.mp3"},
    country(1014, "清河湿地"),
    {1101, "悦来客栈", "kezhan", "room.mp3"},
    {2001, "帮派", "bangpai", "19033.mp3"},
    {2003, "诛仙剑阵（初）", "zhuxianjianzhen", "19034.mp3"},
    {2004, "诛仙剑阵（中）", "zhuxianjianzhen", "19034.mp3"},
    {2005, "诛仙剑阵（高）", "zhuxianjianzhen", "19034.mp3"},
    {2006, "八卦迷阵", "bangpai", "19034.mp3"},
    house(2049, "民居"),
    yard(2050, "民居庭院"),
    house(2051, "雅舍"),
    yard(2052, "雅舍庭院"),
    house(2053, "豪宅"),
    yard(2055, "豪宅庭院"),
    house(2056, "仙府"),
    yard(2058, "仙府庭院"),
    orchard(2131, "桃源东"),
    orchard(2132, "桃源西"),
    country(2133, "佳梦关"),
    {2201, "阵营战场", "bangpai", "19034.mp3"},
    {2202, "联赛战场", "zhanchang", "19034.mp3"},
    {2203, "帮派闯关场", "shilian", "19034.mp3"},
    {2204, "心魔幻境", "zhuxianjianzhen", "19034.mp3"},
    {2205, "问道书院", "bangpai", "19033.mp3"},
    {MapInfoConf::kLocalTestMap, "本地测试", "localtest", "19003.mp3"},
};
static_assert(Table::isSorted(kMaps));
// data() hides the test row by leaving off the last one, so no other row may follow it.
static_assert(std::end(kMaps)[-1].id == MapInfoConf::kLocalTestMap);

// Read anew on each call of data(); a span taken before the change keeps its shorter length.
bool hasLocalTestRow = false;

}  // namespace

std::string MapRow::path() const {
    // The key names both the folder and the file: "xiqicheng" gives "map/xiqicheng/xiqicheng.map".
    const std::string key(mapkey);
    return "map/" + key + "/" + key + ".map";
}

std::span<const MapRow> MapInfoConf::data() { return {kMaps, std::size(kMaps) - (hasLocalTestRow ? 0 : 1)}; }
// Searches data() rather than kMaps, so the hidden test row isn't among the rows searched.
const MapRow* MapInfoConf::getMapInfoDataById(int64_t id) { return Table::find(data(), id); }
void MapInfoConf::addLocalTestRow() { hasLocalTestRow = true; }

}  // namespace vuro
