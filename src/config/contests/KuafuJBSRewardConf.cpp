/*
 * Describes thirteen gift packs, numbered from 0, whose contents follow from the number and are
 * worked out when the text is built.
 */
#include "config/contests/KuafuJBSRewardConf.h"

#include <algorithm>

#include "base/Value.h"
#include "config/Table.h"
#include "config/items/ItemsConf.h"

namespace vuro::KuafuJBSRewardConf {
namespace {

constexpr auto kRows = Table::make<13>([](int id) { return Row{id, 60416 + id}; });

// Pack 0 holds the first two kinds, and every second pack adds one.
constexpr int kContents[] = {10018, 103, 617, 18008, 6225, 18002, 719, 605};

}  // namespace

std::string Row::desc() const {
    std::string text = "<color=0x0F3C8CFF>内含：";
    for (int kind = 0; kind < 2 + id / 2; ++kind) {
        // The first two kinds get 1 + id and each later one two fewer: pack 3 holds 4, 4 and 2.
        // Pack 12 uses all eight kinds and ends at 1.
        const int count = 1 + id - 2 * std::max(0, kind - 1);
        text += valueToString(kind ? "、" : "", ItemsConf::getItemsDataByItemId(kContents[kind])->name, "*", count);
    }
    return text;
}

const Row* getInfo(int id) { return Table::find(kRows, id); }

}  // namespace vuro::KuafuJBSRewardConf
