/*
 * Holds one player's details and draws them as texts and a standing figure. The stored value links
 * the two orders of events: setData redraws a page that is already open, while a page created
 * later draws what was stored.
 */
#pragma once

#include "config/guild/GuildPosts.h"
#include "config/names/Vocabulary.h"
#include "ui/figure/Figure.h"
#include "ui/page/BasePage.h"

namespace vuro {

// Another player's details. Give them first, then show it.
class TargetInfo final : public Page<TargetInfo> {
public:
    TargetInfo() : Page("TargetInfo") { setStackPage(); }

    void setData(const Value& details) {
        details_ = details;
        if (IsShow()) draw();
    }

    void showSample() override {
        setData(Value::table(
            {{"name", "苏全忠"}, {"level", 45}, {"job", 3}, {"degree", 7210}, {"post", 1}, {"contribution", 860}}));
        Show();
    }

private:
    void AfterCreate() override { draw(); }
    // Drops the stored details, so that the last player's data doesn't carry over.
    void Reset() override { details_ = {}; }

    void draw() {
        // The same job, at least 1, picks both the figure and the job's name.
        const int job = std::max(details_["job"].toInt(), 1);
        Widget& stand = get("stand");
        stand.removeChildren();
        stand.add(makeFigure(FigureLook::ofRole(job)))->setPosition(stand.width() / 2, 0);
        setText("name", details_["name"]);
        setText("level", valueToString(details_["level"].toInt(), "级"));
        setText("job", Func::getJobName(job));
        setText("degree", details_["degree"].toInt64());
        setText("post", GuildPosts::nameOf(details_["post"].toInt()));
        setText("contribution", details_["contribution"].toInt64());
    }

    Value details_;
};

}  // namespace vuro
