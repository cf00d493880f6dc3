/*
 * Expands a compact list of generals into full rows at compile time and answers lookups from them.
 * A general's attributes follow from two things: a growth line shared by all generals, and the
 * percentages of its calling. General::row() writes them out as triples for each level step, which
 * StarGeneralRow::attribute() later reads back for a given level. The stories go into a second
 * table built from the same list, so both keep its order.
 */
#include "config/combat/generals/StarGeneralConf.h"

#include "config/Table.h"

namespace vuro {
namespace {

using Row = StarGeneralRow;

// A calling's health, attack and spirit in per cent of a warrior's.
struct Calling {
    // The percentages apply to whole numbers, and fractions are dropped.
    int job;
    std::string_view name;
    int health, attack, spirit;
};

// The warrior stands at 100 throughout, so the growth numbers below are his own, and changing one
// moves every calling with it.
constexpr Calling kTank{102, "坦克", 150, 75, 100}, kMage{103, "法师", 90, 50, 480}, kHealer{104, "医师", 110, 50, 380},
    kHelper{105, "辅助", 120, 60, 340}, kWarrior{106, "战士", 100, 100, 100}, kSealer{107, "控制", 105, 55, 360};

// A warrior's attribute at the first and at the last step.
struct Growth {
    // Values between the two ends lie on a straight line. Without a share, the attribute is the
    // same for every calling.
    int index, first, last;
    int Calling::*share = nullptr;
};

// The number of entries must match kAttributes, as row() fills the triples without a check of its
// own.
constexpr Growth kGrowth[Row::kAttributes] = {{6, 305, 4283, &Calling::health},
                                              {8, 90, 819},
                                              {9, 200, 1661, &Calling::attack},
                                              {10, 25, 454},
                                              {11, 51, 289, &Calling::spirit},
                                              {12, 35, 656},
                                              {13, 70, 859},
                                              {14, 41, 1902},
                                              {15, 130, 1569}};

struct General {
    int id;
    std::string_view name;
    Calling calling;
    int shape, star;
    SmallList<int, 4> skills;
    std::string_view desc, story;

