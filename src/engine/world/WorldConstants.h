#pragma once

namespace vuro {

// Draw orders of the world and the battle.
inline constexpr int KMZ_OBJECT_DEFZORDER = 1000000;    // objects on the ground, fighters
inline constexpr int KMZ_OBJECTFRONT_ZORDER = 2000000;  // front map class, labels over a head
inline constexpr int KMZ_OBJECTBG_ZORDER = -400000;     // behind the body, above its shadow
inline constexpr int KMZ_SHADOW_DEFZORDER = -900000;    // ground marks; negated: clouds of sky maps
inline constexpr int KMZ_OBJECT_ZORDEROFFSET = 200000;  // shadow below an object at 0
inline constexpr int KMZ_SKYCLOUD_ZORDER = 3000000;     // clouds
inline constexpr int KMZ_SKY_ZORDER = 4000000;          // flying objects
inline constexpr int KMZ_MAP_ZORDER = -2000000;         // battle background
inline constexpr int KMZ_FIGHTBG_ZORDER = -1500000;     // effects behind the fighters
inline constexpr int KMZ_SPECIALUI_ZORDER = 5000000;    // effects, numbers and panels above fighters
inline constexpr int KMZ_POSZSCALEYDEFAULT = 5;         // order per pixel of y

// Object kinds of the scene, as bits.
inline constexpr int EObjectType_Player = 1;  // within the map mask
inline constexpr int EObjectType_Npc = 2;
inline constexpr int EObjectType_Monster = 4;
inline constexpr int EObjectType_Summoner = 8;
inline constexpr int EObjectType_House = 16;            // furniture
inline constexpr int EObjectType_Magic = 32;            // magic effect
inline constexpr int EObjectType_MapAnimation = 64;     // never picked
inline constexpr int EObjectType_USControls = 1048576;  // window model, outside the mask: survives fights
inline constexpr int EMapRelateObjectMask = 1048575;    // 0xFFFFF, all map kinds

// Actions of a body.
inline constexpr int EAction_IDLE = 1;
inline constexpr int EAction_COMBATIDLE = 2;
inline constexpr int EAction_RUN = 3;
inline constexpr int EAction_ATTACK = 4;
inline constexpr int EAction_PARRY = 5;
inline constexpr int EAction_UNDERATTCK = 6;
inline constexpr int EAction_DEAD = 7;
inline constexpr int EAction_RUSH = 8;
inline constexpr int EAction_MAGIC = 9;
inline constexpr int EAction_MOUNTIDLE = 10;
inline constexpr int EAction_MOUNTRUN = 11;
inline constexpr int EAction_action1 = 51;  // "action1"; 51 + k is action k + 1, up to 90
inline constexpr int EAction_bainian = 51;  // second name of EAction_action1
inline constexpr int EAction_action2 = 52;  // "action2"
inline constexpr int EAction_action3 = 53;
inline constexpr int EAction_action4 = 54;
inline constexpr int EAction_action5 = 55;  // "action5"
inline constexpr int EAction_custom = 99;   // action given by a key text

// Load modes.
inline constexpr int ELoadAni_Sync = 0;   // loads before it returns
inline constexpr int ELoadAni_Async = 1;  // loads in the background

// Events of a scene object, as bits.
inline constexpr int EMessageObjectMove = 1;         // position changed
inline constexpr int EMessageObjectStartMove = 2;    // path set
inline constexpr int EMessageObjectPathStop = 4;     // path ended
inline constexpr int EMessageObjectTouchObject = 8;  // tap
inline constexpr int EMessageObjectTouchBeganObject = 16;
inline constexpr int EMessageObjectTouchMovedObject = 32;
inline constexpr int EMessageObjectTouchCancelledObject = 64;
inline constexpr int EMessageObjectAnimationLoop = 128;  // one pass ended
inline constexpr int EMessageObjectAttack = 256;         // hit frame
inline constexpr int EMessageObjectInfo = 512;           // body, action, facing or part changed
inline constexpr int EMessageObjectScriptInit = 1024;    // object made

// Bit numbers of these events, for sendObjectEvent.
inline constexpr int EMsgObjectAnimationLoopIndex = 7;
inline constexpr int EMsgObjectAttackIndex = 8;
inline constexpr int EMsgObjectInfoIndex = 9;

// How a bound object follows its owner, as bits.
inline constexpr int EBindObjectType_Dir = 1;          // follows the facing
inline constexpr int EBindObjectType_Act = 2;          // follows the action
inline constexpr int EBindObjectType_MaskDraw = 4;     // drawn with the owner's mask
inline constexpr int EBindObjectType_ZOrder = 8;       // follows the owner's order
inline constexpr int EBindObjectType_LockUpdate = 16;  // made with updates locked
inline constexpr int EBindObjectType_BGEffect = 32;    // behind the owner

// Scene events.
inline constexpr int SCENEEVENT_TOUCHSCREEN = 1;        // one touch, map pixels
inline constexpr int SCENEEVENT_TOUCHESSCREEN = 2;      // up to three touches
inline constexpr int SCENEEVENT_MAPPOSCHANGED = 3;      // view moved
inline constexpr int SCENEEVENT_AFTERCREATEMAPANI = 4;  // map animation made

inline constexpr int EClkCheck_SkipRegMsg = 1;  // hit test ignores touch bits; 0 is normal

// Where an object is drawn, as bits of m_ulDrawSceneType.
inline constexpr int kDrawOnMap = 1;
inline constexpr int kDrawInFight = 2;
inline constexpr int kDrawInCutScene = 4;
inline constexpr int kDrawOnScreens = 15;
inline constexpr int kDrawEverywhere = 255;

// Body ids: frame animations below the first, then models, then skeletons.
inline constexpr int kFirst3DBody = 1000000;
inline constexpr int kFirstSkeletonBody = 2000000;
inline constexpr int kEndOfBodies = 3000000;

}  // namespace vuro
