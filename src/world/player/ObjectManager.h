#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "base/Value.h"

namespace vuro {

class BaseObject;

// Where screens, models and handlers ask about the own player and about world objects. The objects live in ObjectMng
// and the own numbers in OwnPlayer, whose signals tell of every change.
namespace ObjectManager {

inline int mPm = 0;
inline int64_t cashTalkToNpcOid = 0;  // the NPC last talked to

// Objects; null when there is none

BaseObject* getSelfObject();
BaseObject* getObject(int64_t oid);  // by its key, else by the server's id
BaseObject* getNpc(int npcId);
bool checkMe(int64_t oid);
bool isAroundMe(int cellX, int cellY, int range);  // at most range + 1 cells away on each axis

// The own pet is none of these.
bool isCharacter(const BaseObject* object);
bool isPet(const BaseObject* object);
bool isPlayer(const BaseObject* object);
bool isMonter(const BaseObject* object);
bool isNpc(const BaseObject* object);

void addObjectEffect(int64_t oid, int effectId);
void delObjectEffect(int64_t oid, int effectId);
void clearObjectEffect(int64_t oid);
void showFightState(BaseObject& object, int state);     // 1 fighting, which stops it; 2 watching; any other: neither
void showHeadImg(int64_t oid, std::string_view image);  // empty removes it

// The server's records, after their key maps

void setPlayerAbility(const Value& record);  // replaces
void updateObjAbility(const Value& record);  // merges
void updateObjData(const Value& record);
void updateFightStat(const Value& record);
void DeleteFightState(int64_t oid);
void updatePlayerCoins(const Value& record);
void updateMyMonthCardInfo(const Value& cards);
void updateMyVipInfo(const Value& record);
void setMyEnergy(const Value& record);
void setMyJdcjf(const Value& score);
void setMyJbsjf(const Value& score);
void updateDegree(const Value& record);

void buyEnergy();

// From the own object; without one 0 or "", unless noted

int64_t getMyOid();  // known from the enter-map record on
int64_t myCharid();
int64_t getMyPetOid();
std::string myName();
int myLevel();
int myJob();       // 1
int myJobNoSex();  // 1
int myBody();
int myOldBody();  // as a role number
int myPMClothes();
int myPM();

// From the own record

int64_t myMoney();
int64_t myGold();
int myVip();
int64_t getMyDegree();  // combat power
Value getMyDegreeInfo();
int myMaxVitality();
int64_t myMaxExp();

// Nothing in the client calls these.
BaseObject* getObjectByCharId(int64_t charId);
bool checkMeByCharId(int64_t charId);
void removeMyPet();
Value getObjectAbility(int64_t oid);  // nothing unless it is a character
inline Value getAbilityValue(const Value& ability, std::string_view key) { return ability[key]; }
Value getAbilityValueByKey(std::string_view key);  // of the own player; 0 when missing
void objAbilityHandle(BaseObject* object, const Value& key, const Value& value);
int mySex();  // 5 without an own object
int myHead();
int64_t myBindGold();
int64_t myGoldCoin();
int64_t myXYP();
int64_t getSkillPoint();
int64_t getTFD();
int64_t myPrPoint();
int64_t myExp();
int64_t mySExp();
int64_t getMyJbsjf();
int64_t getMyJdcjf();

}  // namespace ObjectManager

}  // namespace vuro
