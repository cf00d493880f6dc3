#include "features/bag/TempBackUI.h"

#include "features/bag/parts/ItemShelf.h"
#include "features/bag/parts/Samples.h"
#include "model/items/ItemRequests.h"

namespace vuro {
namespace {

void takeBack(const ItemRecord& record) {
    ItemRequests::itemPut(g_ITEM_POSITION_TEMP, g_ITEM_POSITION_POCKET, record.oid);
}

}  // namespace

TempBackUI::TempBackUI() : Page("TempBackUI") {
    button("yjqhBtn", [] { ItemRequests::itemGetBack(); });
}

void TempBackUI::AfterCreate() {
    ItemShelf* shelf = ItemShelf::create(get("listPanel"), selection_, {.cells = maxTempBackNum, .onItem = takeBack});
    shelf->showByCell(BackpackData::getTempData());
    watch(BackpackData::events().placeChanged, [shelf](int pos) {
        if (pos == g_ITEM_POSITION_TEMP) shelf->showByCell(BackpackData::getTempData());
    });
}

void TempBackUI::showSample() {
    Samples::fillBag();
    Show();
}

}  // namespace vuro
