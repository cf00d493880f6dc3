#pragma once

#include <optional>
#include <string>
#include <vector>

#include "base/Value.h"

namespace vuro {

struct WordExchange {
    int index = 0, prize = 0;
    int64_t allowed = 0, done = 0;
    std::vector<int> words;  // item ids

    int64_t left() const { return allowed > done ? allowed - done : 0; }
    bool hasWords(size_t first = SIZE_MAX) const;  // in the bag: all, or the first so many
};

// Sets of collected words are exchanged for prizes.
struct WordEvent {
    int64_t id = 0;
    bool open = false;
    std::string name, statement, helpHeader;
    std::optional<int64_t> t1, t2;   // the ends of collecting and of exchanging
    Value sources;                   // the activities that yield words, for the help list
    std::vector<WordExchange> rows;  // by index
    bool knowsCounts = false;        // without them nothing can be exchanged

    static WordEvent from(const Value& record);

    bool checkJzhdRedCircle() const;
};

namespace WordEvents {

const WordEvent* find(int64_t id);
void store(const WordEvent& event);  // with its entry
void updateJzhdRedCircle();
void reset();

}  // namespace WordEvents

}  // namespace vuro
