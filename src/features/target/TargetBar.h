#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

class BaseObject;

// The bar at the top that tells who was touched. A touch anywhere else closes it.
class TargetBar : public BasePage {
public:
    struct Offer {
        std::string name, label;
        std::function<void()> run;
    };

    void setObject(BaseObject* object);

protected:
    explicit TargetBar(std::string className);
    void fill(int body, std::string_view name, int level, const std::vector<Offer>& offers);

private:
    void AfterCreate() override;
    void showLevel(int level);
    void showOffers(const std::vector<Offer>& offers);
    void follow(int64_t oid, int fightStat);  // until he is gone; with the state that the offers are for
};

// Other players, their pets, and monsters.
class Target final : public TargetBar, public Single<Target> {
public:
    Target() : TargetBar("Target") {}
    void showSample() override;
};

// The own pet.
class TargetPet final : public TargetBar, public Single<TargetPet> {
public:
    TargetPet() : TargetBar("TargetPet") {}
    void showSample() override;
};

}  // namespace vuro
