#pragma once

#include "features/guild/frame/GuildPage.h"
#include "features/guild/frame/Rows.h"
#include "features/guild/joining/GuildDirectory.h"

namespace vuro {

// Finding a guild and applying to it. A member only looks around.
class FactionList final : public GuildPage, public Single<FactionList> {
public:
    FactionList();

    // The server's replies; a closed page drops them.
    void AddData(const Value& reply);
    void SetIdData(const Value& reply);
    void AddApplyData(const Value& reply);
    void setNotice(const Value& reply);

    void showSample() override;

private:
    void fill() override;
    void HideBtn(bool inGuild) const;
    void redraw();
    void drawRow(Button& row, const GuildRow& guild);
    void select(int64_t guildId);
    void SetFacNotice(const GuildRow& guild) const;

    void openPad();
    void enter(std::string digits);
    void search();
    void deselect();
    void clearSearch();

    void join();
    void joinAll();
    void contact() const;

    GuildDirectory data;
    Rows rows_;
    std::optional<int64_t> Selected;
    std::string digits_;
    std::optional<double> m_LastClickTime;
};

}  // namespace vuro
