#pragma once

namespace vuro {

// Where a window stands; any other value is the centre.
inline constexpr int g_UIPOSTYPE_CENTER = 0;
inline constexpr int g_UIPOSTYPE_TOP = 1;
inline constexpr int g_UIPOSTYPE_RIGHT = 2;
inline constexpr int g_UIPOSTYPE_BOTTOM = 3;
inline constexpr int g_UIPOSTYPE_LEFT = 4;
inline constexpr int g_UIPOSTYPE_TOPRIGHT = 5;
inline constexpr int g_UIPOSTYPE_TOPLEFT = 6;
inline constexpr int g_UIPOSTYPE_BOTTOMRIGHT = 7;
inline constexpr int g_UIPOSTYPE_BOTTOMLEFT = 8;

// Home icons.
inline constexpr int g_shouChongIconBtnId = 1;           // first recharge
inline constexpr int g_kaiFuKuangHuanIconBtnId = 2;      // carnival
inline constexpr int g_kaiFuQiTianPaiHangIconBtnId = 3;  // seven-day ranking
inline constexpr int g_kavremorZhiLuIconBtnId = 4;       // Kavremor road
inline constexpr int g_laBaIconBtnId = 5;                // loudspeaker

// Layouts.
inline constexpr int g_BASE_WIDTH = 1280;
inline constexpr int g_BASE_HEIGHT = 720;
inline constexpr int g_SceneManager_ScaleBase = 1;
inline constexpr float g_SceneManager_ScaleMountBase = 20.f / 21;

}  // namespace vuro
