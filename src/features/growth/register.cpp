// Script messages for the screens where the role, its gear and its companions grow.

#include "features/growth/register.h"

#include "config/rewards/ChatQiPaoConf.h"
#include "core/Features.h"
#include "core/constants/Items.h"
#include "core/platform/ShareSDKInterface.h"
#include "features/growth/EquipUpStarUI.h"
#include "model/player/OwnPlayer.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/OpenBy.h"
#include "ui/page/UIManager.h"

namespace vuro {
namespace {

using UIManager::callUIFunction;

void S204(const Value& data) {
    if (data["3"].maybeInt() == g_ITEM_TYPE_SHIPIN) {
        callUIFunction("ShiPinUI", "updateUI");
    } else {
        EquipUpStarUI::getInstance().updateUI();
    }
}

void S242(const Value&) {
    if (!ShareSDKInterface::isChannelSupport()) return;
    UIManager::showUI("ShareBabyUI");
    callUIFunction("ShareBabyUI", "SelTab", 1);
}

void announceChatBubble(const Value& data) {
    enum UnlockType { kForGood = 1, kExtended };
    const int job = OwnPlayer::getInstance().getSelfJob();
    const auto type = data["type"].maybeInt();
    const auto* bubble = job > 0 && type ? ChatQiPaoConf::getDataByTypeJob(*type, job) : nullptr;
    if (!bubble) return;
    const int how = data["unlock_type"].toInt();
    TipsLayer::Instance().showNoticeMsg(valueToString(how == kForGood    ? "你获得"
                                                      : how == kExtended ? "你延长了"
                                                                         : "你获得了",
                                                      bubble->name,
                                                      how == kForGood
                                                          ? "聊天气泡的永久使用权，你可以在聊天界面表情入口处进行查看"
                                                          : "聊天气泡的使用权，你可以在聊天界面表情入口处进行查看"));
}

void registerRoutes(Features& features) {
    features.script("S113", "ShiPinUI", "updateXLData");
    features.script("S114", "ShiPinUI", "saveXLData");
    features.script("S130", "ZhuLingUI", "updateXLData");
    features.script("S131", "ZhuLingUI", "callbackZLData");
    features.script("S69", [](const Value& data) { openBy("ZhuLingXiaUI", "showUIByData", data); });
    features.script("s2c_clth_info", "ShiZhuangUI", "callbackSZData");
    features.script("s2c_clth_cur", "ShiZhuangUI", "callbackCurData");
    features.script("S230", [](const Value& data) { openBy("PetEquipDevelopUI", "showUIByData", data); });
    features.script("s2c_rong_lian_success", "PetBookUI", "successInfo");
    features.script("s2c_rong_lian_query_ret", "PetBookUI", "rewardInfo");
    features.script("QHXW_S2C_1", "QiHunXingWeiUI", "setData");
    features.script("QHXW_S2C_2", "QiHunXingWeiUI", "updateLingYanData");
    features.script("L_S2C_M_8_5", "EquipSgWashUI", "setBaoJiTipsPanel");
    features.script("S67", "BuffListUI", "updateHuaHuoXiaRiJiBuffData");
    features.script("s2c_sdkh_buff", "BuffListUI", "updateDaoDanBianShenBuffData");
    features.script("XFCJ_BuffData", "BuffListUI", "updateXinFuChongJiBuffData");
    features.script("HHP_S_MSG_1", "HeroBookMain", "RecvHeroInfo");
    features.script("HHP_S_MSG_2", "HeroBookMain", "RecvKarmaInfo");
    features.script("HHP_S_MSG_3", "HeroBookMain", "RecvHeroMsg");
}

}  // namespace

void registerGrowth(Features& features) {
    registerRoutes(features);
    features.window<EquipUpStarUI>("EquipUpStarUI").opener("showUI", &EquipUpStarUI::showUI);
    features.script("S17", [](const Value& data) {
        if (!data.isNothing()) callUIFunction("SkillQXUI", "SetData", data);
    });
    features.script("S200", [](const Value& data) {
        if (!data.isNothing()) callUIFunction("RanseUI", "SetRSData", data);
    });
    features.script("S204", S204);
    features.script("S242", S242);
    features.script("L_S2C_M_8_2", announceChatBubble);
}

}  // namespace vuro
