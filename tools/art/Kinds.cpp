/*
 * Chooses the function that makes a job's files from one table, by the recipe's "kind" or, if that
 * is empty, by the end of its path.
 */
#include "art/Kinds.h"

#include "art/figures/Figures.h"
#include "art/kinds/Animations.h"
#include "art/kinds/Pictures.h"
#include "art/kinds/Sounds.h"
#include "art/maps/Ground.h"
#include "art/maps/Pattern.h"

namespace vuro::art {
namespace {

struct Kind {
    std::string_view name;
    std::vector<std::string_view> extensions;  // of the paths that need not name the kind
    void (*make)(Job&);
};

const Kind kKinds[] = {
    {"picture", {".png", ".jpg"}, makePicture},
    {"tiles", {}, makeTiles},
    {"font", {".fnt"}, makeFont},
    {"figure", {".c3b"}, makeFigure},
    {"sheet", {".plist"}, makeSheet},
    {"sound", {".mp3", ".wav"}, makeSound},
    {"animation", {".pg2", ".apg"}, makeAnimation},
    {"skeleton", {}, makeSkeleton},
    {"ground", {}, makeGround},
    {"pattern", {}, makePattern},
};

}  // namespace

void make(Job& job) {
    const std::string wanted = job.recipe()["kind"].toText();
    for (const Kind& kind : kKinds) {
        // A kind that is given beats the extension: "pattern" with a path in .png goes to
        // makePattern. Entries without extensions can be reached only by name, and a misspelt kind
        // throws even if the extension is known.
        if (kind.name == wanted) return kind.make(job);
        for (const std::string_view extension : kind.extensions) {
            if (wanted.empty() && job.path().ends_with(extension)) return kind.make(job);
        }
    }
    throw RecipeError("unknown kind of recipe \"" + wanted + "\"");
}

}  // namespace vuro::art
