#pragma once

#include <algorithm>
#include <deque>
#include <optional>
#include <string>

#include "base/Clock.h"
#include "engine/Tap.h"
#include "network/Protocol.h"

namespace vuro {

// What taps have asked for, until the server has answered. It handles the requests of a link in their order, so the
// answer to a heartbeat that follows one comes behind all that it has brought.
class OpenRequests {
public:
    // For one that the last tap for any of its name has sent.
    bool repeats(MessageCode code, std::string_view text) const {
        const Beat* last = lastOf(code, text);
        const auto isSame = [&](const Beat& beat) { return beat.touch == last->touch && beat.text == text; };
        return last && last->touch != lastTouch() && std::ranges::any_of(beats_, isSame);
    }
    bool has(std::string_view fn) const { return lastOf(C2S_SCRIPT_DEAL, valueToString(R"({"fn":")", fn, R"(",)")); }

    // With each heartbeat: the request that it follows, or itself.
    void beatSent(MessageCode code, std::string_view text) {
        beats_.push_front({code, std::string(text), lastTouch(), Clock::monotonicMs()});
    }
    // With each message. However long the line has stood still, the answers come right behind the first that it brings
    // again. A server that says more and more without them leaves them out.
    void came(MessageCode code) {
        const int64_t now = Clock::monotonicMs();
        const auto isOverdue = [now](const Beat& beat) { return now - beat.ms > 5000; };
        if (code == S2C_HEARTBEAT && !beats_.empty()) beats_.pop_back();
        if (code == S2C_HEARTBEAT || beats_.empty() || !isOverdue(beats_.back())) return overdueSince_.reset();
        if (!overdueSince_) overdueSince_ = now;
        if (now - *overdueSince_ > 1000) std::erase_if(beats_, isOverdue);
    }
    void clear() { *this = {}; }

private:
    struct Beat {
        MessageCode code;
        std::string text;
        uint64_t touch;
        int64_t ms;
    };

    const Beat* lastOf(MessageCode code, std::string_view text) const {
        const auto isNamed = [&](const Beat& beat) {
            return beat.code == code && (code != C2S_SCRIPT_DEAL || fnIn(beat.text) == fnIn(text));
        };
        const auto last = std::ranges::find_if(beats_, isNamed);
        return last == beats_.end() ? nullptr : &*last;
    }
    static std::string_view fnIn(std::string_view text) { return text.substr(0, text.find(',')); }
    static uint64_t lastTouch() { return lastTap ? lastTap->touch : 0; }

    std::deque<Beat> beats_;  // the newest first
    std::optional<int64_t> overdueSince_;
};

}  // namespace vuro
