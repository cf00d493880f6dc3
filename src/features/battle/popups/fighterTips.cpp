/*
 * Builds the contents of a small battle pop-up: a chooser among overlapping fighters, a formation
 * summary, a skill tip or a fighter's state. Each builder makes a box from a plain panel or a
 * named layout, and adopt hangs it on the node and records it in bg. Text is put together as
 * markup and converted before it is shown. Boxes that depend on their content are measured first
 * or stretched afterwards, with the top edge as the fixed reference.
 */
#include "features/battle/popups/fighterTips.h"

#include <algorithm>
#include <cmath>

#include "base/Text.h"
#include "config/combat/fight/ZhenfaConf.h"
#include "core/func/RichEscape.h"
#include "core/func/Strings.h"
#include "engine/widget/Button.h"
#include "engine/widget/ImageView.h"
#include "features/battle/commands/CommandState.h"
#include "features/battle/fighter/TFighter.h"
#include "features/battle/panel/CombatWidgets.h"
#include "features/battle/popups/StatusTexts.h"
#include "features/battle/scene/Picking.h"
#include "ui/list/ReusingGrid.h"
#include "ui/text/RichItems.h"
#include "ui/text/RichMarkup.h"

namespace vuro {

namespace {

constexpr Color kChooserColors[] = {{222, 8, 14}, {222, 88, 8}, {40, 135, 8}, {69, 47, 178}, {161, 2, 151}};
constexpr Vec2 kCentre{0.5f, 0.5f}, kTopCentre{0.5f, 1};
constexpr int kPositions = 5;
constexpr size_t kEffectsShown = 2;
constexpr float kStatusRowHeight = 120, kStatusListHeight = 225;

// A wide character counts as two narrow ones, and half of the longest name, rounded up, sets the
// width. Three fighters whose longest name has four wide characters get 90 + 25 * 4 = 190 by 55 *
// 3 + 5 = 170.
Size chooserSize(const std::vector<TouchedFighter>& fighters) {
    double widest = 0;
    for (const TouchedFighter& fighter : fighters) {
        const auto [wide, narrow] = Func::getStrCnEnCount(fighter.name);
        widest = std::max(widest, 2 * wide + narrow);
    }
    return {90 + 25 * float(std::ceil(widest / 2)), 55 * float(fighters.size()) + 5};
}

Ref<Button> chooserButton(const TouchedFighter& fighter, Color color, float width) {
    const auto button = make<Button>("godui/base/B_btn01_0.png", "godui/base/B_btn01_1.png");
    button->setSliced(true);
    button->setSize({width, 51});
    button->setAnchor(kTopCentre);
    button->setFontSize(25);
    button->setTextColor(color);
    button->setText(fighter.name);
    button->setTag(fighter.index);
    button->setName(valueToString("choose", fighter.index));
    // The handler keeps the index by value, because the list it came from may be gone by the time
    // of the tap.
    button->onClick([index = fighter.index] { TCombat::chooseTouched(index); });
    return button;
}

// Three cases: with no formation on the other side a fixed bonus is shown, equal formations show
// nothing, and otherwise the configuration supplies the text for the pair.
std::string restraint(const Formation& own) {
    const auto& formations = TCombatUI::commands().ZhenData;
    const auto other = formations.find(own.side == MY_SIDE ? OTHER_SIDE : MY_SIDE);
    if (other == formations.end()) return " #green克制 +5%";
    return other->second.id == own.id ? "" : valueToString(" ", ZhenfaConf::getKZInfo(own.id, other->second.id));
}

std::string positionLine(const Formation& formation, const ZhenfaRow& row, int position) {
    std::string line = valueToString("#white", position, "号位");
    // The formation's own position number is first translated to a place on the field, and then to
    // the slot of this side under which the fighter is looked up.
    const int slot = slotOf(formation.side, ZhenfaConf::changePos(row.pos.entry(position)));
    if (const TFighter* fighter = TCombatUI::GetActorByInitIndex(formation.side, slot))
        line += " #orange" + escapeRichText(fighter->Name);
    auto effects = ZhenFaEffectConf::getInfoByPos(formation.id, position);
    effects.resize(std::min(effects.size(), kEffectsShown));
    for (const ZhenFaEffectRow* effect : effects) {
        line += effect->addflag ? " #green" : " #coral";
        // Levels count from 1, as entry does here, so level 0 or one past the list leaves out the
        // effect's text.
        if (formation.level >= 1 && size_t(formation.level) <= effect->value.size())
            line += valueToString(effect->desc, " ", effect->flag, effect->value.entry(formation.level));
    }
    return line;
}

// The box grows at its lower edge.
void setHeightFromTop(Widget& box, float height) {
    // Children are placed from the lower edge, so they rise by the growth to keep their distance
    // from the top: going from 100 to 160 moves a child at 30 to 90. This must come before
    // setSize, while box.height() still gives the old height.
    for (Node* child : box.children()) child->setY(child->position().y + height - box.height());
    box.setSize({box.width(), height});
}

}  // namespace

fighterTips::fighterTips() { setScale(fightScale()); }

// The box sits at the node's origin, so the anchor alone decides whether it is centred there or
// hangs below. A second call would point bg at the new box and leave the earlier one attached.
Widget& fighterTips::adopt(const Ref<Widget>& box, Vec2 anchor) {
    box->setAnchor(anchor);
    box->setPosition({});
    box->setTouchEnabled(true);
    return *(bg = add(box, 0, 1));
}

Widget& fighterTips::addBox(Size size) {
    const auto box = make<Panel>(size);
    box->setBackground("godui/home/bgtask.png");
    return adopt(box, kCentre);
}

void fighterTips::CreateButton(const std::vector<TouchedFighter>& fighters) {
    Widget& box = addBox(chooserSize(fighters));
    for (size_t place = 0; place < fighters.size(); ++place) {
        // Places beyond the fifth share the first colour.
        const Color color = kChooserColors[place < std::size(kChooserColors) ? place : 0];
        box.add(chooserButton(fighters[place], color, box.width() - 30))
            ->setPosition(box.width() / 2, box.height() - 8 - 52 * float(place));
        TFighter* fighter = TFighter::Get(fighters[place].index);
        // The marker on the field takes the colour of the button, which links the two for the
        // player. The fighter or its marker may be absent; the button is made all the same.
        if (Node* marker = fighter ? fighter->marks.showBtnSelect() : nullptr) marker->setTint(color);
    }
}

float fighterTips::CreateZhenTips(int side) {
    const auto& formations = TCombatUI::commands().ZhenData;
    const auto found = formations.find(side);
    const ZhenfaRow* row = found == formations.end() ? nullptr : ZhenfaConf::getInfo(found->second.id);
    // Without a formation or its row, an empty box is shown and its own height of 350 is returned
    // in place of a text height.
    if (!row) return addBox({400, 350}).height();
    const Formation& formation = found->second;
    std::string text =
        valueToString("<size=22>#orange", formation.level, "级", row->name, restraint(formation), "</size>");
    for (int position = 1; position <= kPositions; ++position) text += "\n" + positionLine(formation, *row, position);
    const Ref<RichText2> item = CreateRichItemEx(400, 0, ToNewRichStr(text, 0), 18, {10});
    // The text is laid out before the box exists because its size decides the box: 20 of margin at
    // each side, 10 above and below. The returned height leaves out those margins.
    addBox({item->width() + 40, item->height() + 20}).add(item)->setPosition(20, 10);
    return item->height();
}

void fighterTips::CreateWsTips(const PeerlessTipInfo& info) {
    Widget& box = adopt(requireLayout("FightSkillTip"), kTopCentre);
    // The frame shows only if an icon is given and its picture loads; without an icon no load is
    // tried.
    box.find("iconFrame")->setVisible(info.icon && box.find<ImageView>("icon")->load(skillIconPath(*info.icon)));
    box.find<Widget>("name")->setText(info.name);
    if (info.skilllv) box.find<Widget>("level")->setText(valueToString("等级:", *info.skilllv));
    if (info.count)
        box.find<Widget>("cost")->setText(valueToString("消耗", *info.count, "<img=\"newui/fight/icon1.png\">"));
    if (info.desc.empty()) return;
    Widget& desc = *box.find<Widget>("desc");
    desc.setText(ToNewRichStr(info.desc));
    // The description's height is read after its text is set. The box grows by what exceeds 40, so
    // a description 90 high adds 50.
    setHeightFromTop(box, box.height() + desc.height() - 40);
}

void fighterTips::CreateTips(const FighterTipInfo& info) {
    Widget& box = adopt(requireLayout("FighterTip"), kCentre);
    box.find<Widget>("m_MyName")->setText(info.name);
    box.find<Widget>("m_MyHp")->setText(StatusTexts::life(info));
    box.find<Widget>("m_MySp")->setText(StatusTexts::skillPoints(info));
    std::vector<StatusTexts::Listed> rows = StatusTexts::listed(info.status);
    // Rows without a picture file go before the count is taken, since that count sets the list's
    // height and its number of cells.
    std::erase_if(rows, [](const StatusTexts::Listed& row) { return !row.hasIcon(); });
    if (rows.empty()) return;
    Widget& list = *box.find<Widget>("mtv");
    list.setSize({list.width(), rows.size() == 1 ? kStatusRowHeight : kStatusListHeight});
    // The list gets its new height first, as the box grows by exactly that much: 120 for one row,
    // 225 for more, which then have to scroll.
    setHeightFromTop(box, box.height() + list.height());
    // The rows are captured by copy because the grid may fill cells after this function has
    // returned.
    const auto createListUnit = [rows](Widget& unit, int index) {
        unit.find<ImageView>("icon")->load(rows[index].icon());
        unit.find<Widget>("text")->setText(ToNewRichStr(StatusTexts::compact(rows[index])));
    };
    InitGrid(
        list, rows.size(), {list.width(), kStatusRowHeight}, [] { return requireLayout("FighterTipUnit"); },
        createListUnit);
}

}  // namespace vuro
