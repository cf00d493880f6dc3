#include "features/battle/fighter/FighterPops.h"

#include <array>

#include "core/state/Startup.h"
#include "engine/sprite/KMResourceManager.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fighter/SkillEffects.h"
#include "features/battle/fighter/TFighter.h"
#include "features/battle/scene/TCombat.h"
#include "ui/text/TxtImage.h"

namespace vuro {

namespace {

constexpr double kNumberGap = 0.12;
constexpr float kDigitSpacing = -2, kLargeScale = 1.2f;
constexpr std::array<float, 3> kFontSides = {0, 60, -60};
constexpr Node::Tag kFirstFontTag = 9301001;

Ref<Sprite> artFont(std::string_view key) {
    return KMResourceManager::getUiSprite(valueToString("fight/art/", key, ".png"));
}

Ref<Sprite> prefixOf(DamageKey key) {
    switch (key) {
        case DamageKey::SUCK: return artFont("suck");
        case DamageKey::SDMGHP: return artFont("sdmghp");
        case DamageKey::SRESHP: return artFont("sreshp");
        default: return nullptr;
    }
}

std::string digitsOf(int64_t value) { return std::to_string(value).substr(value < 0 ? 1 : 0); }

double delayOf(int index, const SkillRow* skill) {
    if (!skill || (index == 0 && skill->hurtspace.empty())) return kNumberGap * index;
    const int usual = skill->hurtspace.entry(2, static_cast<int>(kNumberGap * 1000));
    int milliseconds = 0;
    for (int hit = 1; hit <= index + 1; ++hit) milliseconds += skill->hurtspace.entry(hit, usual);
    return milliseconds / 1000.0;
}

void stress(Node& pop) {
    TCombat::shakeScreen();
    if (const auto burst = KMResourceManager::getUiSprite("newui/base/baoji.png")) pop.add(burst, -1);
    pop.setScale(2);
    pop.runAction(act::sequence({act::delay(0.1), act::scaleTo(0.38, kLargeScale)}));
}

void popHp(TFighter& fighter, int64_t value, DamageKey key, int index, double delay) {
    if (!combat().Layer) return;
    Node* pop = combat().Layer->add(make(), kPopOrder);
    const char* set = key == DamageKey::angry ? "fightyellow" : value > 0 ? "fightgreen" : "fightred";
    const TxtImage* digits = pop->add(TxtImage::createMS(digitsOf(value), set, kDigitSpacing, TxtImage::Centre), 1);
    Vec2 foot = fighter.GetXY();
    if (const auto prefix = prefixOf(key)) {
        prefix->setAnchor({1, 0.5f});
        pop->add(prefix)->setX(-std::max(30.f, digits->getImgSize().width / 2));
        foot.x += 40;
    }
    const float scale = startup().g_FightScale;
    pop->setScale(key == DamageKey::FANZHENG || fighter.moves.powerMe ? kLargeScale * scale : scale);
    pop->setPosition(foot + Vec2(0, static_cast<float>(80 - 5 * index) * scale));
    pop->runActionNow(act::sequence({act::hide(), act::delay(delay), act::show(),
                                     key == DamageKey::CR ? act::callWithNode(stress) : Action(),
                                     act::moveTo(kPopSeconds, foot + Vec2(0, 150)), act::removeSelf()}));
}

struct FontSide {
    size_t side = 0;
    int busy = 1;
};

// The words on the field are the count, so none outlives its fight.
FontSide GetFontSide(const Node& field) {
    std::array<int, kFontSides.size()> counts{};
    for (const Node* child : field.children()) {
        const auto side = static_cast<size_t>(child->tag() - kFirstFontTag);
        if (side < counts.size()) ++counts[side];
    }
    const auto busy = std::ranges::count_if(counts, [](int count) { return count > 0; });
    return {static_cast<size_t>(std::ranges::min_element(counts) - counts.begin()),
            std::max(static_cast<int>(busy), 1)};
}

}  // namespace

double ShowPower(ActionStep& step, const TFighter& fighter, int64_t value, DamageKey key, int index,
                 const SkillRow* skill) {
    if (value == 0) return 0;
    const double delay = delayOf(index, skill);
    step.add(fighter, [=](TFighter& shown) { popHp(shown, value, key, index, delay); });
    return delay + kPopSeconds;
}

double ShowSpPower(ActionStep& step, const TFighter& fighter, int64_t value, int index) {
    if (value == 0) return 0;
    const double delay = kNumberGap * index;
    step.add(fighter, [=](TFighter& shown) {
        if (!combat().Layer) return;
        const std::string text = (value > 0 ? "+" : "-") + digitsOf(value);
        Node* pop =
            combat().Layer->add(TxtImage::createMS(text, "fightblue", kDigitSpacing, TxtImage::Centre), kPopOrder);
        const float scale = startup().g_FightScale;
        pop->setScale(scale);
        pop->setPosition(shown.GetXY() + Vec2(0, 30 * scale));
        pop->runActionNow(act::sequence({act::hide(), act::delay(delay), act::show(),
                                         act::moveBy(kPopSeconds, {0, HPBAR_OFFSET * scale}), act::removeSelf()}));
    });
    return delay + kPopSeconds;
}

void ShowStatusFont(const TFighter& fighter, std::string_view key) {
    const auto word = artFont(key);
    if (!word || !combat().Layer) return;
    const auto [side, busy] = GetFontSide(*combat().Layer);
    const float scale = startup().g_FightScale;
    word->setAnchor({0.5f, 0});
    word->setScale(0.001f);
    word->setPosition(fighter.GetXY() + Vec2(kFontSides[side], fighter.body.getObjectHeight()) * scale);
    word->runAction(
        act::sequence({act::delay(0.3 * (busy - 1)), act::scaleTo(0.2, scale), act::fadeOut(1), act::removeSelf()}));
    combat().Layer->add(word, kPopOrder - 1, kFirstFontTag + static_cast<Node::Tag>(side));
}

void ShowStatusFont(ActionStep& step, const TFighter& fighter, std::string key) {
    step.add(fighter, [key = std::move(key)](TFighter& shown) { ShowStatusFont(shown, key); });
}

void ShowSkillFont(ActionStep& step, const TFighter& fighter, int64_t skillId) {
    const int image = SkillsConf::getSkillById(static_cast<int>(skillId)).showimg;
    if (image <= 0) return;
    step.add(fighter, [image](TFighter& shown) {
        const auto picture = KMResourceManager::getUiSprite(valueToString("fight/skillShowImg/", image, ".png"));
        if (!picture || !combat().skilllayer) return;
        const float scale = startup().g_FightScale;
        picture->setScale(0.001f);
        picture->setPosition(shown.GetXY() + Vec2(0, shown.body.getObjectHeight() + 30 * scale));
        picture->runAction(act::sequence(
            {act::scaleTo(0.1, scale), act::moveBy(1, {0, 170 * scale}), act::fadeOut(0.5), act::removeSelf()}));
        combat().skilllayer->add(picture);
    });
}

}  // namespace vuro
