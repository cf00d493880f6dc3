/*
 * Holds what brings a star general or a pet: star souls, the shards from which they are composed,
 * and pet cards. Souls 500 to 511 and shards 512 to 523 run in parallel, so a shard's id is its
 * soul's plus 12 and both carry the same icon number. That number doesn't follow the id: soul 502
 * has 20012. Row 143 calls usable directly because it has its own description, and so it sets no
 * icon.
 */
#include "config/items/rows/ItemKinds.h"

namespace vuro::itemKinds {
namespace {

// clang-format off
constexpr ItemRow kRows[] = {
    usable(143, "豹子头星魂", 4, g_ITEM_TYPE_UNLOCK_HELPER, "首次充值的谢礼，使用后林冲前来助战。"),
    starSoul(223, "卢俊义星魂", 20001),
    starSoul(500, "宋江星魂", 20000),
    starSoul(501, "卢俊义星魂", 20001),
    starSoul(502, "吴用星魂", 20012),
    starSoul(503, "公孙胜星魂", 20003),
    starSoul(504, "关胜星魂", 20004),
    starSoul(505, "秦明星魂", 20005),
    starSoul(506, "呼延灼星魂", 20006),
    starSoul(507, "花荣星魂", 20007),
    starSoul(508, "柴进星魂", 20013),
    starSoul(509, "李逵星魂", 20009),
    starSoul(510, "燕青星魂", 20010),
    starSoul(511, "扈三娘星魂", 20011),
    starShard(512, "宋江碎片", 20000),
    starShard(513, "卢俊义碎片", 20001),
    starShard(514, "吴用碎片", 20012),
    starShard(515, "公孙胜碎片", 20003),
    starShard(516, "关胜碎片", 20004),
    starShard(517, "秦明碎片", 20005),
    starShard(518, "呼延灼碎片", 20006),
    starShard(519, "花荣碎片", 20007),
    starShard(520, "柴进碎片", 20013),
    starShard(521, "李逵碎片", 20009),
    starShard(522, "燕青碎片", 20010),
    starShard(523, "扈三娘碎片", 20011),
    starSoul(524, "秦明星魂", 20005),
    goods(3012, "灵狐（封印）", 2, g_ITEM_TYPE_PET_ITEM, "召唤兽", "被封在画卷里的灵狐，可以寄售给他人。"),
    petCard(8001, "鲁智深", 1),
    petCard(8002, "武松", 2),
    petCard(8006, "羽仙", 2),
    petCard(8012, "催命判官", 2),
    petCard(8022, "贪狼", 3),
    petCard(8025, "杨志", 2),
    petCard(11100, "野猪", 0),
    petCard(11101, "灰狼", 0),
    petCard(11102, "灵狐", 1),
    petCard(11103, "青蛇", 0),
    petCard(11104, "玉兔", 1),
    petCard(11105, "灯笼怪", 0),
    petCard(11106, "树妖", 0),
    petCard(11107, "伞妖", 1),
    petCard(11108, "金羽鸡", 0),
    petCard(11109, "青鸟", 1),
    petCard(11110, "水灵", 1),
    petCard(11111, "火灵", 1),
    petCard(11112, "猛虎", 2),
    petCard(11113, "熊猫", 2),
    petCard(11114, "仙鹤", 2),
    petCard(11115, "小青龙", 4),
    petCard(11116, "火凤", 4),
    petCard(11117, "啸天萌", 4),
    petCard(11118, "龟灵圣母", 4),
    petCard(11119, "幽冥凶兽", 4),
    petCard(11120, "雪女", 3),
    petCard(11121, "哪吒", 3),
    petCard(11122, "雷震子", 3),
    petCard(11123, "妲己", 3),
    petCard(11124, "杨戬", 5),
};
// clang-format on
static_assert(Table::isSorted(kRows));

}  // namespace

// Some generals have more than one soul, such as 223 and 501 or 505 and 524, so neither name nor
// icon identifies a row; the id does.
constinit const ItemRows kPetCardsRows = kRows;

}  // namespace vuro::itemKinds