    // Runs at compile time for the table below. The story is left out, because it has a table of
    // its own.
    constexpr Row row() const {
        Row row{.id = id,
                .name = name,
                .job = calling.job,
                .jobName = calling.name,
                .shape = shape,
                .star = star,
                .desc = desc,
                .skills = skills};
        auto next = row.attrArr.begin();
        // Steps run from level 35 to 105. They must be written in ascending order, since
        // attribute() lets the last matching triple win.
        for (int step = 0; step < Row::kSteps; ++step) {
            for (const Growth& growth : kGrowth) {
                // Multiplying before dividing keeps the precision and makes the last step hit
                // `last` exactly. Health at step 7 (level 70) is 305+3978*7/14 = 2294 for a
                // warrior; a mage gets 90 % of it, 2064.
                const int value = growth.first + (growth.last - growth.first) * step / (Row::kSteps - 1);
                *next++ = Row::kFirstLevel + step * Row::kLevelStep;
                *next++ = growth.index;
                *next++ = growth.share ? value * (calling.*growth.share) / 100 : value;
            }
        }
        return row;
    }
};

// clang-format off
constexpr General kGenerals[] = {
    {20000, "杨戬", kWarrior, 1000104, 3, {1000002, 1000003, 1000004, 1000006},
     "玉鼎真人门下，三尖两刃刀专取敌阵主将。",
     "杨戬自幼在玉泉山学艺，练成八九玄功，七十二般变化。/n下山之日，师父只送他一句话：天眼看得穿妖邪，未必看得穿人心。"},
    {20001, "元始天尊", kMage, 1000113, 5, {1007, 2202, 2203, 80202},
     "阐教之主，举手间雷火齐落。",
     "天地初分时，他已坐在昆仑山上讲道。/n封神榜由他亲手写就，榜上却也有他最疼爱的弟子。"},
    {20002, "比干", kHelper, 1000115, 3, {1008, 1009, 4001, 80209},
     "殷商亚相，一颗七窍玲珑心护佑同伴。",
     "比干辅佐两代君王，从不说一句违心的话。/n他走出朝歌的那天，胸中已空，脚步却比谁都稳。"},
    {20003, "姬昌", kHealer, 1000114, 3, {1008, 1010, 4001, 80209},
     "西伯侯仁德宽厚，能救伤扶危。",
     "姬昌被囚羑里七年，把八卦推演成六十四卦。/n他算得出天下的气数，却不忍算自己孩子的归期。"},
    {20004, "妲己", kSealer, 1000108, 4, {1004, 5201, 5101, 80204},
     "九尾狐一笑倾城，叫敌人忘了出手。",
     "轩辕坟里的狐狸奉命入宫，本想事成之后修成正果。/n后来她才明白，棋子是没有正果的。"},
    {20005, "姜子牙", kMage, 1000106, 4, {1005, 1007, 2201, 80202},
     "手执打神鞭，代天封神。",
     "姜子牙在渭水边用直钩钓了许多年鱼，人人笑他痴。/n八十岁那年，他等的人终于来了。"},
    {20006, "哪吒", kWarrior, 1000112, 4, {1000, 1003, 1005, 80206},
     "脚踏风火轮，火尖枪快如闪电。",
     "七岁闹海，闯下大祸，他一人做事一人当。/n莲花池里再睁开眼时，他还是那个不肯低头的孩子。"},
    {20007, "太乙真人", kHealer, 1000105, 4, {1008, 1010, 1005, 80220},
     "乾元山金光洞主，能以莲藕重塑肉身。",
     "十二金仙之中，数太乙真人最护短。/n别人问他为何纵着徒弟，他说：天下肯护着那孩子的，只剩我了。"},
    {20008, "商纣王", kTank, 1000116, 4, {1003, 1009, 80201, 80205},
     "力能托梁换柱，一人可当千军。",
     "年轻时的帝辛能倒曳九牛，也曾想做个好君王。/n摘星楼火起的那一夜，他想起的却是女娲宫里的那首诗。"},
    {20009, "准提道人", kHelper, 1000102, 5, {1009, 1008, 2202, 80217},
     "西方教二教主，七宝妙树无物不刷。",
     "准提道人自西方而来，逢人便说与他有缘。/n被他度走的人起初都不情愿，后来都没有再回来。"},
    {20010, "黄天化", kWarrior, 1000101, 3, {1000, 1001, 1002, 80207},
     "少年将军，一柄莫邪剑锐不可当。",
     "黄天化三岁被一阵风带上青峰山，十三年后才知道父亲的名字。/n他下山的第一件事，便是赶去潼关救父。"},
    {20011, "申公豹", kSealer, 1000134, 3, {1004, 1006, 5201, 80204},
     "一句道友请留步，便叫人动弹不得。",
     "申公豹自认样样胜过师兄，师尊却把封神榜交给了别人。/n从此他走遍三山五岳，只为证明那是个错误。"},
    {20012, "李靖", kTank, 1000110, 3, {1003, 1009, 80201, 80259},
     "陈塘关总兵，玲珑宝塔镇守阵前。",
     "李靖守了半辈子陈塘关，最难守的却是自己的家。/n那座宝塔他日夜托在手上，从来没有真的罩下去过。"},
    {20013, "雷震子", kMage, 1000103, 4, {1007, 2201, 1012, 80204},
     "风雷双翅一展，黄金棍引落天雷。",
     "一声惊雷过后，姬昌在古墓旁拾到了他的第一百个儿子。/n两枚红杏让他变了模样，却没有变他的心肠。"},
};
// clang-format on
static_assert(Table::isSorted(kGenerals));

// Keeps the order of kGenerals, so the check above covers the ids here and in kStories as well.
constexpr auto kRows = Table::make<std::size(kGenerals)>([](int i) { return kGenerals[i].row(); });

constexpr auto kStories = Table::make<std::size(kGenerals)>([](int i) {
    const General& general = kGenerals[i];
    return StarGeneralStoryRow{.index = i + 1, .id = general.id, .name = general.name, .longDesc = general.story};
});

}  // namespace

// An index that the triples don't contain gives 0.
int StarGeneralRow::attribute(int index, int level) const {
    int value = 0;
    for (size_t i = 0; i < attrArr.size(); i += 3) {
        // Raising the level to at least 35 here makes the first step match for low levels too,
        // which the scaling below starts from. Level 72 takes the values of level 70, and levels
        // above 105 stay at those of 105.
        if (attrArr[i + 1] == index && attrArr[i] <= std::max(level, kFirstLevel)) value = attrArr[i + 2];
    }
    // Warrior health at level 34 is 305*34/35 = 296, just short of the 305 at level 35. Level 0
    // gives 0.
    return level < kFirstLevel ? value * level / kFirstLevel : value;
}

std::span<const StarGeneralRow> StarGeneralConf::data() { return kRows; }

const StarGeneralRow* StarGeneralConf::getInfoByIndex(int id) { return Table::find(kRows, id); }

const StarGeneralStoryRow* starGeneralStoryData::getStoryDataById(int id) { return Table::find(kStories, id); }

}  // namespace vuro
