#include "features/chat/input/MessageBuilder.h"

#include <algorithm>
#include <utility>

#include "base/Text.h"
#include "config/words/FilterFontConf.h"

namespace vuro {

Value BuiltMessage::request(std::string_view channel) const {
    return Value::table({{"type", Value(channel).toInt()}, {"msg", msg}, {"nf_msg", nf_msg}, {"oids", oids}});
}

namespace MessageBuilder {

namespace {

std::vector<ChatShowRecord> chatShowItemTb;
std::optional<SentHistoryEntry> historyPick;

// The text before each marker, and that after the last. Records whose marker is gone leave the list.
std::vector<std::string> splitAtMarkers(std::string_view text) {
    std::vector<std::string> pieces;
    for (ChatShowRecord& record : std::exchange(chatShowItemTb, {})) {
        const size_t at = text.find(record.marker());
        if (at == text.npos) continue;
        pieces.emplace_back(text.substr(0, at));
        text.remove_prefix(at + record.marker().size());
        chatShowItemTb.push_back(std::move(record));
    }
    pieces.emplace_back(text);
    return pieces;
}

// What comes from the history has been filtered before, and its links must not be.
std::string filtered(std::string_view text) {
    const bool picked = historyPick && !historyPick->built.empty();
    std::string result;
    for (bool first = true; const std::string& piece : split(text, picked ? historyPick->typed : "")) {
        if (!std::exchange(first, false)) result += historyPick->built;
        result += FilterFontConf::replaceFilterByWordEx(piece);
    }
    return result;
}

}  // namespace

std::string checkChatShowItem(std::string_view typed, const ChatShowRecord& record) {
    std::vector<std::string> pieces = splitAtMarkers(typed);
    const auto ofItsKind = std::ranges::find(chatShowItemTb, record.funcType, &ChatShowRecord::funcType);
    const auto place = static_cast<size_t>(ofItsKind - chatShowItemTb.begin());
    if (ofItsKind == chatShowItemTb.end()) pieces.emplace_back();
    std::string text = pieces[0];
    for (size_t i = 0; i + 1 < pieces.size(); ++i)
        text += (i == place ? record : chatShowItemTb[i]).marker() + pieces[i + 1];
    // The one that it replaces stays behind it until the next split, since the text may be refused.
    chatShowItemTb.insert(ofItsKind, record);
    return text;
}

void selectHistoryMsg(const SentHistoryEntry& entry) { historyPick = entry; }

BuiltMessage buildChatShowSameItem(std::string_view typed) {
    const std::vector<std::string> pieces = splitAtMarkers(typed);
    BuiltMessage built{.msg = filtered(pieces[0]), .nf_msg = std::string(typed)};
    for (size_t i = 0; i < chatShowItemTb.size(); ++i) {
        built.msg += chatShowItemTb[i].link() + filtered(pieces[i + 1]);
        built.oids += valueToString(i == 0 ? "" : ",", chatShowItemTb[i].oid);
    }
    Reset();
    return built;
}

void clearChatShowItemTb() { chatShowItemTb.clear(); }

void Reset() {
    clearChatShowItemTb();
    historyPick.reset();
}

}  // namespace MessageBuilder

}  // namespace vuro
