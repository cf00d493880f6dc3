/*
 * Supplies the item cells, touch handling and description text that event pages share. The
 * functions keep no state of their own: what a touch needs later is copied into its handler, so
 * callers may drop their items and rows' data after the call.
 */
#include "features/events/parts/EventParts.h"

#include "config/items/ItemsConf.h"
#include "engine/widget/ImageView.h"
#include "features/rewards/parts/EventText.h"
#include "features/rewards/parts/RewardCells.h"
#include "ui/kit/baseFunc.h"
#include "ui/text/RichItems.h"
#include "ui/tips/SourceTip.h"

namespace vuro {

namespace {

constexpr int kPermanent = -1;  // an item row's subType
constexpr float kPressedShrink = 0.05f;
constexpr Color kPressedRow{238, 226, 200};

void showSourceTip(const RewardItem& item, Vec2 point) {
    SourceTip{.itemId = item.id,
              .tipsType = g_ITEM_TIPS_NO_BUTTON_TYPE,
              .bind = item.bind,
              .quality = item.frame.value_or(0),
              .place = point}
        .show();
}

}  // namespace

void showCountedItems(Node& panel, RewardItems items) {
    // Unknown items go before the strip is built, because the counts below pair cells and items by
    // index. The list is a copy, so the caller's items keep their bind.
    std::erase_if(items, [](const RewardItem& item) { return !ItemsConf::getItemsDataByItemId(item.id); });
    for (RewardItem& item : items) item.bind = 0;
    const std::vector<ItemGrid*> cells = showRewardStrip(panel, items);
    for (size_t index = 0; index < cells.size(); ++index) {
        cells[index]->setCount(items[index].count, true);
        cells[index]->mbShowObjectDetail = false;
    }
}

void useSourceTip(ItemGrid& cell, const RewardItem& item, bool ownPageFirst) {
    // The scale is read once, when the handler is set, so repeated Began and Moved phases don't
    // shrink the cell further: 0.8 becomes 0.75 while pressed and returns to 0.8.
    cell.onTouch([item, ownPageFirst, scale = cell.scale().x](Widget& touched, TouchPhase phase) {
        const bool pressed = phase == TouchPhase::Began || phase == TouchPhase::Moved;
        touched.setScale(pressed ? scale - kPressedShrink : scale);
        // A touch that finishes in a phase other than Ended just restores the scale. The source
        // tip is skipped when the item's own page reports that it was shown.
        if (phase != TouchPhase::Ended || (ownPageFirst && baseFunc::showSpecialItemTips(item.id))) return;
        showSourceTip(item, touched.touchBeganPoint());
    });
}

void markIfPermanent(ItemGrid& cell, const RewardItem& item) {
    const ItemRow* row = ItemsConf::getItemsDataByItemId(item.id);
    if (!row || row->subType != kPermanent) return;
    cell.setGuiZhongIcon(1);
    cell.resetGuiZhongIcon("newui/itemGrid/icon_yongjiu.png");
}

void onRowTap(Widget& row, std::function<void()> tapped) {
    Widget& face = *row.find<Widget>("btnImg");
    face.onTouch([tapped = std::move(tapped)](Widget& touched, TouchPhase phase) {
        touched.setTint(phase == TouchPhase::Began || phase == TouchPhase::Moved ? kPressedRow : kWhite);
        if (phase == TouchPhase::Ended && tapped) tapped();
    });
}

void showDescription(ScrollView& view, std::string_view markup) { SetScrollViewRichText(&view, brownText(markup)); }

}  // namespace vuro
