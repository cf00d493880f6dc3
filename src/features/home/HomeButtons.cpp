#include "features/home/HomeButtons.h"

#include <algorithm>

#include "base/Find.h"
#include "core/constants/Functions.h"
#include "features/home/HomeState.h"
#include "model/gates/OpenFunctions.h"
#include "model/guild/Guild.h"
#include "model/links/Links.h"
#include "model/player/OwnPlayer.h"
#include "model/rewards/RewardHub.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/UIManager.h"
#include "world/team/Team.h"

namespace vuro {

namespace {

using enum HomeButton::Set;

constexpr HomeButton kButtons[] = {
    {"btnPet", "召唤兽", "SummonBeastUI", First},
    {"btnSkill", "技能", "SkillsUI", First, g_OpenFunSK},
    {"btnForge", "锻造", "", First, g_OpenFunFORGE},
    {"btnFaction", "帮派", "FactionList", First, g_OpenFunBP},
    {"btnMount", "坐骑", "", First, g_OpenFunMOUNT},
    {"btnSetUp", "设置", "SystemSetUp", First},
    {"btnStarGeneral", "星将", "", More, g_OpenFunXJ},
    {"btnQiHun", "器魂", "", More, g_OpenFunQH},
    {"btnRank", "排行", "", More},

    {"btnActivity", "活动", "ActivityUI", None, g_OpenFunHD, "ui_ActivityUI"},
    {"btnChest", "宝箱", "Chest", None, 0, "ui_Chest"},
    {"btnPvp", "竞技场", "ChallengeUI", None, 0, "ui_ChallengeUI"},
    {"btnPk", "比武"},
    {"btnMall", "商城"},
    {"btnMarket", "市场"},
    {"btnRecharge", "充值", "RechargeUIPanel", None, 0, "ui_RechargeUI"},
    {"btnAward", "奖励", "RewardUI"},
    {"btnQianXiu", "潜修", "", None, g_OpenFunQX},
    {"btnMiniMap", "地图"},
    {"btnHero", "英雄大会"},

    {"btnRole", "角色", "BackpackUI"},
    {"PanelPet", "召唤兽", "SummonBeastUI"},
    {"btnBackpack", "背包", "BackpackUI"},
    {"btnTempBack", "临时背包", "TempBackUI"},
    {"btnTask", "任务", "TaskUI"},
    {"btnImprove", "提升"},
    {"btnHongBao", "红包", "HongBaoQHB"},

    {"btnChat", "聊天", "ChatPanel"},
    {"chatStrip", "聊天", "ChatPanel"},
    {"btnBangChat", "帮派聊天", "ChatPanel", None, 0, "ui_ChatPanel_1"},
    {"btnFriend", "好友", "SocialityUI"},
    {"btnLaba", "喇叭", "DaLaBaChatUI", None, 0, "ui_DaLaBaChatUI"},
    {"btnChatSetUp", "聊天设置", "HomeChatSetupUI"},
};

std::string_view windowOf(const HomeButton& button) {
    if (button.btnname != "btnFaction") return button.window;
    return Guild::GetFactionId() > 0 ? "FactionInfo" : button.window;
}

std::vector<std::string_view> buttonsOf(HomeButton::Set set) {
    std::vector<std::string_view> names;
    for (const HomeButton& button : kButtons) {
        if (button.set == set) names.push_back(button.btnname);
    }
    return names;
}

void pressTab(Home::Tab tab, std::string_view window, std::string_view title) {
    if (homeState().taskTabSel != tab && !homeState().inFight) {
        changeHome([tab](HomeState& home) { home.taskTabSel = tab; });
    } else if (!UIManager::showUI(window)) {
        tellNotOpen(title);
    }
}

}  // namespace

std::span<const HomeButton> homeButtons() { return kButtons; }

const HomeButton* findHomeButton(std::string_view name) { return findEntry(kButtons, name, &HomeButton::btnname); }

bool Home::CheckOpenInfo(std::string_view buttonName) {
    const HomeButton* button = findHomeButton(buttonName);
    if (!button || button->window.empty()) return false;
    if (button->openFun != 0 && !openFunctions().GetOpenFun(button->openFun)) return false;
    const auto level = homeState().openLevels.find(buttonName);
    return level == homeState().openLevels.end() || OwnPlayer::getInstance().getSelfLevel() >= level->second;
}

void Home::pressButton(std::string_view buttonName) {
    const HomeButton* button = findHomeButton(buttonName);
    if (!button) return;
    if (!button->link.empty() && UIManager::getUIInstance(button->window)) return void(FuncKey::goTo(button->link));
    if (button->window == "RewardUI") RewardHub::setOneTimeFlag();
    if (!UIManager::showUI(windowOf(*button))) tellNotOpen(button->title);
}

Node* Home::twinOf(std::string_view buttonName) {
    const HomeButton* button = findHomeButton(buttonName);
    if (!button || button->window.empty()) return nullptr;
    const auto twin = std::ranges::find_if(kButtons, [button](const HomeButton& other) {
        return &other != button && other.window == button->window && other.link == button->link;
    });
    return twin == std::end(kButtons) ? nullptr : getChild(twin->btnname);
}

void Home::ShowOpenHomeBtnEffect(int functionId) {
    for (const HomeButton& button : kButtons) {
        if (button.openFun == 0 || button.openFun != functionId || button.window.empty()) continue;
        const bool inRow = button.set != None;
        if (inRow) changeHome([&](HomeState& home) { home.bIconShow = button.set == First; });
        const std::string name(button.btnname);
        TipsLayer::Instance().showOpenBtn(name, (inRow ? "home/row/" : "home/") + name + ".png", inRow ? 1 : 2);
    }
}

void Home::revealRowButton(std::string_view buttonName) {
    const HomeButton* button = findHomeButton(buttonName);
    if (!button || button->set == None) return;
    changeHome([button](HomeState& home) {
        home.rowUnfolded = true;
        home.bIconShow = button->set == First;
    });
}

std::vector<std::string_view> Home::HomeBtnList() { return buttonsOf(First); }
std::vector<std::string_view> Home::MoreBtnList() { return buttonsOf(More); }

void Home::btnTaskClick() { pressTab(Tab::Task, "TaskUI", "任务"); }
void Home::btnTeamClick() {
    pressTab(Tab::Team, Team::getInstance().isInTeam() ? "TeamMemberUI" : "TeamCreateUI", "队伍");
}

void tellNotOpen(std::string_view title) { tell(valueToString(title, "暂未开放")); }

}  // namespace vuro
