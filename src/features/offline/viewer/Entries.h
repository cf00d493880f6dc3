#pragma once

#include <string>
#include <vector>

#include "config/world/Object3DBodyConf.h"

// What the viewer's lists hold, in the order in which they show it. `text` is the line in the list.
namespace vuro::viewer {

struct MapEntry {
    std::string text;
    int mMapId = 0;
    std::string mMapName;
};

struct BodyEntry {
    std::string text;
    int body = 0, weapon = 0, hair = 0;
    std::string mObjName;
};

struct EffectEntry {
    std::string text;
    int mObjId = 0;
    std::string mPath, mTips;
};

struct PartEntry {
    std::string text;
    int mTypeKey = 0;  // the slot
    std::string name;
};

struct ActionListEntry {
    std::string text;  // the action's key
    int mFrameNum = 0;
};

std::vector<const BodyRow*> modelRows();  // of all 3D bodies, by rising id

std::vector<MapEntry> mapEntries();
std::vector<BodyEntry> bodyEntries();  // the sample avatars first
std::vector<EffectEntry> effectEntries();
std::vector<PartEntry> partEntries();
std::vector<ActionListEntry> actionEntries(int body);

}  // namespace vuro::viewer
