// Draws a busy town off screen, with --window under the open bag, and tells the processor time that a frame takes.
// Given a limit, it counts instructions in its place, which takes Callgrind.
#include <epoxy/gl.h>

#include <cstdio>
#include <cstdlib>
#include <ctime>

#include "base/Random.h"
#include "base/Text.h"
#include "engine/Background.h"
#include "engine/Director.h"
#include "engine/layout/Layout.h"
#include "engine/model/KMAnimate3D.h"
#include "engine/model/KMSprite3D.h"
#include "engine/render/Display.h"
#include "engine/scene/Backdrop.h"
#include "engine/text/TextNode.h"
#include "engine/widget/Panel.h"
#include "engine/world/SceneManager.h"
#include "limits/Instructions.h"

using namespace vuro;

namespace {

constexpr Size kFrame{1280, 720};
constexpr int kRoles = 12;
constexpr int kRound = 8;   // frames: not each of them draws everything anew
constexpr int kStill = 16;  // frames after which what lies below a window is kept as a picture

// Bodies repeat after 12 numbers and directions after 8, so only number 24 looks like number 0 in
// both. Answers null if the body cannot be created.
Ref<KMSprite3D> role(int number) {
    const std::string folder = valueToString("res3d/body/", 1000001 + number % kRoles, "/");
    const auto sprite = KMSprite3D::create(folder + "body.c3b");
    if (!sprite) return nullptr;
    sprite->setScale(0.75f);
    sprite->setDefRotationX(20);
    sprite->setFaceDir(number % 8);
    sprite->play(act::forever(KMAnimate3D::create(DRAnimation3D::create(folder + "run.c3b")).action()));
    return sprite;
}

// The figures run on the spot, since none is sent anywhere, so the number in view does not change
// while frames are measured. Answers false when the map or a body is missing.
bool fillTown(int figures) {
    SceneManager& world = SceneManager::getInstance();
    Director::runningScene()->add(world.shared_from_this());
    if (!world.loadMap("map/xiqicheng/xiqicheng.map", 90, 90)) return false;
    // Asked for only after the map is loaded, because the figures are spread over the part of it
    // that is in view.
    const Rect view = world.viewRect();
    for (int number = 0; number < figures; ++number) {
        const auto object = KMBaseObject::create();
        const auto body = role(number);
        if (!body) return false;
        object->figureNode().add(body);
        object->figureNode().add(make<TextNode>(valueToString("剑侠", number), 18))->setPosition(0, 130);
        object->SetPixelPos(view.origin() +
                            Vec2(Random::between(0, int(view.width)), Random::between(0, int(view.height))));
    }
    return true;
}

// Builds the window by hand from a layer at depth 1, over the world: the mask, the frame, the bag
// from its layout and a role on top, added in that order. Answers false if the layout or the role
// is missing.
bool openBag() {
    Node& layer = *Director::runningScene()->add(make<Node>(kFrame), 1);
    Node& mask = *layer.add(make<Panel>(kFrame, Color{6, 14, 35}));
    // Leaves the town visible through the mask, so it still belongs to the picture.
    mask.setOpacity(180);
    Backdrop::addMask(mask);
    Panel& frame = *layer.add(make<Panel>(Size(1000, 640)));
    frame.setBackground("skin/window.png");
    frame.setAnchor({0.5, 0.5});
    frame.setPosition(kFrame.center());
    const Ref<Widget> bag = loadLayout("BackpackUI");
    const Ref<KMSprite3D> owner = role(0);
    if (!bag || !owner) return false;
    bag->setAnchor({0.5, 0.5});
    layer.add(bag)->setPosition(kFrame.center());
    layer.add(owner)->setPosition(390, 260);
    owner->setScale(1.6f);
    return true;
}

// Of all threads, since the drawing may have its own.
double processorMilliseconds() {
    timespec time{};
    clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

}  // namespace

int main(int argc, char** argv) {
    const bool window = argc > 1 && std::string_view(argv[1]) == "--window";
    if (window) --argc, ++argv;
    const int figures = argc > 1 ? std::atoi(argv[1]) : 0, frames = argc > 2 ? std::atoi(argv[2]) : 0;
    // Without MOST this is 0, which stands for no limit and chooses the processor time.
    const double most = argc > 3 ? std::atof(argv[3]) : 0;
    // Numbers that atoi cannot read become 0 and are refused here. Fewer frames than a round could
    // miss the costlier ones.
    if (figures < 1 || frames < kRound) {
        std::fputs("usage: bench_town [--window] FIGURES FRAMES [MOST [PICTURE.png]]\n", stderr);
        return 2;
    }
    Director::start({.title = "bench", .frame = kFrame, .offscreen = true});
    Director::runScene(make<Node>(kFrame));
    Random::seed(1);
    if (!fillTown(figures) || (window && !openBag())) return 1;

    // Both meters only grow, so the loop adds up differences. The first counts millions of
    // instructions of the main thread and throws outside Callgrind, the second counts milliseconds
    // of all threads.
    const auto now = most > 0 ? instructions : processorMilliseconds;
    double total = 0;
    // With kStill at 16 it starts at -18: frames -18 and -17 draw, -16 to -3 only step, -2 and -1
    // draw again, and from 0 on each frame draws and is counted.
    for (int frame = -kStill - 2; frame < frames; ++frame) {
        const bool draws = frame < -kStill || frame >= -2;  // the first ones load and compile
        // Stands before the meter is read, so waiting for work in the background is not charged to
        // the frame.
        Background::settle(60);
        const double start = now();
        Director::step(Director::kFrameSeconds, draws);
        // Makes the driver carry out the frame's commands before the meter is read again;
        // otherwise part of their cost would fall into a later frame or none.
        glFinish();
        if (frame >= 0) total += now() - start;
    }
    // The picture has to be taken before the engine stops. Without a fourth argument nothing is
    // saved and this counts as success.
    const bool saved = argc <= 4 || Director::saveScreenshot(argv[4]);
    Director::stop();

    const double cost = total / frames;
    std::printf("%s with %d figures: %.1f ", window ? "bag over a town" : "town", figures, cost);
    most > 0 ? std::printf("of %g million instructions a frame\n", most) : std::printf("ms a frame\n");
    // The cost has to stay strictly below the limit; without one, only a picture that could not be
    // saved makes the run fail.
    return saved && (most <= 0 || cost < most) ? 0 : 1;
}
