/*
 * Guides a beginner through the peerless overlay in three separate ways. A new pet is introduced
 * on a panel that hides the hexagon, and ShowWsIcon then brings the hexagon back with an icon
 * flying to its corner. The pet of a story task gets a click frame, a tip and a moving pointer on
 * the command layer. While hinting is set, a single hint in the hexagon points at the next fighter
 * to choose, or at the fight button. The progress of all three is kept in the overlay's state.
 */
#include "features/battle/peerless/PeerlessGuides.h"

#include "base/Text.h"
#include "config/combat/PetsConf.h"
#include "config/combat/SkillsConf.h"
#include "config/combat/pets/PetguideConf.h"
#include "core/func/RichEscape.h"
#include "features/battle/commands/CommandState.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fighter/TFighter.h"
#include "features/battle/panel/CombatWidgets.h"
#include "features/battle/panel/CommandPanel.h"
#include "features/battle/panel/GuidePointers.h"
#include "features/battle/peerless/Nodouble.h"
#include "features/battle/peerless/PeerlessIcons.h"
#include "features/guide/PetGuideList.h"
#include "features/guide/TipBubble.h"
#include "model/pets/PetInfoData.h"
#include "model/tasks/StoryTaskData.h"
#include "ui/kit/Pointers.h"
#include "ui/text/RichMarkup.h"

