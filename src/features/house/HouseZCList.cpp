#include "features/house/HouseZCList.h"

#include "config/world/house/FornitureConf.h"
#include "core/state/SafeArea.h"
#include "engine/layout/Layout.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/ScrollView.h"
#include "features/bag/parts/ItemSlot.h"
#include "features/house/HouseFurniture.h"
#include "ui/notice/Tell.h"
#include "ui/page/OnTap.h"
#include "world/house/HouseManager.h"
#include "world/map/MapManager.h"

namespace vuro {
namespace {

constexpr float kPitch = 100;
constexpr Vec2 kBesideButtons{-100, 100};  // of the home screen, in the lower right corner

bool isArranging() { return HouseManager::getInstance().GetMoveFlag(); }

}  // namespace

HouseZCList::HouseZCList() : Page("HouseZCList") {
    setOverlay();
    setPartOfPlace();
    button("btnArrange", [] { HouseFurniture::setArranging(!isArranging()); });
}

void HouseZCList::AfterCreate() {
    RemoveMask();
    SetWindowPos(g_UIPOSTYPE_BOTTOMRIGHT);
    bg()->setPosition(bg()->position() + kBesideButtons * bg()->scale().y - Vec2(safeArea().g_RIGHT_EMPTY_WIDTH, 0));
    watch(HouseFurniture::changed(), [this] { redraw(); });
    watch(MapManager::events().loaded, [this] { Close(); });
    redraw();
}

void HouseZCList::redraw() {
    setText("btnArrange", isArranging() ? "完成布置" : "布置家具");
    setText("txtHint", isArranging() ? "拖动家具即可挪动，点下面的家具可以摆出来" : "家具背包");
    Node& row = get<ScrollView>("pieces").content();
    row.removeChildren();
    for (const auto& [oid, record] : HouseFurniture::pieces()) {
        if (record["fr"].toInt() <= 0) addPiece(oid, record["id"].toInt());
    }
    get("txtEmpty").setVisible(row.childCount() == 0);
}

void HouseZCList::addPiece(int64_t oid, int itemId) {
    auto& view = get<ScrollView>("pieces");
    Node& row = view.content();
    const float x = kPitch * float(row.childCount());
    auto& cell = dynamic_cast<Widget&>(*row.add(loadLayout("FurnitureCell"), 0, valueToString("piece", itemId)));
    cell.setPosition(x, 0);
    view.setInnerSize({x + kPitch, view.height()});
    cell.find<ImageView>("imgPiece")->load(valueToString("newui/house/", itemId, ".png"));
    cell.find<Widget>("txtPiece")->setText(std::string(fornitureConf::getInfo(itemId)->name));
    onTap(cell, [oid] { HouseFurniture::takeOut(oid); });
}

void HouseZCList::UseJJ(int itemId) {
    if (const FurnitureRow* row = fornitureConf::getInfo(itemId)) tell(valueToString(row->name, "：舒适度", row->ssd));
}

void HouseZCList::showSample() {
    Show();
    get("txtEmpty").setVisible(false);
    for (const FurnitureRow& row : fornitureConf::data().last(7)) addPiece(row.id, row.id);
}

}  // namespace vuro
