#include "features/chat/input/ChatComposer.h"

#include "base/Utf8.h"
#include "core/func/RichEscape.h"
#include "core/func/Strings.h"
#include "engine/layout/Layout.h"
#include "engine/widget/EditBox.h"
#include "features/chat/ChatLines.h"
#include "features/chat/input/MessageBuilder.h"
#include "features/chat/windows/FacePanel.h"
#include "ui/notice/Tell.h"
#include "ui/text/RichItems.h"
#include "ui/text/RichMarkup.h"

namespace vuro {

namespace {

constexpr float kFontSize = 25, kSideMargin = 12;
constexpr Color kTextColor = Color::rgb(0x964819);
constexpr std::string_view kPlaceholder = "输入聊天内容";

}  // namespace

ChatComposer* ChatComposer::fill(Node& panel) { return panel.add(make<ChatComposer>(panel.size())); }

ChatComposer::ChatComposer(Size size) {
    setAnchor({});
    setSize(size);
    uTxt_ = add(makeStyled<EditBox>("edit"), 0, "input");
    uTxt_->setSize(size);
    uTxt_->setPosition(size.center());
    uTxt_->setFontSize(kFontSize);
    uTxt_->setTextColor(kTextColor);
    uTxt_->setMaxLength(ChatLines::maxInputCount);
    inputPanel_ = add(make<Panel>(Size(size.width - 2 * kSideMargin, size.height)), 0, "inputPanel");
    inputPanel_->setX(kSideMargin);
    inputPanel_->setClipping(true);

    uTxt_->onEdit([this](EditEvent event, bool byKey) {
        if (event == EditEvent::Changed) sendMsg_ = ChatInputChange(uTxt_->text());
        if (event == EditEvent::Began || event == EditEvent::Ended) redraw();
        if (event != EditEvent::Return || !byKey || !onEnter) return;
        onEnter();
        openKeyboard();
    });
    redraw();
}

void ChatComposer::setInputPanel(std::string text) {
    if (!utf8::isValid(text)) return tell("聊天内容太长，请重新输入");
    if (utf8::length(text) > ChatLines::maxInputCount) return tell("聊天内容过长，请重新输入");
    sendMsg_ = std::move(text);
    redraw();
}

void ChatComposer::setFaceInput(int emoticon) {
    if (Func::getGBKCharNumber(sendMsg_) <= ChatLines::maxInputCount) setMsgInput(valueToString("#", emoticon));
}

void ChatComposer::setMsgInput(std::string_view text) { setInputPanel(valueToString(sendMsg_, text)); }

void ChatComposer::setChatShowInput(const ChatShowRecord& record) {
    setInputPanel(MessageBuilder::checkChatShowItem(sendMsg_, record));
}

void ChatComposer::setCallPlayerInput(std::string_view name) {
    callPlayerMsg_ = name.empty() ? "" : mentionMark(name);
    redraw();
}

void ChatComposer::clear() {
    sendMsg_.clear();
    setCallPlayerInput("");
}

void ChatComposer::openKeyboard() { uTxt_->open(); }
void ChatComposer::openFacePanel() { FacePanel::getInstance().showFor(*this); }

void ChatComposer::closeFacePanel() {
    if (FacePanel::hasInstance() && FacePanel::getInstance().serves(*this)) FacePanel::getInstance().Close();
}

void ChatComposer::redraw() {
    std::string_view mention = callPlayerMsg_;
    const auto name = takeMention(mention);
    const bool typing = uTxt_->isOpen();
    uTxt_->setText(typing ? sendMsg_ : "");
    uTxt_->setPlaceholder(typing && name ? "@" + *name : !name && sendMsg_.empty() ? std::string(kPlaceholder) : "");
    inputPanel_->removeChildren();
    if (typing) return;

    const std::string markup = ChatColorChange(callPlayerMsg_, 2) + colored(kTextColor, escapeChatText(sendMsg_));
    RichText2* shown = inputPanel_->add(CreateRichItem(0, 0, ToNewRichStr(markup, allFaces())), 0, "curPlaceholder");
    // Picks go to the end, so of a long text the end is in view.
    shown->setPosition(std::min(0.f, inputPanel_->width() - shown->width()), (height() - shown->height()) / 2);
}

}  // namespace vuro
