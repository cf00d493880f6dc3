#include "ui/page/uisys.h"

#include <utility>

#include "ui/page/BasePage.h"
#include "ui/scene/GameScene.h"

namespace vuro::uisys {

namespace {

std::vector<winUI::Entry> entries;
BasePage* shown = nullptr;

struct HomeScreen {
    std::function<Ref<Node>()> build;
    Weak<Node> node;
};
Registry::ByName<HomeScreen> homeScreens;

}  // namespace

BasePage* winUI::showUI(std::string_view name, Value data, int position, bool dim) {
    BasePage* page = GetPageInst(name);
    if (!page || !page->Show() || !page->IsShow()) return nullptr;
    if (shown == page) entries.back() = {page->GetClassName(), data, position, dim};
    if (position != g_UIPOSTYPE_CENTER) page->SetWindowPos(position);
    if (!dim) page->RemoveMask();
    page->onStackData(data);
    return page;
}

BasePage* winUI::getShowUI() { return shown && shown->IsShow() ? shown : nullptr; }

bool winUI::isShowUI(std::string_view nameOrAlias) {
    return getShowUI() && shown->GetClassName() == Registry::instance().resolveAlias(nameOrAlias);
}

void winUI::back() {
    std::vector<Entry> way = entries;  // closing forgets it
    if (shown) shown->Close();
    if (shown || way.size() < 2) return;
    way.pop_back();
    entries = way;
    const Entry& below = way.back();
    showUI(below.name, below.data, below.position, below.dim);
}

void winUI::closeUI() {
    if (shown) shown->Close();
}

void winUI::clearCache() {
    std::erase_if(entries, [](const Entry& entry) { return !shown || entry.name != shown->GetClassName(); });
}

const std::vector<winUI::Entry>& winUI::uilst() { return entries; }

void winUI::forget(std::string_view nameOrAlias) {
    if (isShowUI(nameOrAlias)) return;
    const std::string name(Registry::instance().resolveAlias(nameOrAlias));
    std::erase_if(entries, [&](const Entry& entry) { return entry.name == name; });
}

Node& winUI::layer() { return sceneLayer(Layer::WinLayer); }

void winUI::pageOpens(BasePage& page, std::vector<Entry> way) {
    if (BasePage* below = std::exchange(shown, nullptr)) {
        below->Close();
        if (!below->comesBack()) way.pop_back();
    }
    entries = std::move(way);
    forget(page.GetClassName());
    entries.push_back({page.GetClassName()});
    shown = &page;
}

void winUI::pageCloses(BasePage& page) {
    if (shown != &page) return;
    shown = nullptr;
    entries.clear();
}

void home::define(std::string key, std::function<Ref<Node>()> build) {
    homeScreens[std::move(key)].build = std::move(build);
}

Node* home::showUI(std::string_view key) {
    const auto found = homeScreens.find(key);
    if (found == homeScreens.end()) return nullptr;
    HomeScreen& screen = found->second;
    if (!screen.node) screen.node = sceneLayer(Layer::HomeLayer).add(screen.build());
    if (screen.node) screen.node->setVisible(true);
    return screen.node;
}

Node* home::getUiWithKey(std::string_view key) {
    const auto found = homeScreens.find(key);
    return found == homeScreens.end() ? nullptr : found->second.node.get();
}

void home::delUiWithKey(std::string_view key) {
    Node* screen = getUiWithKey(key);
    if (!screen) return;
    homeScreens.find(key)->second.node = nullptr;
    screen->remove();
}

}  // namespace vuro::uisys
