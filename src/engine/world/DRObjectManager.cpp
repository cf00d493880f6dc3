#include "engine/world/DRObjectManager.h"

#include <ranges>

namespace vuro {

namespace {

// The object, or one that is bound to it.
KMBaseObject* touchableOf(KMBaseObject& object, Vec2 mapPixel) {
    for (const auto parts = object.figureNode().children(); Node * part : parts | std::views::reverse) {
        if (part == &object.bodyNode() && object.IsPointOnObject(mapPixel)) return &object;
        auto* bound = dynamic_cast<KMBaseObject*>(part);
        if (bound && bound->IsPointOnObject(mapPixel)) return bound;
    }
    return nullptr;
}

}  // namespace

DRObjectManager& DRObjectManager::getInstance() {
    static const auto* const instance = new Ref<DRObjectManager>(make<DRObjectManager>());
    return **instance;
}

std::vector<KMBaseObject*> DRObjectManager::getAllBaseObjectList() const {
    std::vector<KMBaseObject*> objects;
    objects.reserve(childCount());
    for (Node* child : children()) {
        if (auto* object = dynamic_cast<KMBaseObject*>(child)) objects.push_back(object);
    }
    return objects;
}

KMBaseObject* DRObjectManager::touchableAt(Vec2 mapPixel) {
    updateOrders();
    for (const auto objects = getAllBaseObjectList(); KMBaseObject * object : objects | std::views::reverse) {
        if (object->m_iObjType == EObjectType_MapAnimation) continue;
        if (KMBaseObject* hit = touchableOf(*object, mapPixel)) return hit;
    }
    return nullptr;
}

void DRObjectManager::updateOrders() {
    for (KMBaseObject* object : getAllBaseObjectList()) object->updateOrder();
}

void DRObjectManager::visit(Renderer& renderer, const Transform& parentToWindow, Color tint) {
    updateOrders();
    Node::visit(renderer, parentToWindow, tint);
}

}  // namespace vuro
