#include "ui/page/PlaceholderPage.h"

namespace vuro {

PlaceholderPage::PlaceholderPage(std::string name) : BasePage(std::move(name)) { setLayout("PlaceholderPage"); }

void PlaceholderPage::AfterCreate() { setText("windowTitle", GetClassName()); }

}  // namespace vuro
