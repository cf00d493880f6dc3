#pragma once

#include "features/events/preview/Previews.h"
#include "features/rewards/HubPage.h"

namespace vuro {

// An announcement, as a column of headings and paragraphs.
class PreviewPage final : public HubPage {
public:
    PreviewPage() : HubPage("YghdReward") {}

private:
    bool hasData() const override { return previews().yghdAllData.contains(dataId()); }
    void AfterCreate() override;
    void refresh() override;
};

}  // namespace vuro
