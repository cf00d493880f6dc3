#pragma once

#include "features/bag/parts/ItemShelf.h"
#include "features/bag/parts/Samples.h"
#include "model/items/ItemRequests.h"
#include "ui/page/BasePage.h"

namespace vuro {

// What found no room in the bag.
class TempBackUI final : public Page<TempBackUI> {
public:
    TempBackUI() : Page("TempBackUI") {
        button("yjqhBtn", [] { ItemRequests::itemGetBack(); });
    }

    void showSample() override {
        Samples::fillBag();
        Show();
    }

private:
    void AfterCreate() override {
        const auto takeBack = [](const ItemRecord& record) {
            ItemRequests::itemPut(g_ITEM_POSITION_TEMP, g_ITEM_POSITION_POCKET, record.oid);
        };
        ItemShelf* shelf =
            ItemShelf::create(get("listPanel"), selection_, {.cells = maxTempBackNum, .onItem = takeBack});
        shelf->showByCell(BackpackData::getTempData());
        watch(BackpackData::events().placeChanged, [shelf](int pos) {
            if (pos == g_ITEM_POSITION_TEMP) shelf->showByCell(BackpackData::getTempData());
        });
    }

    ItemSelection selection_;
};

}  // namespace vuro
