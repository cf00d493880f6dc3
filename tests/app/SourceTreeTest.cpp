/*
 * These tests read the source files below src and the layouts as plain text and hold them to rules
 * that the compiler doesn't check. includesOf() takes the quoted includes out of a text; layerOf()
 * and featureOf() judge a path by its folders. The tests compare these results, or search the
 * texts for words that are not to appear. A failure names the file concerned or the chain of
 * includes.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "app/Sources.h"

namespace vuro {
namespace {

// An include in angle brackets has no quote after it and is dropped by quotedAfter(), as is any
// place without quoted text, so include[0] exists. A path that isn't among the sources gives an
// empty list.
std::vector<std::string> includesOf(const std::string& path) {
    std::vector<std::string> paths;
    if (const auto file = sources().find(path); file != sources().end()) {
        for (const auto& include : quotedAfter(file->second, "#include ")) paths.push_back(include[0]);
    }
    return paths;
}

int layerOf(std::string_view path) {
    // The order is the rule: a layer may include itself and what stands before it.
    // "ui/page/BasePage.h" gives 6, and "world/..." gives 7. An unknown folder is reported and
    // counts as 10, above all of them.
    constexpr std::string_view kLayers[] = {"base",  "engine", "core",  "config",   "network",
                                            "model", "ui",     "world", "features", "app"};
    const auto layer = std::ranges::find(kLayers, path.substr(0, path.find('/')));
    EXPECT_NE(layer, std::end(kLayers)) << path << " is in no layer";
    return layer - kLayers;
}

// Empty for a file outside the features.
std::string featureOf(const std::string& path) {
    constexpr std::string_view kFloor = "features/";
    if (!path.starts_with(kFloor)) return "";
    // For "features/home/Home.h" the next slash is at 13, so four letters from 9 on give "home".
    return path.substr(kFloor.size(), path.find('/', kFloor.size()) - kFloor.size());
}

// Calls `visit` with each file of a feature and each header of another feature that it includes.
template <class Visit>
void forEachIncludeBetweenFeatures(Visit visit) {
    for (const auto& [path, text] : sources()) {
        if (featureOf(path).empty()) continue;
        for (const std::string& header : includesOf(path)) {
            if (!featureOf(header).empty() && featureOf(header) != featureOf(path)) visit(path, header);
        }
    }
}

TEST(SourceTree, NoLayerIncludesOneAboveIt) {
    for (const auto& [path, text] : sources()) {
        // Equal layers pass, so files of one layer may include each other.
        for (const std::string& header : includesOf(path))
            EXPECT_LE(layerOf(header), layerOf(path)) << path << " includes " << header;
    }
}

TEST(SourceTree, FeaturesIncludeEachOtherWithoutACircle) {
    std::map<std::string, std::map<std::string, std::string>> uses;  // with a file that does
    forEachIncludeBetweenFeatures([&](const std::string& path, const std::string& header) {
        // One entry for each pair of features is enough; a later include of the same pair replaces
        // the earlier one as the example to show.
        uses[featureOf(path)][featureOf(header)] = path + " includes " + header;
    });

    std::set<std::string> onTheWay, done;
    // A depth-first walk along the includes, with `way` as the steps so far. If a uses b and b
    // uses a, the walk enters a, then b, then finds a still unfinished and prints both steps.
    const auto walk = [&](const auto& self, const std::string& feature, const std::string& way) -> void {
        // Must come before the insertion below: names are never taken out of `onTheWay`, so a
        // finished feature that is reached by a second way would look like a circle.
        if (done.contains(feature) || !uses.contains(feature)) return;
        ASSERT_TRUE(onTheWay.insert(feature).second) << "this way leads back to " << feature << ":" << way;
        for (const auto& [next, step] : uses[feature]) self(self, next, way + "\n  " + step);
        done.insert(feature);
    };
    for (const auto& [feature, others] : uses) walk(walk, feature, "");
}

bool declaresWindow(const std::string& header) {
    if (header == "ui/page/BasePage.h" || header == "ui/page/BaseSubPage.h") return true;
    // Follows includes through headers of features only; any other header ends the search unless
    // it is one of the two above. So a header counts as a window even if it gets its base class
    // through another header of a feature.
    return !featureOf(header).empty() && std::ranges::any_of(includesOf(header), declaresWindow);
}

TEST(SourceTree, NoFeatureIncludesAnothersWindow) {
    forEachIncludeBetweenFeatures([](const std::string& path, const std::string& header) {
        EXPECT_FALSE(declaresWindow(header)) << path << " includes " << header << ": open it by name";
        // For this feature one header is the only one that others may include, whether or not the
        // rest declare windows.
        if (featureOf(header) == "home") {
            EXPECT_EQ(header, "features/home/Home.h") << "in " << path;
        }
    });
}

TEST(SourceTree, OnlyRegistrationsIncludeFeaturesH) {
    for (const auto& [path, text] : sources()) {
        // Without a slash, rfind() gives npos, and adding 1 makes it 0, so the whole path is then
        // taken as the name.
        const bool registers = path.substr(path.rfind('/') + 1).starts_with("register") && path.ends_with(".cpp");
        if (registers || path == "core/Features.cpp" || path == "app/FeatureList.cpp") continue;
        EXPECT_EQ(std::ranges::count(includesOf(path), "core/Features.h"), 0) << path;
    }
}

TEST(SourceTree, NoCodeReachesAHandlerByPosingAsTheServer) {
    for (const auto& [path, text] : sources()) {
        if (path.starts_with("core/") || path.starts_with("network/")) continue;
        // A search in the bare text, so a mention in a comment or a string fails as well.
        for (const char* call : {"findFrameHandler(", "findScript(", "onSubMessageReceive("})
            EXPECT_EQ(text.find(call), text.npos) << path << ": call it typed, or signal";
    }
}

TEST(SourceTree, TablesAskNothingByName) {
    for (const auto& [path, text] : sources()) {
        if (!path.starts_with("config/")) continue;
        EXPECT_EQ(std::ranges::count(includesOf(path), "core/Registry.h"), 0) << path << " belongs in src/model";
    }
}

TEST(SourceTree, ALayoutThatIsNamedWithoutItsFolderIsTheOnlyOneOfThatName) {
    const auto layouts = filesBelow("res/layouts");
    std::map<std::string, std::string> firstOfName;
    for (const auto& [layout, description] : layouts) {
        const std::string name = std::filesystem::path(layout).stem();
        // The first layout of a name is only remembered. The search starts with the second, as a
        // bare name is ambiguous from then on.
        if (firstOfName.try_emplace(name, layout).second) continue;
        for (const auto* files : {&sources(), &layouts}) {
            for (const auto& [path, text] : *files) {
                // The quotes on both sides make the match exact: neither a longer name nor one
                // with its folder in front is found.
                EXPECT_EQ(text.find((files == &layouts ? "\"include\": \"" : "(\"") + name + '"'), text.npos)
                    << path << " may mean " << firstOfName[name] << " or " << layout;
            }
        }
    }
}

}  // namespace
}  // namespace vuro
