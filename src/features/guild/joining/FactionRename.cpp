/*
 * Asks for a new guild name and pays with an item, which is bought first if the player has none.
 * The page closes once the request is sent, or when the guild is gone.
 */
#include "features/guild/joining/FactionRename.h"

#include "config/guild/GuildRules.h"
#include "features/guild/frame/Rows.h"
#include "features/guild/joining/GuildName.h"
#include "features/purchase/Purchase.h"
#include "model/guild/Guild.h"
#include "model/items/BackpackData.h"
#include "network/NetSend.h"
#include "ui/cells/ItemGrid.h"
#include "ui/notice/Tell.h"

namespace vuro {

namespace {

using GuildRules::kRenameItem;

constexpr int kRename = 3;

}  // namespace

FactionRename::FactionRename() : Page("FactionRename") {
    button("btnCancel", [this] { Close(); });
    button("btnConfirm", [this] { confirm(); });
}

void FactionRename::AfterCreate() {
    Widget& panel = get("PanelItem");
    ItemGrid& cell = *panel.add(Func::createItemGridByItemid(kRenameItem));
    cell.setItemTouchEnabled(false);
    // Needs the cell to be in its panel already, as it measures against the parent.
    placeInMiddle(cell);
    setText("input", Guild::GetFacName());
    watch(Guild::events().cleared, [this] { Close(); });
}

// The name is checked first, so that nobody buys the item for one that is then refused.
void FactionRename::confirm() {
    const std::string name = get("input").text();
    // An empty input counts as giving up, so GuildName needs no message for it here.
    if (name.empty()) return Close();
    if (name == Guild::GetFacName()) return tell("帮派已经叫这个名字了");
    if (const std::string objection = GuildName::objectionToRenaming(name); !objection.empty()) return tell(objection);
    const auto submit = [this, name] {
        // A purchase can end after the page was closed; then the rename is dropped, though the
        // item stays bought.
        if (!IsShow()) return;
        NetSendScript("c2s_faction_process", Value::table({{"1", kRename}, {"2", name}}));
        Close();
    };
    BackpackData::getCountByItemId(kRenameItem) > 0 ? submit() : Purchase::aotoBuyItemById(kRenameItem, 1, submit);
}

}  // namespace vuro
