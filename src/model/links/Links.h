#pragma once

#include <functional>
#include <optional>
#include <string_view>

// A link is a text such as "ui_RewardUI_6" or "npc_140003" that tables, rich texts and the server carry. Following it
// needs nearly every feature, so it is done far above; this entry is for all who have one to follow.
namespace vuro::FuncKey {

using Dispatcher = std::function<bool(std::string_view key, std::string_view extra, std::optional<int> taskId)>;
inline Dispatcher dispatcher;  // set by the feature `links`

// `extra` is what to do on arrival. False when the link is refused; the player has been told why.
inline bool goTo(std::string_view key, std::string_view extra = {}, std::optional<int> taskId = {}) {
    return dispatcher && dispatcher(key, extra, taskId);
}

}  // namespace vuro::FuncKey
