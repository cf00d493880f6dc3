/*
 * Shows one piece of equipment: its name, icon and description, its attributes, what the next star
 * adds to them, and its stones. The constructor creates the text lines in the scroll list and
 * starts the pulsing of the gains; showEquipInfo can then be called repeatedly and reuses the same
 * widgets. It fills the current attributes first, since showNextStarAdd matches the next step
 * against them, and arrange comes after both because it needs the final count of lines and stones.
 */
#include "ui/cells/EquipInfo.h"

#include "config/combat/AbilityTexts.h"
#include "config/items/ItemsConf.h"
#include "config/names/Vocabulary.h"
#include "engine/widget/Label.h"
#include "engine/widget/ScrollView.h"
#include "ui/cells/CellImages.h"
#include "ui/page/WidgetHelpers.h"

namespace vuro {
namespace {

constexpr Color kPresent{105, 65, 15}, kGain{0, 123, 0};
constexpr float kLineHeight = 30, kStoneHeight = 70;
constexpr Size kList{290, 210};
constexpr int kFaintest = 25;

// The text functions number attributes one higher than the property tables do: key 4 is attribute
// 5.
int attributeOf(int propertyKey) { return propertyKey + 1; }

}  // namespace

EquipInfo* EquipInfo::create(Node& parent, float x, float y) {
    EquipInfo* panel = parent.add(make<EquipInfo>(), 5);
    panel->setPosition(x, y);
    return panel;
}

EquipInfo::EquipInfo() : BaseUI("EquipInfo") {
    init();
    // This must precede initPropertyText, which adds its labels to the list.
    list_ = &get<ScrollView>("equipInfoLayer__propListLayer");
    uilayout()->setName("equipInfoUI");
    initPropertyText();
    showAlphaAimation();
}

// The actions stop first, because pulse uses the labels without a check. The null list_ then turns
// later calls of the filling methods into no-ops.
void EquipInfo::dispose() {
    stopAllActions();
    removeChildren();
    list_ = nullptr;
}

void EquipInfo::initPropertyText() {
    const auto addLabel = [this] {
        Label* label = list_->content().add(make<Label>("", 20), 2);
        label->setAnchor({0, 1});
        label->setPosition(10, 300);
        return label;
    };
    // The labels are made here but the arrows come from the layout, as "arrow1" and so on. An
    // arrow that the layout lacks stays null, hence the checks wherever one is used.
    for (int i = 0; i < kLines; ++i) lines_[i] = {addLabel(), addLabel(), list_->find(valueToString("arrow", i + 1))};
}

void EquipInfo::resetTextVisible() {
    if (!list_) return;
    for (const Line& line : lines_) {
        for (Label* label : {line.left, line.right}) {
            label->setVisible(false);
            // The pulse may have left a label faint, and a left label that no longer shows a gain
            // wouldn't be brightened again.
            label->setOpacity(255);
        }
    }
}

// Lines count from 1, and a number outside 1 to kLines is ignored. The isAdd flag sets the colour
// and also decides whether pulse fades this label.
void EquipInfo::setLeftText(int line, std::string_view text, bool isAdd) {
    if (!list_ || line < 1 || line > kLines) return;
    lines_[line - 1].bAdd = isAdd;
    Label& label = *lines_[line - 1].left;
    label.setText(text);
    label.setColor(isAdd ? kGain : kPresent);
    label.setVisible(true);
}

void EquipInfo::setRightText(int line, std::string_view text) {
    if (!list_ || line < 1 || line > kLines) return;
    Label& label = *lines_[line - 1].right;
    label.setText(text);
    label.setColor(kGain);
    label.setVisible(true);
}

void EquipInfo::showEquipInfo(const EquipmentRecord& record) {
    if (!list_) return;
    const std::string title = valueToString(record.name, "+", record.star);
    get<Label>("equipInfoLayer__equipName").setText(title);
    auto& coloredName = get<Label>("equipInfoLayer__equipNameTxt");
    coloredName.setText(title);
    coloredName.setColor(Func::getColorByQuality(record.quality).value_or(kWhite));
    get<Label>("equipInfoLayer__typeJob").setText(Func::parseTypeAndJob(record.type, record.level));

    // The icon is created at the first record and refilled for later ones.
    if (!m_EquipIcon) {
        m_EquipIcon = uilayout()->add(EquipListItem::create(), 5, "currentEquip");
        m_EquipIcon->setAnchor({0, 0});
        m_EquipIcon->setPosition(0, 360);
    }
    m_EquipIcon->setInfo(record, record.star != 0);

    // The setters only ever show labels, so lines left from a longer record would remain without
    // this.
    resetTextVisible();
    std::vector<int> currentKeys;
    for (const auto& [key, value] : EquipConf::getEquipPropertys(record.id, record.star)) {
        const auto text = Func::parseEquipInfoByInt(attributeOf(key), value);
        if (!text) continue;
        // Only properties that have a text are kept, so a key's index here plus one is its line
        // number.
        currentKeys.push_back(key);
        setLeftText(int(currentKeys.size()), *text, false);
    }
    const Gains gains = showNextStarAdd(currentKeys, record.id, record.star);
    arrange(int(currentKeys.size()) + gains.addedLines, gains.arrows, showStones(record.stoneArray));

    auto& desc = get<Label>("equipInfoLayer__desc");
    desc.setText(record.desc);
    desc.setSize({300, 3 * desc.fontSize()});
}

EquipInfo::Gains EquipInfo::showNextStarAdd(const std::vector<int>& currentKeys, int id, int star) {
    Gains gains;
    if (!list_) return gains;
    for (const Line& line : lines_) {
        if (line.arrow) line.arrow->setVisible(false);
    }
    const EquipRow* next = EquipConf::nextStep(id, star);
    if (!next) return gains;

    gains.arrows.resize(currentKeys.size());
    for (const auto& [key, value] : next->propertys) {
        const auto bonus = Func::equipBonusText(attributeOf(key), value);
        if (!bonus) continue;
        if (const auto current = std::ranges::find(currentKeys, key); current != currentKeys.end()) {
            const auto index = current - currentKeys.begin();
            gains.arrows[index] = true;
            setRightText(int(index) + 1, "+" + *bonus);
        } else {
            ++gains.addedLines;
            gains.arrows.push_back(true);
            // The arrow was appended just before, so the size of the list is the new line's
            // number.
            setLeftText(int(gains.arrows.size()), *Func::parseEquipInfoByInt(attributeOf(key), value), true);
        }
    }
    return gains;
}

// Returns the visible rows alone, so that arrange leaves no gap for an empty slot. A row shows if
// its stone is known and has exactly two effect numbers, the attribute and its value, that yield a
// text.
std::vector<Node*> EquipInfo::showStones(const std::array<int, 4>& stones) {
    std::vector<Node*> shown;
    for (size_t i = 0; i < stones.size(); ++i) {
        Node& row = *list_->find(valueToString("ss", i + 1));
        const ItemRow* stone = ItemsConf::getItemsDataByItemId(stones[i]);
        const bool hasBonus = stone && stone->effects.size() == 2;
        // The attribute number is passed as it stands, without the step of one that property keys
        // need.
        const auto bonus = hasBonus ? Func::parseEquipInfoByInt(stone->effects[0], stone->effects[1]) : std::nullopt;
        row.setVisible(bonus.has_value());
        if (!bonus) continue;
        SetWidgetText(&row, "name", valueToString(stone->name, " ", *bonus));
        setStarStoneStaff(row, stone->id);
        shown.push_back(&row);
    }
    return shown;
}

void EquipInfo::setStarStoneStaff(Node& row, int stoneItemId) {
    // Rows are reused, so the previous stone's image has to go before another is added.
    row.removeChild("staff");
    if (const ItemRow* stone = ItemsConf::getItemsDataByItemId(stoneItemId)) {
        addImage(row, numberedImage("itemsIcon/", stone->icon), row.size().center(), 0, "staff")->setScale(0.6f);
    }
}

// Places everything downwards from top. Three lines and two stones need 90 + 140 = 230, so the
// lines lie at 230, 200 and 170 and the stones at 105 and 35.
void EquipInfo::arrange(int lineCount, const std::vector<bool>& arrows, const std::vector<Node*>& stones) {
    const float textHeight = kLineHeight * float(lineCount);
    // Short content is raised to the list's height, so that it starts at the upper edge: two lines
    // alone need 60 but get 210.
    const float top = std::max(textHeight + kStoneHeight * float(stones.size()), kList.height);
    for (size_t i = 0; i < lines_.size(); ++i) {
        const Line& line = lines_[i];
        const float y = top - kLineHeight * float(i);
        line.left->setPosition(5, y);
        line.right->setPosition(210, y);
        if (!line.arrow) continue;
        line.arrow->setPosition(280, y - 13);
        // Lines beyond the arrows list, as when there is no next step, have theirs hidden.
        line.arrow->setVisible(i < arrows.size() && arrows[i]);
    }
    for (size_t i = 0; i < stones.size(); ++i)
        stones[i]->setPosition(30, top - textHeight - kStoneHeight * (float(i) + 0.5f));
    list_->setInnerSize({kList.width, top});
    list_->jumpToTop();
}

// Calls pulse about 60 times a second until the actions are stopped.
void EquipInfo::showAlphaAimation() {
    runAction(act::forever(act::sequence({act::delay(0.0167), act::call([this] { pulse(); })})));
}

void EquipInfo::pulse() {
    pulseOpacity_ += pulseStep_;
    // The direction turns at either end and the value is then clamped. With a step of 10, 250
    // becomes 260, is held at 255 and goes on to 245.
    if (pulseOpacity_ > 255 || pulseOpacity_ <= kFaintest) pulseStep_ = -pulseStep_;
    pulseOpacity_ = std::clamp(pulseOpacity_, kFaintest, 255);
    for (const Line& line : lines_) {
        if (line.arrow) line.arrow->setOpacity(pulseOpacity_);
        // A left text fades only on a line that the next star would add; current attributes stay
        // steady.
        if (line.bAdd) line.left->setOpacity(pulseOpacity_);
        line.right->setOpacity(pulseOpacity_);
    }
}

}  // namespace vuro
