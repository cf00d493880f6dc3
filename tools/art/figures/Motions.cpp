/*
 * Makes animation clips for figures by calculation. A clip's name picks a length and a function
 * from a table; the function runs afresh for each of 31 evenly spaced moments and fills one pose
 * through a Poser. Within a pose, turns and shifts add up on a bone, so one function can lay its
 * movement over another's, as the blows do over the crouch or the idle. Later turns go outside
 * earlier ones, so the order of calls matters. A separate function bakes the turns of a pose into
 * a figure's surfaces.
 */
#include "art/figures/Motions.h"

#include "art/Job.h"

namespace vuro::art {
namespace {

// A clip has 31 poses, steps 0 to 30. The curves below reach the full blow at 0.53 and the full
// spell at 0.73, just before 16/30 = 0.533 and 22/30 = 0.733, so other steps or keys would part
// the movement from the action table.
constexpr int kSteps = 30;  // blows fall at step 16, spells at step 22, as the action table says

// Poses one moment of a clip. Bones that the figure lacks are passed over, so one motion serves many builds.
// About x, a positive angle bows what stands upright and swings back what hangs.
class Poser {
public:
    Poser(const Figure& figure, const Value& recipe, float share)
        : pose{std::vector<Vec3>(figure.bones.size()), std::vector<Quaternion>(figure.bones.size())},
          stance(recipe["stance"].toText()),
          floats(recipe["floats"].isTruthy()),
          figure_(figure),
          size_(float(recipe["size"].toNumber(1))),
          share_(share) {}

    // With a whole number of cycles the value is the same at both ends of the clip, so a loop has
    // no jump. The lag is in cycles: wave(1, 0.25f) starts at -1 and reaches 1 at half the clip.
    float wave(float cycles = 1, float lag = 0) const { return std::sin(toRadians(360 * (share_ * cycles - lag))); }

    // Eases through (share of the clip, value) pairs.
    float curve(std::initializer_list<Vec2> keys) const {
        // Needs at least one key, in rising order of x. The first value holds before the first key
        // and the last value after the last. In between it starts and stops softly: a quarter of
        // the way from 0 to 1 gives 0.156, half gives 0.5.
        Vec2 before = *keys.begin();
        for (const Vec2 key : keys) {
            if (share_ < key.x) {
                const float t = key.x > before.x ? (share_ - before.x) / (key.x - before.x) : 0;
                return before.y + (key.y - before.y) * t * t * (3 - 2 * t);
            }
            before = key;
        }
        return before.y;
    }

    void turn(const std::string& name, Vec3 degrees) {
        if (const int bone = figure_.findBone(name); bone >= 0)
            pose.turns[bone] = Quaternion::ofAngles(degrees) * pose.turns[bone];
    }
    void shift(const std::string& name, Vec3 offset) {
        if (const int bone = figure_.findBone(name); bone >= 0) pose.shifts[bone] = pose.shifts[bone] + offset * size_;
    }
    // Both are given as for the left one.
    void turnPair(const std::string& name, Vec3 left, Vec3 right) {
        // The right side is a mirror image, so y and z change sign and x stays: {5, 10, 20} for
        // both turns the right bone by {5, -10, -20}.
        turn(name + "L", left);
        turn(name + "R", right.times({1, -1, -1}));
    }
    void turnPair(const std::string& name, Vec3 both) { turnPair(name, both, both); }

    // Turns the bone so that it stands at these angles in the root's space, however its parents are turned by now.
    void aim(const std::string& name, Vec3 degrees) {
        const int bone = figure_.findBone(name);
        if (bone < 0) return;
        // Gathers the parents' turns, the outermost on the left, and undoes them before the wanted
        // angles apply. Bone 0 is left out, so turning the root still carries the aimed bone
        // along. The bone's earlier turn is replaced, and only parent turns made so far are
        // cancelled, so call this after them.
        Quaternion above;
        for (int at = figure_.bones[bone].parent; at > 0; at = figure_.bones[at].parent) above = pose.turns[at] * above;
        pose.turns[bone] = above.inverse() * Quaternion::ofAngles(degrees);
    }

