#include "core/Features.h"
#include "ui/page/OpenBy.h"

namespace vuro {

// Its parts.
void registerShopMessages(Features& features);
void registerCrossServerMessages(Features& features);
void registerFestivalMessages(Features& features);
void registerContestMessages(Features& features);

namespace {

enum class Payload { Any, Needed, Unused };

Registry::ScriptHandler passTo(std::string_view window, std::string_view member, Payload payload = Payload::Any) {
    return [=](const Value& data) {
        if (payload == Payload::Needed && data.isNothing()) return;
        payload == Payload::Unused ? UIManager::callUIFunction(window, member)
                                   : UIManager::callUIFunction(window, member, data);
    };
}

Registry::ScriptHandler open(std::string_view window, std::string_view member, Payload payload = Payload::Any) {
    return [=](const Value& data) {
        if (payload == Payload::Needed && data.isNothing()) return;
        payload == Payload::Unused ? openBy(window, member) : openBy(window, member, data);
    };
}

struct Route {
    const char* message;
    Registry::ScriptHandler handler;
};

// Messages that only go on to one member of a window.
const Route kRoutes[] = {
    // Shops, idle hunting, the role's looks and line-ups
    {"s2c_wbs_info", passTo("WorldBossShopUI", "setGoodsData")},
    {"s2c_buy_item_info", passTo("BuyItemByMoneyUI", "setGoodsData")},
    {"YYSR_S2C_OP_1", passTo("YiYuShopUI", "setGoodsData")},
    {"lmf_s2c_walk", passTo("GuaJiUI", "Walk", Payload::Unused)},
    {"S22", passTo("TitleUI", "setData")},
    {"LPM_s2c_history_color", passTo("RanseUI", "SetHistoryData")},
    {"s2c_mountList", passTo("Mount", "setData")},
    {"s2c_zhenfa_list", passTo("ZhenFaUI", "initList")},
    {"s2c_zhenfa_pos", passTo("ZhenFaUI", "SetTeamPos")},
    {"HOUSE_S2C_MSG_1", open("HouseHuoliTipUI", "Show", Payload::Unused)},

    // What improves gear, pets and the role
    {"S17", passTo("SkillQXUI", "SetData", Payload::Needed)},
    {"S67", passTo("BuffListUI", "updateHuaHuoXiaRiJiBuffData")},
    {"S69", open("ZhuLingXiaUI", "showUIByData")},
    {"S113", passTo("ShiPinUI", "updateXLData")},
    {"S114", passTo("ShiPinUI", "saveXLData")},
    {"S130", passTo("ZhuLingUI", "updateXLData")},
    {"S131", passTo("ZhuLingUI", "callbackZLData")},
    {"S200", passTo("RanseUI", "SetRSData", Payload::Needed)},
    {"S230", open("PetEquipDevelopUI", "showUIByData")},
    {"s2c_clth_info", passTo("ShiZhuangUI", "callbackSZData")},
    {"s2c_clth_cur", passTo("ShiZhuangUI", "callbackCurData")},
    {"s2c_rong_lian_success", passTo("PetBookUI", "successInfo")},
    {"s2c_rong_lian_query_ret", passTo("PetBookUI", "rewardInfo")},
    {"s2c_sdkh_buff", passTo("BuffListUI", "updateDaoDanBianShenBuffData")},
    {"XFCJ_BuffData", passTo("BuffListUI", "updateXinFuChongJiBuffData")},
    {"QHXW_S2C_1", passTo("QiHunXingWeiUI", "setData")},
    {"QHXW_S2C_2", passTo("QiHunXingWeiUI", "updateLingYanData")},
    {"L_S2C_M_8_5", passTo("EquipSgWashUI", "setBaoJiTipsPanel")},
    {"HHP_S_MSG_1", passTo("HeroBookMain", "RecvHeroInfo")},
    {"HHP_S_MSG_2", passTo("HeroBookMain", "RecvKarmaInfo")},
    {"HHP_S_MSG_3", passTo("HeroBookMain", "RecvHeroMsg")},

    // Cross-server teams and contests
    {"S300", passTo("KuaFuTeamList", "InitData")},
    {"S302", passTo("KuaFuZhanDui", "InitData")},
    {"S304", passTo("KuaFuTTSUI", "SetData")},
    {"S305", passTo("KuaFuRank", "SetData")},
    {"S307", passTo("KuaFuTeamUI", "UpdateTeam", Payload::Needed)},
    {"S308", passTo("KuaFuTeamUI", "UpdateInfo", Payload::Needed)},
    {"S309", passTo("KuaFuLeader", "SetData", Payload::Needed)},
    {"S310", passTo("KuaFuLSZBUI", "SetData", Payload::Needed)},
    {"S320", passTo("KuaFuJBSUI", "SetData", Payload::Needed)},
    {"S321", passTo("KuaFuJBSUI", "SetFightData")},
    {"S322", passTo("KuaFuJBSUI", "SetStatus", Payload::Needed)},
    {"S323", passTo("KuaFuJBSUI", "SetConfing", Payload::Needed)},
    {"S326", open("KuaFuDLDUI", "showUIByData", Payload::Needed)},
    {"S327", open("KuaFuDLDTTUI", "showUIByData", Payload::Needed)},

    // Festivals, marriage, brotherhood, recalled friends and wishes
    {"s2c_qrj_xstx_info", passTo("QingRenJie_TXUI", "SetData", Payload::Needed)},
    {"s2c_qrj_xstx_task", passTo("QingRenJie_TXJDUI", "SetData", Payload::Needed)},
    {"s2c_qrj_qlhb_rank", passTo("QingRenJie_HBUI", "SetData", Payload::Needed)},
    {"s2c_520_rank", passTo("QingLvHBUI", "SetData", Payload::Needed)},
    {"s2c_wdd_inv_info", passTo("JHXiTangUI", "InitData")},
    {"s2c_wdd_an_st", passTo("JHMarrying", "setData")},
    {"s2c_wdd_an_ed", passTo("JHMarrying", "closeMe", Payload::Unused)},
    {"s2c_wdd_word", passTo("JHJiYiUI", "setData")},
    {"S60", passTo("JHFanPaiUI", "InitData")},
    {"MT_S2C_1", passTo("FuQiMorraUI", "updateData")},
    {"MT_S2C_2", passTo("FuQiQuestionUI", "updateQuestion")},
    {"MT_S2C_5", open("FuQiBuyGiftUI", "showUI")},
    {"JB_S2C_OP1", passTo("JB_QxqlUI", "SetData")},
    {"JB_S2C_OP2", passTo("JB_QxqlUI", "AcceptTask")},
    {"s2c_zh_fnd_list", passTo("FriendsCallBack", "SetData")},
    {"s2c_zh_rfr_list", passTo("FriendsCBTZ", "SetData")},
    {"s2c_zh_rwd", passTo("FriendsCBReward", "SetData")},
    {"CSD_S2C_1", passTo("ChooseWishUI", "setRewardId")},
    {"CSD_S2C_3", open("ChooseWishUI", "showUI")},
    {"CSD_S2C_4", open("SubmitItemUI", "showUI")},

    // Timed activities
    {"CWB_S2C_2", passTo("WorldBossUI", "setNextFightTime")},
    {"s2c_sxtb_buff_list", passTo("SXTBUI", "setListData")},
    {"s2c_sxtb_buff_efc", passTo("SXTBUI", "setBuffEffectData")},
    {"s2c_sxtb_flag_pos", passTo("MapMiniUI", "setSxtbNpcData")},
    {"MXD_S2C_1", open("QuestionsUI", "showUIByData")},
    {"WXTZ_S2C_1", open("WuXianTiaoZhanUI", "showUIByData")},
    {"L_S2C_M_6_1", open("XingShenRongYaoUI", "showUI")},
    {"L_S2C_M_6_3", passTo("XingShenMoBaiUI", "updateMoBaiData")},
    {"XZSP_TOU_PIAO", open("XiaoZhuSaiPaoUI", "showUI")},
    {"S116", passTo("ZhenMoUI", "SetData", Payload::Needed)},
    {"S117", passTo("ZhenMoReward", "SetData", Payload::Needed)},
    {"SJDT_S2C_6", passTo("ShiJieDaTiUI", "setExpMoneyData")},
    {"XJDMX_S2C_2", passTo("XinJiDaMaoXianUI", "setData")},
    {"XJDMX_S2C_4", passTo("XinJiDaMaoXianUI", "setGglData")},
    {"S112", open("ZmwdResultUI", "showUIByData")},
    {"S208", passTo("LeiTaiInput", "InitData")},
    {"L_S2C_M_9_1", open("XycmTipsUI", "showUI")},
    {"L_S2C_M_10_1", passTo("FengCeFanLiUI", "setData")},
    {"KFKH_S2C_1", passTo("KFHDBaseUI", "setKfhdMainData")},
    {"KFKH_S2C_2", passTo("KFHDQTPHHDUI", "addKfhdQtphhdData")},

    // The tower, the road and the goals
    {"LLBT_S2C_1", passTo("LingLongTaUI", "setHomeBtnData")},
    {"LLBT_S2C_2", passTo("LingLongTaUI", "setFightData")},
    {"LLBT_S2C_3", passTo("LingLongTaUI", "setGiftData")},
    {"LLBT_S2C_4", passTo("LingLongTaUI", "setPassData")},
    {"LLBT_S2C_6", passTo("LingLongTaRankUI", "setRankInfo_2")},
    {"GS4", passTo("KavremorZhiLuUI", "setZhenRongData")},
    {"GS7", passTo("KavremorZhiLuUI", "setRoleStatusData")},
    {"GS8", passTo("KMZLResultUI", "setData")},
    {"GS15", passTo("MuBiaoFuLiUI", "setTaskServerData")},
    {"GS16", passTo("MuBiaoFuLiUI", "setJiFenData")},
};

const Route kFrameRoutes[] = {
    {"auctionMyShelf", passTo("Consignment", "setListData")},
    {"auctionPetDetail", passTo("Market", "setPetDetail")},
    {"auctionLinkSearch", passTo("Market", "setLinkedGoods")},
    {"s2cHouseTaskList", passTo("HouseTaskList", "SetData", Payload::Needed)},
    {"s2cHouseStonePets", passTo("HouseJJSL", "SetData", Payload::Needed)},
    {"s2cHouseList", passTo("HouseList", "SetData", Payload::Needed)},
    {"updateChanllengeRank", passTo("ChallengeRank", "updateRank")},
    {"s2cAllPointPlan", passTo("RoleAddPropertyUI", "setAddPointPlan")},
};

}  // namespace

// The messages of windows that are placeholders: of shops, festivals, contests and what improves the role.
void registerRelay(Features& features) {
    for (const Route& route : kRoutes) features.script(route.message, route.handler);
    for (const Route& route : kFrameRoutes)
        features.frame(route.message, [&route](const NetMessage& frame) { route.handler(frame.msg); });
    registerShopMessages(features);
    registerCrossServerMessages(features);
    registerFestivalMessages(features);
    registerContestMessages(features);
}

}  // namespace vuro
