// A tiled map and walking figures with Chinese names, drawn off screen in the order of their feet: as plain nodes,
// or with --world as the objects of the map scene, which find and walk their own ways.
#include <chrono>
#include <cstdio>
#include <cstdlib>

#include "base/Random.h"
#include "engine/Director.h"
#include "engine/render/Display.h"
#include "engine/sprite/Sprite.h"
#include "engine/text/TextNode.h"
#include "engine/world/SceneManager.h"

using namespace vuro;

namespace {

constexpr Size kFrame{1280, 720};
// In plainScene the map competes only with the layer of the figures, but in worldScene it is a
// child of the world itself, so its depth has to lie far under that of other children.
constexpr int kBelowAll = -100000;

// Calls paint once for each pixel, row by row, and moves the finished image into the texture, so
// the pixels are not copied again.
template <class Paint>
TexturePtr paintedTexture(int width, int height, Paint paint) {
    Image image(width, height);
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) image.at(x, y) = paint(x, y);
    }
    return std::make_shared<Texture>(std::move(image));
}

// Takes a share from 0 to 1 and cuts off the fraction, so 0.5 gives 127. A bool works too: true
// gives 255 and false 0.
uint8_t channel(double share) { return uint8_t(share * 255); }

// Lays 20 by 12 tiles of 64 pixels. The columns fill the 1280 pixels exactly, but twelve rows make
// 768, so the last one, centred at y = -16, hangs partly out of the frame.
void addMap(Node& scene) {
    std::vector<TexturePtr> tiles;
    for (int kind = 1; kind <= 8; ++kind) {
        tiles.push_back(paintedTexture(64, 64, [&](int x, int y) {
            return Color{channel(0.2 + kind * 0.05), channel(0.5 + (x + y) % 8 * 0.02), channel(0.3)};
        }));
    }
    Node* map = scene.add(make(), kBelowAll);
    for (int x = 0; x < 20; ++x) {
        for (int y = 0; y < 12; ++y) {
            // A step in y moves the kind on by 3 and a step in x by 7, modulo 8, so neighbours
            // never share a texture, nor do two tiles added one after the other.
            map->add(make<Sprite>(tiles[size_t(x * 7 + y * 3) % 8]))->setPosition({x * 64 + 32, 720 - y * 64 - 32});
        }
    }
}

// Braces evaluate from left to right, so x is drawn before y and a seed gives the same places
// under any compiler.
Vec2 anywhere() { return {Random::between(0, kFrame.width - 1), Random::between(0, kFrame.height - 1)}; }

// All figures share one body texture, painted at the first call, while each has a name text of its
// own.
Ref<Sprite> namedFigure(int number) {
    static const TexturePtr body = paintedTexture(64, 96, [](int x, int y) {
        // An ellipse around (32, 48) with radii 30 and 46: the corner (0, 0) has a length of about
        // 1.49 and becomes transparent, the centre has 0 and is opaque.
        const bool inside = Vec2((x - 32) / 30.0, (y - 48) / 46.0).length() < 1;
        return Color{channel(x / 64.0), channel(y / 96.0), channel(0.6), channel(inside)};
    });
    const auto figure = make<Sprite>(body);
    figure->setAnchor({0.5, 0});
    TextNode* name = figure->add(make<TextNode>("剑侠" + std::to_string(number), 18));
    name->setAnchor({0, 1});
    name->setPosition(8, 118);
    return figure;
}

// Each fills the scene, and answers what keeps its figures walking from frame to frame.
using Walk = std::function<void()>;

// The answer copies the list of walkers but owns no node, so it may be called only while the scene
// still holds the figures.
Walk plainScene(Node& scene, int count) {
    addMap(scene);
    Node* layer = scene.add(make());
    std::vector<std::pair<Node*, Vec2>> walkers;
    for (int number = 1; number <= count; ++number) {
        Node* figure = layer->add(namedFigure(number));
        figure->setPosition(anywhere());
        walkers.emplace_back(figure, Vec2(Random::between(-60, 60), Random::between(-60, 60)));
    }
    return [walkers] {
        // Brings a value back into the range from either side: with a range of 1280, 1290 becomes
        // 10 and -5 becomes 1275. A plain remainder would leave -5 negative.
        const auto wrapped = [](float value, float range) { return value - std::floor(value / range) * range; };
        for (const auto& [figure, velocity] : walkers) {
            const Vec2 next = figure->position() + velocity * Director::kFrameSeconds;
            figure->setPosition(wrapped(next.x, kFrame.width), wrapped(next.y, kFrame.height));
            // Taken from the wrapped position, so a figure that leaves at one edge is sorted by
            // where it comes in again.
            figure->setDepth(-figure->position().y);
        }
    };
}

Walk worldScene(Node& scene, int count) {
    SceneManager& world = SceneManager::getInstance();
    scene.add(world.shared_from_this());
    world.showMap({.size = kFrame, .blocks = {cellOfPixel(kFrame.width), cellOfPixel(kFrame.height)}}, {});
    addMap(world);
    // The handle from create() ends with each turn of the loop, so these plain pointers rely on
    // the objects being kept alive elsewhere.
    std::vector<KMBaseObject*> walkers;
    for (int number = 1; number <= count; ++number) {
        const auto object = KMBaseObject::create();
        object->figureNode().add(namedFigure(number));
        object->SetPixelPos(anywhere());
        walkers.push_back(object.get());
    }
    return [walkers] {
        for (KMBaseObject* object : walkers) {
            // A new goal is given only once the last walk has ended, so a way is not sought anew
            // in every frame.
            if (!object->IsInMove()) object->GotoPxPos(anywhere());
        }
    };
}

}  // namespace

int main(int argc, char** argv) {
    const bool world = argc > 1 && std::string_view(argv[1]) == "--world";
    // Afterwards argv[1] is the number of figures with or without the option.
    if (world) --argc, ++argv;
    const int figures = argc > 1 ? std::atoi(argv[1]) : 200, frames = argc > 2 ? std::atoi(argv[2]) : 300;
    // atoi answers 0 for what is no number: as FRAMES that is refused, as FIGURES it gives an
    // empty map.
    if (figures < 0 || frames < 1) {
        std::fputs("usage: bench_scene [--world] FIGURES FRAMES [PICTURE.png]\n", stderr);
        return 2;
    }
    Director::start({.title = "bench", .frame = kFrame, .offscreen = true});
    Director::runScene(make<Node>(kFrame));
    Renderer& renderer = Director::display()->renderer();
    // Seeded before the scene is filled, since the places of the figures are already drawn there.
    Random::seed(1);
    const Walk walk = (world ? worldScene : plainScene)(*Director::runningScene(), figures);

    // No frame is run beforehand, so what the first ones have to load is shared out over all; more
    // frames make it weigh less.
    const auto start = std::chrono::steady_clock::now();
    for (int frame = 0; frame < frames; ++frame) {
        walk();
        Director::step(Director::kFrameSeconds);
    }
    const Image last = renderer.readPixels();  // waits until all is really drawn
    const std::chrono::duration<double, std::milli> taken = std::chrono::steady_clock::now() - start;

    std::printf("vuro: %d figures, %.3f ms a frame, %d draw calls\n", figures, taken.count() / frames,
                renderer.drawCalls());
    Director::stop();
    return argc > 3 && !last.savePng(argv[3]) ? 1 : 0;
}
