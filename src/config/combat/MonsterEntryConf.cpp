/*
 * Builds the monster table while compiling and answers lookups on it. Ordinary monsters take their
 * stats from their level, bosses are such rows made stronger, and the role lookalikes at the start
 * have fixed stats. A monster is tied to the pet it becomes only through the body number that both
 * use.
 */
#include "config/combat/MonsterEntryConf.h"

#include "config/Table.h"
#include "config/combat/PetsConf.h"

namespace vuro {
namespace {

constexpr MonsterRow likeRole(int id, std::string_view name) {
    return {.id = id,
            .name = name,
            .level = 50,
            .shape = id,
            .quality = 4,
            .hp = 1000,
            .attack = 1000,
            .defence = 1000,
            .spellAttack = 1000,
            .spellDefence = 1000,
            .skill = 1000,
            .angrySkill = 1000,
            .wuSkill = 1000};
}

// Integer arithmetic throughout, multiplying before dividing so that odd levels keep their share:
// at level 5 the attack is 20 + 35 / 2 = 37. Quality rises by one every 20 levels.
constexpr MonsterRow monster(int id, std::string_view name, int level, int shape, int skill, std::string_view desc) {
    return {.id = id,
            .name = name,
            .level = level,
            .monDesc = desc,
            .shape = shape,
            .quality = level / 20,
            .hp = 70 + 14 * level,
            .attack = 20 + 7 * level / 2,
            .defence = 10 + 3 * level,
            .spellAttack = 8 + 3 * level / 2,
            .spellDefence = 8 + 2 * level,
            .skill = skill};
}

// Works on a finished row, since it scales what the level formulas gave. At level 38, hp 602
// becomes 2408 and attack 153 becomes 153 + 38 = 191.
constexpr MonsterRow boss(int peerlessSkill, MonsterRow row) {
    row.boss = 1;
    row.star = 3;
    row.quality += 2;
    row.hp *= 4;
    row.attack += row.attack / 4;
    row.spellAttack += row.spellAttack / 4;
    // The ordinary skill doubles as the angry one; rows from monster() alone leave both special
    // skills at 0.
    row.angrySkill = row.skill;
    row.wuSkill = peerlessSkill;
    return row;
}

constexpr MonsterRow kRows[] = {
    likeRole(1, "剑侠"),
    likeRole(2, "剑侠"),
    likeRole(3, "术士"),
    likeRole(4, "术士"),
    likeRole(5, "射手"),
    likeRole(6, "射手"),
    likeRole(7, "医生"),
    likeRole(8, "射手"),
    boss(10102, monster(2001, "年兽头领", 30, 1000125, 1003, "每逢除夕下山作乱，天不怕地不怕，只怕鞭炮。")),
    monster(10001, "野猪", 2, 1000201, 1003, "拱坏了村口的菜地，见人就撞。"),
    monster(10002, "灰狼", 4, 1000202, 1002, "入夜后成群下山，专挑落单的行人。"),
    monster(10003, "青蛇", 5, 1000205, 1001, "盘在竹枝上，被咬一口要麻上半天。"),
    monster(10004, "山贼", 6, 1000204, 1000, "嘴里喊着此山是我开，其实上个月才来。"),
    monster(10005, "山贼喽啰", 7, 1000204, 100, "扛着比自己还高的大刀，跑得却最快。"),
    boss(10102, monster(10006, "酒肉和尚", 8, 1000506, 1003, "酒肉穿肠过，禅杖手中留。想过桥，先吃他三杖。")),
    monster(10007, "山贼弓手", 7, 1000204, 101, "躲在树后放冷箭，十箭能中三箭。"),
    monster(10008, "灯笼怪", 12, 1000210, 1005, "在荒宅里飘来飘去，把路人引向歧途。"),
    monster(10009, "树妖", 14, 1000211, 1008, "伪装成枯树，等樵夫走近才睁开眼睛。"),
    monster(10010, "伞妖", 16, 1000212, 1004, "撑开时遮天蔽日，收起时不见踪影。"),
    boss(10202, monster(10011, "吊睛白额虎", 20, 1000206, 1000, "景阳冈上的大虫，已经伤了二三十条性命。")),
    monster(10012, "幽魂", 22, 1000219, 1004, "忘了自己是谁，只记得要回家。"),
    monster(10013, "狐妖", 25, 1000203, 1004, "修行尚浅，变成人时总藏不住尾巴。"),
    monster(10014, "水灵", 28, 1000222, 1006, "守着一眼古泉，不许任何人取水。"),
    monster(10015, "火灵", 28, 1000223, 1005, "所到之处草木焦枯，最怕下雨。"),
    monster(10016, "黑衣刺客", 32, 1000124, 1012, "来历不明，袖中藏着淬毒的短剑。"),
    boss(11202, monster(10017, "雪女", 38, 1000213, 1006, "她的叹息化作暴雪，封住了整座山口。")),
    monster(10018, "千年玄龟", 45, 1000208, 1009, "在河底睡了千年，翻个身便是一场洪水。"),
    boss(12202, monster(10019, "恶蛟", 52, 1000209, 1007, "走蛟不成，便在江上兴风作浪。")),
    boss(12202, monster(10020, "幽冥凶兽", 60, 1000125, 901, "挣脱了黄泉的锁链，双眼燃着苍白的火。")),
    boss(12202, monster(10021, "地煞星", 60, 1000121, 1000, "七十二地煞之一，披甲下凡，专找成群结队的豪杰较量。")),
};
static_assert(Table::isSorted(kRows));

}  // namespace

std::span<const MonsterRow> MonsterEntryConf::data() { return kRows; }

const MonsterRow* MonsterEntryConf::getDataById(int id) { return Table::find(kRows, id); }

int MonsterEntryConf::petWhenCaught(const MonsterRow& row) {
    constexpr int kFirstWild = 200, kLastWild = 299;
    for (const PetRow& pet : PetsConf::data()) {
        // The id range matters because bodies are shared: shape 1000202 belongs to pets 122 and
        // 201, and only 201 may be the result. Bosses fail the first test for every pet and so end
        // at 0.
        if (!row.boss && pet.id >= kFirstWild && pet.id <= kLastWild && pet.body == row.shape) return pet.id;
    }
    return 0;
}

}  // namespace vuro
