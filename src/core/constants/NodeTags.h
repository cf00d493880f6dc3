#pragma once

namespace vuro {

// Node tags.
inline constexpr int TALK_TAG = 9999901;  // chat bubble
inline constexpr int NICKNAME_TAG = 9999902;
inline constexpr int LEADER_TAG = 9999903;     // leader mark
inline constexpr int OWNERNAME_TAG = 9999904;  // owner's name
inline constexpr int FACNAME_TAG = 9999905;    // guild name
inline constexpr int TITLENAME_TAG = 9999906;
inline constexpr int FNIMG_TAG = 9999907;         // function image
inline constexpr int HEADMG_TAG = 9999908;        // head image
inline constexpr int TITLENAME_TAGEFF = 9999909;  // title effect
inline constexpr int KFDLD_TAG = 9999910;         // melee record
inline constexpr int REALBODY_TAG = 2000001;      // body node
inline constexpr int HORSEBODY_TAG = 2000002;     // mount node
inline constexpr int BODYACTION_TAG = 2100001;
inline constexpr int BODYANIMATE_TAG = 2100002;    // body animation
inline constexpr int SPRITETURN_TAG = 2100011;     // turning action
inline constexpr int STATUSICON_TAG = 2200001;     // status word
inline constexpr int EFFECTFRONT_TAG = 2300001;    // effects before the body
inline constexpr int EFFECTBG_TAG = 2300002;       // effects behind the body
inline constexpr int TAG_UIVIEWOBJECT = 2341231;   // model in a model panel
inline constexpr int TAG_UIBUTTONTICK = 2341233;   // long-press repeat
inline constexpr int OPENOVERLAY_TAG = 95885555;   // flight of a new function's icon
inline constexpr int g_UIChild_AddTag = 50000000;  // base of list items' tags

}  // namespace vuro
