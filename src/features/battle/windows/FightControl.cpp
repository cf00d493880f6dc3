#include "features/battle/windows/FightControl.h"

#include <algorithm>

#include "base/Text.h"
#include "core/func/RichEscape.h"
#include "core/func/Strings.h"
#include "features/battle/commands/TeamOrders.h"
#include "ui/notice/Tell.h"

namespace vuro {

namespace {

// Tells the player why not.
bool isAllowed(const std::string& order) {
    const auto found = Func::checkSpecialCharByTxt(order);
    if (found) {
        tell("指令含有非法字符#red" + escapeRichText(found->character) + "#white，请重新输入");
    }
    return !found;
}

}  // namespace

FightControl::FightControl() : Page("FightControl") {
    button("btnSave", [this] { save(); });
}

void FightControl::AfterCreate() {
    InitData();
    watch(TeamOrders::changed, [this] { InitData(); });
}

Widget& FightControl::box(int type, size_t index) const { return get(valueToString("edit", type, "_", index + 1)); }

void FightControl::InitData() {
    for (const int type : {0, 1}) {
        std::vector<std::string> texts = TeamOrders::mData(type);
        texts.resize(TeamOrders::kMostOwn);
        for (size_t index = 0; index < texts.size(); ++index) box(type, index).setText(texts[index]);
    }
}

void FightControl::save() {
    std::vector<std::string> texts[2];
    for (const int type : {0, 1}) {
        for (size_t index = 0; index < TeamOrders::kMostOwn; ++index) texts[type].push_back(box(type, index).text());
    }
    for (const auto& side : texts) {
        if (!std::ranges::all_of(side, isAllowed)) return;
    }
    Close();
    for (const int type : {0, 1}) TeamOrders::setOwn(type, texts[type]);
}

}  // namespace vuro
