#pragma once

#include <map>
#include <string>
#include <vector>

#include "base/Value.h"
#include "engine/map/BlockGrid.h"

// The tables among the `g_tester_…` settings, as records.
namespace vuro::localtest {

// A body and what it wears, by OBJECTBODY slot.
struct BodyInfo {
    std::map<int, int> parts;

    int part(int slot) const;  // 0 for an empty slot
    // Whatever is no slot with an id, both numbers, is left out. A slot may be written as a text, as JSON has it.
    static BodyInfo read(const Value& table);
    static BodyInfo ofRole(int role);  // with its own weapon and hair
};

struct SampleAvatar {
    std::string viewname;
    BodyInfo bodyInfo;
};

struct ListedObject {
    BodyInfo bodyInfo;
    Cell cell;
};

BodyInfo playerBody();
std::vector<SampleAvatar> sampleAvatars();
std::vector<ListedObject> listedObjects();

}  // namespace vuro::localtest
