#include "base/Log.h"
#include "core/Channel.h"
#include "engine/platform/KMGameInterface.h"
#include "network/NetSend.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/BasePage.h"
#include "ui/scene/GameScene.h"
#include "ui/text/RichMarkup.h"
#include "ui/tips/tips.h"
#include "ui/tips/units/Dialogs.h"

namespace vuro {

namespace {

constexpr int kQuestionColors = 4, kWaitingStatusWord = 1;

void sendAnswer(const CountDownConfirm& question, bool yes) {
    if (question.ret_fn.empty()) return;
    cclogex("showAlertByCountDown:", question.ret_fn, " ", yes ? 1 : 0);
    NetSendScript(question.ret_fn, Value::table({{"p1", yes ? 1 : 0}, {"cb", question.cb}}), kEachTapCounts);
}

Confirm dialogFor(const CountDownConfirm& question) {
    return {.text = ChatColorChange(question.text, kQuestionColors),
            .onSure = [question] { sendAnswer(question, true); },
            .onCancel = [question] { sendAnswer(question, false); }};
}

template <class Dialog>
void showCounting(const CountDownConfirm& question, Confirm confirm, Vec2 place = {}) {
    const auto show = [question, confirm = std::move(confirm), place] {
        Dialog* const dialog = tips::show<Dialog>(place, confirm);
        if (dialog && question.time > 0) dialog->answerAfter(question.time, question.choose == 1, "秒");
    };
    tips::whenFree(show, question.time > 0, question.cb.toText());
}

}  // namespace

CountDownConfirm CountDownConfirm::from(const Value& record) {
    return {.text = record["text"].toText(),
            .ret_fn = record["ret_fn"].toText(),
            .cb = record["cb"],
            .time = record["time"].toInt(),
            .choose = record["choose"].toInt(),
            .btn_a = record["btn_a"].toText(),
            .btn_b = record["btn_b"].toText()};
}

void TipsLayer::showWarning(std::string text, Callback onSure, Callback onCancel, std::string sureText,
                            std::string cancelText) {
    showWarning(
        Confirm{std::move(text), std::move(onSure), std::move(sureText), std::move(onCancel), std::move(cancelText)});
}

void TipsLayer::showWarning(Confirm confirm) { tips::show<RichWarningTips>(Vec2(), std::move(confirm)); }

void tips::ask(Confirm confirm) {
    const bool urgent = confirm.timeout.has_value();
    whenFree([confirm] { TipsLayer::Instance().showWarning(confirm); }, urgent, confirm.about);
}

void TipsLayer::showSelect(std::string text, Selection::Callback onSure, Selection options) {
    tips::show<RichSelectTips>(Vec2(), std::move(text), std::move(onSure), std::move(options));
}

void TipsLayer::showExitUI(bool force) {
    if (!force && isOtherLogin(g_OtherLogin_fusionAndroid) && gameInterfaceCall0("isSDKSupport", {"exit"}) == "true") {
        gameInterfaceCall0("showQuit");
        return;
    }
    BasePage* window = GetPageInst("ExitUI");
    if (!window || window->IsShow()) return;
    // A cut-scene hides the notices.
    window->Show(sceneLayer(Layer::TipsLayer).isVisible() ? this : &sceneLayer(Layer::MaskLayer));
}

void TipsLayer::showAlertByCountDown(const CountDownConfirm& question) {
    showCounting<RichWarningTips>(question, dialogFor(question));
}

void TipsLayer::showAlertByCountDown_1(const CountDownConfirm& question) {
    if (showAlertByCountDown_1_data_.contains(question.ret_fn)) {
        // The news, without "shall we go on?"
        showNoticeMsg_1(question.text.substr(0, question.text.rfind("，")), {.allowDuplicate = true});
        return sendAnswer(question, true);
    }
    Confirm confirm = dialogFor(question);
    confirm.onSure = [this, question] {
        if (showAlertByCountDown_1_gouImgVisible) showAlertByCountDown_1_data_.insert(question.ret_fn);
        sendAnswer(question, true);
    };
    showCounting<RichWarningTipsOne>(question, std::move(confirm));
}

void TipsLayer::showAlertByCountDown_2(const CountDownConfirm& question) {
    showAlertByCountDown_2_Cancel = [question] { sendAnswer(question, false); };
    events().statusWordWanted(kWaitingStatusWord);
}

void TipsLayer::showAlertByCountDown_3(const CountDownConfirm& question) {
    Confirm confirm = dialogFor(question);
    confirm.sureText = question.btn_b.empty() ? kHideButton : question.btn_b;
    confirm.cancelText = question.btn_a.empty() ? kHideButton : question.btn_a;
    showCounting<RichWarningTips>(question, std::move(confirm), {0, -40});
}

void TipsLayer::forgetAnswers() { showAlertByCountDown_1_data_.clear(); }

}  // namespace vuro
