// A tiled map and walking figures with Chinese names, drawn off screen in the order of their feet.
#include <chrono>
#include <cstdio>
#include <cstdlib>

#include "base/Random.h"
#include "engine/render/Display.h"
#include "engine/sprite/Sprite.h"
#include "engine/text/TextNode.h"

using namespace vuro;

namespace {

constexpr Size kFrame{1280, 720};

struct Walker {
    Node* node;
    Vec2 velocity;
};

template <class Paint>
TexturePtr paintedTexture(int width, int height, Paint paint) {
    Image image(width, height);
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) image.at(x, y) = paint(x, y);
    }
    return std::make_shared<Texture>(std::move(image));
}

uint8_t channel(double share) { return uint8_t(share * 255); }

void addMap(Node& scene) {
    std::vector<TexturePtr> tiles;
    for (int kind = 1; kind <= 8; ++kind) {
        tiles.push_back(paintedTexture(64, 64, [&](int x, int y) {
            return Color{channel(0.2 + kind * 0.05), channel(0.5 + (x + y) % 8 * 0.02), channel(0.3)};
        }));
    }
    Node* map = scene.add(make());
    for (int x = 0; x < 20; ++x) {
        for (int y = 0; y < 12; ++y) {
            map->add(make<Sprite>(tiles[size_t(x * 7 + y * 3) % 8]))->setPosition({x * 64 + 32, 720 - y * 64 - 32});
        }
    }
}

std::vector<Walker> addWalkers(Node& scene, int count) {
    const TexturePtr body = paintedTexture(64, 96, [](int x, int y) {
        const bool inside = Vec2((x - 32) / 30.0, (y - 48) / 46.0).length() < 1;
        return Color{channel(x / 64.0), channel(y / 96.0), channel(0.6), channel(inside)};
    });
    Node* layer = scene.add(make());
    std::vector<Walker> walkers;
    for (int i = 1; i <= count; ++i) {
        Sprite* figure = layer->add(make<Sprite>(body));
        figure->setAnchor({0.5, 0});
        figure->setPosition({Random::between(0, 1280), Random::between(0, 720)});
        TextNode* name = figure->add(make<TextNode>("剑侠" + std::to_string(i), 18));
        name->setAnchor({0, 1});
        name->setPosition(8, 118);
        walkers.push_back({figure, {Random::between(-60, 60), Random::between(-60, 60)}});
    }
    return walkers;
}

void walk(const Walker& walker) {
    const Vec2 next = walker.node->position() + walker.velocity / 30;
    const auto wrapped = [](float value, float range) { return value - std::floor(value / range) * range; };
    walker.node->setPosition(wrapped(next.x, kFrame.width), wrapped(next.y, kFrame.height));
    walker.node->setDepth(-walker.node->position().y);
}

}  // namespace

int main(int argc, char** argv) {
    const int figures = argc > 1 ? std::atoi(argv[1]) : 200, frames = argc > 2 ? std::atoi(argv[2]) : 300;
    if (figures < 0 || frames < 1) {
        std::fputs("usage: bench_scene FIGURES FRAMES [PICTURE.png]\n", stderr);
        return 2;
    }
    Display display({.title = "bench", .frame = kFrame, .offscreen = true});
    Renderer& renderer = display.renderer();
    Random::seed(1);
    const auto scene = make();
    addMap(*scene);
    const auto walkers = addWalkers(*scene, figures);

    const auto start = std::chrono::steady_clock::now();
    for (int frame = 0; frame < frames; ++frame) {
        display.pollEvents();
        for (const Walker& walker : walkers) walk(walker);
        renderer.beginFrame(kFrame);
        scene->visit(renderer, {}, kWhite);
        renderer.endFrame();
        display.present();
    }
    const Image last = renderer.readPixels();  // waits until all is really drawn
    const std::chrono::duration<double, std::milli> taken = std::chrono::steady_clock::now() - start;

    std::printf("vuro: %d figures, %.3f ms a frame, %d draw calls\n", figures, taken.count() / frames,
                renderer.drawCalls());
    return argc > 3 && !last.savePng(argv[3]) ? 1 : 0;
}
