/*
 * Builds a stage node from its config row and redraws it when its state changes. `setIndex` has to
 * come first: it stores the row and type that `setState` and the path helpers read, and adds the
 * glow, pedestal and art. `setStar` turns a count into a state, passes it to `setState` and then
 * adds a `Star` row for passed stages with art. Stages without art show a numbered state image
 * instead, which then takes the touches.
 */
#include "ui/cells/Mission.h"

#include "config/names/Vocabulary.h"
#include "core/constants/Missions.h"
#include "engine/widget/Label.h"
#include "model/tasks/MissionData.h"
#include "ui/cells/CellImages.h"

namespace vuro {
namespace {

constexpr char kPlate[] = "newui/mission/ban1.png";
constexpr char kStageArt[] = "newui/mission/key_stages/stage-";
constexpr int kWaitingNode = 4;
constexpr Vec2 kPedestalPlace{0, -70}, kBelowPedestal{0, -80};
enum Order { kGlow = -1, kPedestal, kArt, kState, kFront };

std::vector<Vec2> starPlaces(int count) {
    if (count == 1) return {{0, 0}};
    if (count == 2) return {{-13, 0}, {13, 0}};
    // Any count but 1 or 2 gets three places, so a count of 5 ends as a row of three lit stars.
    return {{0, 0}, {-25, 0}, {25, 0}};
}

}  // namespace

Ref<Star> Star::create(int max, float scale, const std::vector<Vec2>& positions) {
    auto row = make<Star>();
    row->setMax(max, scale, positions);
    return row;
}

void Star::setMax(int max, float scale, const std::vector<Vec2>& positions) {
    removeChildren();
    // The list points at children that were just removed, so it must be emptied along with them.
    lst_.clear();
    addImage(*this, kPlate, {});
    Size slot;
    for (int i = 0; i < max; ++i) {
        ImageView* star = lst_.emplace_back(add(make<ImageView>("newui/mission/star1.png")));
        slot = star->size();
        star->setScale(scale);
        // Stars beyond the given positions fall back to their place in the plain row: with a width
        // of 40 and a scale of 0.8, star index 2 sits at 40 * 2 * 0.8 = 64.
        star->setPosition(i < std::ssize(positions) ? positions[i] : Vec2(slot.width * float(i) * scale, 0));
    }
    setSize({slot.width * float(max) * scale, slot.height});
    reset();
}

void Star::setStar(int lit) {
    for (int i = 0; i < std::ssize(lst_); ++i) lst_[i]->setVisible(i < lit);
}

Ref<Mission> Mission::create(std::optional<int> index) {
    auto node = make<Mission>();
    if (index) node->setIndex(*index);
    return node;
}

bool Mission::hasArt() const { return srctype == g_MISSION_BOSS || srctype == g_MISSION_HIDE; }

std::string Mission::pedestalImage(bool locked) const {
    // The empty path makes `showImage` remove the pedestal.
    if (!hasArt()) return "";
    return valueToString("newui/mission/", srctype == g_MISSION_HIDE ? "boss_" : "", "diZuo", locked ? "_locked" : "",
                         ".png");
}

std::string Mission::stateImage(bool waitsForTask) const {
    if (!hasArt()) return numberedImage("newui/mission/node", waitsForTask ? kWaitingNode : sate);
    // With art, only the locked state has an image of its own; in the other states the empty path
    // removes "eff". `row_` is read here, so a row must have been found before.
    return sate == g_MISSION_STATE_LOCK ? valueToString(kStageArt, row_->shape, "-", sate, ".png") : "";
}

// An image is kept when only its picture changes, so that touch handlers on it stay. An empty path removes it.
ImageView* Mission::showImage(const char* name, const std::string& path, Vec2 position, int order) {
    if (path.empty()) {
        removeChild(name);
        return nullptr;
    }
    auto* image = child<ImageView>(name);
    if (!image) return addImage(*this, path, position, order, name);
    image->loadOrStandIn(path);
    return image;
}

void Mission::setIndex(int newIndex) {
    index = newIndex;
    const MissionRow* row = MissionEntryConf::getDataByIndex(index);
    if (!row) return;
    row_ = row;
    srctype = Func::judgeMissionType(row->mtype);
    // Made for every stage with a row, even one without art, because `setState` uses the child
    // without testing for it.
    showImage("faGuang", "newui/mission/faGuang.png", {0, -10}, kGlow)->setVisible(false);
    for (ImageView* image : {showImage("diZuo", pedestalImage(false), kPedestalPlace, kPedestal),
                             showImage("bg", hasArt() ? numberedImage(kStageArt, row->shape) : "", {}, kArt)}) {
        if (image) image->setTouchEnabled(true);
    }
}

void Mission::setState(int state) {
    // The range test relies on CURRENT being the lowest state constant and LOCK the highest; a
    // state outside it changes nothing.
    if (!row_ || state < g_MISSION_STATE_CURRENT || state > g_MISSION_STATE_LOCK) return;
    sate = state;
    const bool current = state == g_MISSION_STATE_CURRENT;
    const bool waitsForTask = current && MissionData::getCompTaskById(index) > 0;

    showImage("diZuo", pedestalImage(state == g_MISSION_STATE_LOCK), kPedestalPlace, kPedestal);
    child("faGuang")->setVisible(current && hasArt());
    // Removed on every change and added back only when needed, so locks don't stack and none
    // outlives its state.
    removeChild("lock");
    if (waitsForTask && hasArt()) addLock();
    // With art, the pedestal and the art already take the touches, so the state image must not.
    if (ImageView* image = showImage("eff", stateImage(waitsForTask), {}, kState)) image->setTouchEnabled(!hasArt());
}

void Mission::addLock() {
    constexpr Vec2 kPlatePlace{0, -30};
    // One holder carries the picture, plate and text, so that removing "lock" takes them all away.
    Widget* lock = add(make<Widget>(), kFront, "lock");
    addImage(*lock, "newui/mission/lock.png", kBelowPedestal);
    ImageView* plate = addImage(*lock, kPlate, kPlatePlace);
    plate->setCaps({39, 14, 1, 1});
    plate->setSize({120, 50});
    lock->add(make<Label>("主线开启", 25, Color{244, 12, 23}))->setPosition(kPlatePlace);
}

void Mission::setStar(const Value& stars) {
    removeChild("star");
    const auto count = stars.maybeInt();
    // A value that isn't a whole number, or is below -1, only removes the star row and leaves the
    // state alone.
    if (!count || *count < -1) return;
    setState(count == -1 ? g_MISSION_STATE_LOCK : count == 0 ? g_MISSION_STATE_CURRENT : g_MISSION_STATE_PASSED);
    if (*count <= 0 || !hasArt()) return;

    // With a count of 2 the state is passed and two lit stars stand at x -13 and 13.
    const std::vector<Vec2> places = starPlaces(*count);
    Star* row = add(Star::create(int(places.size()), 0.8f, places), kFront, "star");
    row->setPosition(kBelowPedestal);
    row->setStar(*count);
}

void Mission::runScale(bool on) {
    // The old pulse is stopped first, so that repeated calls don't run several at once.
    stopAllActions();
    if (on) runAction(act::forever(act::sequence({act::scaleTo(0.8, 1.03f), act::scaleTo(0.8, 1)})));
}

void Mission::showClickRect() {
    // The area copies the size and anchor of the art, or of the state image where there is no art.
    // With neither, or with an area already there, nothing is added.
    const Node* image = child("bg") ? child("bg") : child("eff");
    if (!image || child("cl")) return;
    add(make<Node>(image->size()), kFront, "cl")->setAnchor(image->anchor());
}

}  // namespace vuro
