#pragma once

#include "config/items/ItemRecord.h"
#include "config/items/ItemsConf.h"
#include "ui/page/BasePage.h"

namespace vuro {

// What an item is and what can be done with it. Name the item first, then Show, then place it; a touch outside closes
// it, and does there what it would do without the tip. Without a known item Show opens nothing.
class ItemTipPage : public BasePage {
public:
    // A piece that the player holds, or in the chat type one that another player has shown. Type 0 is the bag's.
    void setItemOid(int64_t oid, int tipsType = 0);
    void setEquipOid(int64_t oid, int tipsType = 0) { setItemOid(oid, tipsType); }
    void setShiPinOid(int64_t oid, int tipsType = 0) { setItemOid(oid, tipsType); }
    void setCloakOid(int64_t oid, int tipsType = 0) { setItemOid(oid, tipsType); }

    // A kind of item, without buttons. The other three come after it, before or after Show.
    void setItemId(int itemId, int tipsType = 0);
    void setItemBind(int bind);
    void setItemQuality(int quality);
    void setItemNumber(int64_t count);

    void showSourceLayour();  // adds the places to get it, if there are any

    // Of its upper left corner, in design units; it stays inside the window.
    void setTipsPosition(float x, float y);
    void setTipsPositionX(float x);
    void setTipsOffsetX(float offset);

    void showSample() override;

protected:
    ItemTipPage(std::string name, int sampleItem, bool listsSources = false);

private:
    struct Subject {
        std::optional<int64_t> oid;
        std::optional<ItemRecord> piece;
        int itemId = 0, tipsType = 0, bind = 0;
        std::optional<int> quality;
        int64_t count = 0;
        bool withSources = false;
    };

    void AfterCreate() override;
    void Reset() override { subject_ = {}; }

    void redraw();
    void drawHead(const ItemRow& row);
    void drawActions(const ItemRow& row);
    void drawSources(const ItemRow& row);
    std::function<void()> closingFirst(std::function<void()> action);  // a click handler
    void stack();
    void moveCornerTo(Vec2 windowPoint);
    Vec2 corner() const;

    Subject subject_;
    int sampleItem_;
    bool listsSources_;
};

class ItemTips final : public ItemTipPage, public Single<ItemTips> {
public:
    ItemTips() : ItemTipPage("ItemTips", 303) {}
};

class EquipTips final : public ItemTipPage, public Single<EquipTips> {
public:
    EquipTips() : ItemTipPage("EquipTips", 101211) {}
};

class PiFengTips final : public ItemTipPage, public Single<PiFengTips> {
public:
    PiFengTips() : ItemTipPage("PiFengTips", 108000) {}
};

// Without a tips type it lists the item's sources at once.
class ItemSourceTips final : public ItemTipPage, public Single<ItemSourceTips> {
public:
    ItemSourceTips() : ItemTipPage("ItemSourceTips", 103, true) {}
};

class ItemBaseTips final : public ItemTipPage, public Single<ItemBaseTips> {
public:
    ItemBaseTips() : ItemTipPage("ItemBaseTips", 2003) {}
};

}  // namespace vuro
