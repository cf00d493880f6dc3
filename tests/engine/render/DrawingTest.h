/*
 * Gives drawing tests a display off screen, an empty scene and a temporary folder for resources,
 * and takes them down again. A test puts files in with addFile() and nodes with place(), lets time
 * pass with advance(), and calls shoot() to draw one frame into picture. pixel(), expectPixels()
 * and inked() read that picture, so they show the state of the latest shoot(). Coordinates count
 * from the lower left.
 */
#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>

#include "engine/io/Files.h"
#include "engine/render/Display.h"
#include "engine/render/Renderer.h"
#include "engine/render/TextureCache.h"
#include "engine/scene/Node.h"
#include "engine/scene/Stage.h"
#include "engine/sprite/SpriteFrame.h"

namespace vuro {

// A scene on a display off screen, without the frame loop, and a resource folder of its own.
class DrawingTest : public testing::Test {
protected:
    static constexpr Color kRed{255, 0, 0}, kGreen{0, 255, 0}, kBlue{0, 0, 255};

    explicit DrawingTest(Size frame = {200, 100}) : display({.frame = frame, .offscreen = true}), units(frame) {
        // mkdtemp replaces the X's of folder_ in place, so the destructor later removes the right
        // folder. The lookups are forgotten because they may come from the folder of an earlier
        // test.
        Files::setWritableFolder(mkdtemp(folder_.data()));
        Files::forgetLookups();
        Stage::setInScene(*scene, true);
    }

    // The order matters: the scene leaves the stage, its nodes are released and freed, and then
    // the caches drop their textures. The display is a member and goes after this body, so the
    // graphics context still exists while textures are destroyed.
    ~DrawingTest() override {
        Stage::setInScene(*scene, false);
        scene.reset();
        Stage::freeRetiredNodes();
        SpriteFrameCache::removeAll();
        TextureCache::removeAll();
        std::filesystem::remove_all(folder_);
    }

    void addFile(const std::string& path, std::string_view bytes) {
        ASSERT_TRUE(Files::write(Files::createDownloadDir() + "/res/" + path, bytes));
        // A lookup may have remembered that the file was missing, or where another one was found.
        Files::forgetLookups();
    }

    // Red and green above, blue and white below.
    static Image quarters(int width, int height) {
        Image image(width, height);
        for (int y = 0; y < height; ++y) {
            for (int x = 0; x < width; ++x) {
                image.at(x, y) = y < height / 2 ? (x < width / 2 ? kRed : kGreen) : (x < width / 2 ? kBlue : kWhite);
            }
        }
        return image;
    }

    static TexturePtr textureOf(Image image) { return std::make_shared<Texture>(std::move(image)); }

    template <class T>
    T* place(const Ref<T>& node, Vec2 lowerLeft = {}) {
        // With the anchor at zero, the position is that of the lower left corner. The returned
        // pointer doesn't own the node.
        node->setAnchor({});
        node->setPosition(lowerLeft);
        return scene->add(node);
    }

    void advance(double seconds) {
        Stage::beginFrame();
        Stage::advanceNodes(seconds);
        Stage::freeRetiredNodes();
    }

    // Paint runs after the scene and so draws over it. The pixels are copied into picture, and
    // nothing is presented.
    void shoot(const std::function<void()>& paint = [] {}) {
        renderer.beginFrame(units);
        scene->visit(renderer, {}, kWhite);
        paint();
        renderer.endFrame();
        picture = renderer.readPixels();
    }

    // From the lower left.
    Color pixel(int x, int y) const { return picture.at(x, picture.height - 1 - y); }

    struct Probe {
        int x, y;
        Color color;
    };
    void expectPixels(std::initializer_list<Probe> probes) const {
        for (const auto& [x, y, color] : probes) {
            const Color found = pixel(x, y);
            // Two steps per channel are allowed for rounding in the blending; alpha isn't
            // compared.
            const int off = std::max({abs(found.r - color.r), abs(found.g - color.g), abs(found.b - color.b)});
            EXPECT_LE(off, 2) << "at " << x << ", " << y << std::hex << ": " << found.toRgba() << " for "
                              << color.toRgba();
        }
    }

    // The box around the pixels that pass the test; by default, around all that aren't black.
    Rect inked(const std::function<bool(Color)>& counts = [](Color c) { return c.r + c.g + c.b > 0; }) const {
        int left = picture.width, bottom = picture.height, right = 0, top = 0;
        for (int y = 0; y < picture.height; ++y) {
            for (int x = 0; x < picture.width; ++x) {
                if (!counts(pixel(x, y))) continue;
                left = std::min(left, x), bottom = std::min(bottom, y);
                // Right and top lie one past the last pixel, so pixels 40 to 59 give a width of
                // 20. If none counts, right stays 0 and the box is empty.
                right = std::max(right, x + 1), top = std::max(top, y + 1);
            }
        }
        return right == 0 ? Rect() : Rect(left, bottom, right - left, top - bottom);
    }

    // The renderer belongs to the display, so the display must be declared first. Units start as
    // the frame's size, which makes a unit one pixel until a test changes them.
    Display display;
    Renderer& renderer = display.renderer();
    Size units;
    Ref<Node> scene = make();
    Image picture;

private:
    std::string folder_ = testing::TempDir() + "vuro-drawing-XXXXXX";
};

}  // namespace vuro
