#include "ui/tips/SummonBeastConfirmUI.h"

#include "core/func/RichEscape.h"
#include "model/items/EquipLists.h"
#include "ui/cells/ItemGrid.h"
#include "ui/notice/Tell.h"
#include "ui/text/RichMarkup.h"

namespace vuro {

SummonBeastConfirmUI::SummonBeastConfirmUI() : Page("SummonBeastConfirmUI") {
    button("btnCancel", [this] { Close(); });
    button("btnSure", [this] { confirm(); });
}

bool SummonBeastConfirmUI::ask(std::string_view question, Callback action) {
    if (!Show()) return false;
    action_ = std::move(action);
    setText("txtQuestion", ToNewRichStr(question));
    return true;
}

void SummonBeastConfirmUI::showByItem(int64_t oid, std::string_view, Callback action) {
    const ItemRecord* record = BackpackData::getItemDataByOid(oid);
    if (!record ||
        !ask(valueToString("【", BackpackData::titleOf(*record), "】是贵重物品，确定要提交吗？"), std::move(action)))
        return;
    Widget& holder = get("itemPanel");
    ItemGrid* cell = holder.add(ItemGrid::createMS(1, {}, holder.size()));
    cell->setRecord(*record);
    cell->setPosition(holder.size().center());
}

void SummonBeastConfirmUI::showByResolveEquip(std::string_view question, std::string_view, Callback action) {
    ask(question, std::move(action));
}

void SummonBeastConfirmUI::showByFaction(std::string_view guildName, std::string_view, Callback action) {
    if (!ask("解散后无法恢复，请输入帮派名称以确认：<br>" + escapeRichText(guildName), std::move(action))) return;
    nameToType_ = guildName;
    get("editName").setVisible(true);
}

void SummonBeastConfirmUI::confirm() {
    if (nameToType_ && get("editName").text() != *nameToType_) return tell("输入的帮派名称不正确");
    const Callback action = action_;
    Close();
    if (action) action();
}

}  // namespace vuro
