#include "ui/page/PlaceholderPage.h"

#include "core/Features.h"

namespace vuro {

namespace {

constexpr const char* kNames[] = {
#include "ui/page/PlaceholderNames.inc"
};

}  // namespace

PlaceholderPage::PlaceholderPage(std::string name) : BasePage(std::move(name)) { setLayout("PlaceholderPage"); }

void PlaceholderPage::AfterCreate() { setText("windowTitle", GetClassName()); }

void registerPlaceholders(Features& features) {
    for (const char* name : kNames) {
        const auto page = std::make_shared<std::optional<PlaceholderPage>>();
        features.addWindow(
            name, [page, name]() -> NamedWindow& { return *page ? **page : page->emplace(name); },
            [page] { return page->has_value(); });
    }
}

}  // namespace vuro
