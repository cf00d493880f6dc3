#pragma once

namespace vuro {

// Battle begin keys.
inline constexpr char g_BF_ID[] = "1";             // fight id
inline constexpr char g_BF_MONIDX[] = "2";         // monster group
inline constexpr char g_BF_TEAM[] = "3";           // 1: team fight
inline constexpr char g_BF_MR[] = "4";             // most rounds
inline constexpr char g_BF_VIEW[] = "5";           // above 0: watching
inline constexpr char g_BF_FIGHTTYPE[] = "6";      // fight type bits
inline constexpr char g_BF_FIGHTJIHUO[] = "7";     // activation value
inline constexpr char g_BF_FIGHTEXTTYPE[] = "8";   // extended type
inline constexpr char g_BF_MAXCOUNT[] = "9";       // quick-fight batch size
inline constexpr char g_BF_FIGHTSPEEDUP[] = "10";  // speed-up mode, 0 to 3

// Auto fight keys.
inline constexpr char g_AF_FLAG[] = "1";        // auto fight on
inline constexpr char g_AF_SKILLID[] = "2";     // player's auto skill
inline constexpr char g_AF_PETSKILLID[] = "3";  // pet's auto skill
inline constexpr char g_AF_SET[] = "4";

// Round result keys.
inline constexpr char g_RR_DID[] = "a";  // draw-done id
inline constexpr char g_RR_ROUND[] = "b";
inline constexpr char g_RR_PINDEX[] = "c";  // sequence number

// Status result keys.
inline constexpr char g_BS_STATE[] = "1";
inline constexpr char g_BS_ROUND[] = "2";
inline constexpr char g_BS_PINDEX[] = "3";  // sequence number
inline constexpr char g_BS_HURT[] = "4";

// Add fighters keys.
inline constexpr char g_ADDF_DELAY[] = "1";   // 1: kept until summoned
inline constexpr char g_ADDF_TEAMID[] = "2";  // receiver's team id
inline constexpr char g_ADDF_ZF[] = "3";      // formations
inline constexpr char g_ADDF_LIST[] = "4";    // fighter records

// Formation keys.
inline constexpr char g_ADDFZF_SIDE[] = "1";
inline constexpr char g_ADDFZF_ID[] = "2";     // formation id
inline constexpr char g_ADDFZF_LEVEL[] = "3";  // formation level

// Fighter keys.
inline constexpr char g_FI_TEAMID[] = "1";  // owner's team id
inline constexpr char g_FI_INDEX[] = "2";   // server index
inline constexpr char g_FI_LOC[] = "3";     // slot, 0-based
inline constexpr char g_FI_NAME[] = "4";
inline constexpr char g_FI_TYPE[] = "5";      // OBJECT_…
inline constexpr char g_FI_STAT[] = "6";      // E_FSTATUS_…
inline constexpr char g_FI_BOSS[] = "7";      // monster id
inline constexpr char g_FI_CHARID[] = "8";    // character id
inline constexpr char g_FI_SCALING[] = "9";   // scale in percent
inline constexpr char g_FI_FEATURE[] = "10";  // look record
inline constexpr char g_FI_HIDEHP[] = "11";   // bars hidden
inline constexpr char g_FI_LEVEL[] = "12";
inline constexpr char g_FI_BODY[] = "13";  // body id
inline constexpr char g_FI_CL[] = "14";    // colour index
inline constexpr char g_FI_JOB[] = "15";
inline constexpr char g_FI_SIDE[] = "16";            // MY_SIDE or OTHER_SIDE
inline constexpr char g_FI_PM[] = "17";              // rank or transformation
inline constexpr char g_FI_FIGHTERINITPOS[] = "18";  // slot in the formation
inline constexpr char g_FI_NOTEFFECT[] = "22";       // 1: entrance effect plays

// Attack keys.
inline constexpr char g_ATK_CMD[] = "1";  // kind of action
inline constexpr char g_ATK_SK[] = "2";   // skill id
inline constexpr char g_ATK_SKP[] = "3";  // 1: one target after another
inline constexpr char g_ATK_ID[] = "4";   // attacker
inline constexpr char g_ATK_WS[] = "5";
inline constexpr char g_ATK_HP[] = "6";     // HP paid
inline constexpr char g_ATK_SP[] = "7";     // SP paid
inline constexpr char g_ATK_IID[] = "8";    // item id
inline constexpr char g_ATK_TID[] = "9";    // main target
inline constexpr char g_ATK_TIDS[] = "10";  // further targets
inline constexpr char g_ATK_FIDS[] = "11";  // followers

// Damage keys.
inline constexpr char g_DMG_POWER[] = "1";     // signed change
inline constexpr char g_DMG_MAXHP[] = "2";     // maximum HP
inline constexpr char g_DMG_CURHP[] = "3";     // current HP
inline constexpr char g_DMG_STATUSID[] = "4";  // causing status
inline constexpr char g_DMG_MAXSP[] = "5";     // maximum SP
inline constexpr char g_DMG_CURSP[] = "6";     // current SP
inline constexpr char g_DMG_DEF[] = "7";
inline constexpr char g_DMG_TXJ[] = "8";  // protects this fighter
inline constexpr char g_DMG_NOTBACK[] = "9";
inline constexpr char g_DMG_KEY[] = "10";     // tag of the change
inline constexpr char g_DMG_IMMUNE[] = "11";  // status font name
inline constexpr char g_DMG_STATUS[] = "12";  // status added or removed
inline constexpr char g_DMG_TAG[] = "13";
inline constexpr char g_DMG_DRT[] = "14";  // rounds the status lasts
inline constexpr char g_DMG_AR[] = "15";   // round it was added
inline constexpr char g_DMG_ADD[] = "16";  // present: added
inline constexpr char g_DMG_M[] = "17";
inline constexpr char g_DMG_MC[] = "18";           // stack count
inline constexpr char g_DMG_ID[] = "19";           // fighter in a status list
inline constexpr char g_DMG_FENSHEN[] = "20";      // clone marker
inline constexpr char g_DMG_SKILLID[] = "21";      // skill image shown
inline constexpr char g_DMG_HP[] = "22";           // new current HP
inline constexpr char g_DMG_MHP[] = "23";          // new maximum HP
inline constexpr char g_DMG_SP[] = "24";           // new current SP
inline constexpr char g_DMG_MSP[] = "25";          // new maximum SP
inline constexpr char g_DMG_CHANGESHAPE[] = "26";  // new body
inline constexpr char g_DMG_SCALING[] = "27";      // new scale
inline constexpr char g_DMG_GNOREMIANYI[] = "28";  // can't be dispelled
inline constexpr char g_DMG_NOHURT[] = "29";       // font "offset"
inline constexpr char g_DMG_OUTCTRL[] = "30";      // font "outctrl"

}  // namespace vuro
