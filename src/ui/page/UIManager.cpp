#include "ui/page/UIManager.h"

#include <set>

#include "base/Log.h"

namespace vuro::UIManager {

namespace {

void logOnce(std::string line) {
    constexpr size_t kMostLines = 1000;  // the names may come from outside
    static std::set<std::string> logged;
    if (logged.size() < kMostLines && logged.insert(line).second) cclog(line);
}

}  // namespace

const Registry::Module* getModuleTable(std::string_view name, bool loadedOnly) {
    if (name.empty()) return nullptr;
    const Registry::Module* module = Registry::instance().findModule(name);
    if (loadedOnly)
        return module && (module->window ? module->hasInstance() : !module->members.empty()) ? module : nullptr;
    if (!module) logOnce(valueToString("*** UIManager:getModuleTable(", name, ") error, config not found."));
    return module;
}

NamedWindow* getUIInstance(std::string_view name) {
    const Registry::Module* module = getModuleTable(name);
    if (module && module->window) return &module->window();
    if (module) logOnce(valueToString("** UIManager:getUIInstance(", name, ") error, getInstance not found."));
    return nullptr;
}

NamedWindow* getExistUIInstance(std::string_view name) {
    const Registry::Module* module = getModuleTable(name, true);
    return module && module->window ? &module->window() : nullptr;
}

bool isShow(std::string_view name) { return getShowUI(name) != nullptr; }

bool showUI(std::string_view name) { return getTryShowUI(name) != nullptr; }

bool closeUI(std::string_view name) {
    NamedWindow* window = getExistUIInstance(name);
    if (window && window->IsShow()) window->closeByName();
    return window != nullptr;
}

NamedWindow* getShowUI(std::string_view name) {
    NamedWindow* window = getExistUIInstance(name);
    return window && window->IsShow() ? window : nullptr;
}

NamedWindow* getTryShowUI(std::string_view name) {
    NamedWindow* window = getUIInstance(name);
    if (window && !window->IsShow()) window->showByName();
    return window && window->IsShow() ? window : nullptr;
}

void reloadUI(std::string_view name) {
    if (NamedWindow* window = getShowUI(name)) window->showByName();
}

Value call(std::string_view name, std::string_view member, const Arguments& arguments, bool existingOnly) {
    if (name.empty() || member.empty() || (existingOnly && !getModuleTable(name, true))) return {};
    return Registry::instance().call(name, member, arguments);
}

}  // namespace vuro::UIManager
