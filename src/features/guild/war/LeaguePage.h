#pragma once

#include "features/guild/frame/GuildPage.h"
#include "features/guild/frame/RankList.h"
#include "model/guild/GuildLeague.h"

namespace vuro {

// A tab of the guild war's window. Its own layout, named as the class, lies over that of the frame.
class LeaguePage : public GuildWindow {
public:
    static constexpr int kSchedule = 1, kRanking = 2, kHistory = 3;

    static void SelTab(int tab, BasePage* caller = nullptr);

protected:
    LeaguePage(std::string className, int tab);

    virtual void fill() = 0;

    // Lists the guilds, and shows the player's own in "PanelMe".
    using Texts = std::vector<Value> (*)(const GuildLeague::FactionFightGuildRow&);
    void showGuilds(RankList& list, const GuildLeague::GuildRows& rows, Texts textsOf, const RankColumns& own) const;

    static Value sampleGuilds();

private:
    void AfterCreate() final;
    void leave() final;

    int tab_;
};

}  // namespace vuro