    Pose pose;
    const std::string stance;  // of a person: "blade", "pole" or "bow"
    const bool floats;

private:
    const Figure& figure_;
    float size_, share_;
};

Vec3 mix(Vec3 from, Vec3 to, float share) { return from + (to - from) * share; }

// Wings, tails, long hair and the like. `pace` is 0 at rest and 1 at a run.
void flutter(Poser& p, float pace) {
    const float beats = p.floats || pace == 0 ? 2 : 1;
    p.turnPair("wing", {0, 8 + 14 * p.wave(beats, 0.1f) + 10 * pace, (p.floats ? 26 : 7 + 22 * pace) * p.wave(beats)});
    p.turn("tail", {-12 * pace + 6 * pace * p.wave(2), 16 * p.wave(1, 0.15f), 0});
    p.turn("tip", {5 * p.wave(1, 0.1f), 24 * p.wave(1, 0.35f), 0});
    // `pace` goes into the number of cycles here, so it has to be whole for the clip to loop.
    p.turn("sway", {2 + 26 * pace + (2 + 5 * pace) * p.wave(1 + pace, 0.2f), 0, (2 + 4 * pace) * p.wave()});
    if (p.floats) p.shift("root", {0, 4 * p.wave(), 0});
}

namespace person {

void legs(Poser& p, float left, float right, float spread = 0) {
    p.turnPair("leg", {left, 0, spread}, {right, 0, spread});
    p.turnPair("skirt", {left * 0.72f, 0, spread * 0.8f}, {right * 0.72f, 0, spread * 0.8f});
}

Vec3 carried(const Poser& p) { return p.stance == "blade" ? Vec3(108, -58, 0) : Vec3(-9, 0, 23); }
Vec3 guarded(const Poser& p) { return p.stance == "blade" ? Vec3(12, 0, 48) : Vec3(2, 0, 34); }

void idle(Poser& p) {
    const float breath = p.wave();
    const bool pole = p.stance != "blade";
    p.shift("chest", {0, 0.9f * breath, 0});
    p.turn("head", {-9 + 1.5f * p.wave(1, 0.15f), 0, 1.5f * p.wave(1, 0.3f)});
    p.turnPair("arm", {-4, 0, 27 + 2 * breath}, {pole ? 4 : -4, 0, (pole ? 38 : 29) + 2 * breath});
    p.turnPair("fore", {-20, 0, 0}, {pole ? -42 : -20, 0, 0});
    legs(p, 0, 0, 3);
    p.aim("hand", carried(p));
    flutter(p, 0);
}

void stride(Poser& p, float lean) {
    const float step = p.wave();
    p.shift("hips", {0, 1 - 2.5f * p.wave(2, 0.75f), 0});
    p.turn("hips", {lean, 6 * step, 0});
    p.turn("chest", {0, -14 * step, 0});
    p.turn("head", {-9 - lean * 0.8f, 6 * step, 0});
    // The lean is taken off again, as legs hung from bent hips would swing back by it. In a rush,
    // with a lean of 26, each leg goes from -68 to 16.
    legs(p, -42 * step - lean, 42 * step - lean);
    // Adding 32 keeps the bend between 0 and 64, so a knee never bends the wrong way. The two lags
    // lie half a cycle apart, as the legs do.
    p.turnPair("shin", {32 + 32 * p.wave(1, 0.8f), 0, 0}, {32 + 32 * p.wave(1, 0.3f), 0, 0});
    p.turnPair("arm", {46 * step, 0, 28}, {-30 * step, 0, 36});
    p.turnPair("fore", {-48, 0, 0});
    p.aim("hand", p.stance == "blade" ? Vec3(-100 - 8 * step, 28, 0) : Vec3(-14 - 8 * step, 0, 32));
    flutter(p, 1);
}
void run(Poser& p) { stride(p, 9); }
void rush(Poser& p) { stride(p, 26); }

// The fighting stance; the arms and the weapon are left to the caller.
void crouch(Poser& p) {
    p.shift("hips", {0, -3 + p.wave(), 0});
    p.turn("head", {-9, 0, 0});
    legs(p, -24, 8, 9);
    p.turnPair("shin", {22, 0, 0}, {16, 0, 0});
    p.turnPair("fore", {-45, 0, 0});
    flutter(p, 0);
}

constexpr Vec3 kGuardLeft{-35, 0, 30}, kGuardRight{-25, 0, 42};

void combatidle(Poser& p) {
    crouch(p);
    p.turnPair("arm", kGuardLeft + Vec3(4 * p.wave(), 0, 0), kGuardRight + Vec3(4 * p.wave(), 0, 0));
    p.aim("hand", guarded(p));
}

void attack(Poser& p) {
    // Both curves are 0 at the clip's ends, so the blow starts and ends in the first pose of
    // combatidle. `raise` falls over the same stretch, 0.42 to 0.53, in which `strike` grows.
    const float raise = p.curve({{0, 0}, {0.36f, 1}, {0.42f, 1}, {0.53f, 0}});
    const float strike = p.curve({{0.42f, 0}, {0.53f, 1}, {0.7f, 1}, {1, 0}});
    crouch(p);
    if (p.stance == "bow") {
        // Where the two curves cross over they add up to 1, so the bow stays level from 0.36 to
        // 0.7, while `strike` alone takes the left arm from -70 to 20 degrees.
        const float level = std::min(1.f, raise + strike);
        p.shift("root", {0, 0, -5 * strike});
        p.turn("chest", {0, 35 * level, 0});
        p.turn("head", {0, -30 * level, 0});
        p.turnPair("arm", mix(kGuardLeft, {-70 + 90 * strike, -50, 20}, level), mix(kGuardRight, {-55, 35, 20}, level));
        return p.aim("hand", mix(guarded(p), {6, 0, 8}, level));
    }
    p.shift("root", {0, 7 * raise, 20 * strike - 7 * raise});
    p.turn("chest", {22 * strike - 12 * raise, 30 * strike - 35 * raise, 0});
    p.turn("head", {-12 * strike, 20 * raise - 18 * strike, 0});
    legs(p, -14 * strike, 22 * strike);
    p.turnPair("arm", mix(kGuardLeft, {35, 0, 45}, strike),
               mix(mix(kGuardRight, {-40, 0, 105}, raise), {-45, 0, 12}, strike));
    p.aim("hand", mix(mix(guarded(p), {-45, 0, 30}, raise), {108, 10, 0}, strike));
}

void magic(Poser& p) {
    const float gather = p.curve({{0, 0}, {0.3f, 1}, {0.62f, 1}, {0.73f, 0}});
    const float cast = p.curve({{0.62f, 0}, {0.73f, 1}, {0.84f, 1}, {1, 0}});
    crouch(p);
    p.shift("root", {0, 16 * gather, 8 * cast});
    // Goes round once and stays at 360 degrees, which looks like 0, so nothing has to turn back.
    // The turn takes 13.5 steps, at most about 40 degrees between two poses. Beyond 180, blending
    // between poses by the shorter way would turn it backwards.
    p.turn("root", {0, p.curve({{0.15f, 0}, {0.6f, 360}}), 0});
    p.turn("chest", {14 * cast - 8 * gather, 0, 0});
    const auto arm = [&](Vec3 guard) { return mix(mix(guard, {-10, 0, 95}, gather), {-55, 15, 20}, cast); };
    p.turnPair("arm", arm(kGuardLeft), arm(kGuardRight));
    p.aim("hand", mix(mix(guarded(p), {-10, 0, 30}, gather), {70, 0, 0}, cast));
}

void parry(Poser& p) {
    const float block = p.curve({{0, 0}, {0.2f, 1}, {0.7f, 1}, {1, 0}});
    crouch(p);
    p.shift("root", {0, 0, -7 * block});
    p.turnPair("arm", mix(kGuardLeft, {-55, -20, 10}, block), mix(kGuardRight, {-55, 0, 10}, block));
    p.aim("hand", mix(guarded(p), {20, 0, -75}, block));
}

void underattack(Poser& p) {
    const float hurt = p.curve({{0, 0}, {0.2f, 1}, {0.45f, 0.8f}, {1, 0}});
    // This has aimed the hand already, so the turns of the chest and arms below carry the weapon
    // along.
    combatidle(p);
    p.shift("root", {0, 0, -12 * hurt});
    p.turn("chest", {-22 * hurt, 0, 0});
    p.turn("head", {-12 * hurt, 0, 8 * hurt});
    p.turnPair("arm", {0, 0, 25 * hurt});
}

void dead(Poser& p) {
    // Falls, rebounds to 0.92 and settles at 1, so the clip ends lying down. At share 0.325 `fall`
    // is 0.5: the root is tipped by 42 degrees and raised by 7, plus about 10 from the hop.
    const float fall = p.curve({{0.1f, 0}, {0.55f, 1}, {0.68f, 0.92f}, {0.8f, 1}});
    p.shift("root", {0, 14 * fall + p.curve({{0, 0}, {0.25f, 12}, {0.55f, 0}}), 45 * fall});
    p.turn("root", {-84 * fall, 0, 0});
    p.turn("head", {10 * fall, 25 * fall, 0});
    p.turnPair("arm", {0, 0, 30 + 40 * fall});
    legs(p, 0, -12 * fall, 12 * fall);
    p.aim("hand", mix(guarded(p), {0, 0, 110}, fall));
}

// A rider's seat lies at the origin.
void sit(Poser& p, float pace) {
    p.shift("root", {0, -40 + 1.5f * pace * p.wave(1, 0.3f), 0});
    p.turn("chest", {10 * pace + (1 + 3 * pace) * p.wave(), 0, 0});
    p.turn("head", {-9 - 8 * pace, 0, 0});
    legs(p, -48, -48, 52);
    p.turnPair("shin", {42, 0, -22});
    p.turnPair("arm", {-30, 0, 14}, {-15, 0, 42});
    p.turnPair("fore", {-40, 0, 0});
    p.aim("hand", p.stance == "blade" ? Vec3(-105, 38, 0) : Vec3(-18, 0, 32));
    flutter(p, pace);
}
void rideIdle(Poser& p) { sit(p, 0); }
void rideRun(Poser& p) { sit(p, 1); }

}  // namespace person

namespace creature {

void idle(Poser& p) {
    p.shift("body", {0, 0.9f * p.wave(), 0});
    p.turn("neck", {3 * p.wave(), 0, 4 * p.wave(1, 0.25f)});
    p.turn("head", {-8 + 2.5f * p.wave(1, 0.2f), 5 * p.wave(1, 0.4f), 3 * p.wave()});
    p.turnPair("arm", {0, 0, 12 * p.wave(1, 0.2f)});
    flutter(p, 0);
}

void run(Poser& p) {
    const bool winds = p.stance == "winding";
    if (winds) {
        p.turn("body", {0, 16 * p.wave(), 0});
        p.turn("neck", {12, -16 * p.wave(), 0});
    } else {
        p.shift("body", {0, 2.5f + 2.5f * p.wave(1, 0.1f), 0});
        p.turn("body", {3 + 5 * p.wave(1, 0.35f), 0, p.stance == "waddling" ? 7 * p.wave() : 0});
    }
    p.turn("head", {-11 - 4 * p.wave(1, 0.35f), 0, 0});
    // The hind pair runs half a cycle behind the fore pair, and within a pair one side is 0.14
    // behind the other, as in a gallop. The "leg" bones swing against each other instead.
    p.turnPair("fore", {40 * p.wave(), 0, 0}, {40 * p.wave(1, 0.14f), 0, 0});
    p.turnPair("hind", {40 * p.wave(1, 0.5f), 0, 0}, {40 * p.wave(1, 0.64f), 0, 0});
    p.turnPair("leg", {42 * p.wave(), 0, 0}, {-42 * p.wave(), 0, 0});
    p.turnPair("arm", {0, 25 + 15 * p.wave(), 0});
    flutter(p, 1);
}

void attack(Poser& p) {
    const float coil = p.curve({{0, 0}, {0.36f, 1}, {0.53f, 0}});
    const float leap = p.curve({{0.36f, 0}, {0.53f, 1}, {0.66f, 1}, {1, 0}});
    idle(p);
    p.shift("root", {0, p.curve({{0.34f, 0}, {0.45f, 16}, {0.56f, 0}}), 30 * leap - 10 * coil});
    p.turn("body", {14 * leap - 14 * coil, 0, 0});
    p.turn("neck", {25 * leap - 15 * coil, 0, 0});
    p.turnPair("fore", {-35 * coil - 55 * leap, 0, 0});
    p.turnPair("hind", {14 * coil + 25 * leap, 0, 0});
    p.turnPair("arm", {0, -60 * leap, 50 * coil});
    p.turnPair("wing", {0, 0, 45 * coil});
}

void magic(Poser& p) {
    // The dip to -0.3 brings the body down past level, 9.6 degrees the other way, when the spell
    // goes off at 0.73. The lift below stops at 0, so the dip doesn't also push the body down.
    const float rear = p.curve({{0, 0}, {0.35f, 1}, {0.62f, 1}, {0.73f, -0.3f}, {1, 0}});
    idle(p);
    p.shift("body", {0, 12 * std::max(rear, 0.f), 0});
    p.turn("body", {-32 * rear, 0, 0});
    p.turn("head", {10 * rear, 0, 9 * rear * p.wave(4)});
    p.turnPair("fore", {rear * (-30 + 20 * p.wave(4)), 0, 0}, {rear * (-30 - 20 * p.wave(4)), 0, 0});
    p.turnPair("hind", {32 * rear, 0, 0});
    p.turnPair("arm", {0, 0, 60 * rear});
    p.turnPair("wing", {0, 0, 45 * rear});
}

void underattack(Poser& p) {
    const float hurt = p.curve({{0, 0}, {0.2f, 1}, {0.45f, 0.8f}, {1, 0}});
    idle(p);
    p.shift("root", {0, 0, -14 * hurt});
    p.turn("body", {-14 * hurt, 0, 8 * hurt});
    p.turn("head", {-14 * hurt, 0, 0});
}

void dead(Poser& p) {
    const float fall = p.curve({{0.1f, 0}, {0.55f, 1}, {0.68f, 0.92f}, {0.8f, 1}});
    p.shift("root", {40 * fall, 18 * fall + p.curve({{0, 0}, {0.25f, 14}, {0.55f, 0}}), 0});
    p.turn("root", {0, 0, 86 * fall});
    p.turnPair("fore", {-25 * fall, 0, 0});
    p.turnPair("hind", {25 * fall, 0, 0});
    p.turnPair("wing", {0, 70 * fall, 0});
}

// Drops from above, and rebounds a little.
void land(Poser& p) { p.shift("root", {0, p.curve({{0, 70}, {0.35f, 0}, {0.55f, 10}, {0.75f, 0}}), 0}); }

}  // namespace creature

// The functions know only the share of the clip, not its seconds, so one can serve at several
// speeds: a creature's rush is its run in 0.4 s instead of 0.7. The length is the same for persons
// and creatures.
struct ClipKind {
    std::string_view name;
    float seconds;
    void (*person)(Poser&);
    void (*creature)(Poser&);
};

constexpr ClipKind kClips[] = {
    {"idle", 2, person::idle, creature::idle},
    {"combatidle", 1.4f, person::combatidle, creature::idle},
    {"run", 0.7f, person::run, creature::run},
    {"rush", 0.4f, person::rush, creature::run},
    {"attack", 1.7f, person::attack, creature::attack},
    {"magic", 2.2f, person::magic, creature::magic},
    {"parry", 0.5f, person::parry, creature::underattack},
    {"underattack", 0.6f, person::underattack, creature::underattack},
    {"dead", 1.2f, person::dead, creature::dead},
    {"land", 0.5f, creature::land, creature::land},
    {"ride_horse_idle", 2, person::rideIdle, creature::idle},
    {"ride_horse_run", 0.8f, person::rideRun, creature::run},
};

}  // namespace

Motion makeMotion(const Figure& figure, const Value& recipe, const std::string& clip) {
    const auto kind = std::ranges::find(kClips, clip, &ClipKind::name);
    if (kind == std::end(kClips)) throw RecipeError("there is no clip \"" + clip + "\"");
    const auto move = recipe["motion"] == "person" ? kind->person : kind->creature;
    Motion motion{kind->seconds};
    for (int step = 0; step <= kSteps; ++step) {
        // Each step needs a new Poser, as turns and shifts add up. Both ends are included, so the
        // 2 s of idle have a pose every 1/15 s.
        Poser poser(figure, recipe, float(step) / kSteps);
        move(poser);
        motion.keys.push_back(std::move(poser.pose));
    }
    return motion;
}

Figure posed(Figure figure, const Pose& pose) {
    std::vector<Transform3> moves;
    // Parents have to stand before their children in the list, as moves[bone.parent] must be
    // filled already. moves.size() is the number of the bone at hand, so the pose needs a turn for
    // each bone.
    for (const Joint& bone : figure.bones) {
        // Turns the bone about its own place: the place goes to the origin, is turned there and
        // goes back. The pose's shifts are not used.
        const Transform3 own =
            Transform3::of(bone.place, pose.turns[moves.size()]) * Transform3::of(bone.place * -1, {});
        moves.push_back(bone.parent < 0 ? own : moves[bone.parent] * own);
    }
    for (Surface* surface : {&figure.body, &figure.face}) {
        for (Surface::Vertex& vertex : surface->vertices) {
            const Transform3& move = moves[vertex.bone];
            vertex.position = move.apply(vertex.position);
            // A normal must turn without being shifted, so the place where the origin lands is
            // taken off.
            vertex.normal = move.apply(vertex.normal) - move.origin();
        }
    }
    return figure;
}

}  // namespace vuro::art
