/*
 * Runs the tips that play or show an outcome: a progress bar, the level-up effect, and the rewards
 * and results of tasks and dungeons. The bar is driven by a repeating action and tells its
 * listeners only when it has run through, not when it is tapped away. Reward lists are emptied
 * before they are filled, so the same tip can show another task or dungeon. Reward cells come from
 * one helper and open their own item tips.
 */
#include "ui/tips/units/ResultTips.h"

#include <algorithm>

#include "base/Log.h"
#include "config/combat/JobConf.h"
#include "config/items/ItemsConf.h"
#include "config/tasks/StoryTaskConf.h"
#include "config/tasks/ZdfbConf.h"
#include "core/constants/Tasks.h"
#include "engine/widget/ImageView.h"
#include "model/player/OwnPlayer.h"
#include "ui/cells/ItemGrid.h"
#include "ui/effects/KMEffect.h"
#include "ui/text/MarkupRichText.h"
#include "ui/tips/tips.h"

namespace vuro {

namespace {

constexpr float kBarWidth = 476, kBarHeight = 39;
constexpr int kBarSteps = 8;
constexpr int kLevelUpEffect = 10025, kEnergyPerLevel = 30;
constexpr int kRewardSlots = 3;
constexpr int kResultSeconds = 5;

Ref<ItemGrid> rewardCell(int itemId) {
    // An unknown id is only logged; the cell is requested all the same.
    if (!ItemsConf::getItemsDataByItemId(itemId)) cclogex("can't find itemid:", itemId);
    auto cell = Func::createItemGridByItemid(itemId);
    cell->showTips();
    return cell;
}

}  // namespace

Signal<int>& NpcProgressBar::finished() {
    // Allocated once and not deleted, so the signal outlives every static object that might still
    // use it at exit.
    static auto* const signal = new Signal<int>;
    return *signal;
}

NpcProgressBar::NpcProgressBar() : BaseTip("NpcProgressBar") {
    // A tap closes without the callback that progressEnd() passes, so finished() stays silent and
    // the action doesn't go on.
    handler["panelBg"] = [] { tips::close(); };
}

void NpcProgressBar::initView() {
    coverWindow(get("panelBg"));
    setBarWidth(1);
}

void NpcProgressBar::setBarWidth(float width) {
    Widget& clip = get("PC");
    clip.setSize({width, kBarHeight});
    get("imgLight").setX(clip.position().x + width);
}

void NpcProgressBar::progressStart(std::string_view text) {
    setChildVisible("imgLight", true);
    setChildVisible("labelTxt", true);
    setChildText("labelTxt", text);
    // The repeating step is started only once. A further call while it runs just changes the text.
    if (!hasActions()) runAction(act::forever(act::sequence({act::delay(0.1), act::call([this] { step(); })})));
}

void NpcProgressBar::step() {
    // count_ runs from 1 to 8, giving widths from 59.5 to the full 476; step 4, for instance,
    // gives 238. The ninth tick ends the bar, so the full width is visible for one interval.
    if (count_ > kBarSteps) return progressEnd();
    setBarWidth(kBarWidth * static_cast<float>(count_++) / kBarSteps);
}

void NpcProgressBar::progressEnd() {
    // tips::close() isn't told which tip to close, so this one must be the current tip. If it
    // isn't, count_ stays above the limit and later ticks try again.
    if (tips::getCurShowTips() == this) tips::close([] { finished()(g_NPCTALKTOACTION_PROGRESS); });
}

void LevelUpTips::initView() {
    Widget& panel = get("effectPanel");
    panel.add(KMEffect::create(kLevelUpEffect))->setPosition(panel.size().center() + Vec2(0, 52));
    closeAfter(3);
}

void LevelUpTips::update() {
    const int level = OwnPlayer::getInstance().getSelfLevel();
    const int energy = OwnPlayer::getInstance().getSelfEnergy();
    for (const std::string row : {"level", "petLv"}) {
        setChildText(row + "_1", level - 1);
        setChildText(row + "_2", level);
    }
    // The energy before the level-up is taken as 30 less, but not below zero: 75 gives 45, and 20
    // gives 0.
    setChildText("tili_1", std::max(energy, kEnergyPerLevel) - kEnergyPerLevel);
    setChildText("tili_2", energy);
}

void LevelUpTips::close() {
    tips::close();
    cclog("关闭升级提示");
}

void StoryTaskReward::reset() {
    for (int number = 1; number <= kRewardSlots; ++number) {
        Widget& slot = get(valueToString("itemlst", number));
        slot.setVisible(false);
        // Matches the name under which setItemCount() adds the cell.
        slot.removeChild("item");
    }
}

void StoryTaskReward::update(int taskId) {
    // Comes before the lookup, so an unknown task leaves empty slots and not the rewards of the
    // last one.
    reset();
    const StoryTaskRow* task = StoryTaskConf::getDataById(taskId);
    if (!task) return;
    int slot = 1;
    for (const auto [itemId, count] : {ItemAmount{10004, task->exp}, {10000, task->money}, {10001, task->gold}}) {
        // Only amounts above zero use up a slot, which leaves no gaps: with money alone, money is
        // in slot 1 and the items for the player's job begin at slot 2.
        if (count > 0) setItemCount(slot++, itemId, count);
    }
    for (const auto [itemId, count] : task->itemsFor(jobClassOf(OwnPlayer::getInstance().getSelfJob())))
        setItemCount(slot++, itemId, count);
}

void StoryTaskReward::setItemCount(int slot, int itemId, int64_t count) {
    const std::string path = valueToString("itemlst", slot);
    Widget* holder = getChild(path);
    // Rewards beyond the slots that the layout offers are left out.
    if (!holder) return;
    holder->setVisible(true);
    // Centres the cell in the square at the holder's top: in one of 80 by 100 it stands at (40,
    // 60).
    holder->add(rewardCell(itemId), 0, "item")
        ->setPosition(holder->width() / 2, holder->height() - holder->width() / 2);
    setChildText(path + "__itemCount", valueToString("x", std::max<int64_t>(count, 0)));
}

void ZdfbResult::initView() {
    get<ImageView>("vs").load(result_ == 0 ? "newui/fightresult/zi5.png" : "newui/fightresult/zi6.png");
    auto* count = getChild<ImageView>("ts");
    if (!count) return;
    for (int gone = 1; gone < kResultSeconds; ++gone) {
        // After 1, 2, 3 and 4 seconds the pictures for 4, 3, 2 and 1 are loaded. The first second
        // shows what the layout holds, and the fifth closes the tip.
        count->after(
            gone, [count, gone] { count->load(valueToString("newui/zuduifuben/", kResultSeconds - gone, "s.png")); });
    }
    closeAfter(kResultSeconds);
}

void zdfb_tips::initDataView(int dungeon, int difficulty) {
    get<ImageView>("titleBg2").load(valueToString("newui/zuduifuben/fb", dungeon, ".png"));
    const ZdfbConf::Row* entry = ZdfbConf::getInfo(dungeon, difficulty);
    // Without an entry only the title picture has changed; the name, description and rewards stay.
    if (!entry) return;
    setChildText("myname", entry->name);
    Widget& panel = get("Panel_desc");
    panel.removeChildren();
    MarkupRichText::createMS(&panel, panel.width(), panel.height(), std::string(entry->desc), 26, 5)
        ->setPosition(0, panel.height());
    updateRewards(entry->rewards);
}

void zdfb_tips::updateRewards(std::span<const int> idsAndCounts) {
    constexpr float kSide = 85;
    constexpr size_t kColumns = 4;
    Widget& holder = get("lv");
    holder.removeChildren();
    // The list holds an id and a count in turn, and halving its size ignores an id without a
    // count.
    for (size_t index = 0; index < idsAndCounts.size() / 2; ++index) {
        ItemGrid& cell = *holder.add(rewardCell(idsAndCounts[2 * index]));
        cell.setCount(idsAndCounts[2 * index + 1]);
        cell.setGridSize(kSide, kSide);
        const auto column = static_cast<float>(index % kColumns), row = static_cast<float>(index / kColumns);
        // Four cells to a row, with each further row 87 higher. Index 5 is column 1 of row 1, so x
        // = 85 + 42.5 = 127.5 and y = -42.5 + 87 = 44.5.
        cell.setPosition(kSide * column + kSide / 2, -kSide / 2 + row * (kSide + 2));
    }
}

}  // namespace vuro
