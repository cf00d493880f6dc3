#pragma once

// The activities that client and server know by id, and what both know of their limits.
namespace vuro::Activities {

inline constexpr int bangPaiRenWuId = 1016, xingJiangXiaFanId = 1009, diShaXingYunId = 1042;
inline constexpr int qiYuanId = 2003, qiXinXieLiId = 2010, xinJiDaMaoXianId = 2021;
inline constexpr int kGuildGauntlet = 1013, kDemonHunt = 1014, kCampWar = 2001, kGuildBandits = 2008;
inline constexpr int kCampScoreTarget = 8000, kMostDoublePoints = 1000, kInnerDemons = 15;

}  // namespace vuro::Activities

namespace vuro {

// What is played on a map: its type.
inline constexpr int kFieldPlay = 0, kGuildTrialPlay = 2, kInnerDemonPlay = 4, kDungeonPlay = 7, kCampWarPlay = 14;
inline constexpr int kGuildWarPlay = 15, kWorldBossPlay = 21, kQuizPlay = 22, kTournamentPlay = 27, kBrawlPlay = 31;
inline constexpr int g_SHEN_XING_MAP_TYPE = 23;             // buff event
inline constexpr int g_XING_SHEN_TA_MAP_TYPE = 30;          // star-god tower
inline constexpr int g_FEI_YUE_MAO_XIAN_DAO_MAP_TYPE = 34;  // leap adventure
inline constexpr int g_KAVREMOR_ZHI_LU_MAP_TYPE = 1001;     // Kavremor road
inline constexpr int g_SHI_JIE_DA_TI_MAP_TYPE = 1002;       // world quiz

// Activity status.
inline constexpr int ev_status_1 = 1;  // 1 to 5: not open yet
inline constexpr int ev_status_2 = 2;
inline constexpr int ev_status_3 = 3;
inline constexpr int ev_status_4 = 4;
inline constexpr int ev_status_5 = 5;
inline constexpr int ev_status_6 = 6;  // running
inline constexpr int ev_status_7 = 7;  // ended
inline constexpr int ev_status_8 = 8;  // over for the period

// Activity teams.
inline constexpr int teamType_danRen = 1;  // single player
inline constexpr int teamType_zuDui = 2;

// Sign days.
inline constexpr int g_SIGN_REWARDS_NOT_GET = 0;  // not reached
inline constexpr int g_SIGN_REWARDS_CAN_GET = 1;  // claimable
inline constexpr int g_SIGN_REWARDS_GET = 2;      // taken

// Merchant N is held in "shop_N".
inline constexpr int g_SHOP_KEY_MID = 1;  // wandering merchant, shop_1
inline constexpr int g_SHOP_KEY_MAX = 2;  // mystery merchant, shop_2
inline constexpr int g_SHOP_KEY_MIN = 3;  // shop_3

// Team quiz keys.
inline constexpr char KEY_MemberList[] = "20";      // members in order
inline constexpr char KEY_QuestionId[] = "21";      // current question
inline constexpr char KEY_QuestionPos[] = "22";     // its position, 0-based
inline constexpr char KEY_FailureNumber[] = "23";   // wrong answers
inline constexpr char KEY_BeginTime[] = "24";       // start, server seconds
inline constexpr char KEY_AnswererPos[] = "25";     // answering member, 0-based
inline constexpr char KEY_QuestionList[] = "26";    // question ids
inline constexpr char KEY_TipsList[] = "27";        // proposals by character
inline constexpr char KEY_QuestionStatus[] = "28";  // QuestionStatus_…
inline constexpr char KEY_LevelStatus[] = "29";     // LevelStatus_…
inline constexpr char KEY_AnswerTime[] = "30";      // seconds allowed
inline constexpr char KEY_AnswerValue[] = "31";     // letter answered

// Team quiz status.
inline constexpr int QuestionStatus_Wait = 30;     // waiting
inline constexpr int QuestionStatus_Timeout = 31;  // too late
inline constexpr int QuestionStatus_Failure = 32;  // wrong
inline constexpr int QuestionStatus_Success = 33;  // right
inline constexpr int LevelStatus_InQuestion = 40;  // stage runs
inline constexpr int LevelStatus_Failure = 41;     // stage lost
inline constexpr int LevelStatus_Success = 42;     // stage won

// Weekly actions.
inline constexpr int V_G_2012_K_101 = 1;  // carnival page 4
inline constexpr int V_G_2012_K_102 = 2;  // mine
inline constexpr int V_G_2012_K_103 = 3;  // growth fund
inline constexpr int V_G_2012_K_104 = 4;  // year card
inline constexpr int V_G_2012_K_105 = 5;  // carnival page 5
inline constexpr int V_G_2012_K_106 = 6;  // carnival page 6
inline constexpr int V_G_2012_K_107 = 7;  // cumulative recharge
inline constexpr int V_G_2012_K_108 = 8;  // pagoda
inline constexpr int V_G_2012_K_109 = 9;  // Kavremor road
inline constexpr int V_G_2012_K_200 = 0;  // state off
inline constexpr int V_G_2012_K_201 = 1;  // state on

// Weekly keys.
inline constexpr char M_G_2016_K_101[] = "1";
inline constexpr char M_G_2016_K_102[] = "2";
inline constexpr char M_G_2016_K_103[] = "3";
inline constexpr char M_G_2016_K_104[] = "4";
inline constexpr char M_G_2016_K_105[] = "5";

}  // namespace vuro
