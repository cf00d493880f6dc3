#pragma once

#include <array>
#include <vector>

#include "config/items/EquipConf.h"
#include "ui/cells/BaseCell.h"

namespace vuro {

// A piece of star equipment as its cell and panel show it.
struct EquipmentRecord {
    int id = 0, star = 0;  // star 0: not made yet
    int quality = 0, type = 0, level = 0, icon = 0;
    std::string name, desc;
    std::optional<int64_t> oid;       // of its owner
    std::array<int, 4> stoneArray{};  // item ids by socket; 0 for none
    std::vector<MaterialNeed> materials;
};

// The icon of a piece of star equipment, with its star level and a mark when it can be raised.
class EquipListItem final : public BaseCell {
public:
    static Ref<EquipListItem> create(std::optional<Size> size = {});
    EquipListItem();

    void setInfo(const EquipmentRecord& record, bool showStatus = true);
    const std::optional<EquipmentRecord>& getInfo() const { return info_; }
    std::span<const MaterialNeed> getMaterials() const;

    void updateStatus();
    void setStatus(int mode);  // 0: to be made, 1: to be raised
    void setLevel(int star);
    void setStar(int count);
    void setIcon(int iconId);  // shows at the next `change`
    void change();
    void setDefaultIcon(bool on);  // the outline of the piece's type
    void setEmpty();
    void setAlpha(float alpha) { setOpacity(int(std::clamp(alpha * 256, 0.f, 255.f))); }

    void setPropList(Value list) { propList_ = std::move(list); }
    const Value& getPropList() const { return propList_; }
    void onTouchEvent(TouchHandler handler) { onTouch(std::move(handler)); }

private:
    Ref<Node> cloneSelf() const override { return make<EquipListItem>(*this); }

    std::optional<EquipmentRecord> info_;
    std::optional<int64_t> oid_;
    std::optional<int> iconId_;
    bool showStatus_ = true;
    Value propList_;
};

}  // namespace vuro
