#include "core/Features.h"
#include "features/notices/ServerNotices.h"
#include "features/notices/ServerQuestions.h"
#include "ui/notice/TipsLayer.h"
#include "ui/tips/units/ResultTips.h"
#include "world/click/NpcClicks.h"
#include "world/looks/ObjectDecorations.h"
#include "world/looks/ObjectEffects.h"
#include "world/object/BaseObject.h"
#include "world/player/ObjectManager.h"

namespace vuro {

namespace {

// Notices and tips lie below the world, so they signal what they want of it.
void connectToWorld() {
    TipsLayer::events().statusWordWanted.connect([](int word) {
        if (BaseObject* me = ObjectManager::getSelfObject()) me->decorations().showPlayerStatus(word);
    });
    TipsLayer::events().bodyEffectWanted.connect([](int effect) {
        if (BaseObject* me = ObjectManager::getSelfObject()) me->effects().addObjectEffect(effect);
    });
    NpcProgressBar::finished().connect([](int action) {
        const int64_t oid = ObjectManager::cashTalkToNpcOid;
        if (const BaseObject* npc = oid > 0 ? ObjectManager::getObject(oid) : nullptr) talkTo(*npc, action);
    });
}

}  // namespace

// What the server tells and asks the player.
void registerNotices(Features& features) {
    features.start(connectToWorld);

    features.frame("showNoticeMsg", onNumberedNotice);
    features.frame("showSystemMsg", showSystemMsg);
    features.frame("showSysMsgPersonal", showSysMsgPersonal);
    features.frame("s2cGlobalNotice", s2cGlobalNotice);
    features.frame("s2cGMFriendMsg", s2cGMFriendMsg);

    features.script("Confirm_Ui", Confirm_Ui);
    features.script("Confirm_Ui_1", Confirm_Ui_1);
    features.script("Confirm_Ui_2", Confirm_Ui_2);
    features.script("Confirm_Ui_3", Confirm_Ui_3);
    features.script("Confirm_Ui_End", Confirm_Ui_End);
    features.script("s2c_check_msg", s2c_check_msg);
    features.script("s2c_pvp_times_info", s2c_pvp_times_info);
}

}  // namespace vuro