namespace vuro::Nodouble {

namespace {

constexpr Node::Tag petguideuitag = 99999, kFlyingTags = 3000, kIntroducedTags = 6000, kHintTag = 96684, boxtag = 9004;
constexpr double kIntroductionSeconds = 3;

// Setting petindex marks the introduction as running: introduceIfNew starts no other until
// ShowWsIcon has cleared it.
void AddPetGuideUI(int key, const TFighter& fighter, const SkillRow& skill) {
    Overlay& state = overlay();
    state.petindex = key;
    state.bg->setVisible(false);
    Widget& panel = *state.layer->add(requireLayout("FightTeach"), 0, petguideuitag);
    panel.setPosition(state.layer->size().center() - panel.size().center());
    panel.find<Widget>("skillName")->setText(skill.name);
    panel.find<Widget>("skDesc")->setText(ToNewRichStr(skill.wsdesc));
    // addPetIcon places an icon at its corner of the hexagon, so the position is reset for the
    // panel.
    panel.find("PanelIcon")
        ->add(addPetIcon(shapeOf(key), shapeOf(key), kIntroducedTags, false, &fighter))
        ->setPosition({});
    panel.find("move")->runAction(act::forever(act::sequence({act::moveBy(0.3, {0, -5}), act::moveBy(0.2, {0, 5})})));
    panel.after(kIntroductionSeconds, ShowWsIcon);
}

// The hint has one fixed tag and the former one is removed first, so there is just one at a time.
// The overlay's bg must exist.
void ProcGuidePet(const Node& target, std::string_view text) {
    Node& bg = *overlay().bg;
    bg.removeChild(kHintTag);
    addGuideEffect(bg, target, text, kHintTag).setPosition(target.position());
}

}  // namespace

void introduceIfNew(int key) {
    const TFighter* fighter = getActorById(key);
    if (!fighter || overlay().petindex) return;
    const int body = int(fighter->body.oldbody);
    // Guide::CheckPetGuide is not the CheckPetGuide further down, which deals with the story's
    // task.
    if (!Guide::CheckPetGuide(body)) return;
    if (const SkillRow* skill = SkillsConf::find(PetInfoData::GetWsSkillByBodyid(body)))
        AddPetGuideUI(key, *fighter, *skill);
}

// Clearing petindex while reading it makes a second call harmless, for instance when both a touch
// and the timer end the introduction.
void ShowWsIcon() {
    Overlay& state = overlay();
    const auto key = std::exchange(state.petindex, std::nullopt);
    if (!key || !state.layer) return;
    state.showpetindex = key;
    state.bg->setVisible(true);
    const int shape = shapeOf(*key);
    Node& panel = *state.layer->child(petguideuitag);
    Node& copy = *state.bg->add(addPetIcon(shape, shape, kFlyingTags, false, getActorById(*key)));
    copy.setDepth(float(kFlyingTags + shape));
    // The start is read from the panel, so the panel may be removed only after this. toWorld and
    // toLocal carry the point from one parent to the other.
    copy.setPosition(state.bg->toLocal(panel.find("PanelIcon")->toWorld({})));
    // The copy serves only for the flight and vanishes on arrival. The shape must be one that
    // shapepos knows, as the result is used unchecked.
    copy.runAction(act::sequence({act::moveTo(0.5, *shapepos(shape)), act::removeSelf()}));
    panel.remove();
}

void ShowPetSkillInfo() {
    // Key 0 has no icon, so nothing happens before the first introduction.
    const int key = overlay().showpetindex.value_or(0);
    if (iconOf(key) && isCanScale(key)) ShowNodoubleTipsInfo(*iconOf(key), key);
}

// Needs a guide row for the current task, a known pet, a task status of 0 and an icon of that pet
// in the open hexagon. If one of them is missing, nothing is shown and petguide stays unset.
void CheckPetGuide() {
    const PetguideRow* row = PetguideConf::getGuideInfo(StoryTaskData::current().taskId);
    const PetRow* pet = row ? PetsConf::getPetsDataByPetId(row->petid) : nullptr;
    if (!pet || StoryTaskData::current().status != 0) return;
    Widget* icon = iconOf(GetPosByType(pet->body));
    if (!icon) return;
    // Tells RemovePetGuide that there is something to take away. The frame, tip and pointer belong
    // to the command layer and not to the overlay, so closing the overlay alone wouldn't remove
    // them.
    overlay().petguide = true;
    const Rect box = icon->worldBox();
    ClickMe(*combatUI().Layer, {box.x, box.y}, box.size(), boxtag);
    ShowNodouble::ShowGuideTips(combatUI().Layer, row->desc, box.center() - Vec2(460, 50), 0,
                                ShowNodouble::Arrow::Right);
    ShowNodouble::ShowGuideMove(combatUI().Layer, *icon);
}

void RemovePetGuide() {
    // Makes repeated calls do nothing, and clears the flag even when the layer is already gone.
    if (!std::exchange(overlay().petguide, false)) return;
    if (combatUI().Layer) RemoveClickMe(*combatUI().Layer, boxtag);
    ShowNodouble::CloseGuideTips(combatUI().Layer);
    ShowNodouble::CloseGuideMove(combatUI().Layer);
}

// Points at the first own fighter whose icon is in the hexagon and who can still use the skill. If
// there is none, guidetag becomes 0 and the hint moves to the fight button.
void GetNextGuide() {
    if (!overlay().bg || !overlay().hinting) return;
    for (const TFighter* fighter : TFighter::all()) {
        const int key = fighter->nDir == MY_SIDE ? keyOf(*fighter) : 0;
        if (!iconOf(key) || !CanUseWS(key)) continue;
        overlay().guidetag = key;
        // The name goes into a text with # colour marks, so it is escaped to be shown as it is.
        const std::string name = fighter->Name.empty() ? "召唤兽" : escapeRichText(fighter->Name);
        return ProcGuidePet(*iconOf(key), valueToString("点击选择#green", name, "#white无双技"));
    }
    overlay().guidetag = 0;
    ProcGuidePet(*overlay().bg->child("fight"), "点击#green确定#white马上战斗");
}

// A body of 1 stands for the auto button, and its hint appears only while auto fight is off and
// autoFightFlag is set. For other bodies the hint goes to that fighter, without a text, or to the
// next one who can act.
void ShowFightGuide(int64_t body) {
    if (body == 1) {
        if (!TCombatUI::commands().autoFight && TCombatUI::commands().autoFightFlag) TCombatUI::AutoGuide(true);
        return;
    }
    const int key = GetPosByType(body);
    if (!iconOf(key)) return;
    // Must be set before GetNextGuide, which returns at once without it.
    overlay().hinting = true;
    if (!CanUseWS(key)) return GetNextGuide();
    overlay().guidetag = key;
    ProcGuidePet(*iconOf(key), "");
}

}  // namespace vuro::Nodouble
