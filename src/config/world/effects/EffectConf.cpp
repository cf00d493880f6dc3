/*
 * Keeps the table of effects and answers questions about one effect by its id. Each question about
 * a single field goes through getEffectInfo, but they part ways when the id has no row. Delay,
 * offset and sound take rowOrFirst, which logs and falls back to the first row; layer, scale,
 * alpha and cache take rowOrNeutral, which silently uses the defaults of EffectRow. getSound then
 * hands the file name to skillSoundPath, which can also be called with a name from elsewhere.
 */
#include "config/world/effects/EffectConf.h"

#include "base/Log.h"
#include "base/Value.h"
#include "config/Table.h"
#include "core/constants/Paths.h"

namespace vuro {
namespace {

using enum EffectSeat;

// A column left out keeps its default from EffectRow, so a row without loop repeats and one with
// .loop = 1 plays once. The initialisers must follow the order in which the struct declares its
// fields, or the code won't compile. The id is the key, and it has gaps, such as 5. The desc can't
// serve as one: 净化 stands on both 111434 and 300018, and row 104 has none.
constexpr EffectRow kEffects[] = {
    {.id = 1, .desc = "默认值", .fx = -60, .fy = -60},
    {.id = 2, .desc = "冰冻", .fx = -170, .fy = -216, .seat = Feet, .sound = "ice.mp3"},
    {.id = 3, .desc = "眩晕", .fx = -42, .fy = -44, .height = 45, .seat = Head, .sound = "dizzy.mp3"},
    {.id = 4, .desc = "中毒", .fx = -49, .fy = -227, .height = 45, .seat = Head, .sound = "poison.mp3"},
    {.id = 6, .desc = "升级光效", .fx = -156, .fy = -270, .loop = 1, .sound = "Levelup.mp3", .cache = 1},
    {.id = 7, .desc = "战斗中光效", .fx = -22, .fy = -75, .seat = Head, .sound = "zdstart.mp3", .cache = 1},
    {.id = 8, .desc = "采集中", .height = 70, .seat = Head},
    {.id = 104, .fx = -169, .fy = -169, .loop = 1, .seat = Heart, .sound = "sf08.mp3", .alpha = 200},
    {.id = 106, .desc = "妖气", .loop = 1, .seat = Heart},
    {.id = 229, .desc = "黑雾", .loop = 1, .seat = Heart},
    {.id = 234, .desc = "变身", .loop = 1},
    {.id = 314, .desc = "现形", .loop = 1, .seat = Feet},
    {.id = 404, .desc = "飞行灵光", .seat = Flying},
    {.id = 601, .desc = "无双技", .loop = 1, .seat = Heart, .sound = "wushuang.mp3"},
    {.id = 1228, .desc = "受击", .loop = 1, .seat = Heart},
    {.id = 1229, .desc = "队长标记", .height = 56, .seat = Head},
    {.id = 9000, .desc = "传送阵", .behind = 1},
    {.id = 10007, .desc = "获得光芒"},
    {.id = 10008, .desc = "指引箭头", .height = 80},
    {.id = 10016, .desc = "无双之气", .seat = Flying},
    {.id = 10019, .desc = "任务完成", .loop = 1},
    {.id = 10025, .desc = "升级", .loop = 1},
    {.id = 10027, .desc = "无双值增加", .loop = 1},
    {.id = 10028, .desc = "无双值消耗", .loop = 1},
    {.id = 10030, .desc = "获得经验", .loop = 1},
    {.id = 10037, .desc = "点击地面", .behind = 1, .loop = 1},
    {.id = 10042, .desc = "奖品流光"},
    {.id = 50001, .desc = "光翼", .behind = 1, .seat = Body},
    {.id = 111221, .desc = "养魂", .loop = 1, .seat = Feet},
    {.id = 111229, .desc = "修炼升级", .loop = 1},
    {.id = 111274, .desc = "变化", .loop = 1, .seat = Heart},
    {.id = 111280, .desc = "升级闪光", .loop = 1},
    {.id = 111284, .desc = "合击", .loop = 1, .seat = Feet},
    {.id = 111295, .desc = "无双爆发", .loop = 1, .scale = 200},
    {.id = 111308, .desc = "反震", .loop = 1, .seat = Heart},
    {.id = 111330, .desc = "法术落空", .loop = 1, .seat = Heart},
    {.id = 111336, .desc = "净化中", .loop = 1, .seat = Feet},
    {.id = 111395, .desc = "疾风", .seat = Feet},
    {.id = 111425, .desc = "仙术命中", .loop = 1, .seat = Heart},
    {.id = 111434, .desc = "净化", .loop = 1, .seat = Feet},
    {.id = 111448, .desc = "吐息", .loop = 1, .seat = Heart},
    {.id = 111450, .desc = "金光护体", .loop = 1, .seat = Feet},
    {.id = 111478, .desc = "红包", .loop = 1},
    {.id = 111495, .desc = "活动开启", .loop = 1},
    {.id = 111496, .desc = "恭喜晋升", .loop = 1},
    {.id = 111510, .desc = "公告流光"},
    {.id = 111530, .desc = "激活标记"},
    {.id = 111585, .desc = "观战中"},
    {.id = 200101, .desc = "重生", .loop = 1, .seat = Feet},
    {.id = 200102, .desc = "法阵", .behind = 1, .loop = 1, .seat = Feet},
    {.id = 200103, .desc = "祥光", .loop = 1, .seat = Feet},
    {.id = 200105, .desc = "召兵", .loop = 1, .seat = Heart},
    {.id = 200106, .desc = "疗伤", .loop = 1, .seat = Feet},
    {.id = 200108, .desc = "幻影", .loop = 1, .seat = Heart},
    {.id = 200109, .desc = "镜光", .loop = 1, .seat = Heart},
    {.id = 200112, .desc = "破阵", .loop = 1, .seat = Heart},
    {.id = 200113, .desc = "狂风", .loop = 1, .seat = Feet},
    {.id = 200114, .desc = "仙杏之光", .loop = 1, .seat = Feet},
    {.id = 200115, .desc = "重创", .loop = 1, .seat = Heart},
    {.id = 200117, .desc = "援军", .loop = 1, .seat = Feet},
    {.id = 200119, .desc = "誓约", .loop = 1, .seat = Feet},
    {.id = 200120, .desc = "风雷", .loop = 1, .seat = Feet},
    {.id = 200122, .desc = "狐火", .loop = 1, .seat = Heart},
    {.id = 200150, .desc = "图标流光"},
    {.id = 200158, .desc = "节日快乐", .loop = 1},
    {.id = 200159, .desc = "灵气环绕", .seat = Body},
    {.id = 200161, .desc = "入场", .loop = 1},
    {.id = 300001, .desc = "剑光", .loop = 1, .seat = Heart},
    {.id = 300002, .desc = "重击", .loop = 1, .seat = Heart},
    {.id = 300003, .desc = "枪芒", .loop = 1, .seat = Heart},
    {.id = 300004, .desc = "箭创", .loop = 1, .seat = Heart},
    {.id = 300005, .desc = "烈火", .loop = 1, .seat = Heart},
    {.id = 300006, .desc = "寒冰", .loop = 1, .seat = Heart, .sound = "ice.mp3"},
    {.id = 300007, .desc = "落雷", .loop = 1, .seat = Heart},
    {.id = 300008, .desc = "落岩", .loop = 1, .seat = Heart},
    {.id = 300009, .desc = "罡风", .loop = 1, .seat = Heart},
    {.id = 300010, .desc = "鬼气", .loop = 1, .seat = Heart, .sound = "poison.mp3"},
    {.id = 300011, .desc = "符咒", .loop = 1, .seat = Heart, .sound = "dizzy.mp3"},
    {.id = 300012, .desc = "回春", .loop = 1, .seat = Heart, .sound = "sf08.mp3"},
    {.id = 300013, .desc = "加持", .loop = 1, .seat = Heart, .sound = "sf08.mp3"},
    {.id = 300014, .desc = "还魂", .loop = 1, .seat = Heart, .sound = "sf08.mp3"},
    {.id = 300015, .desc = "飞花", .loop = 1, .seat = Heart},
    {.id = 300016, .desc = "灵狐", .loop = 1, .seat = Heart},
    {.id = 300017, .desc = "星陨", .loop = 1, .seat = Heart},
    {.id = 300018, .desc = "净化", .loop = 1, .seat = Heart, .sound = "sf08.mp3"},
    {.id = 300019, .desc = "倒树", .loop = 1, .seat = Heart},
    {.id = 300021, .desc = "施法", .behind = 1, .loop = 1, .seat = Feet},
    {.id = 300022, .desc = "运气", .behind = 1, .loop = 1, .seat = Feet},
    {.id = 300031, .desc = "飞箭", .seat = Flying},
    {.id = 300032, .desc = "火球", .seat = Flying},
    {.id = 300033, .desc = "飞符", .seat = Flying},
    {.id = 300034, .desc = "连锁闪电", .seat = Flying},
    {.id = 300041, .desc = "灼烧", .seat = Feet},
    {.id = 300042, .desc = "回复", .seat = Feet},
    {.id = 300043, .desc = "增益", .seat = Feet},
    {.id = 300044, .desc = "减益", .seat = Feet},
    {.id = 300045, .desc = "护体", .seat = Feet},
    {.id = 300046, .desc = "感电", .seat = Feet},
    {.id = 300047, .desc = "定身", .seat = Feet},
    {.id = 300048, .desc = "失语", .seat = Head},
    {.id = 300049, .desc = "失语", .seat = Head},
    {.id = 300050, .desc = "金箭", .loop = 1, .seat = Heart},
    {.id = 300051, .desc = "箭雨", .loop = 1, .seat = Heart},
    {.id = 300052, .desc = "落石", .loop = 1, .seat = Heart},
    {.id = 300053, .desc = "冰雹", .loop = 1, .seat = Heart},
    {.id = 300054, .desc = "火雨", .loop = 1, .seat = Heart},
    {.id = 300055, .desc = "阴雨", .loop = 1, .seat = Heart},
    {.id = 300056, .desc = "毒雾", .loop = 1, .seat = Heart},
    {.id = 300057, .desc = "泥沼", .loop = 1, .seat = Heart},
    {.id = 300058, .desc = "兽夹", .loop = 1, .seat = Heart},
    {.id = 300059, .desc = "点穴", .loop = 1, .seat = Heart},
    {.id = 300060, .desc = "罗网", .loop = 1, .seat = Heart},
    {.id = 300061, .desc = "九乌", .loop = 1, .seat = Heart},
    {.id = 300062, .desc = "金龙", .loop = 1, .seat = Heart},
    {.id = 300063, .desc = "蛟龙", .loop = 1, .seat = Heart},
    {.id = 300064, .desc = "莲花", .loop = 1, .seat = Heart},
    {.id = 300065, .desc = "利爪", .loop = 1, .seat = Heart},
    {.id = 300066, .desc = "纸鹤", .loop = 1, .seat = Heart},
    {.id = 300067, .desc = "护法", .loop = 1, .seat = Heart},
    {.id = 300068, .desc = "灵雀", .loop = 1, .seat = Heart},
    {.id = 300069, .desc = "牛犊", .loop = 1, .seat = Heart},
    {.id = 300070, .desc = "神犬", .loop = 1, .seat = Heart},
    {.id = 300071, .desc = "蚀骨", .loop = 1, .seat = Heart},
    {.id = 300072, .desc = "夺魄", .loop = 1, .seat = Heart},
    {.id = 300073, .desc = "噬血", .loop = 1, .seat = Heart},
    {.id = 300074, .desc = "乱神", .loop = 1, .seat = Heart},
    {.id = 300075, .desc = "勾魂", .loop = 1, .seat = Heart},
    {.id = 300076, .desc = "蛇影", .loop = 1, .seat = Heart},
    {.id = 300077, .desc = "伤门", .loop = 1, .seat = Heart},
    {.id = 300078, .desc = "死门", .loop = 1, .seat = Heart},
    {.id = 300079, .desc = "飞叶", .loop = 1, .seat = Heart},
    {.id = 300080, .desc = "甘霖", .loop = 1, .seat = Heart},
    {.id = 300081, .desc = "苍焰", .loop = 1, .scale = 200},
    {.id = 300082, .desc = "五色石", .loop = 1, .scale = 200},
    {.id = 900001, .desc = "选中", .behind = 1, .loop = 1},
};
// Stops the build when a row is out of id order; a new effect 5 would belong between rows 4 and 6.
static_assert(Table::isSorted(kEffects));

// Both ways out refer to the constant table, so the reference stays good for as long as the
// program runs.
const EffectRow& rowOrFirst(int64_t id) {
    if (const EffectRow* row = EffectConf::getEffectInfo(id)) return *row;
    // Written on each call with a missing id, so asking for the delay, offset and sound of one
    // unknown effect logs three times.
    cclog(valueToString("EffectConf nil return 1，id=", id));
    // This is id 1 because the table is sorted and starts there; a row with a smaller id would
    // take over as the fallback.
    return kEffects[0];
}

// Returns a copy, since the row made up for a missing id is a temporary that a reference would
// outlive.
EffectRow rowOrNeutral(int64_t id) {
    const EffectRow* row = EffectConf::getEffectInfo(id);
    // A default EffectRow has scale 100, alpha 255, and 0 for behind and cache, so an unknown
    // effect counts as full size, opaque and not behind the body.
    return row ? *row : EffectRow();
}

}  // namespace

std::span<const EffectRow> EffectConf::data() { return kEffects; }
// Null for an id without a row, and nothing is logged here, so callers that want the whole row
// must check.
const EffectRow* EffectConf::getEffectInfo(int64_t id) { return Table::find(kEffects, id); }

// No row sets speed, so the answer is 1 for any id, known or not, until one does.
double EffectConf::getEffectDelay(int64_t id) { return rowOrFirst(id).speed; }

std::pair<int, int> EffectConf::getEffectFixXY(int64_t id) {
    // Id 8 is known but sets neither fx nor fy, so it gives 0, 0, while the missing id 5 gives
    // -60, -60 from row 1.
    const EffectRow& row = rowOrFirst(id);
    return {row.fx, row.fy};
}

// Row 1 names no sound, so a missing id ends as nothing, just like a known silent effect; the log
// tells them apart. Id 300006 gives the path of ice.mp3.
std::optional<std::string> EffectConf::getSound(int64_t id) { return skillSoundPath(rowOrFirst(id).sound); }

int EffectConf::getEffectBg(int64_t id) { return rowOrNeutral(id).behind; }
// The cast comes before the division, so a scale of 50 would give 0.5 and not 0. Id 111295 with
// 200 gives 2, an unknown id 1.
float EffectConf::getEffectScale(int64_t id) { return float(rowOrNeutral(id).scale) / 100; }
int EffectConf::getEffectAlpha(int64_t id) { return rowOrNeutral(id).alpha; }
// Gives 1 for ids 6 and 7 and 0 for the rest, ids without a row included.
int EffectConf::getCache(int64_t id) { return rowOrNeutral(id).cache; }

std::optional<std::string> skillSoundPath(std::string_view file) {
    // Without this an empty name would turn into the bare base path, which names no sound.
    if (file.empty()) return std::nullopt;
    // No separator is added, so any slash between the two has to come from the constant. The
    // result owns its text and doesn't depend on file after the return.
    return g_BASE_SOUND_PATH + std::string(file);
}

}  // namespace vuro
