/*
 * Spends the chosen training item, one or ten per tap, and shows level and experience. A tap
 * passes the level limit, then the lesson requirement, then a question if the baby is not full,
 * before the request goes out.
 */
#include "features/baby/raising/BabyTrain.h"

#include "config/combat/ExpConf.h"
#include "features/baby/BabyWidgets.h"
#include "model/baby/BabyRequests.h"
#include "ui/notice/Tell.h"

namespace vuro {

using namespace BabyWidgets;

constexpr int kHelpText = 64;

BabyTrain::BabyTrain()
    : BabyItemPage("BabyTrain", {BabyRules::kTrainingItems.begin(), BabyRules::kTrainingItems.end()}, kHelpText) {
    setCellTip(CellTip::Source);
    button("btnUse1", [this] { train(1); });
    button("btnUse10", [this] { train(10); });
}

void BabyTrain::showInformation() {
    showChosenItem();
    const BabyRecord& baby = BabyData::GetData();
    if (!baby.level) return;
    setText("txtLv", valueToString("Lv.", *baby.level));
    for (const char* name : {"btnUse1", "btnUse10"}) get(name).setBright(*baby.level < g_BABY_MAXLEVEL);
    if (*baby.level >= g_BABY_MAXLEVEL) return showProgress("已满", 1);
    // A level without a row gives 0, which the next line catches before the division.
    const int64_t needed = expConf::getBabyMaxExp(*baby.level).value_or(0);
    if (needed <= 0) return showProgress(valueToString(baby.exp), 0);
    showProgress(valueToString(baby.exp, "/", needed), double(baby.exp) / double(needed));
}

void BabyTrain::train(int count) {
    const BabyRecord& baby = BabyData::GetData();
    if (!baby.level || *baby.level >= g_BABY_MAXLEVEL) return tell("你的宝贝已培养满了");
    // Only the step to the top level depends on lessons.
    if (*baby.level == g_BABY_MAXLEVEL - 1 && baby.school.GetKeCurrCount() < g_BABY_NEEDLEARN)
        return tell(valueToString("宝贝学满", g_BABY_NEEDLEARN, "节课后才能升", g_BABY_MAXLEVEL, "级"));

    // The item is copied now, so choosing another while the question is open does not change what
    // is used.
    const auto send = [item = mItemId, count] { BabyRequests::train(item, count); };
    const int satiety = baby.satiety.value_or(0);
    if (satiety >= g_BABY_MAXBSD) return send();
    // Satiety doubles as the percentage: at 60 the question names 60%.
    ask(valueToString("宝贝当前饱食度未满，只能获得", satiety, "%的培养经验，是否继续使用？"), send);
}

}  // namespace vuro
