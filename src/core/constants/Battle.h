#pragma once

namespace vuro {

// Fight sides.
inline constexpr int MY_SIDE = 7;     // own side and its facing
inline constexpr int OTHER_SIDE = 3;  // other side and its facing

// Fighter status.
inline constexpr int E_FSTATUS_ESCAPE = 1;  // escaped
inline constexpr int E_FSTATUS_DEAD = 4;
inline constexpr int E_FSTATUS_ANTIFLY = 8;  // lies on the field

// Fight numbers.
inline constexpr float MOVE_TIME = 0.15f;                    // s, rush without target position
inline constexpr float MOVE_SPEED = 0.05f;                   // s per 100 px, rush
inline constexpr float BACK_SPEED = 0.05f;                   // s per 100 px, way back
inline constexpr int ATK_DIST = 75;                          // px, reach without a body
inline constexpr float HURT_BACKWAIT = 0.4f;                 // s, least hurt time
inline constexpr int HURT_BACKTIME = 0;                      // s added for the way back
inline constexpr int HURT_MOVETIME = 0;                      // knock-back time
inline constexpr int HURT_DIST = 0;                          // knock-back distance
inline constexpr int HURT_MOREIDLE = 0;                      // extra idle
inline constexpr bool BACK_CHANGE = false;                   // no turn while walking back
inline constexpr int HPBAR_OFFSET = 180;                     // bar height without a body row
inline constexpr int g_RESULT_ROUND = 1;                     // queue marker: round
inline constexpr int g_RESULT_STATUE = 2;                    // queue marker: status result
inline constexpr int g_RESULT_ERROR_RESET = 2;               // unplayed rounds before a resync
inline constexpr int g_FIGHT_TYPE_PVP = 2;                   // extended type: players fight
inline constexpr int g_FIGHT_SUBTYPE_QIECHUO = 8;            // fight type: duel
inline constexpr int g_FIGHT_SUBTYPE_QUICK_FIGHT = 1048576;  // bit 20: quick fight
inline constexpr int g_SEAT_TYPE_HEART = 2;                  // effect seat: body centre
inline constexpr int g_SEAT_TYPE_HEAD = 3;                   // effect seat: top of the head

// Fight commands.
inline constexpr int E_IDLE = 0;     // never sent
inline constexpr int E_ATTACK = 1;   // normal attack
inline constexpr int E_DEFENCE = 2;  // defend
inline constexpr int E_CATCH = 3;
inline constexpr int E_SPELL = 4;  // skill
inline constexpr int E_USEITEM = 5;
inline constexpr int E_CALLUP = 6;    // call a pet
inline constexpr int E_CALLBACK = 7;  // never sent
inline constexpr int E_ESCAPE = 8;
inline constexpr int E_PROTECT = 9;              // never sent
inline constexpr int E_AUTO = 10;                // auto fight
inline constexpr int E_CALLUPBABY = 11;          // call the baby
inline constexpr int FCMD_HELPER_COMMAND = 100;  // star-fight helper
inline constexpr int FCMD_FIGHT_COMMAND = 101;   // team order
inline constexpr int FCMD_CLEAR_COMMAND = 102;   // clear team orders

// 1 << command code.
inline constexpr int E_FCMD_IDLE = 1;
inline constexpr int E_FCMD_ATTACK = 2;
inline constexpr int E_FCMD_DEFENCE = 4;
inline constexpr int E_FCMD_CATCH = 8;
inline constexpr int E_FCMD_SPELL = 16;
inline constexpr int E_FCMD_USEITEM = 32;
inline constexpr int E_FCMD_CALLUP = 64;
inline constexpr int E_FCMD_CALLBACK = 128;
inline constexpr int E_FCMD_ESCAPE = 256;
inline constexpr int E_FCMD_PROTECT = 512;
inline constexpr int E_FCMD_AUTO = 1024;
inline constexpr int E_FCMD_CALLUPBABY = 2048;

// Which result screen a fight ends in.
inline constexpr int g_BATTLE_TYPE_MISSION = 1;  // chapter mission
inline constexpr int g_BATTLE_TYPE_DUNGEON = 2;
inline constexpr int g_BATTLE_TYPE_CHALLENGE = 3;  // challenge arena
inline constexpr int g_BATTLE_TYPE_HUOLIPK = 4;    // random-match arena
inline constexpr int g_BATTLE_TYPE_HELL = 5;       // hell instance
inline constexpr int g_BATTLE_TYPE_TEAM_INSTANCE = 6;
inline constexpr int g_BATTLE_TYPE_TRAINING = 7;
inline constexpr int g_BATTLE_TYPE_XIN_XIN_MO = 8;      // s2c_xm_fight_result
inline constexpr int g_BATTLE_TYPE_YE_WAI_LIAN_JI = 9;  // lmf_s2c_fight_fail
inline constexpr int g_BATTLE_TYPE_ZDFB = 10;           // s2cTMDungeonResult
inline constexpr int g_BATTLE_TYPE_TREASUREMAP = 11;    // s2c_WB_xt_lost
inline constexpr int g_BATTLE_TYPE_DEMON = 12;          // inner-demon trial
inline constexpr int g_BATTLE_TYPE_XXXF = 13;           // s2cXJChlgResult

// Line up types.
inline constexpr int g_PETCHANGE_NORMAL = 1;    // main line-up, the default
inline constexpr int g_PETCHANGE_DEMON = 2;     // inner-demon trial
inline constexpr int g_PETCHANGE_CAMP = 3;      // camp battles
inline constexpr int g_PETCHANGE_HUOLI_PK = 4;  // random-match arena, holds pet ids

}  // namespace vuro
