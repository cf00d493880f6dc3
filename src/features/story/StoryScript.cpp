/*
 * Turns the JSON file of a story into a StoryScript, first the background, then the actors, then
 * the steps. Each table is wrapped in a Record, which checks types and ranges as fields are read
 * and carries the words that locate it. A failed check throws std::runtime_error with that
 * location, so load() gives a whole script or none. Fields that are absent mostly stay empty, and
 * the code that plays the story chooses the default.
 */
#include "features/story/StoryScript.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "base/Json.h"
#include "engine/io/Files.h"

namespace vuro {

namespace {

// The bound on numbers also keeps them within an int, whose largest value is 2147483647 on the
// usual platforms, so the casts in number() can't overflow.
constexpr double kLargestNumber = 1e9, kLongestSeconds = 600;

// A table of the file, and the words that name it in a complaint.
class Record {
public:
    // An absent table is accepted and its fields then read as absent, which spares the readers a
    // check for optional parts. Where a table is required, the caller asks exists().
    Record(const Value& value, std::string where) : value_(value), where_(std::move(where)) {
        if (!value.isNothing() && !value.isTable()) fail("must be a table");
    }

    [[noreturn]] void fail(std::string_view what) const { throw std::runtime_error(valueToString(where_, ": ", what)); }
    const Value& operator[](std::string_view key) const { return value_[key]; }
    // The location grows with each level, for example "stories/story7.json, actors, guard".
    Record part(std::string_view key) const { return {value_[key], valueToString(where_, ", ", key)}; }
    bool exists() const { return value_.isTable(); }
    std::span<const Value::Entry> fields() const { return value_.fields(); }

    bool flag(std::string_view key) const { return value_[key].isTruthy(); }

    // Absent gives empty, while a wrong type throws. As an int, 2.9 becomes 2.
    template <class T>
    std::optional<T> number(std::string_view key) const {
        if (value_[key].isNothing()) return std::nullopt;
        if (!isNumber(value_[key])) fail(valueToString(key, " must be a number"));
        return static_cast<T>(value_[key].toNumber());
    }

    // Both ends are allowed: 0 and 600 pass, -1 and 601 throw.
    std::optional<double> seconds(std::string_view key) const {
        const auto time = number<double>(key);
        if (time && (*time < 0 || *time > kLongestSeconds)) fail(valueToString(key, " is no usable time"));
        return time;
    }

    std::string text(std::string_view key) const {
        if (!value_[key].isNothing() && !value_[key].isText()) fail(valueToString(key, " must be a text"));
        return value_[key].toText();
    }

    std::string path(std::string_view key) const {
        std::string file = text(key);
        // An empty path means that none was named, and passes.
        if (!file.empty() && !Files::isResourcePath(file)) fail(valueToString(key, " must name a resource"));
        return file;
    }

    std::optional<Vec2> point(std::string_view key) const { return point(value_[key], key); }
    std::optional<Vec2> point(const Value& pair, std::string_view key) const {
        if (pair.isNothing()) return std::nullopt;
        if (!isNumbers(pair, 2)) fail(valueToString(key, " must be [x, y]"));
        // Positions in a list count from 1, so x is at 1 and y at 2.
        return Vec2(float(pair[1].toNumber()), float(pair[2].toNumber()));
    }

    std::optional<Color> color(std::string_view key) const {
        const Value& parts = value_[key];
        if (parts.isNothing()) return std::nullopt;
        if (!isNumbers(parts, 4)) fail(valueToString(key, " must be [red, green, blue, alpha]"));
        // Clamped before the cast, which would wrap: 300 becomes 255 here, and would be 44
        // otherwise.
        const auto at = [&](int position) { return uint8_t(std::clamp(parts[position].toInt(), 0, 255)); };
        return Color{at(1), at(2), at(3), at(4)};
    }

private:
    // NaN and infinity fail this comparison too, and so are refused.
    static bool isNumber(const Value& value) { return value.isNumber() && std::abs(value.toNumber()) < kLargestNumber; }
    static bool isNumbers(const Value& list, size_t count) {
        // The length must match exactly: three numbers are no point.
        return list.length() == count && std::ranges::all_of(list.items(), isNumber);
    }

