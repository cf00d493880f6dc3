#pragma once

#include "features/guild/frame/GuildPage.h"
#include "features/guild/frame/Rows.h"
#include "features/guild/skills/GuildSkills.h"

namespace vuro {

// What cultivation and life skills share: the skills in two columns, and the chosen one in detail.
class GuildSkillPage : public GuildWindow {
public:
    void showSample() override;

protected:
    struct Skill {
        int id = 0;
        std::string_view name, desc;
        std::string icon;
        int lvl = 0, reachable = 0;
        int opensAt = 0;  // below this level of the player it can't be chosen
        int64_t exp = 0, needed = 0;
        bool unlocked = false, atTop = false, dot = false;
    };

    explicit GuildSkillPage(std::string className);

    virtual std::vector<Skill> skills() const = 0;
    virtual void showExtras(const Skill& chosen) = 0;

    void AfterCreate() override;
    void redraw();
    const Skill& chosen() const { return data.at(Selected); }
    bool mayLearn(int times) const;  // tells why not

private:
    void drawCell(Button& cell, int index);
    void ShowInfo();

    std::vector<Skill> data;
    int Selected = 0;
    Rows rows_;
};

}  // namespace vuro
