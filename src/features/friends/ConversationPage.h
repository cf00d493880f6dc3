#pragma once

#include "features/friends/PrivateChats.h"
#include "ui/list/EntryList.h"
#include "ui/page/BasePage.h"

namespace vuro {

class ChatComposer;
class ChatList;

// People on the left, and on the right the private chat with the chosen one.
class ConversationPage : public BasePage {
public:
    void setPrivateChatByCharid(int64_t charId);  // shows the page

protected:
    ConversationPage(std::string className, std::string textWhenEmpty);

    virtual std::vector<ListEntry> entries() = 0;
    virtual std::string summary() const = 0;  // below the list

    ListEntry entryOf(const FriendRecord& person);
    void showSampleChat();

    void AfterCreate() override;
    void BeforeClose() override;
    void Reset() override { curPrivateChatId_.reset(); }

private:
    void choose(std::optional<int64_t> charId);
    void keepDraft();
    void updateData();
    void drawLines();
    void send();
    void onVoiceTouch(Widget& voiceButton, TouchPhase phase);
    PrivateChats::Conversation* conversation() const;

    std::string textWhenEmpty_;
    std::optional<int64_t> curPrivateChatId_;
    Weak<EntryList> list_;
    Weak<ChatList> lines_;
    Weak<ChatComposer> composer_;
    bool recording_ = false;
};

}  // namespace vuro
