/*
 * Holds the table of player roles and pets, expanded from short entries while compiling, and
 * answers lookups on it. A pet starts as a role row and then overwrites what differs, so both
 * share the growth tables and the defaults. The attribute getters find a row by id, pick one of
 * three values by kind and, for factors and additions, read the entry of the grade. An unknown pet
 * yields an empty, zero or false result, except in getBodyid, which reports it and returns a
 * substitute.
 */
#include "config/combat/PetsConf.h"

#include "base/Value.h"
#include "config/Table.h"
#include "config/combat/JobConf.h"

namespace vuro {
namespace {

constexpr int kFallbackBody = 101;

// Indexed by grade - 1: quality 2 with star 1 is grade 11, entry 10, so 58 tenths or 5.8. Rows
// hold only spans of these arrays, which therefore have to keep static storage.
constexpr int kStrength[] = {40, 40, 40, 40, 40, 45,  52,  52,  52,  52,  58,  64,  70,  70,  70,
                             77, 84, 91, 98, 98, 105, 112, 121, 130, 139, 139, 139, 139, 139, 139};
constexpr int kSpirit[] = {24, 24, 24, 24, 24, 26, 28, 28, 28, 28, 31, 34, 37, 37, 37,
                           41, 45, 49, 53, 53, 57, 61, 65, 69, 73, 73, 73, 73, 73, 73};
constexpr int kConstitution[] = {35, 35, 35, 35, 35, 39, 43, 43,  43,  43,  48,  53,  58,  58,  58,
                                 64, 70, 76, 82, 82, 88, 94, 101, 108, 115, 115, 115, 115, 115, 115};
// One table serves all three attributes; grade 11 adds 350 tenths, which is 35.
constexpr int kBonus[] = {0,   0,    0,    0,    0,    100,  200,  200,  200,  200,  350,  500,  650,  650,  650,
                          850, 1050, 1250, 1450, 1450, 1700, 1950, 2200, 2450, 2700, 2700, 2700, 2700, 2700, 2700};

// A role's id is also its body, and its class follows from the id, so ids 7 and 8 both get class
// 4. Fields not named here keep the defaults of PetRow.
constexpr PetRow role(int id, std::string_view name) {
    return {.id = id,
            .name = name,
            .body = id,
            .job = jobClassOf(id),
            .petType = jobClassOf(id),
            .LiliangFactor = kStrength,
            .JingshenFactor = kSpirit,
            .TizhiFactor = kConstitution,
            .LiliangAddition = kBonus,
            .JingshenAddition = kBonus,
            .TizhiAddition = kBonus};
}

// The values are stored unchanged as both job and petType, so their numbering is part of the data.
enum PetType { kFighter = 1, kCaster, kArcher, kHealer, kSealer };

// The short form in which the table below writes a pet. Entries are filled by position, so
// reordering these fields changes the meaning of every entry.
struct Pet {
    int id;
    std::string_view name;
    int body;
    PetType type;
    int quality, unlockLevel, card;
    SmallList<int, 4> skills;
    SmallList<int, 5> passiveSkills;
    std::string_view desc;

