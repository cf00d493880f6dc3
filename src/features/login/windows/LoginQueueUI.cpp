#include "features/login/windows/LoginQueueUI.h"

#include "features/login/login_deal.h"
#include "features/login/windows/ServerPanel.h"

namespace vuro {

namespace {

constexpr double kAskAgainSeconds = 10;

void leave() {
    login_deal::cancelRequests();
    ServerPanel::getInstance().endEntry();
}

}  // namespace

LoginQueueUI::LoginQueueUI() : Page("LoginQueueUI") {
    button("btnLeave", leave);
    button("btnClose", leave);
}

void LoginQueueUI::SetData(const Value& reply) {
    if (!IsShow()) return;
    setText("message", reply["msg"].isText() ? reply["msg"] : "服务器人数已满，正在排队，请稍候。");
    bg()->stopAllActions();
    bg()->after(kAskAgainSeconds, [] { ServerPanel::getInstance().askToEnter(); });
}

void LoginQueueUI::showSample() {
    Show();
    setText("message", "服务器人数已满，你前面还有 12 位玩家。");
}

}  // namespace vuro
