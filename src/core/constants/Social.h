/*
 * Gathers the fixed numbers and texts of guilds and friendships. Guild functions are plain ids,
 * friend types pair an id with its display name, and degrees of friendship pair an inclusive upper
 * limit with the name of that band. The pairs are linked by their constant names alone, so a new
 * type or degree needs both halves.
 */
#pragma once

namespace vuro {

inline constexpr int kMostFriends = 50;

// Guild functions.
inline constexpr int g_Faction_JiTian = 1;    // worship
inline constexpr int g_Faction_JuanXian = 2;  // donation
inline constexpr int g_Faction_Boss = 3;
inline constexpr int g_Faction_RenWu = 4;       // guild task
inline constexpr int g_Faction_ChuangGuan = 5;  // gauntlet
inline constexpr int g_Faction_QiangDao = 6;    // bandits
inline constexpr int g_Faction_QiXinXieLi = 7;  // co-op
inline constexpr int g_Faction_XiuLian = 8;     // cultivation
inline constexpr int g_Faction_JiNeng = 9;      // life skills
inline constexpr int g_Faction_HongBao = 10;    // red packets
inline constexpr int g_Faction_ShangDian = 11;  // shop
inline constexpr int g_Faction_LianSai = 12;    // league
inline constexpr int g_Faction_Challenge = 13;

// Friend keys.
inline constexpr char g_FriendCharIdKey[] = "charid";

// Friend types.
inline constexpr int g_FRIEND_PUTONG_TYPE = 0;
inline constexpr char g_FRIEND_PUTONG_TYPE_NAME[] = "普通好友";
inline constexpr int g_FRIEND_SHITU_TYPE = 1;
inline constexpr char g_FRIEND_SHITU_TYPE_NAME[] = "师徒";
inline constexpr int g_FRIEND_FUQI_TYPE = 2;
inline constexpr char g_FRIEND_FUQI_TYPE_NAME[] = "夫妻";

// Upper limits of the degrees of friendship.
inline constexpr int g_FRIEND_DEGREE_TYPE_1 = 9;
inline constexpr char g_FRIEND_DEGREE_TYPE_NAME_1[] = "一面之缘";
// A band starts one above the limit before it: 9 still belongs to the first degree, 10 to 99 to
// this one, and 100 to the third.
inline constexpr int g_FRIEND_DEGREE_TYPE_2 = 99;
inline constexpr char g_FRIEND_DEGREE_TYPE_NAME_2[] = "泛泛之交";
inline constexpr int g_FRIEND_DEGREE_TYPE_3 = 999;
inline constexpr char g_FRIEND_DEGREE_TYPE_NAME_3[] = "君子之交";
inline constexpr int g_FRIEND_DEGREE_TYPE_4 = 9999;
inline constexpr char g_FRIEND_DEGREE_TYPE_NAME_4[] = "莫逆之交";
// A value of 100000 or more lies above all five limits, so a search for the first limit that is
// not exceeded finds none.
inline constexpr int g_FRIEND_DEGREE_TYPE_5 = 99999;
inline constexpr char g_FRIEND_DEGREE_TYPE_NAME_5[] = "生死之交";

}  // namespace vuro
