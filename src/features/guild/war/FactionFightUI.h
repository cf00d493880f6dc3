#pragma once

#include "model/guild/GuildWar.h"
#include "ui/page/BasePage.h"

namespace vuro {

// Over the map of the guild war: points, clock, and a panel with the state of both camps.
class FactionFightUI final : public Page<FactionFightUI> {
public:
    FactionFightUI();

    void ShowByFight();  // the panel alone, over a battle
    void showSample() override;

private:
    struct Side;

    void AfterCreate() override;
    void drawMainInfo() const;
    void drawCamps() const;
    void SetFInfoByData(const GuildWar::FactionFightCamp& camp, const Side& side) const;
    void drawNeutral(const GuildWar::Neutral& neutral, const Side& side) const;
    void SetBuffByData(const GuildWar::FactionFightCamp& camp, const Side& side) const;
    void toggleFold();

    bool unfolded_ = false;
};

}  // namespace vuro
