#include "features/chat/input/SentHistory.h"

#include <algorithm>

#include "base/Json.h"
#include "base/Log.h"
#include "base/Text.h"
#include "core/func/UserSettings.h"
#include "core/state/MyInfo.h"
#include "model/player/OwnPlayer.h"

namespace vuro::SentHistory {

namespace {

constexpr std::pair<std::string_view, std::string_view> kStoredSigns[] = {
    {"<", "#l#"}, {">", "#g#"}, {"\"", "#s#"}, {"%", "#p#"}};

std::vector<SentHistoryEntry> entries;

std::string stored(std::string text) {
    for (const auto& [sign, spelling] : kStoredSigns) text = replaceAll(text, sign, spelling);
    return text;
}

std::string restored(std::string text) {
    for (const auto& [sign, spelling] : kStoredSigns) text = replaceAll(text, spelling, sign);
    return text;
}

// Empty without a role.
std::string storageKey() {
    const int64_t charId = OwnPlayer::getInstance().charId();
    return charId == 0 ? "" : valueToString("historyMsg", MyInfo.serverid, "_", charId);
}

// The texts stay out of the log, which goes into error reports.
void saveHistoryMsg() {
    const std::string key = storageKey();
    if (key.empty()) return;
    Value list = Value::list();
    for (const SentHistoryEntry& entry : entries)
        list.append(Value::list({stored(entry.typed), stored(entry.built), entry.pinned ? 1 : 0}));
    setUserString(key, toWireTable(list));
    cclogex("保存历史记录 _key = ", key);
}

}  // namespace

const std::vector<SentHistoryEntry>& historyMsgTb() { return entries; }

void addHistoryMsg(SentHistoryEntry entry) {
    const auto same = std::ranges::find(entries, entry.built, &SentHistoryEntry::built);
    if (!entry.built.empty() && same != entries.end()) {
        entry.pinned = same->pinned;
        entries.erase(same);
    }
    const auto oldest = std::ranges::find(entries.rbegin(), entries.rend(), false, &SentHistoryEntry::pinned);
    if (entries.size() >= maxHistoryMsgNum && oldest != entries.rend()) entries.erase(std::next(oldest).base());
    if (entries.size() < maxHistoryMsgNum) entries.insert(entries.begin(), std::move(entry));
    saveHistoryMsg();
    changed()();
}

void togglePin(size_t index) {
    if (index >= entries.size()) return;
    entries[index].pinned = !entries[index].pinned;
    saveHistoryMsg();
}

void getHistoryMsg() {
    entries.clear();
    const std::string key = storageKey(), text = key.empty() ? "" : getUserString(key);
    if (text.empty()) return;
    cclogex("读取历史记录 _key = ", key);
    const Value list = parseWireTable(text).value_or(Value());
    for (size_t position = 1; position <= maxHistoryMsgNum && list.has(position); ++position) {
        const Value& entry = list.get(position);
        entries.push_back({restored(entry[1].toText()), restored(entry[2].toText()), entry[3].toInt() > 0});
    }
}

std::string privateChatKey() { return valueToString(MyInfo.serverid, "_", MyInfo.charid, "_"); }

void delFriendsChatMsgById(int64_t charId) {
    const std::string key = valueToString(privateChatKey(), charId);
    if (!getUserString(key).empty()) {
        cclogex("读取聊天记录 _key = ", key);
        setUserString(key, "");
    }
    privateChatWiped()(charId);
}

Signal<>& changed() {
    static Signal<> signal;
    return signal;
}

Signal<int64_t>& privateChatWiped() {
    static Signal<int64_t> signal;
    return signal;
}

}  // namespace vuro::SentHistory
