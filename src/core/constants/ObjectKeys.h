#pragma once

namespace vuro {

// Object keys.
inline constexpr char g_OBJ_OID[] = "1";   // object id
inline constexpr char g_OBJ_TYPE[] = "2";  // OBJECT_…
inline constexpr char g_OBJ_NAME[] = "3";
inline constexpr char g_OBJ_DIR[] = "4";   // facing
inline constexpr char g_OBJ_X[] = "5";     // cell x
inline constexpr char g_OBJ_Y[] = "6";     // cell y
inline constexpr char g_OBJ_EX[] = "21";   // target cell x
inline constexpr char g_OBJ_EY[] = "22";   // target cell y
inline constexpr char g_OBJ_CID[] = "23";  // character id
inline constexpr char g_OBJ_JOB[] = "24";
inline constexpr char g_OBJ_GENDER[] = "25";
inline constexpr char g_OBJ_BODY[] = "26";  // body id
inline constexpr char g_OBJ_LEVEL[] = "27";
inline constexpr char g_OBJ_HD[] = "28";         // head
inline constexpr char g_OBJ_NC[] = "29";         // name colour
inline constexpr char g_OBJ_FEATURE[] = "30";    // look record
inline constexpr char g_OBJ_FIGHTSTAT[] = "31";  // fight state
inline constexpr char g_OBJ_ET[] = "32";         // end of a timed walk
inline constexpr char g_OBJ_WT[] = "33";         // 1: timed walk
inline constexpr char g_OBJ_NTP[] = "34";        // g_OBJECT_NPC_TYPE_…
inline constexpr char g_OBJ_FI[] = "35";         // function image
inline constexpr char g_OBJ_ID[] = "36";         // NPC or pet id
inline constexpr char g_OBJ_PFX[] = "37";        // NPC's guild name
inline constexpr char g_OBJ_CL[] = "38";         // hue
inline constexpr char g_OBJ_NT[] = "39";         // not 0: takes no touches
inline constexpr char g_OBJ_PM[] = "40";
inline constexpr char g_OBJ_NPCMOUNT[] = "41";    // NPC's mount
inline constexpr char g_OBJ_NPCWIND[] = "42";     // NPC's wings
inline constexpr char g_OBJ_NPCBUFFID[] = "43";   // race buff
inline constexpr char g_OBJ_TEAMLEADER[] = "51";  // 1: leads a team
inline constexpr char g_OBJ_MOUNT[] = "52";
inline constexpr char g_OBJ_WID[] = "53";                   // wings
inline constexpr char g_OBJ_TITLE[] = "54";                 // title record
inline constexpr char AO_K_3_5[] = "55";                    // driver's multi-seat record
inline constexpr char AO_K_3_6[] = "56";                    // passenger's multi-seat record
inline constexpr char OBJECT_CHANGESHAPE_BODY[] = "57";     // transformation body
inline constexpr char OBJECT_CHANGESHAPE_POS[] = "58";      // transformation placement
inline constexpr char g_OBJ_FLY[] = "60";                   // 1: flies
inline constexpr char g_OBJ_SPEED[] = "61";                 // speed in percent
inline constexpr char g_OBJ_PET[] = "62";                   // following pet
inline constexpr char g_OBJ_KFDLD_WIN[] = "1001";           // melee wins
inline constexpr char g_OBJ_KFDLD_LOSE[] = "1002";          // melee losses
inline constexpr char g_OBJ_KFDLD_PROTECT_TIME[] = "1003";  // protected until

// Multi seat keys.
inline constexpr char AO_K_1_1[] = "1";     // object id in a re-seat message
inline constexpr char M_62_KEY_1[] = "1";   // driver's record: mount id
inline constexpr char M_62_KEY_2[] = "2";   // driver's record: passenger
inline constexpr char M_63_KEY_1[] = "11";  // passenger's record: mount id
inline constexpr char M_63_KEY_2[] = "12";  // passenger's record: driver

// Flying mount keys.
inline constexpr char g_MOUNTFLY_ID[] = "1";
inline constexpr char g_MOUNTFLY_LV[] = "2";    // level
inline constexpr char g_MOUNTFLY_ATTR[] = "3";  // attributes
inline constexpr char g_MOUNTFLY_SK[] = "4";    // skills
inline constexpr char g_MOUNTFLY_TR[] = "5";    // unnamed field
inline constexpr char g_MOUNTFLY_SH[] = "6";    // unnamed field
inline constexpr char g_MOUNTFLY_TY[] = "10";   // type

}  // namespace vuro
