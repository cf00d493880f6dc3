/*
 * Fills the parts of an item cell and keeps in public fields what the tip or a later setter needs.
 * Order matters: `setIcon` clears `itemQuality` and chooses frames anew through `setBox(0)`, so
 * any other quality has to be set after it, as `setRecord` and `createItemGridByData` do. The
 * factories replace an id without a row by the unknown item before they fill the cell. Touches
 * reach `onTipTouch`, which looks for the cell they belong to and hands it to `openItemTip`.
 */
#include "ui/cells/ItemGrid.h"

#include "base/Log.h"
#include "config/items/ItemsConf.h"
#include "engine/widget/ImageView.h"
#include "ui/cells/CellImages.h"
#include "ui/cells/ItemTipChoice.h"

namespace vuro {

Ref<ItemGrid> ItemGrid::createMS(int iconType, std::optional<int> quality, std::optional<Size> size) {
    auto cell = make<ItemGrid>();
    cell->iconType = std::min(iconType, 2);
    cell->part("imgBg").setVisible(true);
    cell->part("imgIcon").setVisible(true);
    // Only the frames change here, not `quality` or `itemQuality`; a later `setIcon` with a known
    // id chooses the frames again.
    if (quality) cell->showFrames(quality);
    if (size) cell->setSize(*size);
    return cell;
}

void ItemGrid::setIcon(int id) {
    const ItemRow* row = ItemsConf::getItemsDataByItemId(id);
    // An unknown id is logged and leaves the cell as it was, which is why `setRecord` and the
    // factories swap in `g_ITEM_WEI_ZHI` beforehand.
    if (!row) return cclogex("can't not find:", id);
    itemId = id;
    iconId = row->icon;
    // Has to come before `setBox`, which may set it again from the row by way of `setSpecialBox`.
    itemQuality.reset();
    loadNumbered(part<ImageView>("imgIcon"), "itemsIcon/", iconId, 0);
    setBox(0);

    const bool touchable = isTouchEnabled();
    onTouch(onTipTouch);
    setTouchEnabled(touchable);
}

void ItemGrid::setRecord(const ItemRecord& record) {
    const ItemRow* row = ItemsConf::getItemsDataByItemId(record.id);
    setIcon(row ? record.id : g_ITEM_WEI_ZHI);
    // Only equipment takes the record's quality; other items keep the frames that `setIcon` took
    // from their row. `itemQuality` is set by hand because `setBox` doesn't store it for
    // equipment.
    if (row && row->isEquipment()) {
        setBox(record.quality);
        itemQuality = record.quality;
    }
    setCount(record.count);
    setBind(record.bind);
    setGuiZhongIcon(record.tr);
    itemOid = record.oid;
}

void ItemGrid::showFrames(std::optional<int> frameQuality) {
    for (const auto& [name, prefix] :
         {std::pair("imgBox", "godui/itemGrid/itemK_"), {"imgSPBox", "godui/itemGrid/itemM_"}}) {
        auto& frame = part<ImageView>(name);
        frame.setVisible(frameQuality.has_value());
        if (frameQuality) loadNumbered(frame, prefix, *frameQuality, 0);
    }
}

void ItemGrid::setBox(int newQuality) {
    quality = newQuality;
    const ItemRow* row = itemId ? ItemsConf::getItemsDataByItemId(*itemId) : nullptr;
    // For an item that isn't equipment and whose row has quality 3, `setBox(0)` shows frames 3 and
    // sets `itemQuality` to 3 while `quality` stays 0; `setBox(2)` hides both frames. Without a
    // row the argument is used as for equipment.
    if (!row || row->isEquipment()) {
        showFrames(quality);
    } else if (quality == 0 && row->quality > 0) {
        setSpecialBox(row->quality);
    } else {
        showFrames(std::nullopt);
    }
}

void ItemGrid::setSpecialBox(int frameQuality) {
    itemQuality = frameQuality;
    showFrames(frameQuality);
}

void ItemGrid::setCount(const Value& newCount, bool force) {
    count = newCount;
    Widget& label = part("txtCount");
    // 1 is hidden and 2 is shown, while a value that isn't a number shows at once. The text is set
    // even when the label is hidden.
    label.setVisible(force || !count.isNumber() || count.toNumber() > 1);
    label.setText(count.toText());
}

void ItemGrid::setStringNum(std::string_view prefix, const Value& newNumber, bool centred, float scale) {
    number = newNumber;
    Widget& label = part("txtCount");
    label.setVisible(true);
    label.setText(valueToString(prefix, number));
    // A scale of 0 or less keeps the label's present scale.
    if (scale > 0) label.setScale(scale);
    if (centred) {
        label.setAnchor({0.5, label.anchor().y});
        label.setX(look().width() / 2);
    }
}

void ItemGrid::setBind(int bind) {
    // Any value other than these two constants leaves the mark as it is.
    if (bind == g_NO_BIND_ITEM || bind == g_BIND_ITEM) part("imgBind").setVisible(bind == g_BIND_ITEM);
}

void ItemGrid::setGuiZhongIcon(int precious) {
    if (precious == g_PU_TONG_ITEM || precious == g_GUI_ZHONG_ITEM)
        part("imgGZ").setVisible(precious == g_GUI_ZHONG_ITEM);
}

void ItemGrid::resetGuiZhongIcon(std::string_view image) {
    auto& mark = part<ImageView>("imgGZ");
    mark.setVisible(true);
    LoadTextureByImageView(&mark, image);
}

void ItemGrid::setRareIcon(bool rare) {
    Node* mark = find("imageRare");
    const Node* precious = find("imgGZ");
    // The mark is made when first wanted, and only if the layout has "imgGZ", whose parent and box
    // place it. With that box's top at 90 and a mark 20 high, its lower edge lands at 90 - 20 - 2
    // = 68.
    if (rare && !mark && precious) {
        mark = precious->parent()->add(make<ImageView>("res/godui/itemGrid/icon_xiyou.png"), precious->order() + 1,
                                       "imageRare");
        const Rect box = precious->boundingBox();
        mark->setAnchor({0, 0});
        mark->setPosition(box.x + 2, box.top() - mark->height() - 2);
    }
    if (mark) mark->setVisible(rare);
}

void ItemGrid::setSelectImg(bool selected) { part("imgSel").setVisible(selected); }

void ItemGrid::setFlagMask(bool unusable) { part("imgUnUse").setVisible(unusable); }

void ItemGrid::showTips() { onTouch(onTipTouch); }

void ItemGrid::setItemTouchEnabled(bool on) { on ? showTips() : setTouchEnabled(false); }

void ItemGrid::onTipTouch(Widget& touched, TouchPhase phase) {
    if (!opensTip(touched, phase)) return;
    // Starts at the touched widget and climbs, so the handler works on the cell itself and on
    // anything inside it; outside a cell nothing opens.
    for (const Node* node = &touched; node; node = node->parent()) {
        if (const auto* cell = dynamic_cast<const ItemGrid*>(node))
            return openItemTip(*cell, touched.touchBeganPoint());
    }
}

Ref<ItemGrid> Func::createItemGridByItemid(int itemId) {
    const ItemRow* row = ItemsConf::getItemsDataByItemId(itemId);
    // The config must hold a row for `g_ITEM_WEI_ZHI`, since the lines below read from it.
    if (!row) row = ItemsConf::getItemsDataByItemId(g_ITEM_WEI_ZHI);
    auto cell = ItemGrid::createMS(row->iconType);
    cell->setIcon(row->id);
    return cell;
}

Ref<ItemGrid> Func::createItemGridByItemidAndCount(const Value& itemId, const Value& count, bool alwaysShowCount) {
    // This only logs; the call below does the replacing.
    if (!ItemsConf::getItemsDataByItemId(itemId.toInt())) {
        cclog(itemId.isNothing() ? "itemid is nil" : valueToString("itemid = ", itemId));
    }
    auto cell = createItemGridByItemid(itemId.toInt());
    cell->setCount(count.toNumber(), alwaysShowCount);
    return cell;
}

Ref<ItemGrid> Func::createItemGridByData(const Value& record, float size) {
    if (!record.isTable()) return nullptr;
    auto cell = createItemGridByItemidAndCount(record["1"], record["3"], true);
    cell->setGridSize(size, size);
    // Comes after the icon, so it overrides the frames of the item's row; without "4" those frames
    // stay.
    if (const auto quality = record["4"].maybeInt()) cell->setSpecialBox(*quality);
    cell->setBind(record["2"].toInt());
    return cell;
}

}  // namespace vuro
