#include "features/bag/PaperDoll.h"

#include "config/items/ItemsConf.h"
#include "features/bag/FightingPowerUI.h"
#include "features/bag/parts/StarSuit.h"
#include "model/items/BackpackData.h"
#include "model/links/Links.h"
#include "model/player/OwnPlayer.h"
#include "ui/notice/Tell.h"
#include "ui/page/BasePage.h"
#include "ui/page/OnTap.h"
#include "ui/page/UIManager.h"
#include "ui/tips/SourceTip.h"
#include "world/looks/ObjectRiding.h"
#include "world/player/ObjectManager.h"
#include "world/registry/Outfit.h"
#include "world/registry/UIObjects.h"

namespace vuro {
namespace {

using UIManager::callUIFunction;

constexpr int kFirstAccessorySlot = 6, kCloakSlot = 8, kSlots = 9;
constexpr int kCloakLevel = 60;
constexpr float kFigureScale = 1.6f, kFeetY = 10;
constexpr int kTurnStep = 5;
constexpr double kMoment = 0.01;

int slotOf(const ItemRow& row) {
    if (row.type == g_ITEM_TYPE_CLOAK) return kCloakSlot;
    return row.type == g_ITEM_TYPE_SHIPIN ? kFirstAccessorySlot + row.subType : row.subType;
}

void dressLike(BaseObject& figure, const BaseObject& me) {
    figure.mRealBodyId = me.mRealBodyId;
    figure.hc = me.hc;
    figure.cc = me.cc;
    figure.wq = me.wq;
    Outfit::wearHairAndClothes(figure, me.mRealBodyId, me.pmClothes);
    Outfit::holdWeapon(figure, me.weaponbody);
    if (me.ck > 0) figure.riding().SetCloak(me.ck);
}

}  // namespace

PaperDoll::PaperDoll(BasePage& window, ItemSelection& selection)
    : BaseSubPage("PaperDoll"), window_(window), selection_(selection) {}

void PaperDoll::AfterCreate() {
    for (int slot : {6, 7}) bindLock(slot, g_ShiPinOpen, "40级开放饰品功能");
    bindLock(kCloakSlot, kCloakLevel, "60级开放披风功能");
    bindSource(6, 2194, {180, 180});
    bindSource(7, 2195, {200, 180});
    bindSource(kCloakSlot, 108000, {200, 180});
    for (int slot = 0; slot < kFirstAccessorySlot; ++slot) {
        onTap(get(valueToString("zbPanel_", slot)), [] { tell("请点击背包里的装备进行穿戴"); });
    }
    bindTurn("roleturnleft", -kTurnStep);
    bindTurn("roleturnright", kTurnStep);
    for (const char* name : {"Image_5", "degreeLabel"})
        onTap(get(name), [] {
            auto& parts = FightingPowerUI::getInstance();
            parts.showByData(ObjectManager::getMyDegreeInfo());
            parts.setRootPanelPos({110, 170});
        });
    onTap(get("sxTipsNpcTxt"), [this] {
        FuncKey::goTo("ui_EquipUpStarUI");
        window_.Close(kMoment);
    });

    setRolePanel();
    setEquipListPanel();
    setDegree();
    watch(OwnPlayer::getInstance().lookChanged, [this] { setRolePanel(); });
    watch(OwnPlayer::getInstance().abilityChanged, [this] { setDegree(); });
    watch(BackpackData::events().placeChanged, [this](int pos) {
        if (pos == g_ITEM_POSITION_WILD) setEquipListPanel();
    });
}

void PaperDoll::bindLock(int slot, int level, std::string notice) {
    const auto isLocked = [level] { return OwnPlayer::getInstance().getSelfLevel() < level; };
    Widget& lock = get(valueToString("PanelLock", slot));
    lock.setVisible(isLocked());
    onTap(lock, [isLocked, notice = std::move(notice)] {
        if (isLocked()) tell(notice);
    });
}

void PaperDoll::bindSource(int slot, int itemId, Vec2 place) {
    onTap(get(valueToString("PanelItem", slot)), [=] { SourceTip{.itemId = itemId, .place = place}.show(); });
}

void PaperDoll::bindTurn(std::string_view name, int step) {
    get(name).onTouch([this, step](Widget& button, TouchPhase phase) {
        if (phase == TouchPhase::Moved) return;
        button.stopAllActions();
        if (phase == TouchPhase::Began)
            button.runAction(
                act::forever(act::sequence({act::delay(kMoment), act::call([this, step] { turn(step); })})));
    });
}

void PaperDoll::turn(int step) {
    if (!pObject_) return;
    float angle = pObject_->m_fFaceAngle;
    if (step < 0 && angle <= 0) angle = 360;
    if (step > 0 && angle >= 360) angle = 0;
    pObject_->setFaceAngle(angle + float(step));
}

void PaperDoll::setRolePanel() {
    Widget& stage = get("rolePanel");
    stage.removeChildren();
    const BaseObject* me = ObjectManager::getSelfObject();
    pObject_ = me ? ObjectMng::createUIObject(&stage, me->mRealBodyId) : nullptr;
    if (!pObject_) return;
    pObject_->setPosition(stage.width() / 2, kFeetY);
    dressLike(*pObject_, *me);
    BaseObject::setUIObject(pObject_, true);
    pObject_->setObjectScale(kFigureScale);
}

void PaperDoll::setEquipListPanel() {
    std::map<int, const ItemRecord*> bySlot;
    for (const auto& [oid, record] : BackpackData::getEquipData()) {
        if (const ItemRow* row = ItemsConf::getItemsDataByItemId(record.id)) bySlot[slotOf(*row)] = &record;
    }
    for (int slot = 0; slot < kSlots; ++slot) {
        showWornPiece(get(valueToString("zbPanel_", slot)), bySlot[slot], selection_);
        if (slot >= kFirstAccessorySlot) get(valueToString("PanelItem", slot)).setVisible(!bySlot[slot]);
    }
    drawStarSuit(*this, StarSuit::of(BackpackData::getEquipData(), ObjectManager::myJobNoSex()));
}

void PaperDoll::setDegree() { setText("degreeLabel", OwnPlayer::getInstance().getSelfDegree()); }

}  // namespace vuro
