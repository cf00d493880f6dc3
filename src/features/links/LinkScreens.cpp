// Links of the kind "ui": part 2 names the screen, the parts after it are its arguments.

#include <algorithm>

#include "base/Log.h"
#include "features/chat/ChatLines.h"
#include "features/chest/ChestData.h"
#include "features/home/Home.h"
#include "features/links/LinkKinds.h"
#include "features/merchant/ShopData.h"
#include "features/missions/MissionScreens.h"
#include "features/shortcuts/HomeShortcuts.h"
#include "model/baby/BabyData.h"
#include "model/gates/GameFunctionOpen.h"
#include "model/gates/OpenFunctions.h"
#include "model/player/OwnPlayer.h"
#include "model/rewards/RewardTypes.h"
#include "network/NetSend.h"
#include "ui/page/BasePage.h"
#include "ui/page/OpenBy.h"
#include "ui/page/OpenPages.h"
#include "ui/page/uisys.h"
#include "ui/tips/SourceTip.h"

namespace vuro {

namespace {

using UIManager::callUIFunction;

constexpr int kPermanentRecharge = 18050401;
constexpr int kCatalogueTab = 4;

// Their key is their name, and they take no argument.
constexpr std::string_view kPlainWindows[] = {
    "ActivityUI",  "AnswerUI",       "ChallengeUI", "ChangeJobUI", "EquipUpQualityUI",   "FactionList",
    "LeiTaiInput", "MountRiding",    "PiFengPYUI",  "PiFengSJUI",  "PiFengXLUI",         "PiFengZHUI",
    "QingLvHBUI",  "RolePropertyUI", "SHBuyUI",     "ShiZhuangUI", "StarGeneralAssistUI"};

template <const GameFunctionOpen::LevelCheck& check>
bool needsLevel() {
    return check(true);
}

bool needsForging() { return allowedOrTell(openFunctions().GetOpenFun(g_OpenFunFORGE), "该功能40级开放"); }

bool needsFlying() {
    return allowedOrTell(OwnPlayer::getInstance().getSelfLevel() >= g_MOUNTFLY_OPENLV,
                         valueToString("主角达到", g_MOUNTFLY_OPENLV, "级才开放飞行坐骑"));
}

bool needsBaby() { return allowedOrTell(BabyData::GetData().name.has_value(), "你还没有宝贝，无法使用！"); }

bool notOpenYet() { return allowedOrTell(false, "该功能还未开放！"); }

void nothing(const Link&) {}

template <int Kind>
void showDungeons(const Link&) {
    FbEnterData::show(Kind);
}

// Without an argument the window is only shown.
void openOn(const Link& link, std::string_view window, std::string_view member) {
    link.key.has(3) ? openBy(window, member, link.key.number(3)) : openBy(window, "Show");
}

void openForge(const Link& link, std::string_view window) {
    if (!link.key.has(4)) return openOn(link, window, "showUIByItemUseUrl");
    openBy(window, "showUIByItemUseUrl", link.key.number(3), link.key.number(4));
}

void showSources(const Link& link) {
    if (!UIManager::showUI("FromMission")) return;
    Value monsters = Value::list();
    for (size_t part = 5; link.key.has(part); ++part) monsters.append(link.key.count(part));
    if (link.key.text(3) == "item") callUIFunction("FromMission", "InitData", 2, link.key.number(4), link.taskId);
    if (link.key.text(3) == "monster")
        callUIFunction("FromMission", "InitData", 1, link.key.number(4), link.taskId, monsters);
}

void openSources(const Link& link) {
    MissionData::getAllMissionInfo(unlessAnotherOpens([link] { showSources(link); }));
}

void openChests(const Link&) {
    NetSendScript("treasure_getHotItems");
    ChestData::getLeftTime(unlessAnotherOpens(opening("Chest", "Show")));
}

void openMarket(const Link& link) {
    link.key.has(3) ? openBy("Market", "searchItemById", link.key.count(3))
                    : openBy("Market", "showUIByShowType", callUIFunction("Market", "noGongShiType"));
}

void searchMarket(const Link& link) {
    const LinkParts& key = link.key;
    openBy("Market", "searchItemByType", key.count(3), key.count(4), key.count(5), key.count(6), key.count(7),
           key.count(8));
}

// The permanent cumulative recharge has windows of its own, and its shortcut knows which one is due.
void openRewards(const Link& link) {
    const LinkParts& key = link.key;
    if (key.count(3) == RewardType::lcjlIndex && key.count(4) == kPermanentRecharge) {
        const Node* unit = HomeShortcuts::unit(HomeShortcuts::kPermanentRechargeGroup);
        const Node* icon = unit ? unit->child("btnIcon") : nullptr;
        if (icon && icon->tag() == 1) return openBy("YjlcOneRewardUI", "Show");
        if (icon && icon->tag() == 2) return openBy("YjlcTwoRewardUI", "Show");
    }
    key.has(4) ? openBy("RewardUI", "showRewardByType", key.count(3), key.count(4))
               : openBy("RewardUI", "showRewardByType", key.count(3));
}

void openPets(const Link& link) {
    const LinkParts& key = link.key;
    if (key.number(3) == 1 && key.number(4) == 3 && key.has(5))
        callUIFunction("SummonBeastUpgradeUI", "selectItemIndex", key.number(5));
    openBy("SummonBeastUI", "showTab", key.number(3), key.number(4));
}

void openPetShop(const Link& link) {
    link.key.has(3) ? openBy("StarGeneralShopUI", "showBuyPetByPetId", link.key.number(3), true, link.taskId)
                    : openBy("StarGeneralShopUI", "Show");
}

void openStarGenerals(const Link& link) {
    const LinkParts& key = link.key;
    if (!key.has(3)) return openBy("StarGeneralInfoUI", "showById");
    openBy("StarGeneralInfoUI", "showByTab", key.number(3), key.number(4), key.number(5));
}

void openIdleHunt(const Link&) {
    NetSendScript("c2s_getDoubleExpPoints");
    openBy("GuaJiUI", "Show");
}

void openExchange(const Link& link) {
    link.key.has(4) ? openBy("ExchangeUI", "showUIById", link.key.number(3), link.key.number(4))
                    : openBy("ExchangeUI", "Show", link.key.number(3));
}

void openItemSources(const Link& link) {
    if (!link.key.has(3)) return;
    SourceTip{.itemId = link.key.smallNumber(3).value_or(0), .withSources = true}.show();
}

void openBaby(const Link& link) {
    switch (link.key.count(3)) {
        case 2: return openBy("BabyLearnMe", "showUIByYiwangShouCe");
        case 3: return openBy("BabySkill", "Show");
        case 4: return openBy("BabyMake", "showIfGrown");
        default: return openBy("BabyProperty", "Show");
    }
}

void openChat(const Link& link) {
    if (findChatChannel(link.key.text(3))) ChatLines::getInstance().curChannel = link.key.text(3);
    callUIFunction("ChatPanel", "Show");
}

struct Screen {
    std::string_view key;
    std::function<void(const Link&)> open;
    bool (*gate)() = nullptr;  // tells the player when it refuses
};

const Screen kScreens[] = {
    {"MissionUI", nothing},
    {"PetList", nothing},
    {"PetEquipDevelopUI", nothing},
    {"SummonSkillChange", nothing, notOpenYet},

    // Fights and events
    {"npcShowPurgatoryUI", showDungeons<FbEnterData::kPurgatory>},
    {"FBEnterUI", showDungeons<FbEnterData::kPurgatory>},
    {"npcShowTreasureUI", showDungeons<FbEnterData::kTreasure>},
    {"FBEnterTreasureUI", showDungeons<FbEnterData::kTreasure>},
    {"ZdfbUI", opening("zdfb_rkui", "Show")},
    {"FromMission", openSources},
    {"FightActivityUI", opening("FightActivityMate", "showUI", true)},
    {"CampUI", opening("CampUI", "requestShow")},
    {"GuaJiUI", openIdleHunt},
    {"XinJiDaMaoXianUI", opening("XinJiDaMaoXianUI", "askData")},
    {"QingRenJieHBUI", opening("QingRenJie_HBUI", "Show")},
    {"KFHDQTPHHDUI", opening("KFHDQTPHHDUI", "showKFPHByType")},
    {"KFHDBaseUI",
     [](const Link& link) {
         openBy("KFHDBaseUI", "showKFHDByType", link.key.count(3),
                link.key.has(4) ? Value(link.key.count(4)) : Value());
     }},

    // Guild and chat
    {"FactionBoss", opening("FactionBoss", "Show"), needsGuild},
    {"FactionShop", opening("FactionShop", "Show"), needsGuild},
    {"FactionContribute", opening("FactionContribute", "Show"), needsGuild},
    {"FactionDiscipline", opening("FactionDiscipline", "Show"), needsGuild},
    {"FactionFightDZ", opening("FactionFightDZ", "Show"), needsGuild},
    {"FactionChallenge", [](const Link&) { UIManager::showUI("FactionChallengeUI"); }, needsGuild},
    {"FactionJiTian", opening("FactionSanders", "requestShow"), needsGuild},
    {"ChatPanel", openChat},
    {"DaLaBaChatUI", opening("DaLaBaChatUI", "showUI", true), needsLevel<GameFunctionOpen::checkOpenDaLaBa>},
    {"ShareWeiXinUI", opening("ShareWeiXinUI", "Share", 2)},

    // Shops and rewards
    {"RechargeUI", opening("RechargeUIPanel", "Show")},
    {"Shop", [](const Link& link) { ShopData::showShop(link.key.smallNumber(3).value_or(0)); }},
    {"BuyVitalityTips",
     [](const Link&) {
         if (Home::screen()) Home::askToBuyVitality();
     }},
    {"Chest", openChests},
    {"MallUI", [](const Link& link) { openBy("MallUI", "showMallUI", link.key.number(3)); }},
    {"MallUIByTabType", [](const Link& link) { openBy("MallUI", "showUIByTabType", link.key.count(3)); }},
    {"BangYuanSCUI", [](const Link& link) { openBy("BangYuanSCUI", "showUIByItemId", link.key.count(3)); }},
    {"Market", openMarket, needsLevel<GameFunctionOpen::checkOpenMarket>},
    {"MarketType", searchMarket, needsLevel<GameFunctionOpen::checkOpenMarket>},
    {"SHBuyItem", [](const Link& link) { openBy("SHBuyUI", "setSelectItem", link.key.number(3)); }},
    {"ExchangeUI", openExchange},
    {"JrdjdhUI",
     [](const Link& link) {
         if (link.key.has(3)) openBy("JrdjdhUI", "askGoodsData", link.key.count(3));
     }},
    {"SignRewardsUI", opening("RewardUI", "showRewardByType", RewardType::mrqdIndex)},
    {"RewardUI", openRewards},

    // The role and its companions
    {"SkillsUI", [](const Link& link) { openBy("SkillsUI", "showUIByTab", link.key.count(3)); }},
    {"ChangePlayerNameUI", [](const Link& link) { openBy("ChangePlayerNameUI", "ShowByType", link.key.text(3)); }},
    {"Mount", [](const Link& link) { openOn(link, "Mount", "setMountById"); }},
    {"MountFly", [](const Link& link) { openOn(link, "MountFly", "setMountById"); }, needsFlying},
    {"WingUI", [](const Link& link) { openOn(link, "WingUI", "setWingById"); }},
    {"ZhenFaUI", [](const Link& link) { openOn(link, "ZhenFaUI", "showZhenFaById"); }},
    {"StarGeneralUI", openPets},
    {"StarGeneralTuJian",
     [](const Link& link) {
         if (link.key.has(3)) openBy("SummonBeastUI", "showTab", kCatalogueTab);
     }},
    {"StarGeneralShopUI", openPetShop},
    {"StarGeneralInfoUI", openStarGenerals},
    {"SummonBeastCombinUI", opening("SummonBeastCombinUI", "showSummonBeastCombinUI")},
    {"BabyUI", openBaby, needsBaby},
    {"heroBookMain", opening("HeroBookMain", "Show")},

    // Items
    {"ItemSourceTips", openItemSources},
    {"BadgeStoneSourceUI",
     [](const Link&) { MissionData::getAllMissionInfo(unlessAnotherOpens(opening("BadgeStoneSourceUI", "Show"))); }},
    {"EquipForging", [](const Link& link) { openForge(link, "EquipForging"); }, needsForging},
    {"DrugExtractionUI", [](const Link& link) { openForge(link, "DrugExtractionUI"); }},
    {"StoneInlay", opening("StoneInlay", "Show"), needsLevel<GameFunctionOpen::checkOpenStoneInlay>},
    {"StoneCompose", opening("StoneCompose", "Show"), needsLevel<GameFunctionOpen::checkOpenStoneCompose>},
    {"ShiPinSXUI", opening("ShiPinUI", "showUI", 1)},
    {"ShiPinXLUI", opening("ShiPinUI", "showUI", 2)},
    {"ZhuLingUI", [](const Link& link) { openBy("ZhuLingUI", "showUI", link.key.number(3)); }},
    {"EquipUpStarUI", opening("EquipUpStarUI", "showUI", true)},
    {"EquipSgWashUI", opening("EquipSgWashUI", "showUI", true)},
};

// Only pages of the window stack take an argument.
void openWindowOfName(const std::string& name, const LinkParts& key) {
    cclogex("arr[2]:", name);
    const BasePage* page = GetPageInst(name);
    if (!page || page->IsShow()) return;
    if (page->isStackPage()) {
        uisys::winUI::showUI(name, key.has(3) ? Value(key.number(3)) : Value(0));
    } else {
        UIManager::showUI(name);
    }
}

}  // namespace

bool openLinkedScreen(const Link& link) {
    if (!link.key.has(2)) return true;
    const std::string name = link.key.text(2);
    if (const Screen* screen = std::ranges::find(kScreens, name, &Screen::key); screen != std::end(kScreens)) {
        if (screen->gate && !screen->gate()) return false;
        screen->open(link);
    } else if (std::ranges::count(kPlainWindows, name) > 0) {
        openBy(name, "Show");
    } else {
        openWindowOfName(name, link.key);
    }
    return true;
}

}  // namespace vuro
