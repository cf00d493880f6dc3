#pragma once

#include "world/map/MapManager.h"

// The map that the server has announced last, and the one that the client has taken. Neither is ever reset.
namespace vuro::MapInfo {

struct Map {
    int id = 0;
    int64_t index = 0;
    int type = 1;
    std::string name;
};

struct AnnouncedMap : Map {
    int64_t myOid = 110;
    int x = 0, y = 0;
};

inline Map m_Curr;
inline AnnouncedMap m_New;

inline void setNewMapData(const EnterMapRecord& record) {
    m_New = {{record.id.value_or(0), record.index.value_or(0), record.type, record.name.value_or("")},
             record.oid,
             record.x,
             record.y};
}

inline void setCurrMapData() { m_Curr = m_New; }

}  // namespace vuro::MapInfo
