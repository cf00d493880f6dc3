#include "core/Features.h"
#include "core/KMTimer.h"
#include "ui/page/OpenPages.h"
#include "ui/page/PlaceholderPage.h"
#include "ui/page/uisys.h"

namespace vuro {

namespace {

constexpr const char* kPlaceholders[] = {
#include "ui/page/PlaceholderNames.inc"
};

void registerPlaceholders(Features& features) {
    for (const char* name : kPlaceholders) {
        const auto page = std::make_shared<std::optional<PlaceholderPage>>();
        features.addWindow(
            name, [page, name]() -> NamedWindow& { return *page ? **page : page->emplace(name); },
            [page] { return page->has_value(); });
        features.module(name).function("*", [] {});  // it answers every member with nothing
    }
}

// Every page is an instance that can reset itself, so none needs a list.
void resetPages() {
    BasePage::CloseAll();
    ClearAllInstPages();
    openPages().g_FightOpenUI.clear();
    openPages().g_TopShowUI = false;
}

}  // namespace

void registerPages(Features& features) {
    BasePage::hooks().opened.connect(CheckOpenBase);
    BasePage::hooks().closed.connect([] { KMTimer::delayCall("CheckOpenBase", 0.1, CheckOpenBase); });
    features.reset(ResetStage::Pages, resetPages);
    features.reset(ResetStage::Last, [] { uisys::home::delUiWithKey("HomeUI"); });
    registerPlaceholders(features);
}

}  // namespace vuro
