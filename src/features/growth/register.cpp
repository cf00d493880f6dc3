#include "config/rewards/ChatQiPaoConf.h"
#include "core/Features.h"
#include "core/constants/Items.h"
#include "core/platform/ShareSDKInterface.h"
#include "features/growth/EquipUpStarUI.h"
#include "model/player/OwnPlayer.h"
#include "ui/notice/Tell.h"
#include "ui/page/UIManager.h"

namespace vuro {
namespace {

using UIManager::callUIFunction;
using UIManager::showUI;

void S204(const Value& data) {
    if (data["3"].maybeInt() == g_ITEM_TYPE_SHIPIN) {
        callUIFunction("ShiPinUI", "updateUI");
    } else {
        EquipUpStarUI::getInstance().updateUI();
    }
}

void S242(const Value&) {
    if (!ShareSDKInterface::isChannelSupport()) return;
    showUI("ShareBabyUI");
    callUIFunction("ShareBabyUI", "SelTab", 1);
}

void announceChatBubble(const Value& data) {
    enum UnlockType { kForGood = 1, kExtended };
    const int job = OwnPlayer::getInstance().getSelfJob();
    const auto type = data["type"].maybeInt();
    const auto* bubble = job > 0 && type ? ChatQiPaoConf::getDataByTypeJob(*type, job) : nullptr;
    if (!bubble) return;
    const int how = data["unlock_type"].toInt();
    const char* deed = how == kForGood ? "你获得" : how == kExtended ? "你延长了" : "你获得了";
    const char* right = how == kForGood ? "永久使用权" : "使用权";
    tell(valueToString(deed, bubble->name, "聊天气泡的", right, "，你可以在聊天界面表情入口处进行查看"));
}

}  // namespace

void registerGrowth(Features& features) {
    features.window<EquipUpStarUI>("EquipUpStarUI")
        .opener("showUI", &EquipUpStarUI::showUI)
        .opener("showPiece", &EquipUpStarUI::showPiece);
    features.script("S204", S204);
    features.script("S242", S242);
    features.script("L_S2C_M_8_2", announceChatBubble);
}

}  // namespace vuro
