/*
 * Supplies figures in role clothes for the object tests and describes what they show as text. The
 * constructor registers the world objects before a test creates any. dressed() builds a figure,
 * and look() walks its node tree so that a test can compare models and bones in one string.
 */
#pragma once

#include "config/world/BodyIds.h"
#include "core/Features.h"
#include "support/MapScene.h"
#include "world/object/Object3D.h"
#include "world/object/PartSprite.h"

namespace vuro {

void registerWorldObjects(Features&);

class Figures : public MapScene {
protected:
    static constexpr int kHero = roleBodyModel(1), kSword = roleWeaponModel(1), kHair = roleHairModel(1);
    static constexpr int kDeer = 1000401, kCloud = 1000410, kWings = 1000700, kBoar = 1000201;

    explicit Figures(bool draw = false) : MapScene(draw) {
        Features features(Registry::instance());
        registerWorldObjects(features);
    }

    // With ELoadAni_Async the figure is returned before its models have come, so weapon and hair
    // are requested on a body that is still loading.
    static Ref<BaseObject> dressed(int role = 1, int loadType = ELoadAni_Sync) {
        const auto object = BaseObject::createObject(OBJECT_TYPE_3D, role, KMZ_OBJECT_DEFZORDER, loadType);
        object->SetBodyPartId(OBJECTBODY_WEAPON, firstWeaponShape(role));
        object->SetBodyPartId(OBJECTBODY_HAIR, roleHairModel(role));
        object->SetPos(100, 100);
        return object;
    }

    // The models that are drawn, each with what hangs on its bones: "1(weapon:3000 hair:5000)".
    static std::string look(const Node& holder) {
        std::string text;
        for (const Node* child : holder.children()) {
            const auto* model = dynamic_cast<const PartSprite*>(child);
            const std::string inner = look(*child);
            if (!model && inner.empty()) continue;
            if (!text.empty()) text += " ";
            text += !model ? child->name() + ":" + inner
                           : std::to_string(model->mBodyId() - kBody3DBase) + (inner.empty() ? "" : "(" + inner + ")");
        }
        return text;
    }
    static std::string look(const Ref<BaseObject>& object) { return look(object->bodyNode()); }
};

}  // namespace vuro
