/*
 * Declares the guild boss window, which remembers the id of the boss it last drew so that a redraw
 * can skip unchanged parts.
 */
#pragma once

#include "config/guild/FactionBossConf.h"
#include "features/guild/frame/GuildPage.h"

namespace vuro {

class FactionBoss final : public GuildPage, public Single<FactionBoss> {
public:
    FactionBoss();
    void showSample() override;

private:
    void fill() override;
    void redraw();
    void drawButtons() const;
    void InitConfData(int id);
    void InitSkill(const FactionBossConf::Row& boss) const;

    int shownId_ = 0;
};

}  // namespace vuro
