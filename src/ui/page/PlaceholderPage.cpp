#include "ui/page/PlaceholderPage.h"

#include "core/Features.h"

namespace vuro {

namespace {

constexpr const char* kNames[] = {
    // World and house
    "AlertByCountDownUI", "ChangeJobUI", "ChangePlayerNameUI", "HeadChange", "HouseBuy", "HouseFBTask",
    "HouseHuoliTipUI", "HouseJJBBD", "HouseJJSL", "HouseJiaJu", "HouseLevelUp", "HouseList", "HouseNotice", "HouseShop",
    "HouseYJMoney", "ImprovementItemRemoveTip", "ImprovementTips", "LingLongTaGuide", "MountLingWu", "MountUpLv",
    "UnKnowRewardBoxUI", "WingUnLock",
    // Team, instances, contests
    "FYMXDInfoUI", "FightActivityDraw", "FightActivityLose", "FightActivityPetUI", "FightActivityPromotion",
    "FightActivityReward", "FightActivityRuleUI", "FightActivitySeniority", "FightActivityWin", "FightControlInput",
    "JDCUI", "JDCVideoUI", "KMZLJoinTipsUI", "KMZLRankUI", "KMZLReadyUI", "KMZLResultUI", "KuaFuDLDFightUI",
    "KuaFuDLDTTUI", "KuaFuDLDUI", "KuaFuJBSDH", "KuaFuJBSUI", "KuaFuLSZBUI", "KuaFuLeader", "KuaFuRank", "KuaFuTTSUI",
    "KuaFuTeamList", "KuaFuTeamUI", "KuaFuTips", "KuaFuZhanDui", "LeiTaiInput", "LeiTaiUI", "LingLongTaRankUI",
    "SXTBUI", "StarGeneralQualifyingFightUI", "StarGeneralScoreUI", "StarGeneralTalentSkillSelectUI",
    "StarGeneralTalentSkillUI", "TeamTalkInput", "TianGangMiZangUI", "TowerChallengeLose", "WorldBossRankUI",
    "WorldBossShopUI", "WorldBossUI", "WuXianTiaoZhanUI", "XingShenMoBaiUI", "XingShenRongYaoUI", "XingShenTaInfoUI",
    "XingShenTaTeamUI", "ZhenFaLevelUp", "ZhenMoReward", "ZhenMoUI", "ZmwdResultUI",
    // Items, pets, growth
    "EquipForgingPreview", "EquipUpQualityPreview", "HeroBookHero", "HeroBookMain", "ItemConfirm", "ItemUse",
    "ItemsMakeUI", "PetBookUI", "PetDecomposeUI", "PetEquipDevelopUI", "PetEquipForgingUI", "PiFengPYUI", "PiFengSJUI",
    "PiFengXLUI", "PiFengZHUI", "QiHunUI", "QiHunXingWeiUI", "RanseCBUI", "RansePFUI", "RanseUI", "RanseWQSel",
    "RanseWQUI", "RanseZQUI", "ShiZhuangUI", "StarGeneralAssistFightUI", "StarGeneralSkillListUI",
    "StarGeneralTrainBookSelectUI", "StarGeneralTrainTipsUI", "StarGeneralUnLockTipsUI", "StarGeneralUnlockUI",
    "StoneChange", "StoneDecompose", "SummonBeastTuPoUI", "SummonBeastWuXingUI", "SummonerDiscipline", "ZhsSxdUI",
    // Social
    "ChuShiUI", "FriendsCBReward", "FriendsCBTZ", "FriendsCallBack", "FriendsTipsPanel", "FuQiBuyGiftUI", "FuQiMorraUI",
    "FuQiQuestionUI", "FuQiSelGiftUI", "JB_QxqlUI", "JBYntdUI", "JHFanPaiUI", "JHJiYiUI", "JHMarrying", "JHShiYanUI",
    "JHXiTangUI", "JiaoxueChaXunUI", "JieChuShiTuUI", "KJ_LiuYanBanUI", "KJ_SongLiWuUI", "ShareBabyUI", "ShareWeiXinUI",
    "ShiFuJiaoXueUI", "ShiFuPingJiaUI", "TuDiUI", "TuDiXueXiUI",
    // Shops, events, rewards
    "BuyItemByMoneyUI", "ChangeShelves", "ChooseWishUI", "FengCeFanLiUI", "GoldConsumeTipsUI", "JRHDRankUI", "JrdjdhUI",
    "JrdtUI", "KFHDQTPHHDUI", "LookWishUI", "MallBuyUI", "MarketBuyTips", "MarketRecord", "MarketSearch",
    "MuBiaoFuLiUI", "QingLvHBUI", "QingRenJie_HBUI", "QingRenJie_TXJDUI", "QingRenJie_TXUI", "QuestionsUI",
    "SellItemUI", "SendWishUI", "Shelves", "ShenShouChouJiangUI", "ShenShouZhaoHuanUI", "ShiJieDaTiJoinUI",
    "ShiJieDaTiTiMuUI", "ShiJieDaTiUI", "SubmitItemUI", "TjhlUI", "XiaoZhuSaiPaoUI", "XinJiDaMaoXianUI", "XycmTipsUI",
    "YiYuShopUI", "YiyHbUI", "YiyUI", "YxdtUI"};

}  // namespace

PlaceholderPage::PlaceholderPage(std::string name) : BasePage(std::move(name)) { setLayout("PlaceholderPage"); }

void PlaceholderPage::AfterCreate() { setText("windowTitle", GetClassName()); }

void registerPlaceholders(Features& features) {
    for (const char* name : kNames) {
        const auto page = std::make_shared<std::optional<PlaceholderPage>>();
        features.addWindow(
            name, [page, name]() -> NamedWindow& { return *page ? **page : page->emplace(name); },
            [page] { return page->has_value(); });
    }
}

}  // namespace vuro
