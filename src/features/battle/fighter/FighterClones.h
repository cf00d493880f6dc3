#pragma once

#include <cstdint>
#include <map>

#include "engine/scene/Node.h"

namespace vuro {

class BaseObject;
class TFighter;

// The pale double beside a fighter that has clones.
class FighterClones {
public:
    static constexpr int fenshengtag = 9007;

    explicit FighterClones(TFighter& fighter) : fighter_(fighter) {}

    Ref<BaseObject> CreateFenShen() const;  // for the fight's layer, where the fighter stands; null without a body
    void SetFenshenData(int count, int64_t key);
    void SetFenshenShape(bool show);

    std::map<int64_t, int> fenshen;  // counts above 0, by the status that gives them

private:
    TFighter& fighter_;
};

}  // namespace vuro
