#include "features/events/score/ScorePage.h"

#include <algorithm>

#include "engine/widget/ProgressBar.h"
#include "engine/widget/ScrollView.h"
#include "features/events/parts/EventParts.h"
#include "ui/kit/FittedText.h"
#include "ui/kit/ScreenHelpers.h"
#include "ui/page/OpenBy.h"

namespace vuro {

namespace {

using enum ScoreEventKind::Rule;

std::string labelOf(const ScoreTier& tier, ScoreEventKind::Rule rule) {
    if (rule == Goals) return tier.descTxt;
    return rule == Points ? valueToString("累计获取", tier.index, "积分") : valueToString(tier.index, "积分兑换一次");
}

void finishRow(Widget& row, const ScoreTier& tier, ScoreEventKind::Rule rule) {
    showCountedItems(*row.find("itemListPanel"), tier.itemList);

    ProgressBar& bar = *row.find<ProgressBar>("proImg");
    bar.setPercent(tier.target <= 0 ? 100 : float(100.0 * double(tier.reached) / double(tier.target)));
    const int64_t shown = rule == Exchange ? tier.reached : std::min(tier.reached, tier.target);
    row.find<Widget>("proTxt")->setText(valueToString(shown, "/", tier.target));
    setTextWithin(*row.find<Widget>("descLabel"), labelOf(tier, rule), bar.width());

    // The grey is only a mark here: the server decides, and says why not.
    if (Widget* button = row.find<Widget>("lqBtn")) {
        button->setEnabled(!tier.claimed);
        button->setBright(tier.state() == ClaimState::Claimable);
    }
}

}  // namespace

void ScorePage::AfterCreate() {
    showDescription(get<ScrollView>("descPanel"), events_.find(dataId())->description);
    list_.attach(get(events_.kind.listPanel), get(events_.kind.unitPanel));
    button("helpBtn", [this] { helpBtn(); });
    watch(events_.changed, [this](int64_t id) {
        if (id == dataId()) redraw();
    });
}

void ScorePage::refresh() {
    std::vector<RewardRow> rows;
    for (const ScoreTier& tier : events_.find(dataId())->getListData()) rows.push_back(rowOf(tier));
    get("emptyTxt").setVisible(rows.empty());
    list_.setRows(std::move(rows));
    list_.scrollToRow(0);
}

RewardRow ScorePage::rowOf(const ScoreTier& tier) const {
    RewardRow row{.state = tier.state(),
                  .claim = [this, index = tier.index] { events_.claim(dataId(), index); },
                  .finish = [tier, rule = events_.kind.rule](Widget& unit) { finishRow(unit, tier, rule); }};
    if (tier.exchangesLeft) {
        row.count = valueToString("还可兑换", *tier.exchangesLeft, "次");
        row.buttonText = "兑 换";
    }
    return row;
}

void ScorePage::helpBtn() const {
    const std::optional<ScoreEvent> event = events_.find(dataId());
    if (!event) return;
    if (events_.kind.rule == Goals) return showRules(event->helpText);
    openBy(events_.kind.helpWindow, "showUiByData", event->activities, event->completions);
}

}  // namespace vuro
