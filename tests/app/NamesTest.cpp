// A call by name that misses has no effect, so a wrong one would never be noticed.

#include <algorithm>

#include "app/Sources.h"
#include "core/Registry.h"
#include "features/home/HomeButtons.h"
#include "support/Game.h"
#include "ui/page/PlaceholderPage.h"

namespace vuro {
namespace {

// These pass on what a link, the server or the native side names.
constexpr std::string_view kSpeakForOthers[] = {"features/links/", "core/platform/JavaGameInterface.cpp"};

// The home screen is no page, and the viewer exists in the offline mode only.
constexpr std::string_view kUnregistered[] = {"HomeUI", "localtestUI"};

struct Use {
    std::string module, member;  // without a member: the window as such; without a module: a function
    std::string where;
    // Such a use has to be registered like the others but need not be an opener.
    bool byOutside = false;

    std::string name() const { return member.empty() ? module : module + "." + member; }
};

const Registry& registry() { return Registry::instance(); }

bool isWindow(const std::string& name) {
    const Registry::Module* module = registry().findModule(name);
    return module && module->window;
}

// isWindow has to come first: it rules out an unknown name, for which findModule gives null.
bool isPlaceholder(const std::string& name) {
    return isWindow(name) && dynamic_cast<PlaceholderPage*>(&registry().findModule(name)->window());
}

// Without a member a module of that name is enough, window or not; with one, the registry must
// know the pair.
bool isRegistered(const Use& use) {
    return use.member.empty() ? registry().findModule(use.module) != nullptr : registry().has(use.module, use.member);
}

// The names in each list of nothing but texts that the code loops over, or calls a list of windows or pages.
std::vector<std::string> listedWindows(const std::string& text) {
    std::vector<std::string> names;
    for (const std::string_view opening : {" : {", "Windows[] = {", "Pages[] = {"}) {
        // The body moves the position past the opening it has found, so the next search goes on
        // from there.
        for (size_t at = text.find(opening); at != text.npos; at = text.find(opening, at)) {
            const std::vector<std::string> list = quotedAt(text, at += opening.size());
            // Other loops over a braced list begin with " : {" too, so such a list counts only if
            // one of its texts is a window. Then all its texts are taken: beside a right
            // "TeamCreateUI", a misspelt "TeamCreatUI" comes along and is reported as unknown. The
            // other two openings need no such proof.
            if (opening != " : {" || std::ranges::any_of(list, isWindow))
                names.insert(names.end(), list.begin(), list.end());
        }
    }
    return names;
}

// The members that are called on a name held in a variable.
std::vector<std::string> membersOfVariables(const std::string& text) {
    constexpr std::string_view kCall = "UIFunction(";
    std::vector<std::string> members;
    for (size_t at = text.find(kCall); at != text.npos; at = text.find(kCall, at)) {
        // A name quoted in the call itself is left to addUsesInFile. In UIFunction(window,
        // "refresh") the position moves on to the comma, and the first text quoted from there,
        // refresh, is the member.
        if (text[at += kCall.size()] == '"') continue;
        const std::vector<std::string> quoted = quotedAt(text, at = text.find_first_of(",)", at));
        if (!quoted.empty()) members.push_back(quoted[0]);
    }
    return members;
}

// Works by plain text search, so it finds only names written as literals in the forms of call
// listed here. The form decides whether the first text is taken for a module or for a function.
void addUsesInFile(const std::string& path, const std::string& text, std::vector<Use>& uses) {
    const bool byOutside = std::ranges::any_of(kSpeakForOthers, [&](auto start) { return path.starts_with(start); });
    const auto add = [&](const std::string& module, const std::string& member) {
        // HomeUI by itself is dropped, while HomeUI with a member is kept and has to be
        // registered.
        if (std::ranges::count(kUnregistered, module) == 0 || !member.empty())
            uses.push_back({module, member, path, byOutside});
    };
    for (const char* call : {"UIFunction(", "callConfigFunctionTB(", "instance().call(", "registry.call(", "passTo(",
                             "openBy(", "opening("}) {
        for (const auto& words : quotedAfter(text, call)) add(words[0], words.size() > 1 ? words[1] : "");
    }
    for (const auto& words : quotedAfter(text, "callFunction(")) add("", words[0]);
    // "howUI(" is part of both showUI( and ShowUI(, so one entry serves both spellings.
    for (const char* call : {"howUI(", "closeUI(", "isShow(", "UIInstance(", "GetPageInst(", "IsPageShow("}) {
        for (const auto& words : quotedAfter(text, call)) {
            add(words[0], "");
        }
    }
    for (const std::string& window : listedWindows(text)) {
        add(window, "");
        for (const std::string& member : membersOfVariables(text)) {
            // The text does not tell which member goes with which window, so the pairs are tried
            // and the registered ones kept. A pair that does not exist is therefore not reported.
            if (registry().has(window, member)) add(window, member);
        }
    }
}

std::vector<Use> allUses() {
    std::vector<Use> uses;
    for (const auto& [path, text] : sources()) {
        if (path.starts_with("base/") || path.starts_with("engine/") || path.starts_with("config/")) continue;
        addUsesInFile(path, text, uses);
    }
    const Value registered = registry().describe();
    for (const auto& [name, target] : registered["scripts"].fields()) {
        if (const auto& route = registry().findScript(name.toText())->route)
            uses.push_back({route->window, route->method, "the route of " + name.toText(), true});
    }
    for (const HomeButton& button : homeButtons()) {
        if (!button.window.empty()) uses.push_back({std::string(button.window), "", "the home buttons"});
    }
    return uses;
}

TEST(SourceTree, ANameThatCodeCallsOpensAWindowOrIsAPlaceholder) {
    const Game game;
    std::string faults;
    for (const Use& use : allUses()) {
        // The order matters: a placeholder passes with whatever member is called on it, and the
        // module's openers are looked up only once the use has proved to be registered.
        if (isPlaceholder(use.module)) continue;
        if (!isRegistered(use)) {
            faults += "unknown: " + use.name() + " in " + use.where + "\n";
        } else if (!use.member.empty() && !use.byOutside &&
                   !registry().findModule(use.module)->openers.contains(use.member)) {
            faults += "by name: " + use.name() + " in " + use.where + "\n";
        }
    }
    EXPECT_TRUE(faults.empty()) << faults << R"(
What is unknown is misspelt or not registered. A call by name becomes a typed one or a signal, unless it opens a window
or tells it what to open on: such a member is registered with opener().)";
}

}  // namespace
}  // namespace vuro
