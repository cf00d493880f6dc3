/*
 * Fills the registry with what features offer by name: windows, members, message handlers, scripts
 * and resets. For most of these the first to take a name keeps it, and a later one is reported and
 * dropped. Aliases differ in that the last one wins, and resets pile up under their stage. Start
 * functions are kept here rather than in the registry until runStarts calls them.
 */
#include "core/Features.h"

#include "base/Guard.h"

namespace vuro {

namespace {

void reportTaken(const std::string& name) { reportError("registering " + name, "the name is taken"); }

}  // namespace

void byName::add(Registry::Module& module, const std::string& name, Registry::Member member) {
    // The module without a name holds the plain functions, so their report shows no leading dot.
    if (!module.members.try_emplace(name, std::move(member)).second)
        reportTaken(module.name.empty() ? name : module.name + "." + name);
}

// Makes the module on first use and finds the same one afterwards, which lets several features add
// to it. The name must serve as key before it is moved away.
Registry::Module& Features::moduleNamed(std::string name) {
    Registry::Module& module = registry_.modules_[name];
    module.name = std::move(name);
    return module;
}

Registry::Module& Features::addWindow(std::string name, std::function<NamedWindow&()> window,
                                      std::function<bool()> hasInstance) {
    Registry::Module& module = moduleNamed(std::move(name));
    // A module that so far has only members may still become a window; a second window under the
    // name changes nothing.
    if (module.window) {
        reportTaken(module.name);
        return module;
    }
    module.window = window;
    module.hasInstance = std::move(hasInstance);
    byName::add(module, "IsShow", [window](const Arguments&) { return Value(window().IsShow()); });
    byName::add(module, "Show", byName::wrap<void>([window] { window().showByName(); }));
    byName::add(module, "Close", byName::wrap<void>([window] { window().closeByName(); }));
    module.openers.insert({"IsShow", "Show", "Close"});
    return module;
}

void Features::alias(std::string name, std::string realName) {
    registry_.aliases_[std::move(name)] = std::move(realName);
}

void Features::frame(std::string handlerName, Registry::FrameHandler handler) {
    if (!registry_.frames_.try_emplace(handlerName, std::move(handler)).second) reportTaken(handlerName);
}

void Features::script(std::string name, Registry::ScriptHandler handler) {
    if (!registry_.scripts_.try_emplace(name, Registry::Script{.handler = std::move(handler)}).second)
        reportTaken(name);
}

// Shares its names with the handler form above, so a script has either a handler or a route.
void Features::script(std::string name, std::string window, std::string method) {
    const Registry::ScriptRoute route{std::move(window), std::move(method)};
    if (!registry_.scripts_.try_emplace(name, Registry::Script{.route = route}).second) reportTaken(name);
}

void Features::reset(ResetStage stage, std::function<void()> reset) {
    registry_.resets_.emplace(stage, std::move(reset));
}

void Features::start(std::function<void()> start) { starts_.push_back(std::move(start)); }

void Features::runStarts() {
    // The list is emptied before the loop, so a start function may register another without
    // disturbing the iteration. That one waits for the next runStarts.
    for (const auto& start : std::exchange(starts_, {})) guarded("a feature's start", start);
}

}  // namespace vuro
