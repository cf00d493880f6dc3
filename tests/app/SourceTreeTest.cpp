#include <filesystem>
#include <map>
#include <set>
#include <sstream>

#include "core/Registry.h"
#include "engine/io/Files.h"
#include "support/Game.h"
#include "ui/page/PlaceholderPage.h"

namespace vuro {
namespace {

namespace fs = std::filesystem;

// The text of every source file, by its path below src.
std::map<std::string, std::string> sources() {
    std::map<std::string, std::string> texts;
    const fs::path root = VURO_SOURCE "/src";
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(root)) {
        if (entry.is_regular_file())
            texts[entry.path().lexically_relative(root)] = Files::read(entry.path().string()).value();
    }
    return texts;
}

// For each place where `opening` stands: the quoted texts that follow it directly, separated by commas.
std::vector<std::vector<std::string>> quotedAfter(const std::string& text, std::string_view opening) {
    std::vector<std::vector<std::string>> places;
    for (size_t at = text.find(opening); at != text.npos; at = text.find(opening, at)) {
        std::vector<std::string> quoted;
        for (at += opening.size(); text[at = text.find_first_not_of(", \n", at)] == '"';) {
            const size_t end = text.find('"', at + 1);
            quoted.push_back(text.substr(at + 1, end - at - 1));
            at = end + 1;
        }
        const bool withinText = !quoted.empty() && quoted[0].starts_with(',');
        if (!quoted.empty() && !withinText) places.push_back(std::move(quoted));
    }
    return places;
}

int layerOf(std::string_view path) {
    constexpr std::string_view kLayers[] = {"base",  "engine", "core",  "config",   "network",
                                            "model", "ui",     "world", "features", "app"};
    const auto layer = std::ranges::find(kLayers, path.substr(0, path.find('/')));
    EXPECT_NE(layer, std::end(kLayers)) << path << " is in no layer";
    return layer - kLayers;
}

TEST(SourceTree, NoLayerIncludesOneAboveIt) {
    for (const auto& [path, text] : sources()) {
        for (const auto& include : quotedAfter(text, "#include "))
            EXPECT_LE(layerOf(include[0]), layerOf(path)) << path << " includes " << include[0];
    }
}

// "Module", "Module.member" or ".function", each with a file that names it.
std::map<std::string, std::string> namesCalled() {
    std::map<std::string, std::string> names;
    for (const auto& [path, text] : sources()) {
        for (const char* call :
             {"UIFunction(", "callConfigFunctionTB(", "instance().call(", "registry.call(", "passTo("}) {
            for (const auto& words : quotedAfter(text, call))
                names[words.size() > 1 ? words[0] + "." + words[1] : words[0]] = path;
        }
        for (const auto& words : quotedAfter(text, "callFunction(")) names["." + words[0]] = path;
        for (const char* call :
             {"showUI(", "ShowUI(", "closeUI(", "isShow(", "UIInstance(", "GetPageInst(", "IsPageShow("}) {
            for (const auto& words : quotedAfter(text, call)) names[words[0]] = path;
        }
    }
    return names;
}

bool isPlaceholder(const std::string& name) {
    const Registry::Module* module = Registry::instance().findModule(name.substr(0, name.find('.')));
    return module && module->window && dynamic_cast<PlaceholderPage*>(&module->window());
}

bool isBuilt(const std::string& name) {
    const size_t dot = name.find('.');
    if (dot != name.npos) return Registry::instance().has(name.substr(0, dot), name.substr(dot + 1));
    return Registry::instance().findModule(name) && !isPlaceholder(name);
}

std::set<std::string> namesStillToCome() {
    std::set<std::string> names;
    std::istringstream lines(Files::read(VURO_SOURCE "/tests/app/still_to_come.txt").value());
    for (std::string line; std::getline(lines, line);) {
        std::istringstream words(line.substr(0, line.find('#')));
        for (std::string word; words >> word;) names.insert(word);
    }
    return names;
}

// A call by name that misses has no effect, so a misspelt one would never be noticed.
TEST(SourceTree, EveryNameThatIsCalledIsBuiltOrStillToCome) {
    const Game game;
    const std::set<std::string> toCome = namesStillToCome();
    for (const auto& [name, path] : namesCalled()) {
        EXPECT_TRUE(isBuilt(name) || isPlaceholder(name) || toCome.contains(name) ||
                    toCome.contains(name.substr(0, name.find('.'))))
            << "unknown name: " << name << " in " << path;
    }
    for (const std::string& name : toCome) EXPECT_FALSE(isBuilt(name)) << name << " is built: take it off the list";
}

}  // namespace
}  // namespace vuro
