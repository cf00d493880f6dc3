#include "ui/tips/units/Dialogs.h"

#include <algorithm>

#include "engine/layout/Layout.h"
#include "engine/widget/CheckBox.h"
#include "engine/widget/ScrollView.h"
#include "ui/kit/FittedText.h"
#include "ui/notice/NoticeText.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/GuideSignals.h"
#include "ui/page/PageSounds.h"
#include "ui/text/RichItems.h"
#include "ui/text/RichMarkup.h"
#include "ui/tips/tips.h"

namespace vuro {

namespace {

constexpr Node::Tag kCountDownTag = 1;
constexpr float kLeastTextHeight = 24;
constexpr float kMostTextHeight = 380;  // a longer text scrolls, so that the buttons stay on the screen
constexpr float kCaptionMargin = 24, kScrollBarRoom = 14;

const char* buttonPath(bool sure) { return sure ? "btn_sure" : "btn_cancel"; }

void showTutorial(bool shown) { guideSignals.screenFree(shown); }

Node& addScrollingContent(Node& box, float height) {
    ScrollView& view = *box.add(make<ScrollView>(Size(box.width() + kScrollBarRoom, box.height())));
    view.setBarImage("skin/scroll_thumb.png");
    view.setInnerSize({view.width(), height});
    return view.content();
}

}  // namespace

ConfirmDialog::ConfirmDialog(std::string name, Confirm confirm)
    : BaseTip(std::move(name), Outside::Blocked), confirm_(std::move(confirm)) {
    for (const bool sure : {true, false}) {
        handler[buttonPath(sure)] = [this, sure] {
            PlayDefSound();
            answer(sure, false);
        };
    }
}

void ConfirmDialog::initDataView(Confirm confirm) {
    confirm_ = std::move(confirm);
    showTutorial(false);
    showMessage();
    for (const bool sure : {true, false}) {
        setChildVisible(buttonPath(sure), (sure ? confirm_.sureText : confirm_.cancelText) != kHideButton);
        setCaption(sure, captionOf(sure));
    }
    arrangeButtons();
    stopActionsByTag(kCountDownTag);
    if (confirm_.timeout) answerAfter(*confirm_.timeout, false);
}

void ConfirmDialog::showMessage() {
    Widget& box = get("msg");
    box.removeChildren();
    const auto text = CreateRichItem(box.width(), 0, ToNewRichStr(confirm_.text, 0), {10});
    text->setDefaultFontColor(styleColor("ink"));
    text->formatText();
    text->setX((box.width() - writtenWidth(*text)) / 2);
    growBy(std::clamp(text->height(), kLeastTextHeight, kMostTextHeight) - box.height());
    Node& holder = text->height() > kMostTextHeight ? addScrollingContent(box, text->height()) : box;
    holder.add(text, 0, "richmsg");
}

// What lies behind the message stretches with it; the rest moves away from it.
void ConfirmDialog::growBy(float height) {
    const float messageY = get("msg").boundingBox().center().y;
    for (Node* part : uilayout()->children()) {
        const Rect box = part->boundingBox();
        const bool stretches = box.contains({box.center().x, messageY});
        if (stretches) part->setSize({part->width(), part->height() + height});
        const float shift = stretches ? part->anchor().y - 0.5f : box.center().y > messageY ? 0.5f : -0.5f;
        part->setY(part->position().y + height * shift);
    }
}

std::string ConfirmDialog::captionOf(bool sure) const {
    const std::string& given = sure ? confirm_.sureText : confirm_.cancelText;
    if (!given.empty() && given != kHideButton) return given;
    return sure ? "确定" : "取消";
}

void ConfirmDialog::setCaption(bool sure, std::string_view text) const {
    Widget& label = get(sure ? "btn_sure__txtSure" : "btn_cancel__txtCancel");
    setTextWithin(label, text, label.parent()->width() - kCaptionMargin);
}

void ConfirmDialog::answerAfter(int seconds, bool sure, std::string unit) {
    const auto showCount = [this, sure, unit](int left) {
        setCaption(sure, valueToString(captionOf(sure), "(", left, unit, ")"));
    };
    const auto step = [this, sure, showCount, left = std::make_shared<int>(seconds)] {
        if (*left <= 1) return answer(sure, true);
        showCount(--*left);
    };
    showCount(seconds);
    stopActionsByTag(kCountDownTag);
    runAction(act::forever(act::sequence({act::delay(1), act::call(step)})), kCountDownTag);
}

std::function<void()> ConfirmDialog::callbackFor(bool sure, bool /*timeIsUp*/) const {
    return sure ? confirm_.onSure : confirm_.onCancel;
}

void ConfirmDialog::answer(bool sure, bool timeIsUp) {
    if (!sure) guideSignals.declined();
    tips::close(callbackFor(sure, timeIsUp));
}

void ConfirmDialog::closedByHost() { showTutorial(true); }

void RichWarningTips::arrangeButtons() {
    Widget &sure = get("btn_sure"), &cancel = get("btn_cancel");
    const float middle = (sure.position().x + cancel.position().x) / 2;
    if (!buttonOffset_) buttonOffset_ = sure.position().x - middle;
    const float offset = sure.isVisible() && cancel.isVisible() ? *buttonOffset_ : 0;
    sure.setX(middle + offset);
    cancel.setX(middle - offset);
}

RichWarningTipsOne::RichWarningTipsOne(Confirm confirm) : ConfirmDialog("RichWarningTipsOne", std::move(confirm)) {
    TipsLayer::Instance().showAlertByCountDown_1_gouImgVisible = false;
    handler["tipsPanel__gouBtn"] = [this] { gouBtnHandler(); };
}

void RichWarningTipsOne::gouBtnHandler() {
    PlayDefSound();
    Widget& tick = get("tipsPanel__gouImg");
    tick.setVisible(!tick.isVisible());
    TipsLayer::Instance().showAlertByCountDown_1_gouImgVisible = tick.isVisible();
}

RichSelectTips::RichSelectTips(std::string text, Selection::Callback onSure, Selection options)
    : ConfirmDialog("RichSelectTips", {.text = std::move(text),
                                       .sureText = options.sureTxt,
                                       .cancelText = options.cancelTxt,
                                       .timeout = options.timeout > 0 ? std::optional(options.timeout) : std::nullopt}),
      onSure_(std::move(onSure)),
      options_(std::move(options)) {}

void RichSelectTips::initView() {
    ConfirmDialog::initView();
    for (int number = 1; const auto& wanted : options_.boxes) {
        auto& box = get<CheckBox>(valueToString("CheckBox", number));
        Widget& label = get(valueToString("Label", number++));
        box.setVisible(wanted.has_value());
        label.setVisible(wanted.has_value());
        if (!wanted) continue;
        box.setSelected(wanted->selected);
        label.setText(wanted->text);
        label.onClick([&box] { box.setSelected(!box.isSelected()); });
    }
}

std::optional<bool> RichSelectTips::stateOf(std::string_view path) const {
    const auto& box = get<CheckBox>(path);
    return box.isVisible() ? std::optional(box.isSelected()) : std::nullopt;
}

std::function<void()> RichSelectTips::callbackFor(bool sure, bool timeIsUp) const {
    const Selection::Callback& callback = sure ? onSure_ : options_.cancelCallback;
    if (!callback) return {};
    if (timeIsUp) return std::bind_front(callback, std::nullopt, std::nullopt);
    return std::bind_front(callback, stateOf("CheckBox1"), stateOf("CheckBox2"));
}

}  // namespace vuro