    // Those who fight with spells grow in spirit as the others do in strength; aptitudes rise with quality.
    constexpr PetRow row() const {
        // Healers and sealers count as casters too; only fighters and archers rely on strength.
        const bool casts = type != kFighter && type != kArcher;
        // At quality 3 top is 1240, so a caster has strength 1040 and mind 1340, and a fighter the
        // reverse.
        const int top = 1000 + 80 * quality, strength = casts ? top - 200 : top + 100,
                  mind = casts ? top + 100 : top - 200;
        // Supplies the growth tables. The body and class that role derives from the id mean
        // nothing for a pet, so the lines below must replace them.
        PetRow row = role(id, name);
        row.body = body;
        row.job = row.petType = type;
        row.quality = quality;
        row.star = row.unlockcnt = row.visible = 1;
        row.unlockLevel = unlockLevel;
        row.unlockid = card;
        // The card that unlocks the pet also identifies it, which is how getPetInfoByItemId gets
        // from 8001 to pet 101.
        row.itemId = {card};
        row.cardprice = quality * 5 + 5;
        row.guide = id == 101;
        // Equals the higher of strength and mind, whichever kind of pet it is.
        row.growMax = top + 100;
        row.desc = desc;
        row.ActiveSkills = skills;
        row.PassiveSkills = passiveSkills;
        // Only the first skill listed counts as necessary, so the order of skills in an entry
        // matters to checkIsNecSkill.
        row.necSkills = {skills[0]};
        // Both lists run in the order llf, tlf, mjf, nlf, xlf, and each minimum lies 200 below its
        // maximum.
        row.firstAttrFactorMax = {strength, top, top, top, mind};
        row.firstAttrFactorMin = {strength - 200, top - 200, top - 200, top - 200, mind - 200};
        // Sealers and healers have to be tested before casts, which is true for them as well and
        // would give them 2.
        row.skillRecommandType = type == kSealer ? 4 : type == kHealer ? 3 : casts ? 2 : 1;
        if (casts) {
            // Exchanges the two spans in this row, not the shared arrays. The additions need no
            // exchange, since they all refer to kBonus.
            std::swap(row.LiliangFactor, row.JingshenFactor);
            row.FirstAttrInitial = {3, 8, 7, 10};
            // Distributes five points like the default does, but puts three of them last instead
            // of first.
            row.recommend = {0, 1, 1, 0, 3};
        }
        return row;
    }
};

// The parameter type lets a table entry be written as a bare braced list.
constexpr PetRow pet(const Pet& pet) { return pet.row(); }

// clang-format off
constexpr PetRow kRows[] = {
    role(1, "剑侠"), role(2, "剑侠"),
    role(3, "术士"), role(4, "术士"),
    role(5, "射手"), role(6, "射手"),
    role(7, "医生"), role(8, "医生"),
    role(9, "道士"), role(10, "道士"),
    role(11, "武师"), role(12, "武师"),
    role(13, "巫灵"), role(14, "巫灵"),
    pet({101, "鲁智深", 1000506, kFighter, 1, 1, 8001, {80400, 10102}, {80201, 80259, 80206},
         "倒拔垂杨柳的花和尚，皮糙肉厚，最爱替人出头。"}),
    pet({102, "武松", 1000101, kFighter, 2, 10, 8002, {1000, 10202}, {80206, 80207, 80201},
         "景阳冈上的打虎好汉，酒喝得越多，拳头越重。"}),
    pet({103, "李逵", 1000504, kFighter, 2, 15, 8003, {80400}, {80200, 80205},
         "两把板斧排头砍去，只听哥哥一个人的话。"}),
    pet({104, "花荣", 1000143, kArcher, 2, 15, 8004, {6001}, {80223, 80204},
         "小李广，一箭能射落雁行里的第三只雁。"}),
    pet({105, "时迁", 1000111, kArcher, 1, 15, 8005, {3002}, {80204, 80225},
         "鼓上蚤，飞檐走壁，从来不走正门。"}),
    pet({106, "羽仙", 1000130, kHealer, 2, 15, 8006, {1008, 80402, 10602}, {80202, 80204, 80220},
         "云端落下的仙子，一片羽毛便能治好刀伤。"}),
    pet({107, "孙二娘", 1000124, kFighter, 1, 20, 8007, {1001}, {80245, 80207},
         "十字坡的老板娘，她家的包子最好别吃。"}),
    pet({108, "安道全", 1000501, kHealer, 2, 20, 8008, {4002, 4001}, {80202, 80251},
         "建康府的神医，药到病除。"}),
    pet({109, "扈三娘", 1000137, kFighter, 2, 20, 8009, {1000}, {80204, 80234},
         "一丈青，日月双刀舞得水泼不进。"}),
    pet({110, "阮小七", 1000500, kFighter, 1, 20, 8010, {1002}, {80258, 80204},
         "石碣村的渔夫，人称活阎罗，下了水谁也拿他不住。"}),
    pet({111, "公孙胜", 1000133, kCaster, 3, 25, 8011, {80407}, {80202, 80263, 80265},
         "入云龙，松纹古剑一指便是风雷。"}),
    pet({112, "催命判官", 1000219, kSealer, 2, 25, 8012, {1004, 80404, 11202}, {80202, 80207, 80204},
         "手执朱笔，被他点到名字的人都要心惊。"}),
    pet({113, "柴进", 1000502, kHealer, 2, 25, 8013, {1008, 80402}, {80205, 80251},
         "小旋风仗义疏财，落难的好汉都去投他。"}),
    pet({114, "史进", 1000101, kFighter, 2, 25, 8014, {1000}, {80200, 80206},
         "一身九条青龙，十八般武艺样样学过。"}),
    pet({115, "吴用", 1000115, kSealer, 3, 30, 8015, {1004, 80402}, {80241, 80204, 80261},
         "智多星，摇着扇子便定下了胜负。"}),
    pet({116, "刘唐", 1000204, kFighter, 1, 30, 8016, {80400}, {80254, 80205},
         "赤发鬼，一把朴刀走遍江湖。"}),
    pet({117, "顾大嫂", 1000505, kFighter, 1, 30, 8017, {80400}, {80205, 80237},
         "母大虫，性子比灶里的火还旺。"}),
    pet({118, "索超", 1000503, kFighter, 2, 30, 8018, {80400}, {80230, 80200},
         "急先锋，号令未下他已冲了出去。"}),
    pet({119, "秦明", 1000110, kFighter, 3, 35, 8019, {3003}, {80229, 80200, 80201},
         "霹雳火，狼牙棒落处声如雷震。"}),
    pet({120, "樊瑞", 1000135, kCaster, 2, 35, 8020, {80405}, {80202, 80247},
         "混世魔王，会些呼风唤雨的法术。"}),
    pet({121, "郓哥", 1000507, kArcher, 0, 35, 8021, {3002}, {80225},
         "提篮卖梨的孩子，扔得一手好梨。"}),
    pet({122, "贪狼", 1000202, kCaster, 3, 35, 8022, {1007, 12202}, {80207, 80206, 80204},
         "北斗第一星化身为狼，长啸时群星摇落。"}),
    pet({123, "徐宁", 1000136, kFighter, 3, 40, 8023, {3001}, {80201, 80232, 80239},
         "金枪手，钩镰枪专破连环马。"}),
    pet({124, "林冲", 1000104, kFighter, 3, 40, 8024, {3003}, {80200, 80206, 80235},
         "豹子头，八十万禁军的枪棒教头。"}),
    pet({125, "杨志", 1000503, kFighter, 2, 20, 8025, {1000, 80400}, {80201, 80206, 80259},
         "青面兽，一口祖传宝刀削铁如泥。"}),
    pet({200, "野猪", 1000201, kFighter, 0, 1, 11100, {80400}, {80201, 80259},
         "横冲直撞，认准了方向就不回头。"}),
    pet({201, "灰狼", 1000202, kFighter, 0, 5, 11101, {1002}, {80207, 80204},
         "成群出没于山道，驯服后极为忠心。"}),
    pet({202, "灵狐", 1000203, kSealer, 1, 5, 11102, {80400, 1004, 1005}, {80204, 80202},
         "尾尖带着一点灵光，最会迷惑人心。"}),
    pet({203, "青蛇", 1000205, kArcher, 0, 10, 11103, {1001}, {80204, 80207},
         "藏在竹叶之间，出手又快又毒。"}),
    pet({204, "玉兔", 1000214, kHealer, 1, 10, 11104, {1008, 80404}, {80202, 80204},
         "从月宫溜下凡间，随身带着捣药的玉杵。"}),
    pet({205, "灯笼怪", 1000210, kCaster, 0, 15, 11105, {1005}, {80202, 80206},
         "元宵夜里没人收走的灯笼，年头久了便成了精。"}),
    pet({206, "树妖", 1000211, kHealer, 0, 15, 11106, {1008, 1009, 80403}, {80201, 80259},
         "千年老树修成人形，枝叶能遮风挡雨。"}),
    pet({207, "伞妖", 1000212, kSealer, 1, 20, 11107, {1004, 80404}, {80204, 80202},
         "只在雨天现身，喜欢跟着没带伞的路人。"}),
    pet({208, "金羽鸡", 1000224, kArcher, 0, 20, 11108, {1002}, {80204, 80206},
         "一声啼鸣，十里的鬼怪都要躲开。"}),
    pet({209, "青鸟", 1000225, kArcher, 1, 25, 11109, {1012}, {80204, 80202},
         "西王母的信使，飞得比箭还快。"}),
    pet({210, "水灵", 1000222, kCaster, 1, 30, 11110, {1006}, {80202, 80201},
         "山泉凝成的精灵，生气时会结冰。"}),
    pet({211, "火灵", 1000223, kCaster, 1, 30, 11111, {1005}, {80206, 80202},
         "从丹炉里蹦出来的一点火星，脾气很大。"}),
    pet({212, "猛虎", 1000206, kFighter, 2, 35, 11112, {1000}, {80206, 80207, 80201},
         "吊睛白额，一扑一掀一剪，无人能挡。"}),
    pet({213, "熊猫", 1000220, kFighter, 2, 40, 11113, {80400, 1009}, {80201, 80259, 80207},
         "看着憨厚，一掌能拍断碗口粗的竹子。"}),
    pet({214, "仙鹤", 1000217, kHealer, 2, 45, 11114, {1008, 1010, 80402}, {80202, 80204, 80220},
         "常伴仙人左右，衔来的灵芝能起死回生。"}),
    pet({300, "雪女", 1000213, kCaster, 3, 50, 11120, {1006, 1004}, {80202, 80204, 80206},
         "住在雪山之巅，走过的地方六月飞霜。"}),
    pet({301, "哪吒", 1000112, kFighter, 3, 55, 11121, {1005, 1000}, {80220, 80206, 80204},
         "莲花化身的三太子，天不怕地不怕。"}),
    pet({302, "雷震子", 1000103, kCaster, 3, 55, 11122, {1007, 1012}, {80204, 80206, 80259},
         "肋生双翅，一振便是风雷。"}),
    pet({303, "妲己", 1000108, kSealer, 3, 60, 11123, {1004, 80401, 11202}, {80202, 80207, 80204},
         "九尾狐所化，一笑便叫人忘了出招。"}),
    pet({400, "小青龙", 1000209, kCaster, 4, 60, 11115, {1007, 12202}, {80202, 80206, 80204, 80220},
         "东海龙宫的幼子，已经学会行云布雨。"}),
    pet({401, "火凤", 1000207, kCaster, 4, 65, 11116, {1005, 901}, {80220, 80202, 80206, 80204},
         "五百年一浴火，每次重生都更加绚丽。"}),
    pet({402, "啸天萌", 1000215, kFighter, 4, 65, 11117, {1000, 10202}, {80207, 80206, 80204, 80201},
         "二郎神家的小狗，梦想是吞下月亮。"}),
    pet({403, "龟灵圣母", 1000208, kHealer, 4, 70, 11118, {1009, 80404, 10602}, {80201, 80259, 80202, 80220},
         "得道万载的灵龟，背上的纹路暗合八卦。"}),
    pet({404, "幽冥凶兽", 1000125, kFighter, 4, 75, 11119, {80400, 10102}, {80207, 80201, 80259, 80206},
         "镇守黄泉的巨兽，只服比它更强的人。"}),
    pet({405, "杨戬", 1000104, kFighter, 5, 80, 11124, {1000, 905, 12202}, {80206, 80201, 80204, 80259, 80220},
         "额生天眼的二郎真君，七十二变，战无不胜。"}),
    pet({406, "小衰神", 1000507, kCaster, 5, 80, 11125, {80407, 1005, 12202}, {80202, 80263, 80247, 80265, 80209},
         "走到哪里，哪里的敌人便要倒霉。"}),
};
// clang-format on
static_assert(Table::isSorted(kRows));

// Returns the first match in table order, which decides between pets that share a body: 1000101
// belongs to 102 and 114, and 102 is found.
const PetRow* firstRow(const auto& matches) {
    const auto* row = std::ranges::find_if(kRows, matches);
    return row == std::end(kRows) ? nullptr : row;
}

// A template so that the same choice works for list positions and for spans. Any kind other than
// "js" and "tz" means strength.
template <class T>
T ofKind(std::string_view kind, T strength, T spirit, T constitution) {
    return kind == "js" ? spirit : kind == "tz" ? constitution : strength;
}

// Grades count from 1. Grade 0, a grade past the end and an empty span give 0, and dividing by
// 10.0 keeps the fraction, so 45 becomes 4.5.
double atGrade(PetRow::ByGrade tenths, int grade) {
    return grade >= 1 && grade <= std::ssize(tenths) ? tenths[grade - 1] / 10.0 : 0;
}

}  // namespace

namespace PetsConf {

std::span<const PetRow> data() { return kRows; }

const PetRow* getPetsDataByPetId(int petId) { return Table::find(kRows, petId); }

const PetRow* getInfoByBodyid(int body) {
    return firstRow([&](const PetRow& row) { return row.body == body; });
}

const PetRow* getPetInfoByItemId(int itemId) {
    return firstRow([&](const PetRow& row) { return row.itemId.contains(itemId); });
}

// Inherits the first match of getInfoByBodyid, so body 1000202 gives 122 and not the wild pet 201.
std::optional<int> getPetIdByBodyid(int body) {
    const PetRow* row = getInfoByBodyid(body);
    return row ? std::optional(row->id) : std::nullopt;
}

// The kind becomes a position in FirstAttrInitial. The result stays in tenths, unlike that of the
// two getters below: "js" gives 8 for a caster and 3 for a fighter.
int getPetsFirstAttr(int petId, std::string_view kind) {
    const PetRow* row = getPetsDataByPetId(petId);
    return row ? row->FirstAttrInitial.entry(ofKind(kind, 1, 2, 3)) : 0;
}

// Reflects the exchange made for casters: at grade 11 "js" gives 5.8 for pet 122 but 3.1 for a
// fighter.
double getPetsFactorAttr(int petId, std::string_view kind, int grade) {
    const PetRow* row = getPetsDataByPetId(petId);
    return row ? atGrade(ofKind(kind, row->LiliangFactor, row->JingshenFactor, row->TizhiFactor), grade) : 0;
}

double getPetsAddition(int petId, std::string_view kind, int grade) {
    const PetRow* row = getPetsDataByPetId(petId);
    return row ? atGrade(ofKind(kind, row->LiliangAddition, row->JingshenAddition, row->TizhiAddition), grade) : 0;
}

int getBodyid(int petId) {
    if (const PetRow* row = getPetsDataByPetId(petId)) return row->body;
    // Listeners hear of the missing id before the caller gets its substitute, so the return value
    // alone doesn't tell that the pet was unknown.
    notice(valueToString("缺少配置的召唤兽id = ", petId));
    return kFallbackBody;
}

int isGuide(int petId) {
    const PetRow* row = getPetsDataByPetId(petId);
    return row ? row->guide : 0;
}

bool checkIsNecSkill(int petId, int skillId) {
    const PetRow* row = getPetsDataByPetId(petId);
    return row && row->necSkills.contains(skillId);
}

}  // namespace PetsConf

}  // namespace vuro
