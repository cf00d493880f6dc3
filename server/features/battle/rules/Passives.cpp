// The passive skills of pets, star generals and monsters.

#include <cmath>
#include <optional>

#include "config/Table.h"
#include "server/features/battle/rules/SkillRules.h"

namespace vuro::server::battle {

namespace {

using enum Attr;
using enum Trait;

// The lesser, greater and super form of a family give one, two and three times the amount.
constexpr int kForms[] = {80000, 80200, 80600};
// The ids from each form's base up to base + 199 belong to that form.
constexpr int kFamilies = 200;

// A row gives one of three things: an attribute, a trait or an aura. `Count` as the attribute, an
// empty trait and `Reach::None` mean that the row doesn't give that kind.
struct Gift {
    int id;  // of the family
    int amount;
    Attr attr = Count;
    std::optional<Trait> trait;
    enum class Reach { None, Self, All } aura = Reach::None;
};

constexpr Gift trait(int id, int amount, Trait which) { return {id, amount, Count, which}; }
constexpr Gift aura(int id, int amount, Gift::Reach reach = Gift::Reach::All) { return {id, amount, Count, {}, reach}; }

constexpr Gift kGifts[] = {
    {0, 5, GJ},
    {1, 5, FS},
    {2, 5, JS},
    {3, 5, JR},
    {4, 5, LQ},
    {5, 5, MHP},
    {6, 8, ZLV},
    {7, 12, XX},
    {9, 8, FSS},
    {17, 20, FK},
    trait(20, 20, Rebirth),
    trait(21, 8, Taunt),
    {22, 8, WLS},
    trait(23, 25, Counter),
    {24, 10, ZK},
    trait(25, 15, Cripple),
    aura(26, 2, Gift::Reach::Self),
    {28, 100, SB},
    {29, 15, BS},
    trait(30, 8, Stagger),
    trait(32, 15, Finisher),
    trait(34, 15, Pierce),
    trait(35, 10, Glee),
    aura(37, 3),
    aura(38, 3),
    trait(39, 20, Venom),
    trait(40, 100, Hidden),
    {41, 8, FL},
    trait(44, 100, Sneak),
    {45, 20, MZ},
    trait(47, 15, SpellPierce),
    {48, 10, FZJL},
    aura(51, 3),
    aura(52, 10),
    trait(54, 22, Chase),
    trait(56, 50, Pounce),
    aura(57, 4),
    aura(58, 4),
    trait(59, 25, Recoil),
    trait(60, 25, SpellRecoil),
    trait(61, 20, Thrift),
    {63, 15, MJN},
    {64, 6, ZK},
    aura(65, 3, Gift::Reach::Self),
    {66, 8, WLA},
    {67, 40, MZ},
    trait(68, 12, Recast),
};
static_assert(Table::isSorted(kGifts));

// Each by the per cent that its description names.
constexpr std::pair<int, Attr> kGeneralsGifts[] = {
    {13000, ZLV}, {1000006, FS}, {1010001, MHP}, {1010002, GJ}, {1010003, LQ}};

// Splits the id into form and family. 80223 lies 223 above the first base, which is out of range,
// but 23 above the second, so it is the greater form of family 23 and gives Counter 25 * 2 = 50.
// Skills that are no such passive give nullopt.
std::optional<Gift> giftOf(const Skill& skill) {
    for (int form = 0; form < std::ssize(kForms); ++form) {
        const int family = skill.id - kForms[form];
        if (const Gift* row = family < kFamilies ? Table::find(kGifts, family) : nullptr) {
            Gift gift = *row;
            gift.amount *= form + 1;
            return gift;
        }
    }
    return std::nullopt;
}

}  // namespace

void addPassiveBonus(const Skill& skill, const Attributes& plain, Attributes& bonuses) {
    const auto raise = [&](Attr attr, double percent) {
        // Attributes from ZLV on are counted in tenths of a per cent, so 8 per cent adds 80
        // points. The others get a share of the plain value: 5 per cent of 1230 is 61.5, rounded
        // to 62. Because `plain` stays untouched, several gifts add up and don't compound.
        bonuses[attr] += std::llround(attr >= ZLV ? percent * 10 : static_cast<double>(plain[attr]) * percent / 100);
    };
    if (const auto gift = giftOf(skill); gift && gift->attr != Count) raise(gift->attr, gift->amount);
    for (const auto& [id, attr] : kGeneralsGifts) {
        // The default caster has level 1, so a strength formula would be worked out with 1 / 10 =
        // 0 as its level.
        if (id == skill.id) raise(attr, strengthOf(skill, {}));
    }
}

std::map<Trait, int> traitsOf(const Fighter& fighter) {
    std::map<Trait, int> traits;
    for (const Skill& skill : fighter.skills) {
        // Different forms of one family add up: Counter from 80023 and 80223 gives 25 + 50 = 75.
        if (const auto gift = giftOf(skill); gift && gift->trait) traits[*gift->trait] += gift->amount;
    }
    return traits;
}

std::vector<Aura> aurasOf(const Fighter& fighter) {
    std::vector<Aura> auras;
    for (const Skill& skill : fighter.skills) {
        if (const auto gift = giftOf(skill); gift && gift->aura != Gift::Reach::None) {
            // The status id is built on the second base whatever the form, so all three forms
            // share one status: 80637 gives 802370 with amount 9. A new aura family therefore
            // needs a row in kStatuses under that id, or statusRule() throws.
            auras.push_back({skill.id, (kForms[1] + gift->id) * 10, gift->amount, gift->aura == Gift::Reach::All});
        }
    }
    return auras;
}

// With several skills behind the trait, the first in the fighter's list is named, even if others
// add to the chance; 0 means none.
int skillBehind(const Fighter& fighter, Trait trait) {
    for (const Skill& skill : fighter.skills) {
        if (const auto gift = giftOf(skill); gift && gift->trait == trait) return skill.id;
    }
    return 0;
}

}  // namespace vuro::server::battle
