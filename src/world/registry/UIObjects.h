#pragma once

#include "world/object/BaseObject.h"

// Bodies outside the map. None of them is registered; all answer null for a body that can't be shown.
namespace vuro::ObjectMng {

struct UIObjectOptions {
    std::optional<int> order, action, dir;
    bool async = false;
    bool noClip = false;  // else a model is cut off 100 points below its parent, and at the sides of a wide column
};

// Centred in `parent`, which holds it. A role's body wears its own hair and clothes.
BaseObject* createUIObject(Node* parent, int body, const UIObjectOptions& options = {});

// The caller adds these to a node. The first wears its body's own hair and clothes.
Ref<BaseObject> createFightUIObject(int body, int action = EAction_IDLE, int dir = 2);
Ref<KMBaseObject> createUIObjectNoDress(int body, int action = EAction_IDLE, int dir = 2);

}  // namespace vuro::ObjectMng
