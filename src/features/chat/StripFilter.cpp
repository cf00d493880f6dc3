#include "features/chat/StripFilter.h"

#include <algorithm>

#include "base/Text.h"
#include "core/func/RichEscape.h"
#include "core/func/UserSettings.h"
#include "model/player/OwnPlayer.h"

namespace vuro::StripFilter {

namespace {

constexpr std::string_view kStoredAs = "homeChatSetUpData";

// In the stored order.
constexpr std::array<Switch, 8> kDefaults{{
    {worldChannel, "sjCheckBox", true},
    {factionChannel, "bpCheckBox", true},
    {curChatChannel, "dqCheckBox", false},
    {teamChatChannel, "dwCheckBox", true},
    {systemChannel, "xtCheckBox", false},
    {myChatChannel, "grCheckBox", false},
    {allTeamChatChannel, "zdCheckBox", false},
    {jobChatChannel, "zyCheckBox", false},
}};

int numberAfter(std::string_view text, std::string_view key) {
    for (size_t at = text.find(key); at != text.npos; at = text.find(key, at + 1)) {
        if (const auto digits = leadingDigits(text.substr(at + key.size())); !digits.empty())
            return Value(digits).toInt();
    }
    return 0;
}

}  // namespace

std::array<Switch, 8>& switches() {
    static std::array<Switch, 8> state = kDefaults;
    return state;
}

void initSetUpInfo() {
    const std::vector<std::string> fields = split(getUserString(kStoredAs), ",");
    if (fields.empty() || fields[0].empty()) return;
    for (size_t i = 0; i < switches().size(); ++i)
        switches()[i].on = i < fields.size() && Value(fields[i]).toInt() != 0;
}

void saveSetUpInfo() {
    std::string stored;
    for (const Switch& each : switches()) stored += valueToString(stored.empty() ? "" : ",", each.on ? 1 : 0);
    setUserString(kStoredAs, stored);
}

bool checkFilterChannel(const ChatMessage& line) {
    const auto found = std::ranges::find(switches(), line.type, &Switch::channel);
    if (found == switches().end()) return true;
    if (line.type != allTeamChatChannel) return found->on;
    const int level = OwnPlayer::getInstance().getSelfLevel();
    return !found->on || (numberAfter(line.msg, "\"la\":") <= level && level < numberAfter(line.msg, "\"lb\":"));
}

void Reset() { switches() = kDefaults; }

}  // namespace vuro::StripFilter
