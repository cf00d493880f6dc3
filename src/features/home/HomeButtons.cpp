#include "features/home/HomeButtons.h"

#include <algorithm>

#include "core/constants/Functions.h"
#include "features/home/HomeState.h"
#include "model/player/OwnPlayer.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/UIManager.h"

namespace vuro {

namespace {

using enum HomeButton::Set;

constexpr HomeButton kButtons[] = {
    {"btnPet", "宠物", "SummonBeastUI", First},
    {"btnSkill", "技能", "SkillsUI", First, g_OpenFunSK},
    {"btnForge", "锻造", "EquipForging", First, g_OpenFunFORGE},
    {"btnFaction", "帮派", "FactionList", First, g_OpenFunBP},
    {"btnMount", "坐骑", "Mount", First, g_OpenFunMOUNT},
    {"btnStarGeneral", "星将", "StarGeneralInfoUI", More, g_OpenFunXJ},
    {"btnQiHun", "器魂", "QiHunUI", More, g_OpenFunQH},
    {"btnRank", "排行", "RankUI", More},
    {"btnSetUp", "设置", "SystemSetUp", More},

    {"btnActivity", "活动", "ActivityUI", None, g_OpenFunHD},
    {"btnChest", "宝箱", "Chest"},
    {"btnPvp", "竞技场", "ChallengeUI"},
    {"btnPk", "比武", "HuoLiPK"},
    {"btnMall", "商城", "MallUI"},
    {"btnMarket", "市场", "Market"},
    {"btnRecharge", "充值", "RechargeUIPanel"},
    {"btnAward", "奖励", "RewardUI"},
    {"btnQianXiu", "潜修", "SkillQXUI", None, g_OpenFunQX},
    {"PanelOpen", "新功能预告", "FunctionInfo"},
    {"btnMiniMap", "地图", "MapMiniUI"},
    {"btnHero", "英雄大会", "HeroConventionUI"},

    {"btnRole", "角色", "RoleInfoUI"},
    {"PanelPet", "宠物", "SummonBeastUI"},
    {"btnBackpack", "背包", "BackpackUI"},
    {"btnTempBack", "临时背包", "TempBackUI"},
    {"btnTask", "任务", "TaskUI"},
    {"btnImprove", "提升", "ImprovementTips"},
    {"btnHongBao", "红包", "HongBaoQHB"},

    {"btnChat", "聊天", "ChatPanel"},
    {"chatStrip", "聊天", "ChatPanel"},
    {"btnBangChat", "帮派聊天", "ChatPanel"},
    {"btnFriend", "好友", "SocialityUI"},
    {"btnLaba", "喇叭", "DaLaBaChatUI"},
    {"btnChatSetUp", "聊天设置", "HomeChatSetupUI"},
};

std::string_view windowOf(const HomeButton& button) {
    if (button.btnname != "btnFaction") return button.window;
    const bool inGuild = UIManager::callUIFunction("FactionInfo", "GetFactionId").toInt64() > 0;
    return inGuild ? "FactionInfo" : button.window;
}

void pressTab(HomeState::Tab tab, std::string_view window, std::string_view title) {
    if (homeState().taskTabSel != tab && !homeState().inFight) {
        changeHome([tab](HomeState& home) { home.taskTabSel = tab; });
    } else if (!UIManager::showUI(window)) {
        tellNotOpen(title);
    }
}

}  // namespace

std::span<const HomeButton> homeButtons() { return kButtons; }

const HomeButton* findHomeButton(std::string_view name) {
    const HomeButton* found = std::ranges::find(kButtons, name, &HomeButton::btnname);
    return found == std::end(kButtons) ? nullptr : found;
}

bool CheckOpenInfo(std::string_view buttonName) {
    const HomeButton* button = findHomeButton(buttonName);
    if (!button || (button->openFun != 0 && !homeState().openFunList.contains(button->openFun))) return false;
    const auto changed = homeState().openLevels.find(buttonName);
    return OwnPlayer::getInstance().getSelfLevel() >=
           (changed == homeState().openLevels.end() ? button->openLevel : changed->second);
}

void pressHomeButton(std::string_view buttonName) {
    const HomeButton* button = findHomeButton(buttonName);
    if (!button) return;
    if (button->window == "RewardUI") UIManager::callUIFunction("RewardUI", "setOneTimeFlag");
    if (!UIManager::showUI(windowOf(*button))) return tellNotOpen(button->title);
    if (button->window != "ChatPanel") return;
    UIManager::callUIFunction("ChatPanel", "resetPosition");
    UIManager::callUIFunction("ChatPanel", "initShowCurChannelMsg");
}

void btnTaskClick() { pressTab(HomeState::Tab::Task, "TaskUI", "任务"); }
void btnTeamClick() { pressTab(HomeState::Tab::Team, "TeamMemberUI", "队伍"); }

void tellNotOpen(std::string_view title) { TipsLayer::Instance().showNoticeMsg(valueToString(title, "暂未开放")); }

}  // namespace vuro
