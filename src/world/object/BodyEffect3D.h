#pragma once

#include <cstdint>

namespace vuro {

class BaseObject;
class PartSprite;
struct BoneEffectRow;

// Particle effects on the bones of a body's parts, such as a weapon's glow. A row waits in the sprite's `mEffect`
// until its bone is there. A mask holds bits of the rows' `actionUpdate`; 0 matches every row.
namespace BodyEffect3D {

void loadMaterials();

void setBindBody3DEffect(PartSprite& sprite, const BoneEffectRow& row);
void setBody3DEffect(PartSprite& sprite, int64_t id, bool remove);
void autoBindBody3DEffect(PartSprite& sprite);
void removeBindBody3DEffect(PartSprite& sprite, int64_t id);
void removeAllBindBody3DEffect(PartSprite& sprite, bool alsoAutomatic);

void updateBody3DEffect(PartSprite& sprite);  // makes what has waited for its bone
void checkUpdateBody3DEffect(PartSprite& sprite);
void resetBody3DEffect(PartSprite& sprite, int mask);
void resetBody3DEffectDelay(PartSprite& sprite, int mask);     // hidden for half a second
void restartBody3DEffect(PartSprite& sprite, int mask = 0);    // with new nodes
void restartBody3DEffect(const BaseObject& object);            // of all its parts
void changeEffectGlobalZOrder(PartSprite& sprite, int order);  // below 0: behind the model

}  // namespace BodyEffect3D
}  // namespace vuro
