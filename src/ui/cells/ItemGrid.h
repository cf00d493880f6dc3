#pragma once

#include "config/items/ItemRecord.h"
#include "ui/cells/BaseCell.h"

namespace vuro {

// The one cell for items: icon, quality frames, count and marks. After `showTips` a touch opens the tip that fits the
// open window. Most cells come from the factories below.
class ItemGrid final : public BaseCell {
public:
    static Ref<ItemGrid> createMS(int iconType = 1, std::optional<int> quality = {}, std::optional<Size> size = {});
    ItemGrid() : BaseCell("ItemUnit") {}

    // Also installs the touch handler, in place of any other, but leaves touch as on or off as it was.
    void setIcon(int itemId);
    // Shows a held piece as the bag does: icon, count, marks, frames and `itemOid`.
    void setRecord(const ItemRecord& record);

    // Equipment takes the frames of this quality. Other items show those of their row for 0, and else none.
    void setBox(int quality);
    void setSpecialBox(int quality);  // these frames, whatever the item

    void setCount(const Value& count, bool force = false);  // a number up to 1 shows only by force
    void setStringNum(std::string_view prefix, const Value& number, bool centred = false, float scale = 0);

    void setBind(int bind);
    void setGuiZhongIcon(int precious);
    void resetGuiZhongIcon(std::string_view image);
    void setRareIcon(bool rare);
    void setSelectImg(bool selected);
    void setFlagMask(bool unusable);
    void setIconType(int type) { iconType = type; }

    void showTips();
    void setItemTouchEnabled(bool on);
    // The handler of `showTips`; on a child of a cell it acts for that cell.
    static void onTipTouch(Widget& touched, TouchPhase phase);

    std::optional<int> itemId;
    int iconId = 0, iconType = 1, quality = 0;
    std::optional<int> itemQuality;  // of the special frames or the piece; the tip takes it
    Value count = 0, number;

    // For the tip; screens set them.
    int64_t itemOid = 0;
    bool mbShowObjectDetail = false;  // try the item's special page first

private:
    Ref<Node> cloneSelf() const override { return make<ItemGrid>(*this); }
    void showFrames(std::optional<int> quality);
};

// An id without a row shows the unknown item.
namespace Func {

Ref<ItemGrid> createItemGridByItemid(int itemId);
Ref<ItemGrid> createItemGridByItemidAndCount(const Value& itemId, const Value& count, bool alwaysShowCount = false);
// From a reward: "1" item id, "2" bound, "3" count, "4" quality of a special frame. Null without a record.
Ref<ItemGrid> createItemGridByData(const Value& record, float size = 90);

}  // namespace Func

}  // namespace vuro
