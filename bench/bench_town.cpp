// Draws a busy town off screen, and fails when it takes too much processor time, measured in what plain OpenGL takes in
// the same run for a scene that never changes: the ratio holds on fast and slow machines. With --window the bag is open
// over the town.
#include <epoxy/gl.h>

#include <algorithm>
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

using namespace vuro;

namespace {

constexpr Size kFrame{1280, 720};
constexpr int kRoles = 12;
constexpr int kRound = 8;  // frames: not each of them draws everything anew

constexpr const char* kVertexShader = R"(#version 300 es
layout(location = 0) in vec4 place;
out vec2 at;
void main() {
    at = place.xy * 0.5 + 0.5;
    gl_Position = vec4(place.xyz, 1.0);
})";

constexpr const char* kFragmentShader = R"(#version 300 es
precision highp float;
uniform sampler2D picture;
in vec2 at;
out vec4 result;
void main() { result = texture(picture, at) * vec4(0.9, 0.8, 0.7, 0.9); })";

// Large blended pictures and thousands of small triangles, as a town has them.
class Yardstick {
public:
    Yardstick() {
        for (const auto& [kind, text] :
             {std::pair(GL_VERTEX_SHADER, kVertexShader), {GL_FRAGMENT_SHADER, kFragmentShader}}) {
            const GLuint shader = glCreateShader(kind);
            glShaderSource(shader, 1, &text, nullptr);
            glCompileShader(shader);
            glAttachShader(program_, shader);
        }
        glLinkProgram(program_);

        std::vector<uint32_t> pixels(kSide * kSide);
        for (uint32_t i = 0; uint32_t & pixel : pixels) pixel = ++i * 2654435761u;
        glGenTextures(1, &texture_);
        glBindTexture(GL_TEXTURE_2D, texture_);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, kSide, kSide, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);

        std::vector<float> points;
        const auto addBox = [&points](float x, float y, float width, float height, float depth) {
            for (const auto& [right, up] : {std::pair(0, 0), {1, 0}, {0, 1}, {0, 1}, {1, 0}, {1, 1}})
                points.insert(points.end(), {x + width * right, y + height * up, depth, 1});
        };
        for (int layer = 0; layer < 3; ++layer) addBox(-1, -1, 2, 2, 0.9f);
        for (int row = 0; row < kRows; ++row) {
            for (int column = 0; column < kColumns; ++column)
                addBox(column * 2.f / kColumns - 1, row * 2.f / kRows - 1, 2.f / kColumns, 2.f / kRows, 0.1f);
        }
        count_ = GLsizei(points.size() / 4);
        glGenVertexArrays(1, &array_);
        glBindVertexArray(array_);
        GLuint buffer = 0;
        glGenBuffers(1, &buffer);
        glBindBuffer(GL_ARRAY_BUFFER, buffer);
        glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(std::span(points).size_bytes()), points.data(), GL_STATIC_DRAW);
        glEnableVertexAttribArray(0);
        glVertexAttribPointer(0, 4, GL_FLOAT, false, 0, nullptr);
        glBindVertexArray(0);
    }

    void draw() const {
        glDisable(GL_SCISSOR_TEST);
        glDepthMask(GL_TRUE);
        glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
        glEnable(GL_DEPTH_TEST);
        glDepthFunc(GL_LEQUAL);
        glEnable(GL_BLEND);
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        glUseProgram(program_);
        glBindSampler(0, 0);
        glActiveTexture(GL_TEXTURE0);
        glBindTexture(GL_TEXTURE_2D, texture_);
        glBindVertexArray(array_);
        glDrawArrays(GL_TRIANGLES, 0, count_);
        glBindVertexArray(0);
        glFinish();
    }

private:
    static constexpr int kSide = 512, kColumns = 160, kRows = 90;

    GLuint program_ = glCreateProgram(), texture_ = 0, array_ = 0;
    GLsizei count_ = 0;
};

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

bool fillTown(int figures) {
    SceneManager& world = SceneManager::getInstance();
    Director::runningScene()->add(world.shared_from_this());
    if (!world.loadMap("map/xiqicheng/xiqicheng.map", 90, 90)) return false;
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

bool openBag() {
    Node& layer = *Director::runningScene()->add(make<Node>(kFrame), 1);
    Node& mask = *layer.add(make<Panel>(kFrame, Color{6, 14, 35}));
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

template <class Work>
double cost(Work work) {
    const double start = processorMilliseconds();
    work();
    return processorMilliseconds() - start;
}

}  // namespace

int main(int argc, char** argv) {
    const bool window = argc > 1 && std::string_view(argv[1]) == "--window";
    if (window) --argc, ++argv;
    const int figures = argc > 1 ? std::atoi(argv[1]) : 0, frames = argc > 2 ? std::atoi(argv[2]) : 0;
    const double most = argc > 3 ? std::atof(argv[3]) : 0;
    if (figures < 1 || frames < kRound) {
        std::fputs("usage: bench_town [--window] FIGURES FRAMES [MOST [PICTURE.png]]\n", stderr);
        return 2;
    }
    Director::start({.title = "bench", .frame = kFrame, .offscreen = true});
    Director::runScene(make<Node>(kFrame));
    Random::seed(1);
    if (!fillTown(figures) || (window && !openBag())) return 1;
    const Yardstick yardstick;

    // Taken in turn, so that a busy machine slows both alike.
    std::vector<double> town, measure, ratios;
    for (int round = -2; round < frames / kRound; ++round) {
        double drawn = 0, measured = 0;
        for (int frame = 0; frame < kRound; ++frame) {
            Background::settle();
            drawn += cost([] {
                Director::step(Director::kFrameSeconds);
                glFinish();
            });
            measured += cost([&] { yardstick.draw(); });
        }
        if (round < 0) continue;  // the first ones load and compile
        town.push_back(drawn / kRound);
        measure.push_back(measured / kRound);
        ratios.push_back(drawn / measured);
    }
    const bool saved = argc <= 4 || Director::saveScreenshot(argv[4]);
    Director::stop();

    const auto middle = [](std::vector<double>& values) {
        std::ranges::nth_element(values, values.begin() + std::ssize(values) / 2);
        return values[values.size() / 2];
    };
    const double ratio = middle(ratios);
    std::printf("%s with %d figures: %.2f ms a frame, the yardstick %.2f; %.3f times as much",
                window ? "bag over a town" : "town", figures, middle(town), middle(measure), ratio);
    if (most > 0) std::printf(" of at most %g", most);
    std::puts("");
    return saved && (most <= 0 || ratio < most) ? 0 : 1;
}
