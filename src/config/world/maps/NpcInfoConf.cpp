/*
 * Holds the NPCs with their titles, bodies and places, and finds one by id. The lookup also covers
 * the table of TaskNpcConf, to which ids from kFirstId up belong, while data() gives the rows of
 * this table alone.
 */
#include "config/world/maps/NpcInfoConf.h"

#include "config/Table.h"
#include "config/tasks/TaskNpcConf.h"

namespace vuro {
namespace {

// Fills a row from the few values that differ and derives the rest. offsetyx stays empty, so
// labelOffset() returns nothing for these rows.
constexpr NpcRow npc(int id, std::string_view name, std::string_view title, int shape, int map, int x, int y) {
    // Without a title the name is used again. The last part of rgb is the id less 140001, so
    // 140003 gets {0, 0, 2} and no two rows share a value; an id below 140001 would make it
    // negative. isAct is 1 for shapes from 1000000 up: 140002, with shape 140, gets 0.
    return {.npcId = id,
            .npcName = name,
            .nickName = title.empty() ? name : title,
            .npcShape = shape,
            .mapId = map,
            .mapX = x,
            .mapY = y,
            .rgb = {0, 0, id - 140001},
            .isAct = shape >= 1000000};
}

constexpr NpcRow kNpcs[] = {
    npc(140001, "姜子牙", "", 1000106, 1001, 143, 74),
    npc(140002, "公孙胜", "", 140, 1003, 208, 154),
    npc(140003, "钱掌柜", "杂货商", 1000502, 1001, 170, 46),
    npc(140004, "王铁匠", "铁匠铺", 1000504, 1001, 192, 72),
    npc(140005, "守城卫兵", "", 1000503, 1001, 122, 154),
    npc(140006, "采莲", "", 1000505, 1001, 86, 32),
    npc(140007, "小虎子", "", 1000507, 1001, 108, 62),
    npc(140008, "慧明", "", 1000506, 1001, 70, 118),
    npc(140009, "孙郎中", "药铺", 1000501, 1001, 160, 78),
    npc(140010, "赐福仙官", "福利", 1000113, 1001, 152, 116),
    npc(140012, "李靖", "", 1000110, 1001, 141, 116),
    npc(140020, "佟掌柜", "客栈掌柜", 1000505, 1101, 46, 31),
    npc(140021, "说书先生", "", 1000501, 1101, 96, 36),
    npc(140030, "樵夫", "", 1000500, 1002, 66, 90),
    npc(140031, "哪吒", "", 1000112, 1002, 84, 62),
    npc(140032, "杨戬", "", 1000104, 1002, 156, 97),
    npc(140037, "黄飞虎", "斩将曜穹", 1000132, 1001, 132, 104),
    npc(140040, "准提道人", "", 1000102, 2003, 42, 28),
    npc(140052, "引路仙子", "", 1000130, 1001, 119, 73),
    npc(140053, "神秘人", "", 1000111, 1002, 190, 8),
    npc(140060, "驿丞", "驿站", 1000502, 1003, 261, 97),
    npc(140070, "南宫适", "阵营战", 1000121, 1001, 122, 116),
    npc(140071, "杨镖头", "生辰纲", 1000123, 1001, 150, 56),
    npc(140072, "散宜生", "职业挑战", 1000115, 1001, 128, 90),
    npc(140073, "传令官", "阵营战", 1000122, 2201, 40, 44),
    npc(140074, "心魔", "", 1000216, 2204, 42, 28),
    npc(140518, "申公豹", "酒池肉林", 1000134, 1001, 150, 104),
    npc(140601, "鲁师傅", "房屋管事", 1000500, 1001, 216, 118),
    npc(140603, "周管家", "", 1000501, 1001, 54, 72),
    npc(140621, "雕像", "", 0, 0, 0, 0),  // speaks for every statue, and stands on no map
    npc(200117, "帮派总管", "帮派任务", 1000501, 2001, 40, 44),
    npc(200118, "帮派商人", "帮派商店", 1000502, 2001, 58, 50),
};
static_assert(Table::isSorted(kNpcs, &NpcRow::npcId));

}  // namespace

std::span<const NpcRow> NpcInfoConf::data() { return kNpcs; }
const NpcRow* NpcInfoConf::getDataById(int64_t id) {
    // The id alone chooses the table and the other one isn't tried, so a row added to kNpcs with
    // an id from kFirstId up would never be found.
    return Table::find(id >= TaskNpcConf::kFirstId ? TaskNpcConf::data() : data(), id, &NpcRow::npcId);
}

}  // namespace vuro
