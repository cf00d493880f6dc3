#pragma once

#include "engine/world/WorldConstants.h"

namespace vuro {

// Kinds of world objects, fighters and command slots: one numbering, since they meet on the same fields.
inline constexpr int OBJECT_HUMAN = 1;  // player; also the role's command slot
inline constexpr int g_OBJECT_HUMAN = OBJECT_HUMAN;
inline constexpr int g_FIGHTEROBJECT_HUMAN = OBJECT_HUMAN;
inline constexpr int OBJECT_MONSTER = 2;
inline constexpr int g_OBJECT_MONSTER = OBJECT_MONSTER;
inline constexpr int g_FIGHTEROBJECT_MONSTER = OBJECT_MONSTER;
inline constexpr int OBJECT_SUMMONER = 3;             // pet or star general; companion's command slot
inline constexpr int g_OBJECT_PET = OBJECT_SUMMONER;  // wire type 8, the baby companion, is stored as this
inline constexpr int g_FIGHTEROBJECT_PET = OBJECT_SUMMONER;
inline constexpr int OBJECT_NPC = 4;
inline constexpr int g_OBJECT_NPC = OBJECT_NPC;
inline constexpr int OBJECT_SUMMONER_ME = 5;      // own pet, set by the client only
inline constexpr int g_FIGHTEROBJECT_HELPER = 6;  // assisting star general
inline constexpr int g_OBJECT_EFFECT = 9;         // resource kind of effects
inline constexpr int OBJECT_ACTOR = 10;           // own player, set by the client only

// Wire key g_OBJ_NTP; any other value gives the default label.
inline constexpr int g_OBJECT_NPC_TYPE_PUTONG = 1;   // ordinary, default name colour
inline constexpr int g_OBJECT_NPC_TYPE_MINGLEI = 2;  // visible monster, red name
inline constexpr int g_OBJECT_NPC_TYPE_CAIJI = 3;    // gathering point, no label

// How a body is drawn.
inline constexpr int OBJECT_TYPE_AUTO = -1;  // chosen by body id
inline constexpr int OBJECT_TYPE_3D = 1;     // 3D model
inline constexpr int OBJECT_TYPE_SPINE = 2;  // skeleton
inline constexpr int OBJECT_TYPE_2D = 3;     // sprite

// Slots of a body.
inline constexpr int OBJECTBODY_BODY = 0;
inline constexpr int OBJECTBODY_MOUNT = 1;
inline constexpr int OBJECTBODY_WING1 = 2;  // wings
inline constexpr int OBJECTBODY_WEAPON = 4;
inline constexpr int OBJECTBODY_WEAPONEFF = 5;  // weapon glow
inline constexpr int OBJECTBODY_HAIR = 6;
inline constexpr int OBJECTBODY_CLOTHES = 7;
inline constexpr int OBJECTBODY_CLOAK = 9;
inline constexpr int OBJECTBODY_EFFECT = 10;  // 2D body effect
inline constexpr int OBJECTBODY_CLOUD = 20;   // cloud under the feet
inline constexpr int OBJECTBODY_DEATH = 99;
inline constexpr int OBJECTBODY_MLRDMOUNTPART = 101;  // part of a shared mount
inline constexpr int OBJECTBODY_MULTIRIDER1 = 102;    // seats 1 to 5
inline constexpr int OBJECTBODY_MULTIRIDER2 = 103;
inline constexpr int OBJECTBODY_MULTIRIDER3 = 104;
inline constexpr int OBJECTBODY_MULTIRIDER4 = 105;
inline constexpr int OBJECTBODY_MULTIRIDER5 = 106;
inline constexpr int OBJECTBODY_SHADOW = 999999;

// Why a body part is hidden, as bits.
inline constexpr int OBJECT_HIDE_MULTIMOUNT = 1;   // passenger of a shared mount
inline constexpr int OBJECT_HIDE_CHANGESHAPE = 2;  // transformed
inline constexpr int OBJECT_HIDE_HUNLI = 4;        // wedding
inline constexpr int OBJECT_HIDE_FLY = 8;          // flies while the player walks

// What a player is doing, as bits.
inline constexpr int E_player_in_nothing = 0;      // none
inline constexpr int E_player_in_stall = 1;        // keeps a stall
inline constexpr int E_player_in_fight = 2;        // fights
inline constexpr int E_player_in_viewfight = 4;    // watches a fight
inline constexpr int E_player_in_watchvideo = 8;   // watches a replay
inline constexpr int E_player_in_team = 16;        // in a team
inline constexpr int E_player_in_trade = 32;       // trades
inline constexpr int E_player_in_task_guaji = 64;  // idle hunting
inline constexpr int E_player_in_weiduan = 128;    // reduced client

// What an NPC is doing, as bits.
inline constexpr int NPC_IN_NORMAL = 1;
inline constexpr int NPC_IN_FIGHT = 2;  // fights
inline constexpr int NPC_SIT_DOWN = 4;  // sits
inline constexpr int NPC_IS_FLY = 8;    // flies

// Status in the names of 2D frame files.
inline constexpr int g_OBJECTSTATUS_ATTACKIDLE = EAction_COMBATIDLE;
inline constexpr int g_OBJECTSTATUS_MOVING = EAction_RUN;
inline constexpr int g_OBJECTSTATUS_IDLE = 10;

// Facing in 2D file names: 0 up, clockwise. World facing is 0 left, 2 down, 4 right, 6 up; file = (6 - world) mod 8.
inline constexpr int g_OBJECTDIR_RIGHT = 2;
inline constexpr int g_OBJECTDIR_RIGHTDOWN = 3;
inline constexpr int g_OBJECTDIR_DOWN = 4;
inline constexpr int g_OBJECTDIR_LEFTDOWN = 5;

// Rows of the effect table.
inline constexpr int g_Effect_LEVEL_UP = 6;  // effect row 6 "升级光效", plays once
inline constexpr int g_Effect_FIGHTING = 7;  // effect row 7 "战斗中光效", loops
inline constexpr int g_Effect_CAIJI = 8;     // gathering

// Values of ObjectMng::sxtbBuffId.
inline constexpr int g_ITEM_NO_SXTB_BUFF = 0;         // the registry's reset value
inline constexpr int g_ITEM_XUAN_YUN = 1;             // stunned, no touch counts
inline constexpr int g_ITEM_YUN_TOU_ZHUAN_XIANG = 2;  // dizzy, ground taps mirrored

// Object numbers.
inline constexpr int OBJECT_SPEED_DEFAULT = 190;  // walking speed
inline constexpr int g_TESTWEAPONID = 1;
inline constexpr int g_ROLE_JOB_MAX = 14;  // role bodies and jobs are 1 to 14
// Race buff to its kind: 3 fast, 4 slow, 0 for any other buff.
constexpr int g_XIAO_ZHU_SAI_PAO_BUFF_DATA(int buff) { return buff == 3 || buff == 4 ? buff : 0; }
// The first weapon shape of a job's band.
constexpr int g_DEFAULT_FEATURE_WEAPON_DATA(int job) { return 3000 + 50 * (job - 1); }
inline constexpr bool g_APGDATA = false;  // only ResCreate is used

}  // namespace vuro
