#pragma once

#include <algorithm>
#include <deque>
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
    // With each message. The line may have stood still, or bring much else first.
    void came(MessageCode code) {
        if (code == S2C_HEARTBEAT) {
            patienceMs_ = 60'000;  // no link stands still for as long
            if (!beats_.empty()) beats_.pop_back();
        }
        std::erase_if(beats_, [&](const Beat& beat) { return Clock::monotonicMs() - beat.ms > patienceMs_; });
    }
    void clear() { beats_.clear(); }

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

    std::deque<Beat> beats_;     // the newest first
    int64_t patienceMs_ = 5000;  // with a server that may leave heartbeats unanswered
};

}  // namespace vuro
