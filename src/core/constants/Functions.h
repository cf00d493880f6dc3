/*
 * Defines two independent numberings: ids that name a function, and thresholds that say how high a
 * player must be for one. An id is only compared for identity and has to agree with the number the
 * server uses, while a threshold is compared with a level and may be tuned freely. Nothing here
 * ties an id to its threshold, so a function that appears in both groups has to be kept in step by
 * hand.
 */
#pragma once

namespace vuro {

// Functions that the server opens.
inline constexpr int g_OpenFunSK = 1;  // skills
inline constexpr int g_OpenFunXJ = 2;  // star generals
inline constexpr int g_OpenFunBB = 3;  // no effect on the home screen
inline constexpr int g_OpenFunBP = 4;  // guild
inline constexpr int g_OpenFunSR = 5;
inline constexpr int g_OpenFunQD = 6;
inline constexpr int g_OpenFunHD = 7;  // activities
inline constexpr int g_OpenFunMOUNT = 8;
inline constexpr int g_OpenFunFORGE = 9;  // forging
inline constexpr int g_OpenFunDOUBLE = 10;
inline constexpr int g_OpenFunWING = 11;  // wings
inline constexpr int g_OpenFunZF = 12;
inline constexpr int g_OpenFunJD = 13;  // role screen's red dot
inline constexpr int g_OpenFunJY = 14;
inline constexpr int g_OpenFunQX = 15;
inline constexpr int g_OpenFunLY = 16;
inline constexpr int g_OpenFunXZS = 17;
inline constexpr int g_OpenFunPXB = 18;
inline constexpr int g_OpenFunSP = 19;
inline constexpr int g_OpenFunHHP = 20;
// The ids stop being consecutive here: after 20 come 1000 to 1003, then 10002 and 10101. Code must
// therefore not use the last id as a count or as the size of an array indexed by id.
inline constexpr int g_OpenFunBYBX = 1000;       // silver chest
inline constexpr int g_OpenFunHJBX = 1001;       // gold chest
inline constexpr int g_OpenFunXJJN = 1002;       // pet skill reminder
inline constexpr int g_OpenFunXJJJ = 1003;       // pet advance reminder
// The level in this remark has no constant in the group below, so editing the remark changes no
// behaviour.
inline constexpr int g_OpenFunQH = 10002;        // opens at level 30
inline constexpr int g_OpenFunQiangHua = 10101;  // opens at level 52

// The player level from which a function is offered.
inline constexpr int g_LevelFunction_HomeShowBtn = 1;
// A threshold of 1 holds nothing back from a player of level 1.
inline constexpr int g_LevelFunction_BuyMoney = 1;
inline constexpr int g_LevelFunction_BuyGold = 1;
inline constexpr int g_LevelFunction_BuyVitality = 1;
inline constexpr int g_LevelFunction_Task = 1;
inline constexpr int g_LevelFunction_Task_Daily = 1;
inline constexpr int g_LevelFunction_Chest = 1;
inline constexpr int g_LevelFunction_Chest1 = 1;
// Unlike its two neighbours this one has a real wait: level 6 is still too low, level 7 is enough.
inline constexpr int g_LevelFunction_Chest2 = 7;
inline constexpr int g_LevelFunction_Chest3 = 1;
inline constexpr int g_LevelFunction_Pet = 1;
inline constexpr int g_LevelFunction_Ability = 1;
inline constexpr int g_LevelFunction_WeaponBuild = 1;
inline constexpr int g_LevelFunction_WeaponUpgrade = 1;
inline constexpr int g_LevelFunction_ClothesBuild = 1;
inline constexpr int g_LevelFunction_PetLevelUp = 1;
inline constexpr int g_LevelFunction_PetUnLook = 1;
// Level 8 is too low, level 9 is enough.
inline constexpr int g_LevelFunction_SkillLevelUp = 9;
inline constexpr int g_LevelFunction_PetUpRank = 1;
inline constexpr int g_LevelFunction_MissionCleanOut = 1;
inline constexpr int g_LevelFunction_Package = 1;
inline constexpr int g_LevelFunction_Mail = 1;
inline constexpr int g_LevelFunction_Chat = 1;
inline constexpr int g_LevelFunction_Mission = 1;
inline constexpr int g_LevelFunction_Mission1 = 1;
inline constexpr int g_LevelFunction_Mission2 = 1;
inline constexpr int g_LevelFunction_Shop = 1;
inline constexpr int g_LevelFunction_Shop1 = 1;
inline constexpr int g_LevelFunction_Fb1 = 1;
inline constexpr int g_LevelFunction_Fb2 = 1;
inline constexpr int g_LevelFunction_Fb3 = 1;
inline constexpr int g_LevelFunction_Chanllenge = 1;
inline constexpr int g_LevelFunction_Pk = 1;
inline constexpr int g_LevelFunction_StarStone = 1;
inline constexpr int g_LevelFunction_Faction = 1;
// The highest threshold here, yet within reach, since g_MaxLevel in Player.h is 150.
inline constexpr int g_MOUNTFLY_OPENLV = 80;  // flying mounts

}  // namespace vuro
