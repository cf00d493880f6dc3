#pragma once

#include "config/guild/FactionFunctionConf.h"
#include "features/guild/frame/GuildPage.h"
#include "features/guild/frame/Rows.h"

namespace vuro {

// A tab of cards, each of which leads to one of the guild's features.
class GuildCards : public GuildTab {
protected:
    GuildCards(std::string className, std::string title, std::string tabButton, int type);

    virtual void open(int id) = 0;

private:
    void fill() override;
    void drawCard(Button& card, const FactionFunctionConf::Row& row);

    std::vector<const FactionFunctionConf::Row*> data;
    Rows rows_;
};

class FactionFunction final : public GuildCards, public Single<FactionFunction> {
public:
    FactionFunction() : GuildCards("FactionFunction", "帮派活动", "btnFacAct", FactionFunctionConf::kActivity) {}

private:
    void open(int id) override;
    void goToSteward();
    void joinTimed(int activityId, std::string_view label);
    void joinCoop();
    void follow(std::string_view link);
};

class FactionReward final : public GuildCards, public Single<FactionReward> {
public:
    FactionReward() : GuildCards("FactionReward", "帮派福利", "btnFacReward", FactionFunctionConf::kWelfare) {}

private:
    void open(int id) override;
};

}  // namespace vuro
