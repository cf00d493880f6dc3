#include "features/rewards/HubPage.h"
#include "features/rewards/events/WordEvents.h"
#include "features/rewards/parts/Countdown.h"
#include "features/rewards/parts/EventText.h"
#include "features/rewards/parts/RewardCells.h"
#include "features/rewards/parts/RewardList.h"
#include "model/items/BackpackData.h"
#include "network/NetSend.h"
#include "ui/notice/Tell.h"
#include "ui/page/OpenBy.h"

namespace vuro {

namespace {

constexpr size_t kWordsShown = 2;

void createJzhdListUnit(Widget& unit, const WordExchange& row) {
    for (size_t index = 0; index < kWordsShown; ++index) {
        Node& panel = *unit.find(valueToString("item", index + 1, "Panel"));
        Widget& count = *unit.find<Widget>(valueToString("item", index + 1, "Count"));
        const bool exists = index < row.words.size();
        panel.setVisible(exists);
        count.setText(exists ? valueToString(BackpackData::getCountByItemId(row.words[index]), " / 1") : "");
        if (exists) showRewardCell(panel, {row.words[index]});
    }
    unit.find("plusSign")->setVisible(row.words.size() > 1);
    showRewardCell(*unit.find("item3Panel"), {row.prize});
}

void dhJzhdBtnClick(const WordEvent& event, const WordExchange& row) {
    if (row.index <= 0 || !event.knowsCounts) return;
    if (row.left() == 0) return tell("兑换次数已经达到上限");
    if (!row.hasWords()) return tell("兑换道具不足");
    NetSendScript("CEA_C2S_MSG_1", Value::table({{"p1", row.index}, {"p2", event.id}}));
}

class WordEventPage final : public HubPage {
public:
    WordEventPage() : HubPage("JzhdReward") {}

private:
    const WordEvent* event() const { return WordEvents::find(dataId()); }
    bool hasData() const override { return event() != nullptr; }

    void AfterCreate() override {
        list_.attach(get("listViewPanel"), get("jzhdUnitPanel_1"));
        button("txtShowPanel", [this] { openBy("JzhdHelpUI", "showUiByData", event()->sources, event()->helpHeader); });
        watch(BackpackData::events().changed, [this] { setJzhdListView(); });
    }

    void refresh() override {
        showEventText(get("statementTxtPanel"), event()->statement);
        if (event()->t1) runCountdown(get("txtTime1"), {.end = *event()->t1, .endText = "结束"});
        if (event()->t2) runCountdown(get("txtTime2"), {.end = *event()->t2, .endText = "结束"});
        setJzhdListView();
    }

    void setJzhdListView() {
        std::vector<RewardRow> rows;
        for (const WordExchange& row : event()->rows) {
            const bool possible = row.left() > 0 && row.hasWords(kWordsShown);
            rows.push_back({.count = valueToString("还可以兑换", row.left(), "次"),
                            .state = possible ? ClaimState::Claimable : ClaimState::NotReached,
                            .buttonText = "兑 换",
                            .claim = [this, row] { dhJzhdBtnClick(*event(), row); },
                            .finish = [row](Widget& unit) { createJzhdListUnit(unit, row); }});
        }
        list_.setRows(std::move(rows));
    }

    RewardList list_;
};

}  // namespace

void addWordEventPage() { HubPage::add<WordEventPage>(RewardType::jzhdIndex); }

}  // namespace vuro
