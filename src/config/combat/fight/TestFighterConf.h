#pragma once

#include <string_view>
#include <vector>

#include "config/SmallList.h"

namespace vuro {

// A member of the cast of a teaching fight.
struct TestFighterRow {
    int test = 0;
    int bout = 0;  // in which it is added; 0: at the start
    int index = 0;
    int side = 0;
    int loc = 0;              // from 0
    std::string_view name;    // empty: the player's
    int body = 0;             // 0: the player's
    SmallList<int, 1> wbody;  // empty: no weapon; 0: the player's
    double scale = 1;
    int HP = 0, MHP = 0, JN = 0, MJN = 0;
    int addhide = 0;  // 1: hidden until a line calls it
};

namespace testFighterConf {
std::vector<const TestFighterRow*> getFighter(int test, int bout);
}

}  // namespace vuro
