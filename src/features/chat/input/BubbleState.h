#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "base/Signal.h"
#include "base/Value.h"
#include "config/rewards/ChatQiPaoConf.h"

namespace vuro {

inline constexpr int puTongQiPaoId = 1;  // the row of the plain bubble

// The styles of speech bubble that the player owns, and the one that he uses.
class BubbleState {
public:
    using Row = ChatQiPaoConf::Row;

    static BubbleState& getInstance();

    static void request();
    void setQiPaoData(const Value& state);
    void Reset();

    std::vector<const Row*> qiPaoListTb() const;  // those on offer, the owned ones first
    size_t selectedQiPaoIndex() const;            // in that list, from 0
    std::string timeText(const Row& row) const;   // empty: it can be unlocked

    void choose(const Row& row) const;
    static void unlock(const Row& row);  // leads to the items that do it

    Signal<> changed;

private:
    int64_t endOf(const Row& row) const;

    std::optional<int> current_;
    std::map<int, int64_t> ends_;  // by type: the server's second, or -1 for good
};

}  // namespace vuro
