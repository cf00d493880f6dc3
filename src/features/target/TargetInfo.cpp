/*
 * Keeps a player's details and draws them into the page. Details given while the page is hidden
 * are only stored, and a visible page is redrawn at once.
 */
#include "features/target/TargetInfo.h"

#include <algorithm>

#include "config/guild/GuildPosts.h"
#include "config/names/Vocabulary.h"
#include "ui/figure/Figure.h"

namespace vuro {

TargetInfo::TargetInfo() : Page("TargetInfo") { setStackPage(); }

void TargetInfo::setData(const Value& details) {
    details_ = details;
    if (IsShow()) draw();
}

void TargetInfo::showSample() {
    setData(Value::table(
        {{"name", "苏全忠"}, {"level", 45}, {"job", 3}, {"degree", 7210}, {"post", 1}, {"contribution", 860}}));
    Show();
}

void TargetInfo::draw() {
    // A job of zero or less is drawn as job 1.
    const int job = std::max(details_["job"].toInt(), 1);
    Widget& stand = get("stand");
    // The page can be drawn repeatedly, and without this the figures would pile up on the stand.
    stand.removeChildren();
    stand.add(makeFigure(FigureLook::ofRole(job)))->setPosition(stand.width() / 2, 0);
    setText("name", details_["name"]);
    setText("level", valueToString(details_["level"].toInt(), "级"));
    setText("job", Func::getJobName(job));
    setText("degree", details_["degree"].toInt64());
    setText("post", GuildPosts::nameOf(details_["post"].toInt()));
    setText("contribution", details_["contribution"].toInt64());
}

}  // namespace vuro
