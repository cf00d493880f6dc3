#pragma once

namespace vuro {

// Paths.
inline constexpr char JSON_PATH[] = "";                            // layout folder prefix, empty
inline constexpr char ImgBase[] = "src/Tolvan/imgs/";              // battle images
inline constexpr char g_fontName[] = "font/hwxs.ttf";              // rich-text font
inline constexpr char g_BASE_SOUND_PATH[] = "sound/skillSounds/";  // effect and skill sounds
inline constexpr char g_UserConfig_TailKey[] = "Z____Z";           // tail of stored settings

}  // namespace vuro
