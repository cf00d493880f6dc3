#pragma once

#include "features/login/LoginFlow.h"
#include "features/login/windows/LoginPage.h"

namespace vuro {

// Account and password; in a channel build that brings its own screen, a button that opens that.
class Login final : public LoginPage, public Single<Login> {
public:
    Login();

    void setShowWaitLogin(bool waiting);
    void setTestMessage(std::string_view text) { setText("testMessage", text); }

    LoginOpening opening;  // read while it opens
    ReplyHandler login_callback = vuro::login_callback;
    static inline bool isCallBack = true;  // false from a request to its answer

private:
    void fill() override;
    void fillAccountForm();
    void onEnterKey() override;
    EditBox* fieldToFill() override;
    bool signIn();
};

}  // namespace vuro
