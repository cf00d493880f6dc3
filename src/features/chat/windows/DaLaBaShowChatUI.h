#pragma once

#include <deque>

#include "engine/widget/RichText2.h"
#include "engine/widget/ScrollView.h"
#include "features/chat/ChatMessage.h"

namespace vuro {

// The ticker on the home screen: the newest loudspeaker line, which opens into a list of the last ones.
// It hides by standing below the screen.
class DaLaBaShowChatUI final : public Node {
public:
    static constexpr size_t msgDataTbMaxLen = 50;

    static void showDaLaBaShowChatUI(Node& parent);
    static DaLaBaShowChatUI* ui();  // null while there is none
    static void clear();

    DaLaBaShowChatUI();
    void addChatMsg(const ChatMessage& line);
    void setUIPosition(bool shifted);

private:
    bool isShown() const { return position().y > 0; }
    void hide();
    void toggle();
    void setStep(int step);  // 0: one line
    void settle(bool expanded);
    void layOutCells();
    void setRollChat();

    ScrollView* list_;
    Node* strip_;
    std::deque<RichText2*> msgDataUnitTb_;  // the newest first
    Vec2 place_;
    bool expanded_ = false, isMoving_ = false;
};

}  // namespace vuro
