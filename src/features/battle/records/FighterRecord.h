#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "base/Value.h"
#include "core/constants/Battle.h"

namespace vuro {

inline constexpr int kOtherSideSlots = 30;  // slots are 1 to 16 on the own side and 31 to 46 on the other

// `place` counts from 1 within the side.
constexpr int slotOf(int side, int place) { return place + (side == OTHER_SIDE ? kOtherSideSlots : 0); }

struct FighterFeature {
    int64_t cc = 0, hc = 0;  // dyes of clothes and hair
    int64_t wq = 0;          // weapon quality
};

struct FighterRecord {
    int index = 0;  // the server's, for the whole fight
    std::optional<int64_t> teamId;
    int side = MY_SIDE;
    int loc = 0;  // from 0, as is the next
    std::optional<int> initPos;
    std::string name;
    std::optional<int> type;  // the baby companion reads as a pet, with its body set
    int stat = 0;
    int64_t monsterId = 0, charId = 0;
    int64_t body = 0;  // as sent, not yet raised by 1000000
    std::optional<int> scaling, cl, job;
    int pm = 0, level = 1;
    int wushuang = 0, wushuanglv = 0;  // its peerless skill; 0 for none
    std::optional<FighterFeature> feature;
    int64_t weapon = 0;  // the body part that it holds, 0 for none
    bool hideHp = false, entranceEffect = false, addHide = false;
    std::optional<int64_t> hp, sp;  // only with a maximum above 0
    int64_t maxHp = 0, maxSp = 0;

    int slot() const { return slotOf(side, loc + 1); }
    int64_t raisedBody() const { return body < 1000000 ? body + 1000000 : body; }
};

struct Formation {
    int side = MY_SIDE;
    int id = 0, level = 0;
};

struct FighterList {
    int64_t teamId = 0;  // the receiver's
    std::optional<std::vector<Formation>> formations;
    std::vector<FighterRecord> fighters;  // without those that have no index
};

FighterList readFighterList(const Value& message);
const Value& fighterRecordsOf(const Value& message);  // a message without the list's key is the list itself

}  // namespace vuro
