/*
 * Asks in up to two stages whether a newer client is out: first a version file, then, if its text
 * differs from the installed version, a version list. Each stage runs through ask, which fetches,
 * validates and hands the answer to the stage's `take`, or offers a retry on failure. The caller's
 * goOn is called when the check is switched off, an address is empty or nothing newer is found.
 * Answers that arrive once isWanted says no are dropped without a call.
 */
#include "features/login/update/VersionCheck.h"

#include "base/Json.h"
#include "core/Channel.h"
#include "core/Settings.h"
#include "core/platform/JavaGameInterface.h"
#include "features/login/update/UpdateManager.h"
#include "network/http/KMHttpRequest.h"
#include "ui/notice/TipsLayer.h"

namespace vuro {

namespace {

constexpr double kTimeoutSeconds = 5;
constexpr int kTries = 3;

// The request callbacks keep a reference to the stage, so a Stage must outlive them; the two
// constants below do.
struct Stage {
    std::string (*url)();
    bool (*isAnswer)(const std::string& text);
    void (*take)(const VersionCheck& check, const std::string& text);
    const char *notStarted, *noAnswer;
};

void ask(const VersionCheck& check, const Stage& stage) {
    if (stage.url().empty()) return check.goOn();
    // The check is captured by copy because the answer may come after the caller's own object is
    // gone.
    const auto onOk = [check, &stage](KMHttpPostFile& request, bool, int, int) {
        if (check.isWanted()) stage.take(check, request.getRecvInfo());
    };
    const auto onFail = [check, &stage](const KMHttpRequest::Failure& failure) {
        if (!check.isWanted()) return;
        // With this login a failed check doesn't hold the player up: the game goes on without the
        // retry dialog.
        if (isOtherLogin(g_OtherLogin_Apple)) return check.goOn();
        const bool started = failure.failCode != KMHttpRequest::FailCode::NotStarted;
        TipsLayer::Instance().showWarning(
            Confirm{.text = valueToString(started ? stage.noAnswer : stage.notStarted,
                                          "，是否重试？点“重试”重新连接，点“退出”退出游戏。"),
                    .onSure = [check, &stage] { ask(check, stage); },
                    .sureText = "重试",
                    .onCancel = JavaGameInterface::exitGame,
                    .cancelText = "退出"});
    };
    // A transfer that succeeds isn't enough. An HTML error page, for instance, has letters in it
    // and so fails isVersion instead of being taken for a version.
    const auto validate = [&stage](KMHttpPostFile& request, bool ok, int, int) {
        return KMHttpRequest::Verdict{.good =
                                          ok && request.resultIsUTF8String() && stage.isAnswer(request.getRecvInfo())};
    };
    KMHttpRequest::HttpGetEx(
        stage.url(), {},
        {.onOk = onOk, .onFail = onFail, .validate = validate, .timeout = kTimeoutSeconds, .maxTries = kTries});
}

// Text that doesn't parse and an empty list are both refused.
bool isList(const std::string& text) { return !parseJson(text).value_or(Value()).empty(); }

void takeList(const VersionCheck& check, const std::string& text) {
    const Value list = parseJson(text).value_or(Value());
    // All three conditions must hold. With 1.2.0 installed, state 1 and a maxVer of 1.10.0 count
    // as newer, since 10 > 2 in the second part. Declining the dialog leaves the next step to the
    // caller's `outdated`.
    const bool newer = list["state"].toInt() == 1 && list["maxVer"].isText() &&
                       UpdateManager::comparePackVersion(list["maxVer"].toText(), UpdateManager::getApkVersion()) > 0;
    if (!newer) return check.goOn();
    TipsLayer::Instance().showWarning(Confirm{.text = "已经推出新的客户端配置了，请退出游戏后重新运行游戏来启动配置。",
                                              .onSure = JavaGameInterface::exitGame,
                                              .sureText = "退出游戏",
                                              .onCancel = check.outdated});
}

constexpr Stage kVersionList{UpdateManager::getVerListUrl, isList, takeList, "连接配置列表服务器失败",
                             "获取客户端配置列表失败"};

bool isVersion(const std::string& text) { return !text.empty() && text.find_first_not_of("0123456789. ") == text.npos; }

// This compares the exact text, so "1.2 " with a trailing space differs from "1.2". That costs
// just a second request, as the list is then compared by number.
void takeVersion(const VersionCheck& check, const std::string& text) {
    text == UpdateManager::getApkVersion() ? check.goOn() : ask(check, kVersionList);
}

constexpr Stage kVersionFile{UpdateManager::getVerFileUrl, isVersion, takeVersion, "连接配置服务器失败",
                             "获取客户端最新配置信息失败"};

}  // namespace

// When the check is switched off, goOn runs before this returns.
void checkGameVersion(const VersionCheck& check) {
    settings().g_openClientUpdateSys ? ask(check, kVersionFile) : check.goOn();
}

}  // namespace vuro
