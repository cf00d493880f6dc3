#pragma once

namespace vuro {

// Field "type" of a chat link and of C2S_MSG_FUN.
inline constexpr int g_CHAT_ITEM_TIPS = 1;            // shown item
inline constexpr int g_CHAT_PET_TIPS = 2;             // shown pet
inline constexpr int g_CHAT_BABY_TIPS = 3;            // shown baby
inline constexpr int g_CHAT_CONSIGNMENT_TIPS = 4;     // market listing
inline constexpr int g_CHAT_ITEM_ID_TIPS = 5;         // item by id
inline constexpr int g_CHAT_MCARD = 6;                // month-card offer
inline constexpr int g_CHAT_YCARD = 7;                // half-year-card offer
inline constexpr int g_CHAT_HONGBAO = 8;              // red packet
inline constexpr int g_TEAM_YI_JIAN_HAN_HUA = 9;      // team's recruiting call
inline constexpr int g_FACTION_XUAN_CHUAN = 10;       // guild's promotion
inline constexpr int g_GERENKONGJIAN_FEN_XIANG = 11;  // shared personal-space post

// Chat window kinds.
inline constexpr int wintype_tips = 0;      // dropped
inline constexpr int wintype_rolltips = 1;  // dropped
inline constexpr int wintype_win = 2;       // chat window
inline constexpr int wintype_daLaBa = 3;    // loudspeaker

// 0 is the plain bubble.
inline constexpr int g_YUE_KA_CHAT = 1;   // month card
inline constexpr int g_NIAN_KA_CHAT = 2;  // year card

// Field "ui" of the player-card request, echoed by the server.
inline constexpr int g_CHAT_PLAYER_OP_UI = 1;    // chat window's player menu
inline constexpr int g_FRIEND_PLAYER_OP_UI = 2;  // friends' player menu
inline constexpr int g_PRIVATE_CHAT_UI = 3;
inline constexpr int g_KUAFU_UI = 4;              // private chat across servers
inline constexpr int g_FACTION_PLAYER_OP_UI = 5;  // guild window

}  // namespace vuro
