/*
 * Fills the panels about pets: growth after an advancement, a newly gained pet, and skill texts.
 * An advancement is shown as the difference between two grades at the same level, with a skill
 * section that is cut away when there is nothing new. The new-pet panel raises a global flag while
 * it is open and may report a conversion into stones instead. Closing goes through tips::close()
 * with a callback that emits petTipClosed, for which a waiting chest listens.
 */
#include "ui/tips/units/PetTips.h"

#include "base/Text.h"
#include "config/combat/AbilityTexts.h"
#include "config/combat/PetsConf.h"
#include "config/combat/SkillsConf.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/ScrollView.h"
#include "model/pets/PetInfoData.h"
#include "ui/cells/PetGrid.h"
#include "ui/effects/KMEffect.h"
#include "ui/figure/Figure.h"
#include "ui/page/GuideSignals.h"
#include "ui/page/uisys.h"
#include "ui/text/RichItems.h"
#include "ui/text/RichMarkup.h"
#include "ui/tips/tips.h"

namespace vuro {

namespace {

constexpr int kStarsPerQuality = 5, kUnlockEffect = 10007, kWalkAction = 3;

void continueChest() { petTipClosed(); }

void addPetCell(Node& holder, int id, int level, float x) {
    PetGrid& cell = *holder.add(PetGrid::createMS(id));
    cell.setLv(level);
    cell.setPosition(x, 0);
}

}  // namespace

// Copies the text up to each tag, appends the computed number and goes on behind the closing tag.
// "deal <fun>12,5</fun> damage" yields 12 + 5 / 10, so "deal 12.5 damage".
std::string withFirstLevelValues(std::string_view rest) {
    constexpr std::string_view kOpen = "<fun>", kClose = "</fun>";
    std::string text;
    while (true) {
        // Each search starts at the hit before it, and a search from npos finds nothing. Testing
        // only the last one therefore covers a missing opening tag or comma as well, and the rest
        // is then copied unchanged.
        const size_t open = rest.find(kOpen), comma = rest.find(',', open), close = rest.find(kClose, comma);
        if (close == rest.npos) return text.append(rest);
        const size_t first = open + kOpen.size();
        const Value base = rest.substr(first, comma - first), tenths = rest.substr(comma + 1, close - comma - 1);
        text.append(rest.substr(0, open)).append(numberText(base.toNumber() + tenths.toNumber() / 10));
        rest.remove_prefix(close + kClose.size());
    }
}

PetJinhuaOK::PetJinhuaOK() : BaseTip("PetJinhuaOK") {
    handler["imgBg"] = [this] { close(); };
}

void PetJinhuaOK::close() {
    tips::close([] {
        // Emits only while the chest is showing, unlike PetUnlock::close(), which does so every
        // time. The callback captures nothing, so it doesn't need this tip to exist any more.
        if (uisys::winUI::isShowUI("Chest")) continueChest();
    });
}

void PetJinhuaOK::initDataView(const Advance& advance) {
    Widget& shape = get("shape");
    // Lets the view be filled again without piling up cells.
    shape.removeChildren();
    addPetCell(shape, advance.id, advance.level, 25);
    addPetCell(shape, advance.id, advance.level, 225);
    showGrowth(advance);
    showNewSkill(advance);
}

void PetJinhuaOK::showGrowth(const Advance& advance) {
    constexpr std::pair<const char*, const char*> kAttributes[] = {{"ll", "力量"}, {"js", "精神"}, {"tz", "体力"}};
    // Quality and stars make one running grade: quality 2 with 3 stars is 2 * 5 + 3 = 13. The
    // config lookups below take this number.
    const int before = advance.oldqua * kStarsPerQuality + advance.oldstarlv;
    const int after = advance.newqua * kStarsPerQuality + advance.newstarlv;
    for (const auto& [key, title] : kAttributes) {
        const auto factor = [&, kind = key](int grade) { return PetsConf::getPetsFactorAttr(advance.id, kind, grade); };
        const auto value = [&, kind = key](int grade) {
            // The level is the same for both grades, so the difference shown in brackets comes
            // from the advancement alone.
            return Func::getFirstAttr(PetsConf::getPetsFirstAttr(advance.id, kind), advance.level, factor(grade),
                                      PetsConf::getPetsAddition(advance.id, kind, grade));
        };
        setChildText(valueToString(key, "_label"), strformat("%.1f", factor(before)));
        setChildText(valueToString(key, "_label_2"),
                     strformat("%.1f (%s+ %.1f)", factor(after), title, value(after) - value(before)));
    }
}

void PetJinhuaOK::showNewSkill(const Advance& advance) {
    const PetRow* pet = PetsConf::getPetsDataByPetId(advance.id);
    // Only a rise in quality can bring a skill. More stars within the same quality, or an unknown
    // pet, give 0, and the panel is then hidden and its room removed.
    const int skillId = pet && advance.oldqua < advance.newqua ? pet->PassiveSkills.entry(advance.newqua, 0) : 0;
    setChildVisible("skillPanel", skillId != 0);
    if (skillId == 0) return endBelowGrowth();
    const SkillRow& skill = SkillsConf::getSkillById(skillId);
    setChildText("skillPanel__skillName", valueToString("新技能：", skill.name));
    get<ImageView>("skillPanel__icon").load(valueToString("res/skillIcon/", skillId, ".png"));

    auto& view = get<ScrollView>("skillPanel__descSv");
    const std::string text = ToNewRichStr("<20|00>" + withFirstLevelValues(skill.desc), allFaces());
    const auto item = CreateRichItem(view.width(), 0, text, {5});
    view.content().removeChildren();
    // The inner height is never less than the visible one, so a short text still starts at the
    // top: in a view 100 high, a text of 60 gets y = 40. The size must be set before it is read
    // back for the position.
    view.setInnerSize({view.width(), std::max(view.height(), item->height())});
    view.content().add(item)->setPosition(0, view.innerSize().height - item->height());
}

// Takes the hidden panel's height off the window's lower end. With a height of 80 the window gets
// 80 shorter, it and the hint move up by 80, and the whole layout moves down by 40 to stay in the
// middle.
void PetJinhuaOK::endBelowGrowth() {
    const float spare = get("skillPanel").height();
    Widget& window = get("imgBg");
    window.setSize({window.width(), window.height() - spare});
    for (Widget* part : {&window, &get("hint")}) part->setY(part->position().y + spare);
    uilayout()->setY(uilayout()->position().y - spare / 2);
}

PetUnlock::PetUnlock(const Data& data) : BaseTip("PetUnlock"), data_(data) {
    handler["close"] = [this] {
        // The flag falls before the guide is asked for its next step, so whoever handles that
        // signal already finds it false.
        g_petUnlock = false;
        close();
        guideSignals.stepWanted();
    };
}

void PetUnlock::close() { tips::close(continueChest); }

void PetUnlock::initView() {
    // Set before the lookup, so the flag is up even for an unknown pet, whose panel stays unfilled
    // but can still be closed by its button.
    g_petUnlock = true;
    coverWindow(get("bg"));
    const PetRow* pet = PetsConf::getPetsDataByPetId(data_.tag);
    if (!pet) return;
    setChildText("name", pet->name);
    showFigure(*pet);
    showSpecialSkill(*pet);
    // A value here implies that qua is set, which is why it can be dereferenced in the text.
    if (const auto stones = spiritStones(*pet)) {
        setChildText("tips", valueToString("已拥有该助战，", *data_.qua, "品助战转化为元神石", *stones, "个"));
        setChildText("tips2", "元神石可用于助战进阶");
        setChildVisible("img", false);
    }
}

void PetUnlock::showFigure(const PetRow& pet) {
    Widget& panel = get("Panel_effect");
    const Vec2 top(panel.width() / 2, panel.height());
    panel.add(KMEffect::create(kUnlockEffect))->setPosition(top);
    Figure& figure = *panel.add(makeFigure({.body = pet.body}));
    figure.setAction(kWalkAction);
    figure.setScale(0.2f);
    figure.setPosition(top);
    // Within half a second the figure grows from 0.2 to 1.2 while it drops from the top edge to
    // two fifths of the height, so to y = 200 in a panel 500 high.
    figure.runAction(act::parallel({act::scaleTo(0.5, 1.2f), act::moveTo(0.5, {top.x, top.y * 2 / 5})}));
}

void PetUnlock::showSpecialSkill(const PetRow& pet) {
    const SkillRow* skill = SkillsConf::find(PetInfoData::GetWsSkill(pet.id));
    if (!skill) return;
    get<ImageView>("imgSkill").load(valueToString("skillIcon/", skill->icon, ".png"));
    setChildText("txtSkill", skill->name);
    setChildText("txtSkillDesc", skill->wsdesc);
    // Shown only once a skill is found; otherwise both stay as the layout has them.
    for (const char* name : {"skillBg", "imgSkill"}) setChildVisible(name, true);
}

// Empty means that the pet is shown as new. A given count wins over the checks below; without one,
// the pet must be on record with at least this quality, unlock must be 2 and isUnlockPet() false.
std::optional<int> PetUnlock::spiritStones(const PetRow& pet) const {
    if (!data_.qua) return {};
    if (data_.count) return data_.count;
    PetInfoData& pets = PetInfoData::getInstance();
    const PetRecord* owned = pets.getInfoByid(pet.id);
    if (!owned || data_.unlock != 2 || pets.isUnlockPet(pet.id)) return {};
    if (*data_.qua > owned->quality) return {};
    // Without a card price the number follows from the quality: 3 gives 3 * 5 + 5 = 20.
    return pet.cardprice > 0 ? pet.cardprice : *data_.qua * 5 + 5;
}

void PetSkillTips::initDataView(const Value& textsByPath) {
    // Each key is the path of a child widget and its value the text for it.
    for (const auto& [path, text] : textsByPath.fields()) setChildText(path.toText(), text);
}

}  // namespace vuro
