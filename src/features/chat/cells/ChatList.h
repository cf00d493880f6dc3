#pragma once

#include <deque>
#include <map>

#include "engine/widget/TableView.h"
#include "features/chat/cells/ChatUnit.h"

namespace vuro {

// Chat lines from the top down. A line's cell is built once and kept, by its `msgIdx`, while the line is listed.
class ChatList final : public TableView {
public:
    static ChatList* fill(Node& panel);
    explicit ChatList(Size view);

    void setLines(const std::deque<ChatMessage>& lines);  // and shows the first
    bool scrollTo(int msgIdx);                            // false when it isn't listed

    HeadHeld onHeadHeld;

private:
    std::vector<Ref<Widget>> rows_;
    std::map<int, Ref<Widget>> chatMsgCacheTb_;
};

}  // namespace vuro
