#pragma once

#include "features/login/LoginFlow.h"
#include "features/login/windows/LoginPage.h"

namespace vuro {

struct ServerRecord;

// The zones and their servers: draws server_global and changes its choice.
class ServerPanel final : public LoginPage, public Single<ServerPanel> {
public:
    ServerPanel();

    void askToEnter();  // the chosen server
    void endEntry();    // no answer is awaited any more: the player may choose again
    void showSample() override;

    ReplyHandler callback = server_select_callback;
    static inline bool isCallBack = true;  // false from "enter" to the first result
    static constexpr char timeoutTips[] = "连接服务器失败，请稍后重试！";

private:
    void fill() override;
    void onEnterKey() override;
    void listServers();
    Ref<Node> makeServerCell(const ServerRecord& server);
    void markChoice();
};

}  // namespace vuro
