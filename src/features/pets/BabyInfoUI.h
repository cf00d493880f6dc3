#pragma once

#include "base/Json.h"
#include "features/pets/PetCard.h"
#include "ui/page/BasePage.h"

namespace vuro {

// The card of a baby companion that somebody has shown.
class BabyInfoUI final : public Page<BabyInfoUI> {
public:
    BabyInfoUI() : Page("BabyInfoUI") {}

    void setData(const Value& baby) {  // opens it
        if (baby.isTable() && Show()) PetCard::showBaby(get("card"), baby);
    }

    void showSample() override {
        setData(*parseJson(R"({"1": "小石头", "2": 1, "3": 24, "9": 620, "10": 1860,
            "100": {"0": 1420, "1": 2050, "2": 1180, "3": 2010, "4": 960},
            "102": {"5": 860, "6": 860, "7": 310, "8": 310, "9": 132,
                    "10": 118, "11": 74, "12": 90, "13": 66, "14": 100},
            "103": {"1": {"10001": 3}, "2": {"50001": 2}, "3": {"80005": 1}}})"));
    }
};

}  // namespace vuro
