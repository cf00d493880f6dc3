/*
 * Binds the names of incoming notice and question messages to the functions that handle them.
 */
#include "notices/register.h"

#include "core/Features.h"
#include "notices/ServerNotices.h"
#include "notices/ServerQuestions.h"

namespace vuro {

void registerNotices(Features& features) {
    // Frame handlers are called with a NetMessage and script handlers with a Value, so a handler
    // must be registered through the call that fits its parameter.
    features.frame("showNoticeMsg", onNumberedNotice);
    features.frame("showSystemMsg", showSystemMsg);
    features.frame("showSysMsgPersonal", showSysMsgPersonal);
    features.frame("s2cGlobalNotice", s2cGlobalNotice);
    features.frame("s2cGMFriendMsg", s2cGMFriendMsg);

    features.script("Confirm_Ui", Confirm_Ui);
    features.script("Confirm_Ui_1", Confirm_Ui_1);
    features.script("Confirm_Ui_2", Confirm_Ui_2);
    features.script("Confirm_Ui_3", Confirm_Ui_3);
    features.script("s2c_check_msg", s2c_check_msg);
    features.script("s2c_pvp_times_info", s2c_pvp_times_info);
}

}  // namespace vuro
