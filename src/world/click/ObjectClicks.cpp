#include "world/click/ObjectClicks.h"

#include <algorithm>
#include <cstdlib>

#include "base/Log.h"
#include "core/constants/Tasks.h"
#include "engine/world/SceneManager.h"
#include "network/NetSend.h"
#include "network/Protocol.h"
#include "ui/page/UIManager.h"
#include "ui/page/uisys.h"
#include "world/click/NpcClicks.h"
#include "world/house/HouseMObject.h"
#include "world/looks/ObjectRiding.h"
#include "world/map/MapManager.h"
#include "world/registry/ObjectMng.h"

namespace vuro::ObjectManager {

namespace {

int facingOf(int dx, int dy) {
    if (2 * std::abs(dy) <= std::abs(dx)) return dx < 0 ? 0 : 4;
    if (2 * std::abs(dx) <= std::abs(dy)) return dy < 0 ? 2 : 6;
    if (dy < 0) return dx < 0 ? 1 : 3;
    return dx < 0 ? 7 : 5;
}

// NPCs first; a passenger right after his driver.
std::vector<BaseObject*> candidatesAt(Vec2 mapPixel, const BaseObject* touched) {
    std::vector<BaseObject*> found;
    const auto take = [&](BaseObject* object) {
        if (canClickObject(object) && std::ranges::count(found, object) == 0) found.push_back(object);
    };
    for (const Ref<BaseObject>& object : ObjectMng::allObjects()) {
        if (!canClickObject(object.get()) || !object->isVisible()) continue;
        if (object.get() != touched && !object->IsPointOnObject(mapPixel)) continue;
        take(object.get());
        if (const auto* riding = object->findComponent<ObjectRiding>(); riding && riding->m_rider2Oid) {
            take(getObject(riding->m_rider2Oid));
        }
    }
    std::ranges::stable_partition(found,
                                  [](const BaseObject* object) { return object->m_iObjType == EObjectType_Npc; });
    return found;
}

void openTargetBar(std::string_view window, BaseObject& object) {
    checkMeFace(&object);
    if (uisys::winUI::showUI(window, {}, g_UIPOSTYPE_TOP, false)) {
        UIManager::callUIFunction(window, "setObject", Value::opaque(&object));
    }
}

void clickByKind(BaseObject& object) {
    if (object.m_iObjType == EObjectType_MapAnimation) return;
    if (object.m_iObjType == EObjectType_Summoner) return openTargetBar("TargetPet", object);
    checkMeFace(&object);
    if (object.m_iObjType == EObjectType_House) HouseMObject::of(object).ChickObject();
}

}  // namespace

bool canClickObject(const BaseObject* object) {
    if (!object) return false;
    const int type = object->mObjType;
    return type == OBJECT_HUMAN || type == g_OBJECT_PET || type == OBJECT_MONSTER || type == OBJECT_NPC;
}

void checkClickObject(BaseObject* touched) {
    const SceneManager& scene = SceneManager::getInstance();
    const Vec2 finger = scene.GetTouchPos();
    const std::vector<BaseObject*> candidates = candidatesAt(scene.ConvertTouchToMap(finger), touched);
    if (candidates.size() == 1 && touched == getSelfObject()) return clickObject(candidates.front());
    if (candidates.size() <= 1) return clickObject(touched);
    UIManager::callUIFunction("ObjectSelectUI", "showList", Value::opaque(finger), Value::opaque(candidates));
}

void clickObject(BaseObject* clicked, bool direct) {
    BaseObject* object = clicked ? getObject(clicked->GetOid()) : nullptr;
    if (!object) return cclog("clickObject 2");
    switch (object->mObjType) {
        case OBJECT_HUMAN:
            if (MapManager::mapInfo && MapManager::mapInfo->typeinfo == kBrawlPlay) return;
            [[fallthrough]];
        case g_OBJECT_PET:
        case OBJECT_MONSTER: return openTargetBar("Target", *object);
        case OBJECT_NPC: return clickNpc(*object, direct);
        default: return clickByKind(*object);
    }
}

void checkMeFace(const BaseObject* target) {
    BaseObject* me = getSelfObject();
    if (!target || !me || target->getPos() == me->getPos()) return;
    me->setFaceDir(facingOf(target->GetPosX() - me->GetPosX(), target->GetPosY() - me->GetPosY()));
}

void challenge(int64_t oid) { NetSend(C2S_TALKTO, Value::table({{"oid", oid}, {"action", g_NPCTALKTOACTION_FIGHT}})); }

}  // namespace vuro::ObjectManager
