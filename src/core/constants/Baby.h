#pragma once

#include <string_view>

namespace vuro {

// Baby keys.
inline constexpr char g_BABY_KEY_NAME[] = "1";
inline constexpr char g_BABY_KEY_SEX[] = "2";        // 0 girl, 1 boy
inline constexpr char g_BABY_KEY_LEVEL[] = "3";      // training level
inline constexpr char g_BABY_KEY_ZHUANJING[] = "4";  // specialty
inline constexpr char g_BABY_KEY_BSD[] = "5";        // satiety
inline constexpr char g_BABY_KEY_FCHARID[] = "6";    // father
inline constexpr char g_BABY_KEY_MCHARID[] = "7";    // mother
inline constexpr char g_BABY_KEY_AUTOFIGHTID[] = "8";
inline constexpr char g_BABY_KEY_CURREXP[] = "9";      // experience
inline constexpr char g_BABY_KEY_DEGREE[] = "10";      // combat power
inline constexpr char g_BABY_KEY_MAKECOUNT[] = "20";   // makings left today
inline constexpr char g_BABY_KEY_SETFIGHT[] = "21";    // not 0: fights
inline constexpr char g_BABY_KEY_COURSE[] = "50";      // learned courses
inline constexpr char g_BABY_KEY_LEARNING[] = "51";    // course in progress
inline constexpr char g_BABY_KEY_PLAN[] = "52";        // study plan
inline constexpr char g_BABY_KEY_ZHIZHI[] = "100";     // aptitudes in thousandths
inline constexpr char g_BABY_KEY_AUTOPOINT[] = "101";  // automatic point plan
inline constexpr char g_BABY_KEY_ATTR[] = "102";       // attributes
inline constexpr char g_BABY_KEY_SKILL[] = "103";      // skills by kind
inline constexpr char g_BABY_KEY_POINT[] = "104";      // points spent

inline constexpr int g_BABY_IN_LINEUP = -1;  // in place of an oid, of which it has none

// Baby skill kinds.
inline constexpr char g_BABY_YUSHOU_SKILL[] = "1";   // beast control
inline constexpr char g_BABY_ZHANDOU_SKILL[] = "2";  // combat
inline constexpr char g_BABY_QITA_SKILL[] = "3";     // other

// Field "code" of "L_C2S_M_47".
inline constexpr int g_BABY_CODE_LEARN = 1;          // learn a course
inline constexpr int g_BABY_CODE_PLAN = 2;           // replace the plan
inline constexpr int g_BABY_CODE_PEI_DIAN = 3;       // spend points
inline constexpr int g_BABY_CODE_PEI_DIAN_PLAN = 4;  // automatic point plan
inline constexpr int g_BABY_CODE_XI_DIAN = 6;        // reset points
inline constexpr int g_BABY_CODE_RENAME = 7;
inline constexpr int g_BABY_CODE_SETFIGHT = 8;  // fight on or off
inline constexpr int g_BABY_CODE_YIWANG = 9;    // forget a subject
inline constexpr int g_BABY_CODE_TRAIN = 50;
inline constexpr int g_BABY_CODE_FEED = 51;
inline constexpr int g_BABY_CODE_ENERGY = 52;           // change specialty
inline constexpr int g_BABY_CODE_MAKE = 53;             // make today's item
inline constexpr int g_BABY_CODE_MJ_HECHENG = 101;      // merge two books
inline constexpr int g_BABY_CODE_SJ_YS_SKILL = 102;     // raise a beast-control skill
inline constexpr int g_BABY_CODE_JS_ZD_SKILL = 103;     // choose the combat skill
inline constexpr int g_BABY_CODE_SJ_ZD_SKILL = 104;     // raise the combat skill
inline constexpr int g_BABY_CODE_XX_QT_SKILL = 105;     // learn from a card
inline constexpr int g_BABY_CODE_PLMJ_HECHENG = 106;    // merge a group of books
inline constexpr int g_BABY_CODE_UP_SUPER_SKILL = 107;  // upgrade a super skill

// Baby numbers.
inline constexpr int g_BABY_BEGINKEID = 0;       // first subject
inline constexpr int g_BABY_ENDKEID = 4;         // last subject
inline constexpr int g_BABY_MAXPLAN = 5;         // courses in the plan
inline constexpr int g_BABY_MAXLEARNLEVEL = 4;   // levels of a subject
inline constexpr int g_BABY_ENDLEARNSCORE = 3;   // top grade
inline constexpr int g_BABY_NEEDLEARN = 70;      // courses needed for level 60
inline constexpr int g_BABY_MAXLEVEL = 60;       // top training level
inline constexpr int g_BABY_MAXBSD = 100;        // full satiety
inline constexpr int g_BABY_MAKENEEDFEED = 60;   // satiety for making
inline constexpr int g_BABY_MAKENEEDLEVEL = 60;  // level for making
inline constexpr int g_BABY_MAKEMAXCOUNT = 1;    // makings a day
inline constexpr int g_BABY_MAKECOSTHL = 100;    // house vitality per making
inline constexpr int g_BABY_TAB_INFO = 1;        // tab: information
inline constexpr int g_BABY_TAB_LEARN = 2;       // tab: learning
inline constexpr int g_BABY_TAB_SKILL = 3;       // tab: skills
inline constexpr int g_BABY_TAB_MAKE = 4;        // tab: making
inline constexpr std::string_view g_BABY_ZIZHI_NAME_TB[] = {"力量资质", "体力资质", "敏捷资质", "耐力资质",
                                                            "心力资质"};  // aptitudes "0" to "4"

}  // namespace vuro
