#pragma once

namespace vuro {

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

// Tile looks.
inline constexpr int ESprite2DRenderTypeBase = 0;    // plain
inline constexpr int ESprite2DRenderTypeColor0 = 1;  // colour matrix
inline constexpr int ESprite2DRenderTypeMap0 = 2;    // light mask and colour
inline constexpr int ESprite2DRenderTypeMap1 = 3;    // light mask

// Scene events.
inline constexpr int SCENEEVENT_TOUCHSCREEN = 1;        // one touch, map pixels
inline constexpr int SCENEEVENT_TOUCHESSCREEN = 2;      // up to three touches
inline constexpr int SCENEEVENT_MAPPOSCHANGED = 3;      // view moved
inline constexpr int SCENEEVENT_AFTERCREATEMAPANI = 4;  // map animation made

// Skeleton events.
inline constexpr int SP_ANIMATION_START = 0;
inline constexpr int SP_ANIMATION_INTERRUPT = 1;
inline constexpr int SP_ANIMATION_END = 2;
inline constexpr int SP_ANIMATION_COMPLETE = 3;
inline constexpr int SP_ANIMATION_DISPOSE = 4;
inline constexpr int SP_ANIMATION_EVENT = 5;

// Engine numbers.
inline constexpr int EClkCheck_SkipRegMsg = 1;  // hit test ignores touch bits; 0 is normal
inline constexpr int INVALID_AUDIO_ID = -1;     // no sound

}  // namespace vuro
