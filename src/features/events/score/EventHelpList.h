#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// The activities that count for an event, each with a button that leads there.
class EventHelpList : public BasePage {
public:
    // Both by activity id: {"20" points each time, "21" the most times that count}, and the times done.
    void showUiByData(const Value& activities, const Value& counts, std::string_view description);
    void showSample() override;

protected:
    EventHelpList(std::string className, bool countsPoints);

private:
    struct Row {
        int hdId = 0;
        std::string text;
    };

    void AfterCreate() override;
    void cjHdBtnClick(int activityId);

    const bool countsPoints_;
    std::vector<Row> listData;
    std::string descTxt;
};

struct HydhdHelpUI final : EventHelpList, Single<HydhdHelpUI> {
    HydhdHelpUI() : EventHelpList("HydhdHelpUI", true) {}
};
struct DhhdHelpUI final : EventHelpList, Single<DhhdHelpUI> {
    DhhdHelpUI() : EventHelpList("DhhdHelpUI", true) {}
};
struct HghydHelpUI final : EventHelpList, Single<HghydHelpUI> {
    HghydHelpUI() : EventHelpList("HghydHelpUI", true) {}
};
struct ZhhydHelpUI final : EventHelpList, Single<ZhhydHelpUI> {
    ZhhydHelpUI() : EventHelpList("ZhhydHelpUI", true) {}
};

// The word collection's: names only.
struct JzhdHelpUI final : EventHelpList, Single<JzhdHelpUI> {
    JzhdHelpUI() : EventHelpList("JzhdHelpUI", false) {}
    void showUiByData(const Value& activities, std::string_view description) {
        EventHelpList::showUiByData(activities, {}, description);
    }
};

}  // namespace vuro
