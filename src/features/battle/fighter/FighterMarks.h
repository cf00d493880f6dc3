#pragma once

#include "engine/scene/Node.h"
#include "world/looks/ChatBubble.h"

namespace vuro {

class TFighter;

// What the command interface and the chat put on a fighter.
class FighterMarks {
public:
    static constexpr Node::Tag kSelectTag = 196477, kChooserTag = 196478, kCommandTag = 196479,
                               kCommandTextTag = 196480, kJiHuoTag = 196481, kTargetTag = 165694, kTalkTag = 196482;

    explicit FighterMarks(TFighter& fighter) : fighter_(fighter) {}

    void SetCommand(std::string_view text);  // a team order; empty takes it away
    void showSelect();
    Node* showBtnSelect(bool remove = false);
    void showJiHuoSelect(bool remove = false);
    bool showsJiHuo() const;  // the other side's star generals and peerless skills turn to it
    void setTarget(std::optional<int> marker = {});
    void ShowAddFightEffect();  // brings in a fighter that was added hidden

    // With `chatLine` the text is a player's line; without, it is the fighter's own and also goes to the chat window.
    void setTalkInfo(std::string_view text, std::optional<BubbleChoice> chatLine = {},
                     std::optional<double> seconds = {});
    Rect speechBox() const;  // in the window; empty while nothing is said

private:
    Node* addTargetImage(Node::Tag tag);

    TFighter& fighter_;
};

}  // namespace vuro
