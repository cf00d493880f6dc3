#pragma once

#include "features/quest/ChoicePage.h"

namespace vuro {

// One of two pets, as a task's reward. It is asked for once more, since the choice is for good.
class PetSelect final : public ChoicePage, public Single<PetSelect> {
public:
    PetSelect() : ChoicePage("PetSelect", "PetChoice") {}

    void InitData(int firstPetId, int secondPetId, int taskId);
    void showSample() override { InitData(101, 202, 0); }
};

}  // namespace vuro
