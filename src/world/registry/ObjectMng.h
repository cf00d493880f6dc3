#pragma once

#include <set>

#include "world/object/BaseObject.h"
#include "world/object/ObjectSurroundings.h"

// The objects on the current map, by id. More of ObjectMng stands beside this file:
//   ObjectQueue.h    the server's messages that wait for their turn
//   ServerObjects.h  objects from the server's records
//   ClientObjects.h  task NPCs and furniture
//   UIObjects.h      bodies for windows and battles
//   ../walk          walks, the own player's reports, touches
namespace vuro::ObjectMng {

inline constexpr int mDefNpcBodyId = 1000101;

inline int64_t& m_selfOid = ownOid;
inline bool playerTouchMove = true;                          // touches on the ground may walk the player
inline int sxtbBuffId = g_ITEM_NO_SXTB_BUFF;                 // stunned or dizzy

bool IsLoginGame();
void SetLoginGame(bool loggedIn);  // false also ends the observer mode

// Look-ups answer null for what isn't there.

BaseObject* getObject(int64_t oid);
BaseObject* getSelfObject();
BaseObject* getRealIdObject(int64_t oid);  // also by mRealOid
BaseObject* getCharIdObject(int64_t charId);
BaseObject* cObjectToScriptObject(const KMBaseObject& object);  // null unless it is registered
std::vector<Ref<BaseObject>> allObjects();                      // a copy: objects may come and go while it is walked

bool isSelfOid(int64_t oid);
bool IsNpc(int64_t oid);
bool isProcOid(int64_t oid);  // the own object or a team member's, whose messages don't wait
bool isSelfFlying();
int64_t getMyPetOid();  // of the view pet; 0 for none

// Making objects on the map; null when the body can't be shown. With an id of 0 an object keeps the one it was made
// with. One that had the id before is destroyed.

BaseObject* registerObject(const Ref<BaseObject>& object, int64_t oid = 0);  // one that was made elsewhere
BaseObject* createObject(int body, int64_t oid = 0);                         // a 3D body, loaded in the background
BaseObject* createMeObject(int body, int64_t oid);                           // at once: the player is never missing
BaseObject* createObjectEx(int body, int z = KMZ_OBJECT_DEFZORDER, int64_t oid = 0, bool noRegister = false,
                           ObjectKind kind = OBJECT_TYPE_2D);
BaseObject* createHouseObject(int body, int64_t oid);
BaseObject* createHouseBlockObject(int body);
Ref<KMBaseObject> createMagicObject(int body);  // not registered, and without a parent

// Destroying

void destroyObjectByOid(int64_t oid);
void destroyObject(BaseObject* object);
void removeAllObject();
void removeAllObjectNoMe();
void removeTypeObject(int types);  // EObjectType bits; 0 or less: all
void beginFight();
void endFight();

// The limit of other players and pets on show

inline int objectViewNum = 50, objectMax = 25;
inline int objectNumber = 0;
inline std::set<int64_t> reqireObject;  // asked for by the client: these pass the limit

bool canAddObject(int64_t oid, int type);
void checkAddObject(int64_t oid);
void checkDelObject(int64_t oid);
void setObjectViewNumber(int viewNumber, int maximum = 0);
void checkObjectViewNumber();
void clearShownObjects();  // nothing is counted any more

// Helpers; those that take an object do nothing for null.

constexpr int offsetOfPlace(int place) { return 4 + 3 * place; }  // cells behind the leader

void objectStopMove(KMBaseObject* object);                                     // its followers close up
int followOffset(const KMBaseObject& leader, int64_t followerOid, int place);  // the leader's, else by place from 0
Cell getValidPos(const KMBaseObject* object);                                  // a free cell near it, or its own
void turnObjectFaceMe(int64_t oid);
void showTouchEffect(const KMBaseObject* object);
void removeSelfPlayerStatus();
void showFlyShadow(bool show = true);
void updateAllObjectMountPart();
void MarrayHideAllObject(bool hide, int64_t firstOid = 0, int64_t count = 0);  // all but the ids first … first + count

// Nothing in the client calls these.
BaseObject* getNpcIdObject(int64_t npcId);
std::map<int64_t, Ref<BaseObject>> getTypeObject(int types);  // EObjectType bits
void setSummonerOwnerInfo(KMBaseObject* summoner, int objectType, int64_t ownerOid);
KMBaseObject* getObjectShadow(const KMBaseObject* object);

}  // namespace vuro::ObjectMng
