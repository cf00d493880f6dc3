#include "world/map/Flood.h"

#include "engine/map/DRMapManager.h"
#include "engine/map/FloodWater.h"
#include "engine/sprite/Sprite.h"
#include "engine/world/SceneManager.h"
#include "world/registry/ObjectMng.h"

namespace vuro {

namespace {

constexpr int kWaterOrder = 150;  // over the ground, under the player's light
constexpr int kBeforeFigure = KMZ_OBJECTFRONT_ZORDER - 1;
constexpr std::string_view kWading = "wading";

// Who has a shadow stands in the water, not on it.
void wade(BaseObject& object) {
    const Sprite* const shadow = object.isOnMap() ? object.mShadowSprite() : nullptr;
    Node* water = object.child(kWading);
    if (!water && shadow) water = object.add(make<Sprite>("map/wading.png"), kBeforeFigure, std::string(kWading));
    if (!water) return;
    water->setVisible(shadow && object.drawOffset() == Vec2());
    if (!shadow) return;
    water->setPosition(shadow->position());
    water->setScale(shadow->scale().x);
}

class Surface final : public FloodWater {
public:
    Surface() : FloodWater(SceneManager::map().size) { setUpdating(true); }

private:
    void update(double) override {
        for (const auto& object : ObjectMng::allObjects()) wade(*object);
    }
    void onRemoved() override {
        for (const auto& object : ObjectMng::allObjects()) object->removeChild(kWading);
    }
};

}  // namespace

Flood::Flood(BaseObject& object) : water_(DRMapManager::getInstance().add(make<Surface>(), kWaterOrder)) {
    object.m_ulDrawSceneType = 0;  // or whoever stands in for a missing body would be seen
    object.m_bMapObj = true;       // also after a fight
}

void Flood::onDestroyed() {
    if (water_) water_->remove();
}

}  // namespace vuro
