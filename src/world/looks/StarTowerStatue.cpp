/*
 * Turns a figure to stone or back after a record from the server. The record is stored and a
 * repeating timer applies it; its steps read the stored record, so a newer one takes effect at
 * once. The window gets the record without waiting for the timer.
 */
#include "world/looks/StarTowerStatue.h"

#include "base/Log.h"
#include "core/KMTimer.h"
#include "engine/render/HueMatrix.h"
#include "ui/page/UIManager.h"
#include "world/object/BaseObject.h"
#include "world/player/ObjectManager.h"

namespace vuro::StarTowerStatue {

namespace {

constexpr std::string_view kTimer = "xingShenTaDelayCall";
constexpr int kSteps = 5;  // the statue may reach the map after its record

Value& lastRecord() {
    static Value record = Value::table();
    return record;
}

void setStone(BaseObject* figure, bool stone) {
    if (!figure) return;
    for (const int slot : {OBJECTBODY_BODY, OBJECTBODY_HAIR, OBJECTBODY_CLOTHES, OBJECTBODY_WING1}) {
        figure->setObjectColorInfo(stone ? kGreyColorMode : kHueColorMode, 0, slot);
    }
    // Taking up the current action again sets the figure moving after stone stopped it.
    stone ? figure->StopAnimation() : figure->setCustomAction(figure->mActionId);
    for (int slot = OBJECTBODY_MLRDMOUNTPART; slot <= OBJECTBODY_MULTIRIDER5; ++slot) {
        // Riders are bound figures of their own; an empty slot gives null and ends the recursion.
        setStone(BaseObject::of(figure->GetBindEffect(slot)), stone);
    }
}

}  // namespace

const Value& g_XING_SHEN_TA_MES_1() { return lastRecord(); }

void XST_S2C_MES_1(const Value& record) {
    if (!record.isTable()) return;
    lastRecord() = record;
    KMTimer::setTimer(kTimer, 1, kSteps, [steps = std::make_shared<int>(0)] {
        setStone(ObjectManager::getNpc(lastRecord()["23"].toInt()), lastRecord()["22"].toInt() == 1);
        cclogf("雕像处理回调 = %d", ++*steps);
    });
    UIManager::callUIFunction("XingShenTaInfoUI", "updateUI", record);
}

void reset() {
    // Stopped first, so that no step works on the emptied record.
    KMTimer::killTimer(kTimer);
    lastRecord() = Value::table();
}

}  // namespace vuro::StarTowerStatue
