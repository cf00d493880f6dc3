/*
 * Keeps the steps of the guides in one constant table and looks them up by set and step. A
 * GuideRow names its set through `id`, not through `guideid`: guide 5 uses set 6. getMaxStep finds
 * the length of a set by asking getGuidestepInfo for steps 1, 2 and so on until one is missing.
 * Nothing here changes at run time, so the pointers and the span handed out stay valid.
 */
#include "config/guide/GuidestepConf.h"

#include <utility>

#include "config/Table.h"

namespace vuro {
namespace {

using Row = GuidestepRow;
using enum Row::Constraint;
using enum Row::Side;

// The one sound that the steps use. Its column comes after msgSize, resetSize and validTask, so a
// row that leaves any of those out still needs `{}` in their place, as step 5 of set 5 does for
// two of them.
constexpr int kChime = 30034;
// Each row on this screen has newui 0, and each row on another window has 1.
constexpr char kHome[] = "HomeUI";

// clang-format off
constexpr Row kRows[] = {
    {1, 1, kHome, 0, "ScrollTask", "", 0, kNoDrag, kLeft, "元始天尊召见你，快点动起来！", {-10, -10}, {0, 0, 0, 10, 15}, {10001}},

    {2, 1, "QuickUseUI", 1, "", "opBtn", 0, kForced, kLeft, "点击<color=0xff0000ff>装备</color>，把武器拿在手里", {-150, -150}, {}, {2005}, {kChime}},

    {3, 1, kHome, 0, "", "", 16014, kNoDrag, kLeft},
    {3, 2, "SummonBeastUI", 1, "", "", 140, kForced, kRight, "选择召唤兽"},
    {3, 3, "SummonBeastAtalasUI", 1, "", "unlockBtn", 0, kForced, kRight, "进入商店"},
    {3, 4, "StarGeneralShopUI", 1, "", "purchaseBtn", 0, kNoDrag, kBelow, "购买召唤兽"},

    {4, 1, kHome, 0, "", "PanelPet", 0, kForced, kBelow, "点击打开<color=0xff0000ff>召唤兽</color>界面", {0, -150}, {}, {2011}, {kChime}},
    {4, 2, "SummonBeastPropertyUI", 1, "", "PanelGuide1", 0, kForced, kBelow, "使用召唤兽法术时需要消耗技能值", {-100, -268}, {}, {2011}},
    {4, 3, "SummonBeastPropertyUI", 1, "", "fightBtn", 0, kForced, kAbove, "点击<color=0xff0000ff>参战</color>，从此并肩作战", {-100, -268}, {}, {2011}, {kChime}},
    {4, 4, "SummonBeastUI", 1, "", "btnClose", 0, kForced, kLeft, "好了！关上窗口，一起去闯荡吧", {-100, -268}},

    {5, 1, kHome, 0, "", "btnSkill", 0, kForced, kAbove, "得了技能点，点击打开<color=0xff0000ff>技能</color>界面", {0, -150}, {}, {2019}, {kChime}},
    {5, 2, "SkillsUI", 1, "", "firstSkill", 0, kForced, kRight, "选择你的第一个<color=0xff0000ff>技能</color>", {60, -40}, {}, {2019}},
    {5, 3, "SkillLevelUp", 1, "", "btnUp", 0, kForced, kRight, "点击<color=0xff0000ff>升级</color>，等级越高威力越大", {-170, -280}, {}, {2019}, {kChime}},
    {5, 4, "SkillLevelUp", 1, "", "btnClose", 0, kForced, kRight, "技能变强了！关上这个窗口", {0, -270}},
    {5, 5, "SkillsUI", 1, "", "btnAllLevelUp", 0, kForced, kLeft, "点击<color=0xff0000ff>一键升级</color>，把能升的都升了", {0, -60}, {}, {}, {kChime}},
    {5, 6, "SkillsUI", 1, "", "btnClose", 0, kForced, kLeft, "功力大进！等级高了再来升", {0, -270}},

    {6, 1, kHome, 0, "", "btnPet", 0, kFree, kAbove},
    {6, 2, "SummonBeastUI", 1, "roleLayer", "", 142, kFree, kRight, "选择要洗练的召唤兽"},
    {6, 3, "SummonBeastUI", 1, "", "startWashBtn", 0, kFree, kLeft, "点击<color=0xff0000ff>洗练</color>"},

    {7, 1, kHome, 0, "", "btnForge", 0, kFree, kAbove},
    {7, 2, "EquipForging", 1, "", "gouBtn", 0, kFree, kLeft, "勾选锻造材料"},
    {7, 3, "EquipForging", 1, "", "dzBtn", 0, kFree, kLeft, "点击<color=0xff0000ff>锻造</color>"},

    {11, 1, kHome, 0, "", "btnActivity", 0, kFree, kBelow, "活动里有赏金任务可做"},

    {12, 1, kHome, 0, "", "btnMount", 0, kFree, kAbove},
    {12, 2, "Mount", 1, "", "tabMount", 0, kFree, kRight},
    {12, 3, "Mount", 1, "listPanel", "", 101, kFree, kRight, "选择坐骑"},
    {12, 4, "Mount", 1, "", "opBtn", 0, kFree, kLeft, "点击<color=0xff0000ff>解锁</color>"},
    {12, 5, "Mount", 1, "", "rideBtn", 0, kFree, kLeft, "骑上它试试"},

    {13, 1, kHome, 0, "", "tabTeam", 0, kFree, kLeft},
    {13, 2, "ZhenFaUI", 1, "", "", 5, kFree, kRight, "选择阵法"},
    {13, 3, "ZhenFaUI", 1, "", "btnOpt", 0, kFree, kLeft, "点击<color=0xff0000ff>学习</color>"},

    {14, 1, "ZhenFaUI", 1, "", "", 5, kFree, kRight, "选择阵法"},
    {14, 2, "ZhenFaUI", 1, "", "btnOpt", 0, kFree, kLeft, "点击<color=0xff0000ff>启用</color>"},

    {18, 1, kHome, 0, "", "PanelHead", 0, kFree, kBelow},
    {18, 2, "RoleAddPropertyUI", 1, "", "tjBtn", 0, kFree, kLeft, "照推荐分配潜力点"},

    {19, 1, kHome, 0, "", "btnStarGeneral", 0, kFree, kAbove},
    {19, 2, "StarGeneralAssistUI", 1, "", "", 10001, kFree, kRight, "选择星将"},
    {19, 3, "StarGeneralAssistUI", 1, "petListLayer", "", 100, kFree, kLeft, "点击空位让他上阵"},

    {20, 1, kHome, 0, "", "btnActivity", 0, kFree, kBelow},

    {21, 1, kHome, 0, "", "btnForge", 0, kFree, kAbove},
    {21, 2, "StoneInlay", 1, "", "inlayBtn", 0, kFree, kLeft, "打开<color=0xff0000ff>镶嵌</color>"},
    {21, 3, "StoneInlay", 1, "equipListPanel", "", 100004, kFree, kRight, "选择装备"},
    {21, 4, "StoneInlay", 1, "stoneListPanel", "", 2025, kFree, kLeft, "选择星石"},
    {21, 5, "StoneInlay", 1, "", "opBtn", 0, kFree, kLeft, "点击<color=0xff0000ff>镶嵌</color>"},

    {22, 1, kHome, 0, "", "btnQianXiu", 0, kFree, kBelow},
    {23, 1, kHome, 0, "", "btnActivity", 0, kFree, kBelow},

    {24, 1, kHome, 0, "", "btnPet", 0, kFree, kAbove},
    {24, 2, "SummonBeastUI", 1, "", "trainBtn", 0, kFree, kLeft, "点击<color=0xff0000ff>驯养</color>"},

    {25, 1, kHome, 0, "", "btnAward", 0, kFree, kBelow, "有礼包可以领取"},
    {26, 1, kHome, 0, "", "btnQiHun", 0, kFree, kAbove},
    {27, 1, kHome, 0, "", "btnAward", 0, kFree, kBelow, "有礼包可以领取"},
    {28, 1, kHome, 0, "", "btnAward", 0, kFree, kBelow, "有礼包可以领取"},
    {29, 1, kHome, 0, "", "tabTeam", 0, kFree, kLeft, "结伴同行，事半功倍"},
    {30, 1, kHome, 0, "", "btnPet", 0, kFree, kAbove, "召唤兽有潜力点可以分配"},
    {31, 1, kHome, 0, "", "btnActivity", 0, kFree, kBelow},
    {32, 1, kHome, 0, "", "btnActivity", 0, kFree, kBelow},

    {33, 1, kHome, 0, "ScrollTask", "", 20130, kNoDrag, kRight, "点击左边的<color=0xff0000ff>任务</color>，自动前往目的地", {0, -150}, {}, {20130}, {kChime}},

    {34, 1, kHome, 0, "", "btnSkill", 0, kFree, kAbove, "", {}, {}, {20075}},
    {34, 2, "SkillsUI", 1, "", "btnAllLevelUp", 0, kForced, kLeft, "点击<color=0xff0000ff>一键升级</color>，把技能点都用上", {0, -60}, {}, {20075}, {kChime}},
    {34, 3, "SkillsUI", 1, "", "btnClose", 0, kForced, kLeft, "功力大进！关上窗口继续赶路吧", {0, -270}},
};
// clang-format on

constexpr auto kKey = [](const Row& row) { return std::pair(row.id, row.step); };
// Pairs compare by id first and by step second, so (4, 4) comes before (5, 1). A row added out of
// its place stops the build here. Set numbers may jump, as from 7 to 11, but steps within a set
// may not, because getMaxStep stops at a gap.
static_assert(Table::isSorted(kRows, kKey));

}  // namespace

// The rows of a set lie next to each other, in the order of their steps.
std::span<const Row> GuidestepConf::data() { return kRows; }

// Searches by the same key that the assertion checks, so the two must change together. A pair
// without a row, such as (7, 4), gives null, which getMaxStep takes as the end of the set.
const Row* GuidestepConf::getGuidestepInfo(int id, int step) { return Table::find(kRows, std::pair(id, step), kKey); }

// Measures the unbroken run from step 1, not the highest number: steps 1, 2 and 4 would give 2. A
// set that does not exist, such as 8, gives 0.
int GuidestepConf::getMaxStep(int id) {
    // The steps found so far, so the next to look for is `count + 1`. For set 7, steps 1 to 3 are
    // found and 4 is not, which leaves 3. The bound is tested before the lookup, so a step 21
    // would not be counted.
    int count = 0;
    while (count < kMostSteps && getGuidestepInfo(id, count + 1)) ++count;
    return count;
}

}  // namespace vuro