    // A reference, so the parsed JSON must outlive every Record made from it; load() holds it
    // until it returns.
    const Value& value_;
    std::string where_;
};

// When jpg is set it is the image, and png is then neither read nor checked.
StoryPicture readPicture(const Record& record) {
    return {.spine = record.path("spine"),
            .ani = record.text("ani"),
            .image = record.path(record.flag("jpg") ? "jpg" : "png"),
            .pg2 = record.path("pg2"),
            .ap = record.point("ap"),
            .xy = record.point("xy"),
            .scale = record.number<float>("scale"),
            .showTime = record.seconds("showTime")};
}

std::optional<int> readFacing(const Record& record) {
    const auto dir = record.number<int>("dir");
    if (dir && (*dir < 0 || *dir > 7)) record.fail("dir must be 0 to 7");
    return dir;
}

StoryActor readActor(const Record& record) {
    const Record shape = record.part("shape");
    return {.shape = {.body = shape.number<int>("body"),
                      .hair = shape.number<int>("hair"),
                      .clothes = shape.number<int>("clothes"),
                      .weapon = shape.number<int>("weapon"),
                      .weaponEff = shape.number<int>("weaponEff"),
                      .mount = shape.number<int>("mount"),
                      .dir = readFacing(shape),
                      .cl = shape.number<int>("cl")},
            .cname = record.flag("cname") ? std::optional(record.text("cname")) : std::nullopt,
            .body = record.number<int>("body"),
            .dir = readFacing(record),
            .actId = record.number<int>("actId"),
            .cl = record.number<int>("cl"),
            .mount = record.number<int>("mount"),
            .aniSpeed = record.number<float>("aniSpeed"),
            .scale = record.number<float>("scale"),
            .xy = record.point("xy"),
            .showTime = record.seconds("showTime"),
            .mepos = record.flag("mepos"),
            .bindview = record.flag("bindview")};
}

// The main actor may come without a body, because StageSet::addActor gives it the player's.
void requireBody(const Record& record, std::string_view name, const StoryActor& actor) {
    if (name != kMainActor && !actor.shape.body) record.fail("shape.body is missing");
}

// A move or zoom that lacks one of its numbers doesn't happen.
void readMotions(const Record& record, StoryStep& step) {
    const Record move = record.part("moveing"), zoom = record.part("scaleing"), turn = record.part("rotate");
    // The flags make the dereferences valid: a key that is there yields a value or throws, and
    // never comes back empty.
    if (move.flag("epos") && move.flag("mt")) step.moveing = StoryStep::Move{*move.point("epos"), *move.seconds("mt")};
    if (zoom.flag("s1") && zoom.flag("s2") && zoom.flag("st")) {
        step.scaleing = StoryStep::Zoom{*zoom.number<float>("s1"), *zoom.number<float>("s2"), *zoom.seconds("st")};
    }
    // Unlike the other two, a turn is kept with any of its numbers missing, since which ones are
    // there decides how the node turns.
    if (turn.exists()) {
        step.rotate = StoryStep::Turn{turn.seconds("t1"),       turn.seconds("t2"),       turn.seconds("t"),
                                      turn.number<float>("r1"), turn.number<float>("r2"), turn.number<float>("r")};
    }
    for (const Value& cell : record["morexy"].items()) {
        if (const auto point = record.point(cell, "morexy")) step.morexy.push_back(*point);
    }
}

StoryStep readStep(const Record& record) {
    StoryStep step;
    // A step is also an actor, so its base part is filled by the same reader, with the same
    // checks.
    static_cast<StoryActor&>(step) = readActor(record);
    step.action = record.text("action");
    step.actor = record.text("actor");
    if (step.action.empty() || step.actor.empty()) record.fail("action and actor are needed");
    step.name = record.text("name");
    // Comes after the name is read, because the name decides whether a body is required.
    if (step.action == "addActor") requireBody(record, step.name, step);

    step.words = record.text("words");
    step.path = record.path("path");
    step.img = record.path("img");
    step.ani = record.text("ani");
    step.fn = record.text("fn");
    step.delay = record.seconds("delay");
    step.t = record.seconds("t");
    step.duration = record.seconds("duration");
    step.mapid = record.number<int>("mapid");
    step.effId = record.number<int>("effId");
    step.effIdB = record.number<int>("effIdB");
    step.height = record.number<float>("height");
    step.ap = record.point("ap");
    step.midpoint = record.point("midpoint");
    step.changerate = record.point("changerate");
    step.data = readPicture(record.part("data"));
    step.color = record.color("color").value_or(kBlack);
    // Only 1 loops; an absent loop or any other whole number doesn't.
    step.loop = record.number<int>("loop") == 1;
    step.removeChild = record.flag("removeChild");
    step.flipx = record.flag("flipx");
    step.flipy = record.flag("flipy");
    step.full = record.flag("full");
    step.removeFromParent = record.flag("removeFromParent");
    step.fadeout = record.flag("fadeout");
    step.top = record.flag("top");
    step.bottom = record.flag("bottom");
    readMotions(record, step);
    return step;
}

StoryScript::MapInfo readMapInfo(const Record& record) {
    if (!record.flag("mapid")) record.fail("mapid is missing");
    // An absent skip counts as true, as an empty optional differs from 0; only a 0 turns it off.
    // For keepmusic it is enough that the key is there, whatever its value.
    return {.mapid = *record.number<int>("mapid"),
            .xy = record.point("xy"),
            .skip = record.number<int>("skip") != 0,
            .keepmusic = !record["keepmusic"].isNothing(),
            .night = record.flag("night"),
            .bulletColor = record.color("bulletColor")};
}

void readBackground(const Record& bg, StoryScript& script) {
    // Record accepts an absent table, so a script without a background has to be refused here.
    if (!bg.exists()) bg.fail("is missing");
    for (const Value::Entry& entry : bg.fields()) {
        const std::string key = entry.key.toText();
        if (key == "mapInfo") {
            script.mapInfo = readMapInfo(bg.part(key));
        } else if (key == "mainBG") {
            script.mainBG = readPicture(bg.part(key));
        } else {
            // Any other key is the name of a picture. They are kept in a list in the order read,
            // and StageSet adds them in that order.
            script.pictures.emplace_back(key, readPicture(bg.part(key)));
        }
    }
}

}  // namespace

std::string StoryScript::pathOf(int64_t id) { return valueToString("stories/story", id, ".json"); }

StoryScript StoryScript::load(int64_t id) {
    const std::string path = pathOf(id);
    // Stands when the file can't be read, as parseJson isn't called then; otherwise the parser
    // gets the chance to replace it.
    std::string problem = "there is no such file";
    const std::optional<std::string> text = Files::read(path);
    const std::optional<Value> json = text ? parseJson(*text, &problem) : std::nullopt;
    if (!json) throw std::runtime_error(path + ": " + problem);

    const Record file(*json, path), cast = file.part("actors");
    StoryScript script;
    readBackground(file.part("bg"), script);
    for (const Value::Entry& entry : cast.fields()) {
        const std::string name = entry.key.toText();
        const Record actor = cast.part(name);
        // The actor is stored before it is checked, which does no harm: a failure throws and the
        // unfinished script is dropped.
        requireBody(actor, name, script.actors.emplace_back(name, readActor(actor)).second);
    }
    if (!file["actions"].isTable()) file.fail("actions must be a list");
    for (const Value& step : file["actions"].items()) {
        // The first null ends the list, so steps behind it aren't read.
        if (step.isNothing()) break;
        // Steps are counted from 1 in complaints: with four already read, the next is "step 5".
        script.actions.push_back(readStep({step, valueToString(path, ", step ", script.actions.size() + 1)}));
    }
    return script;
}

}  // namespace vuro
