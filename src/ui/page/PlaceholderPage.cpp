#include "ui/page/PlaceholderPage.h"

#include <algorithm>

namespace vuro {

constexpr float kTitleRoom = 260;  // between the bar's ornaments

PlaceholderPage::PlaceholderPage(std::string name) : BasePage(std::move(name)) { setLayout("PlaceholderPage"); }

void PlaceholderPage::AfterCreate() {
    Widget& title = get("windowTitle");
    title.setText(GetClassName());
    title.setScale(std::min(1.f, kTitleRoom / title.width()));
}

}  // namespace vuro
