#pragma once

#include <optional>

#include "features/offline/TestSettings.h"
#include "world/object/BaseObject.h"

// The offline test mode: a map and an avatar without a server. The action and the frame that the viewer forces on the
// avatar are kept where the objects read them, in ObjectSurroundings.
namespace vuro::localtest {

inline constexpr int kFacingDown = 2;

inline int64_t mOidAutoIndex = 2000001;
inline int crowdSize = 0;  // walking figures that every map gets

inline int64_t createOid() { return mOidAutoIndex++; }

// The home screen, the test map and the viewer.
void localtestMain();
// The test settings as they were when the mode started.
void reloadConfig();

// To the test map while the settings name one, else to that map of the table.
void switchMap(std::optional<int> mapId = {});
void afterLoadMapCallback();

// On the map, but not yet registered. Null without a body.
Ref<BaseObject> createObjectWithBodyInfo(const BodyInfo& bodyInfo);
// The same, registered as a player under the next id.
BaseObject* placePlayer(const BodyInfo& bodyInfo, Cell cell);
// It becomes the own object, which touches walk and the camera follows.
void takeOver(BaseObject& avatar);

// Wings go through their own setter, which fits them to body and mount. 0 empties the slot.
void wear(BaseObject& object, int slot, int id);
void setPlayerScale(const Value& scale);

}  // namespace vuro::localtest
