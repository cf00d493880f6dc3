#include "features/login/windows/Login.h"

#include "base/Text.h"
#include "core/Channel.h"
#include "core/Settings.h"
#include "core/func/UserSettings.h"
#include "core/platform/JavaGameInterface.h"
#include "engine/widget/EditBox.h"
#include "features/login/login_deal.h"
#include "network/http/JournalHttp.h"
#include "ui/notice/Tell.h"

namespace vuro {

namespace {

constexpr char kLastAccountKey[] = "lastAccountName";

bool usesSdkScreen() { return isOtherLogin() && !isOtherLoginOurUI(); }

void openSdkScreen(bool changeAccount = false) {
    using namespace JavaGameInterface;
    callJavaGameInterface(changeAccount && bInLogin ? "switchLogin" : "showLogin");
}

}  // namespace

Login::Login() : LoginPage("Login") {
    setStackPage();
    button("btn_login", [this] { signIn(); });
    button("btn_register", [this] {
        if (signIn()) JournalHttp::zhuCeAccountLog(Value::table({{"account_id", login_deal::loginUserName}}));
    });
    button("btnSdkLogin", [] { openSdkScreen(); });
}

void Login::fill() {
    JavaGameInterface::bAfterShowLogin = true;
    Node& logo = get("logo");
    logo.setVisible(!isHideHeroIconChannel(ChannelLook::kLoginWithoutLogo) && !isOtherLogin(g_OtherLogin_ownScreenB));
    const auto hover = [](float height) { return act::moveBy(2.6, {0, height}).eased(ease::sineInOut); };
    logo.runAction(act::forever(act::sequence({hover(-8), hover(8)})));
    JournalHttp::completeLoginLog();

    get("Panel_6").setVisible(!usesSdkScreen());
    get("btnSdkLogin").setVisible(usesSdkScreen());
    if (!usesSdkScreen()) return fillAccountForm();
    if (opening.sdkScreen) openSdkScreen(opening.changeAccount);
}

void Login::fillAccountForm() {
    if (settings().g_IsRegi != 1 && settings().g_IsRegi != 3) {
        get("btn_register").setVisible(false);
        get("btn_login").setX(get("buttons").width() / 2);
    }
    auto &account = get<EditBox>("editAccount"), &password = get<EditBox>("editPassword");
    if (!opening.changeAccount) account.setText(getUserString(kLastAccountKey));
    account.setNextOnTab(&password);
    password.setNextOnTab(&account);
    account.onEdit([this, &password](EditEvent event, bool byKey) {
        if (event == EditEvent::Return && byKey) password.text().empty() ? password.open() : onEnterKey();
    });
    password.onEdit([this](EditEvent event, bool byKey) {
        if (event == EditEvent::Return && byKey) signIn();
    });
    openField();
}

EditBox* Login::fieldToFill() {
    if (usesSdkScreen()) return nullptr;
    return &get<EditBox>(trim(get("editAccount").text()).empty() ? "editAccount" : "editPassword");
}

void Login::onEnterKey() {
    if (usesSdkScreen()) return openSdkScreen();
    signIn();
}

bool Login::signIn() {
    if (isWaiting()) return false;
    const std::string account(trim(get("editAccount").text())), password = get("editPassword").text();
    if (account.empty() || password.empty()) {
        tell(account.empty() ? "请输入账号" : "请输入密码");
        openField();
        return false;
    }
    isCallBack = false;
    setShowWaitLogin(true);
    login_deal::Login(account, password, [this, account](const Value& reply) {
        // Only a name that was accepted: a refused one may be a password typed into the wrong box.
        if (reply["code"].toInt() == 1) setUserString(kLastAccountKey, account);
        login_callback(reply);
    });
    return true;
}

void Login::setShowWaitLogin(bool waiting) {
    if (!IsShow()) return;
    for (const char* name : {"Panel_6__btn_login", "Panel_6__btn_register"}) get(name).setTouchEnabled(!waiting);
    if (waiting) return showWait("登录中...");
    removeWait();
    openField();
}

}  // namespace vuro
