#include "features/chat/cells/ChatList.h"

namespace vuro {

ChatList* ChatList::fill(Node& panel) { return panel.add(make<ChatList>(panel.size())); }

ChatList::ChatList(Size view) : TableView(view) {
    setName("chatView");
    setBarImage("skin/scroll_thumb.png");
    events.cellCount = [this] { return static_cast<int>(rows_.size()); };
    events.cellSize = [this](int index) { return CellExtent{rows_[index]->height(), width()}; };
    events.cellAtIndex = [this](TableView&, int index) {
        Ref<TableViewCell> cell = dequeueCell();
        if (!cell) cell = make<TableViewCell>();
        for (Node* former : cell->children()) former->detach();
        cell->add(rows_[index]);
        return cell;
    };
}

void ChatList::setLines(const std::deque<ChatMessage>& lines) {
    const auto built = std::exchange(chatMsgCacheTb_, {});
    rows_.clear();
    for (const ChatMessage& line : lines) {
        const auto known = line.msgIdx ? built.find(*line.msgIdx) : built.end();
        rows_.push_back(known != built.end() ? known->second : createChatUnit(line, onHeadHeld));
        if (line.msgIdx) chatMsgCacheTb_[*line.msgIdx] = rows_.back();
    }
    reloadData();
    jumpToTop();
}

bool ChatList::scrollTo(int msgIdx) {
    const auto wanted = chatMsgCacheTb_.find(msgIdx);
    if (wanted == chatMsgCacheTb_.end()) return false;
    float above = 0;
    for (auto row = rows_.begin(); *row != wanted->second; ++row) above += (*row)->height();
    setContentOffset({0, std::min(minOffset().y + above, maxOffset().y)});
    return true;
}

}  // namespace vuro
