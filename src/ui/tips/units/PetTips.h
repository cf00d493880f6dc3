#pragma once

#include "ui/tips/BaseTip.h"

namespace vuro {

struct PetRow;

inline bool g_petUnlock = false;  // from the new-pet panel's opening until its close button
inline Signal<> petTipClosed;     // a chest's rewards wait for it

// A pet before and after an advancement.
class PetJinhuaOK final : public BaseTip {
public:
    struct Advance {
        int id = 0, level = 0;
        int oldqua = 0, oldstarlv = 0, newqua = 0, newstarlv = 0;
    };

    PetJinhuaOK();

    void initDataView(const Advance& advance);
    void close() override;

private:
    void showGrowth(const Advance& advance);
    void showNewSkill(const Advance& advance);
    void endBelowGrowth();
};

// A new pet, or the spirit stones that it became.
class PetUnlock final : public BaseTip {
public:
    struct Data {
        int tag = 0;  // the pet's id
        std::optional<int> qua;
        int unlock = 0;
        std::optional<int> count;  // of the stones
    };

    explicit PetUnlock(const Data& data);

    void close() override;

private:
    void initView() override;
    void showFigure(const PetRow& pet);
    void showSpecialSkill(const PetRow& pet);
    std::optional<int> spiritStones(const PetRow& pet) const;

    Data data_;
};

class PetSkillTips final : public BaseTip {
public:
    PetSkillTips() : BaseTip("PetSkillTips") {}

    void initDataView(const Value& textsByPath);
};

// Replaces each "<fun>a,b</fun>" by a + b / 10.
std::string withFirstLevelValues(std::string_view description);

}  // namespace vuro
