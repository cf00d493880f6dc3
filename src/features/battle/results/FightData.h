#pragma once

#include <map>

#include "base/Value.h"

namespace vuro {

// The fighters of the present or last fight as the server described them, with the output that it reports for them.
class FightData {
public:
    static FightData& getInstance();

    void pushFighter(const Value& records);
    void pushOutputResult(const Value& records);
    const std::map<int, Value>& getFightResult() const { return data; }

private:
    std::map<int, Value> data;  // by server index
};

}  // namespace vuro
