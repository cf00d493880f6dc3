#pragma once

#include "world/registry/ObjectMng.h"
#include "world/registry/ObjectRecord.h"

namespace vuro::ObjectMng {

inline bool m_addMeLogon = false;  // the next record for the own id builds the own object anew

// Makes the object, or brings the one with that id up to date.
void onAddObject(const ObjectRecord& record);

// A statue: the map's own, so neither counted nor removed with the server's objects.
BaseObject* AddMapObject(const ObjectRecord& record, std::optional<int> serverType = {});

// Sets up the own object, which the next record for its id then builds anew.
void setLoginData(const LoginRecord& record);

void updateCurrTime(int64_t serverSeconds);

}  // namespace vuro::ObjectMng
