#pragma once

#include <optional>
#include <string>
#include <vector>

#include "base/Color.h"
#include "base/Geometry.h"

// A cut-scene as its file in res/stories has it. docs/stories.md tells what the fields mean.
namespace vuro {

struct StoryPicture {
    std::string spine, ani, image, pg2;
    std::optional<Vec2> ap, xy;
    std::optional<float> scale;
    std::optional<double> showTime;
};

// A member of the cast, or what a step changes about one.
struct StoryActor {
    struct Shape {
        std::optional<int> body, hair, clothes, weapon, weaponEff, mount, dir, cl;
    } shape;
    std::optional<std::string> cname;
    std::optional<int> body, dir, actId, cl, mount;
    std::optional<float> aniSpeed, scale;
    std::optional<Vec2> xy;
    std::optional<double> showTime;
    bool mepos = false, bindview = false;
};

struct StoryStep : StoryActor {
    struct Move {
        Vec2 epos;
        double mt = 0;
    };
    struct Zoom {
        float s1 = 1, s2 = 1;
        double st = 0;
    };
    struct Turn {
        std::optional<double> t1, t2, t;
        std::optional<float> r1, r2, r;
    };

    std::string action, actor, name, words, path, img, ani, fn;
    std::optional<double> delay, t, duration;
    std::optional<int> mapid, effId, effIdB;
    std::optional<float> height;
    std::optional<Vec2> ap, midpoint, changerate;
    std::vector<Vec2> morexy;
    std::optional<Move> moveing;
    std::optional<Zoom> scaleing;
    std::optional<Turn> rotate;
    StoryPicture data;
    Color color = kBlack;
    bool loop = false, removeChild = false, flipx = false, flipy = false, full = false;
    bool removeFromParent = false, fadeout = false, top = false, bottom = false;
};

struct StoryScript {
    struct MapInfo {
        int mapid = 0;
        std::optional<Vec2> xy;
        bool skip = true, keepmusic = false, night = false;
        std::optional<Color> bulletColor;
    };

    std::optional<MapInfo> mapInfo;
    std::optional<StoryPicture> mainBG;
    std::vector<std::pair<std::string, StoryPicture>> pictures;
    std::vector<std::pair<std::string, StoryActor>> actors;
    std::vector<StoryStep> actions;

    static std::string pathOf(int64_t id);
    // Read afresh. Throws for a missing or damaged file, and names it and the step.
    static StoryScript load(int64_t id);
};

inline constexpr char kMainActor[] = "main";  // a copy of the player's own character

}  // namespace vuro
