#pragma once

#include <algorithm>
#include <deque>
#include <functional>
#include <string>

#include "engine/Tap.h"
#include "network/Protocol.h"

namespace vuro {

// What taps have asked for lately. The server handles the requests of a link in their order, so the answer to a
// heartbeat that follows one comes behind all that it has brought.
class OpenRequests {
public:
    // For one that the last tap for any of its name has sent: before its answer, or as a double tap.
    bool repeats(MessageCode code, std::string_view text) const {
        const Beat* last = lastOf(code, text);
        const Tap now = Tap::now(Director::lastTouch());
        const auto isSame = [&](const Beat& beat) { return beat.tap.frame == last->tap.frame && beat.text == text; };
        if (!last || last->tap.frame == now.frame) return false;
        const bool isDoubleTap = last->tap.frame >= quickTapsBegan && last->tap.isRepeatedBy(now);
        return (last->isOpen || isDoubleTap) && std::ranges::any_of(beats_, isSame);
    }
    bool has(std::string_view fn) const {
        const Beat* last = lastOf(C2S_SCRIPT_DEAL, valueToString(R"({"fn":")", fn, R"(",)"));
        return last && last->isOpen;
    }

    // With each heartbeat: the request that it follows, or itself.
    void beatSent(MessageCode code, std::string_view text) {
        std::erase_if(beats_, isLate);
        beats_.push_front({code, std::string(text), Tap::now(Director::lastTouch())});
    }
    void beatCame() {
        const auto oldest = std::find_if(beats_.rbegin(), beats_.rend(), std::mem_fn(&Beat::isOpen));
        if (oldest != beats_.rend()) oldest->isOpen = false;
    }
    void clear() { beats_.clear(); }

private:
    struct Beat {
        MessageCode code;
        std::string text;
        Tap tap;
        bool isOpen = true;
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
    static bool isLate(const Beat& beat) { return Clock::monotonicMs() - beat.tap.ms > 5000; }

    std::deque<Beat> beats_;  // the newest first
};

}  // namespace vuro
