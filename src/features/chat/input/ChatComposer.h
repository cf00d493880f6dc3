#pragma once

#include <functional>

#include "core/func/ChatLink.h"
#include "engine/widget/Widget.h"

namespace vuro {

class EditBox;

// The line in which a message is put together. While it is typed in it is an edit box ("input"); otherwise it shows
// the text with its emoticons. It lives as long as its window's tree.
//
//     composer_ = ChatComposer::fill(get("Panel_25"));
//     composer_->onEnter = [this] { send(); };
//     button("faceBtn", [this] { composer_->openFacePanel(); });
//     … MessageBuilder::buildChatShowSameItem(composer_->sendMsg()).request(friendChatChannel) …
class ChatComposer final : public Widget {
public:
    static ChatComposer* fill(Node& panel);
    explicit ChatComposer(Size size);

    const std::string& sendMsg() const { return sendMsg_; }              // with emoticon codes and markers; no markup
    const std::string& callPlayerMsg() const { return callPlayerMsg_; }  // the mention that goes in front

    void setInputPanel(std::string text);  // refuses with a notice what is too long
    void setFaceInput(int emoticon);
    void setMsgInput(std::string_view text);
    void setChatShowInput(const ChatShowRecord& record);
    void setCallPlayerInput(std::string_view name);  // an empty one takes the mention away
    void clear();

    void openKeyboard();
    void openFacePanel();
    void closeFacePanel();  // if it is this one's; for BeforeClose

    std::function<void()> onEnter;

private:
    void redraw();

    std::string sendMsg_, callPlayerMsg_;
    EditBox* uTxt_;
    Widget* inputPanel_;
};

}  // namespace vuro
