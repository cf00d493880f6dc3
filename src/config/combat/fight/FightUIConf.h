/*
 * Holds the names of the windows that matter when a fight opens, and finds one by its name. A
 * check can walk getData and read isclose in each row, or ask getInfo about a single window. The
 * table is constant and shared by all files that include it, so spans and pointers into it stay
 * valid for the whole run.
 */
#pragma once

#include <span>
#include <string_view>

#include "config/SmallList.h"
#include "config/Table.h"

namespace vuro {

// A row that gives just a name takes the default of isclose, as all rows below do. To exempt a
// window but keep it listed, its row has to state another value.
struct FightUIRow {
    std::string_view name;            // of a window
    SmallList<int, 1> isclose = {1};  // 1: the check at a fight's opening looks for it
};

namespace FightUIConf {

// clang-format off
inline constexpr FightUIRow kRows[] = {
    {"ActivityDescUI"}, {"ActivityUI"}, {"AnswerUI"}, {"BabyEnergy"}, {"BabyFeed"}, {"BabyLearnMe"}, {"BabyLearnPlan"},
    {"BabyMake"}, {"BabyMiJiHeChengUI"}, {"BabyPiLiangMiJiHeChengUI"}, {"BabyPointAutoSetUI"}, {"BabyPointSetUI"},
    {"BabyProperty"}, {"BabyQiTaSkill"}, {"BabySkill"}, {"BabyTrain"}, {"BabyYuShouSkill"}, {"BabyZhanDouSkill"},
    {"BackpackUI"}, {"BangYuanSCUI"}, {"ChatPanel"}, {"Consignment"}, {"DrugExtractionUI"}, {"EquipForging"},
    {"EquipUpQualityUI"}, {"FacePanel"}, {"FactionChallengeUI"}, {"FactionContribute"}, {"FactionDesc"},
    {"FactionDiscipline"}, {"FactionFightDZ"}, {"FactionFunction"}, {"FactionInfo"}, {"FactionMember"},
    {"FactionReward"}, {"FriendsContact"}, {"FriendsList"}, {"FriendsMail"}, {"GuaJiUI"}, {"HellRuleUI"}, {"HelpUI"},
    {"HeroBookMain"}, {"HouseFBTask"}, {"HouseLevelUp"}, {"HouseManager"}, {"HouseZCList"}, {"KFHDBaseUI"},
    {"KJ_DianZanUI"}, {"KJ_DongTaiUI"}, {"KJ_DongTaiXiangQingUI"}, {"KJ_FaTuPianDongTaiUI"}, {"KJ_FangLiWuUI"},
    {"KJ_LiuYanBanUI"}, {"KJ_PengYouQuanUI"}, {"KJ_RenQiUI"}, {"KJ_RoleInfoUI"}, {"KJ_RoleMenuUI"}, {"KJ_ShareMenuUI"},
    {"KJ_ShouLiWuUI"}, {"KJ_SongLiWuUI"}, {"KJ_TitleDescUI"}, {"KJ_TouXiangUI"}, {"KJ_XinXiaoXiUI"},
    {"KJ_ZengYongMingUI"}, {"MallUI"}, {"Market"}, {"MineKongJianUI"}, {"Mount"}, {"MountLingWu"}, {"MountRiding"},
    {"OtherKongJianUI"}, {"QiHunUI"}, {"QuickUseUI"}, {"RankUI"}, {"RechargeUIPanel"}, {"RewardUI"},
    {"RoleAddPropertyUI"}, {"RoleInfoUI"}, {"RolePropertyUI"}, {"SHBuyUI"}, {"SHSellUI"}, {"ShiFuPingJiaUI"},
    {"SkillQXUI"}, {"SkillsUI"}, {"SoundPlayUI"}, {"SoundRecordingUI"}, {"SpaceShowImage"}, {"StarGeneralAssistUI"},
    {"StarGeneralInfoUI"}, {"StarGeneralTrainUI"}, {"StoneCompose"}, {"StoneDecompose"}, {"StoneInlay"}, {"StoreUI"},
    {"SummonBeastAdvancedUI"}, {"SummonBeastAtalasUI"}, {"SummonBeastPropertyUI"}, {"SummonBeastTrainUI"},
    {"SummonBeastUI"}, {"SystemSetUp"}, {"TaskUI"}, {"TeamApplyUI"}, {"TeamCreateUI"}, {"TeamFriendsInviteUI"},
    {"TeamMemberUI"}, {"TempBackUI"}, {"WingUI"}, {"XinJiDaMaoXianUI"}, {"XycmTipsUI"}, {"ZhenFaUI"},
};
// clang-format on
static_assert(Table::isSorted(kRows, &FightUIRow::name));

// The rows come in the order of their names, which says nothing about the order in which windows
// open or close.
constexpr std::span<const FightUIRow> getData() { return kRows; }

// The name must match in full and in case. The order is that of the bytes, with capitals before
// small letters: SHSellUI stands before ShiFuPingJiaUI, and a new row has to be placed accordingly
// or the assertion fails.
constexpr const FightUIRow* getInfo(std::string_view window) { return Table::find(kRows, window, &FightUIRow::name); }

}  // namespace FightUIConf

}  // namespace vuro
