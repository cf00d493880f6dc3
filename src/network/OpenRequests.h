#pragma once

#include <algorithm>
#include <deque>
#include <string>

#include "base/Clock.h"
#include "engine/Director.h"
#include "network/Protocol.h"

namespace vuro {

// What taps have asked for, until the server has answered. It handles the requests of a link in their order, so the
// answer to a heartbeat that follows one comes behind all that it has brought.
class OpenRequests {
public:
    // For one that the last tap for any of its name has sent.
    bool repeats(MessageCode code, std::string_view text) const {
        const Beat* last = lastOf(code, text);
        const auto isSame = [&](const Beat& beat) { return beat.frame == last->frame && beat.text == text; };
        return last && last->frame != Director::frameCount() && std::ranges::any_of(beats_, isSame);
    }
    bool has(std::string_view fn) const { return lastOf(C2S_SCRIPT_DEAL, valueToString(R"({"fn":")", fn, R"(",)")); }

    // With each heartbeat: the request that it follows, or itself.
    void beatSent(MessageCode code, std::string_view text) {
        std::erase_if(beats_, isLate);
        beats_.push_front({code, std::string(text), Director::frameCount(), Clock::monotonicMs()});
    }
    void beatCame() {
        if (!beats_.empty()) beats_.pop_back();
    }
    void clear() { beats_.clear(); }

private:
    struct Beat {
        MessageCode code;
        std::string text;
        uint64_t frame;
        int64_t ms;
    };

    const Beat* lastOf(MessageCode code, std::string_view text) const {
        const auto isNamed = [&](const Beat& beat) {
            return beat.code == code && (code != C2S_SCRIPT_DEAL || fnIn(beat.text) == fnIn(text));
        };
        const auto last = std::ranges::find_if(beats_, isNamed);
        return last == beats_.end() || isLate(*last) ? nullptr : &*last;
    }
    static std::string_view fnIn(std::string_view text) { return text.substr(0, text.find(',')); }
    // Not all beats are answered.
    static bool isLate(const Beat& beat) { return Clock::monotonicMs() - beat.ms > 5000; }

    std::deque<Beat> beats_;  // the newest first
};

}  // namespace vuro
