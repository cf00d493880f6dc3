/*
 * Draws small scenes and shapes and checks the pixels, the number of draw calls and the contents
 * of the texture cache. Most tests pass their drawing to shoot(), which wraps it in a frame and
 * reads the picture back. The cache tests add resource files first and then load, replace or drop
 * them, watching what shown sprites and waiting callbacks get. The last test concerns the process
 * rather than drawing: it checks which behaviour a driver gets when it destroys a mutex.
 */
#include "engine/render/DrawingTest.h"

#include <dlfcn.h>
#include <pthread.h>

#include <future>
#include <thread>

#include "engine/Background.h"
#include "engine/render/Atlas.h"
#include "engine/render/Gl.h"
#include "engine/render/HueMatrix.h"
#include "engine/sprite/KMResourceManager.h"
#include "engine/text/TextNode.h"

namespace vuro {
namespace {

using RendererTest = DrawingTest;
using TextureCacheTest = DrawingTest;

TEST_F(RendererTest, BlendsAndAddsInOneDrawCall) {
    const Texture halfRed(Image(10, 10, kRed.withAlpha(128)));
    shoot([&] {
        renderer.fillRect({0, 0, 40, 10}, {}, kBlue);
        renderer.drawTexture(halfRed, halfRed.bounds(), {0, 0, 10, 10}, {});
        renderer.drawTexture(halfRed, halfRed.bounds(), {10, 0, 10, 10}, {}, kWhite, Blend::Additive);
        renderer.drawTexture(halfRed, halfRed.bounds(), {20, 0, 10, 10}, {}, kWhite.withAlpha(128));
    });
    // The alpha is 128/255, about 0.5. Over blue that gives red 128 and blue 127; added, the blue
    // stays 255. Half transparent once more it is about 0.25, so red 64 and blue 255 - 64 = 191.
    expectPixels({{5, 5, {128, 0, 127}}, {15, 5, {128, 0, 255}}, {25, 5, {64, 0, 191}}, {35, 5, kBlue}});
    // A plain fill, textures and both ways of blending must fit in one batch; a change of state
    // between them would show as a second call.
    EXPECT_EQ(renderer.drawCalls(), 1);
}

TEST_F(RendererTest, ClipsAndColorMatricesNest) {
    const Rect all({}, units);
    shoot([&] {
        renderer.pushClip({10, 10, 50, 50});
        // A clip is cut with the one around it: 10 to 60 and 40 to 140 leave 40 to 60, the box of
        // 20 expected below.
        renderer.pushClip({40, 40, 100, 100});
        renderer.pushColorMatrix({{0, 0, 0, 0, 0, 0, 0, 1, 0}});  // green to blue
        renderer.pushColorMatrix({{0, 0, 0, 1, 0, 0, 0, 0, 0}});  // red to green
        // The matrix pushed last works first: red becomes green, and the outer one turns that
        // green into blue. In the other order the red would not become blue.
        renderer.fillRect(all, {}, kRed);
        renderer.popColorMatrix();
        renderer.popColorMatrix();
        renderer.popClip();
        renderer.fillRect({0, 0, 20, 20}, {}, kRed);
        // This clip begins at x = 100, outside the outer one that ends at 60, so nothing is left
        // of it. White drawn there would widen both boxes below.
        renderer.pushClip({100, 0, 10, 10});
        renderer.fillRect(all, {}, kWhite);
        renderer.popClip();
        renderer.popClip();
    });
    EXPECT_EQ(inked([](Color c) { return c.b == 255; }), Rect(40, 40, 20, 20));
    EXPECT_EQ(inked([](Color c) { return c.r == 255; }), Rect(10, 10, 10, 10));
}

TEST_F(RendererTest, AColorIdTurnsTheHueAndLeavesWhiteAlone) {
    Sprite* sprite = place(make<Sprite>(textureOf(quarters(20, 20))));
    // A turn by 120 degrees takes red to green and 240 takes it to blue. 360 is no full turn but
    // removes the color: red leaves a grey of 255 × 0.299 = 76. 0 and 361 change nothing.
    const std::pair<int, Color> redBecomes[] = {
        {120, kGreen}, {240, kBlue}, {360, {76, 76, 76}}, {0, kRed}, {361, kRed}};
    for (const auto& [id, color] : redBecomes) {
        sprite->setColorMatrix(getColorSwitchMat3(id));
        shoot();
        expectPixels({{5, 15, color}, {15, 5, kWhite}});
    }
}

TEST_F(RendererTest, KeepsThePicturesProportionsInAnySurface) {
    // A square of 50 units on a surface of 200 by 100 pixels is scaled by the smaller factor,
    // 100/50 = 2. The picture is therefore 100 by 100, and the clip (25, 0, 25, 10) becomes (50,
    // 0, 50, 20).
    units = {50, 50};
    shoot([&] {
        renderer.pushClip({25, 0, 25, 10});
        renderer.fillRect({Vec2(), units}, {}, kRed);
    });
    EXPECT_EQ(Size(picture.width, picture.height), Size(100, 100));
    EXPECT_EQ(inked(), Rect(50, 0, 50, 20));
    // The factor is 160/16 = 10, so the height is 90, and (200 - 90)/2 = 55 remains on either
    // side.
    EXPECT_EQ(letterbox({16, 9}, {160, 200}), Rect(0, 55, 160, 90));
}

TEST_F(RendererTest, NeighboursInTheAtlasDoNotBleedAndUnsmoothedPixelsStaySquare) {
    const Texture red(Image(2, 2, kRed)), green(Image(2, 2, kGreen));
    Texture smooth(quarters(2, 2)), square(quarters(2, 2));
    square.setSmooth(false);
    shoot([&] {
        float x = 0;
        // The type is spelled out because the pointers differ: two point to const textures and two
        // don't, so the list's type could not be deduced.
        for (const Texture* texture : std::initializer_list<const Texture*>{&red, &green, &smooth, &square}) {
            renderer.drawTexture(*texture, texture->bounds(), {x, 0, 40, 40}, {});
            x += 40;
        }
    });
    // Smoothed, the red and green centres lie at 90 and 110. Pixel 99 has its centre at 99.5,
    // which is 9.5/20 = 0.475 of the way: green 121, red 134. Unsmoothed, the color changes
    // sharply between 139 and 140. Pixels 39 and 40 are at the edges of two textures and show no
    // trace of the other.
    expectPixels({{39, 0, kRed}, {40, 39, kGreen}, {99, 39, {134, 121, 0}}, {139, 39, kRed}, {140, 39, kGreen}});
}

TEST_F(RendererTest, TheAtlasReusesRoomButNotWhileABatchShowsIt) {
    for (int round = 0; round < 5; ++round) {
        shoot([&] {
            for (int i = 0; i < 20; ++i) {
                // The texture is gone at the end of each turn, but its drawing still waits in the
                // batch. If its room were given away before the batch is drawn, the red first one
                // would show the green of a later one.
                const Texture passing(Image(250, 250 - round * 10, i == 0 ? kRed : kGreen));
                renderer.drawTexture(passing, passing.bounds(), {i * 10, 0, 10, 10}, {});
            }
        });
        expectPixels({{5, 5, kRed}, {195, 5, kGreen}});
        EXPECT_EQ(renderer.drawCalls(), 1);
    }
    // A hundred textures have come and gone by now, so one page is enough only if their room is
    // used again. The height shrinks from round to round, so the freed rooms don't simply match.
    EXPECT_EQ(Atlas::pageCount(), 1);
}

TEST_F(RendererTest, DrawsIntoATextureInTheMiddleOfAFrame) {
    const Texture source(quarters(20, 20));
    shoot([&] {
        // Drawing into the texture must ignore this clip, which begins at x = 100, and must put it
        // back afterwards along with the frame as target.
        renderer.pushClip({100, 0, 30, 100});
        renderer.fillRect({Vec2(), units}, {}, {9, 9, 9});
        const TexturePtr drawn = renderer.renderToTexture({40, 40}, [&] {
            renderer.drawTexture(source, source.bounds(), {0, 0, 20, 20}, {});
        });
        // The exception has to reach the caller, and the target and clip must be restored on that
        // way too, or the next drawing would land in the wrong place.
        EXPECT_THROW(renderer.renderToTexture({4, 4}, [] { throw 1; }), int);
        renderer.drawTexture(*drawn, drawn->bounds(), {100, 0, 40, 40}, {});
    });
    // The source fills the lower left 20 by 20 of the texture. The rest of it stays transparent,
    // so the grey of 9 shows through at (105, 30).
    expectPixels({{105, 15, kRed}, {115, 5, kWhite}, {105, 30, {9, 9, 9}}});
    EXPECT_EQ(inked(), Rect(100, 0, 30, 100));
}

TEST_F(RendererTest, ALaterModelCoversAnEarlierOneWhateverTheirDepths) {
    // The three corners (-1, -1), (3, -1) and (-1, 3) make one triangle that covers the whole
    // view, so no vertex buffer is needed. z goes through unchanged, as w is 1.
    const GLuint program = gl::buildProgram(R"(#version 300 es
        uniform float z;
        void main() { gl_Position = vec4(gl_VertexID == 1 ? 3.0 : -1.0, gl_VertexID == 2 ? 3.0 : -1.0, z, 1.0); })",
                                            R"(#version 300 es
        uniform highp vec4 color;
        out highp vec4 result;
        void main() { result = color; })");
    const auto fill = [&](const ModelPass& pass, float z, Color color) {
        glUseProgram(program);
        // A model is given its own range of depths, centre plus or minus radius, and must keep
        // within it; -0.9 is close to the near end and 0.9 close to the far end.
        glUniform1f(glGetUniformLocation(program, "z"), pass.depthCenter + z * pass.depthRadius);
        glUniform4f(glGetUniformLocation(program, "color"), color.r / 255.f, color.g / 255.f, color.b / 255.f, 1);
        glDrawArrays(GL_TRIANGLES, 0, 3);
    };
    // The later model lies far back in its range and the earlier ones near the front, and still it
    // must cover them. With 512 earlier models this has to hold for a long row of ranges as well.
    for (const int earlierModels : {1, 512}) {
        shoot([&] {
            for (int i = 0; i < earlierModels; ++i) renderer.drawModel([&](auto& pass) { fill(pass, -0.9f, kRed); });
            renderer.drawModel([&](const ModelPass& pass) {
                // Within one model depth still decides: the red drawn afterwards at 0.9 is farther
                // away than the green at 0.8 and stays hidden.
                fill(pass, 0.8f, kGreen);
                fill(pass, 0.9f, kRed);
            });
            renderer.fillRect({0, 0, 10, 10}, {}, kBlue);
        });
        expectPixels({{50, 50, kGreen}, {5, 5, kBlue}});
    }
}

TEST(DisplayTest, MeasuresWithoutDrawing) {
    // With draw off, layout must work as usual, since sizes come from the font and the image. Two
    // characters of size 20 give a width of 40, yet no draw call is made and there are no pixels
    // to read.
    Display display({.frame = {320, 200}, .offscreen = true, .draw = false});
    const auto label = make<TextNode>("剑侠", 20);
    const auto sprite = label->add(make<Sprite>(std::make_shared<Texture>(Image(30, 10, kWhite))));
    display.renderer().beginFrame({320, 200});
    label->visit(display.renderer(), {}, kWhite);
    display.renderer().endFrame();
    display.present();
    EXPECT_EQ(label->size(), Size(40, 24));
    EXPECT_EQ(sprite->size(), Size(30, 10));
    EXPECT_EQ(display.renderer().drawCalls(), 0);
    EXPECT_TRUE(display.renderer().readPixels().empty());
}

TEST_F(TextureCacheTest, AMissingImageIsListedStoodInForAndAskedForAgain) {
    // Forty bytes hold the PNG signature and the header with the size, 33 bytes together, but no
    // complete pixel data. The damage thus shows only when the image itself is decoded.
    addFile("t/damaged.png", quarters(8, 8).toPng().substr(0, 40));
    EXPECT_FALSE(TextureCache::load("t/damaged.png"));
    EXPECT_FALSE(KMResourceManager::getUiSprite("res/t/late.png"));
    // Paths are listed without the leading res/, however they were asked for.
    EXPECT_THAT(TextureCache::missingImages(), testing::IsSupersetOf({"t/damaged.png", "t/late.png"}));
    // A sprite of a missing image shows a substitute with bright marks on it, so it is visible on
    // the screen. The substitute doesn't count as the image: imageExists() remains false.
    place(make<Sprite>("t/late.png"));
    shoot();
    EXPECT_FALSE(inked([](Color c) { return c.g > 200; }).empty()) << "no label";
    EXPECT_FALSE(TextureCache::imageExists("t/late.png"));

    addFile("t/late.png", quarters(8, 6).toPng());
    // The earlier failure must not be remembered: once the file is there, the real image of 8 by 6
    // comes instead of the substitute.
    EXPECT_EQ(TextureCache::loadOrStandIn("t/late.png")->size(), Size(8, 6));
    EXPECT_EQ(TextureCache::load("res/t/late.png"), TextureCache::load("t/late.png"));
    EXPECT_THAT(TextureCache::missingImages(), testing::Not(testing::Contains("t/late.png")));
}

TEST_F(TextureCacheTest, BackgroundLoadsAnswerLaterOnceEach) {
    addFile("t/a.png", quarters(8, 8).toPng());
    std::vector<TexturePtr> answers;
    for (const char* path : {"t/a.png", "res/t/a.png", "t/none.png"}) {
        TextureCache::loadInBackground(path, [&](TexturePtr texture) { answers.push_back(texture); });
    }
    // Loads the same image while the background requests are under way. Their callbacks must then
    // get this very texture, not a second copy, whether they asked with res/ or without.
    const TexturePtr loadedMeanwhile = TextureCache::load("t/a.png");
    TextureCache::loadInBackground("t/a.png", [&](TexturePtr texture) { answers.push_back(texture); });
    Background::settle();
    // settle() finishes the work but calls nobody back, not even for the image that was loaded
    // already when it was asked for. The four answers come with runCompletions(), with null for
    // the missing file.
    EXPECT_TRUE(answers.empty());
    Background::runCompletions();
    EXPECT_THAT(answers, testing::UnorderedElementsAre(loadedMeanwhile, loadedMeanwhile, loadedMeanwhile, nullptr));
}

TEST_F(TextureCacheTest, ShownSpritesFollowAReloadAndSurviveRemoval) {
    addFile("t/photo.png", Image(20, 20, kRed).toPng());
    addFile("t/idle.png", Image(4, 4, kRed).toPng());
    place(make<Sprite>("t/photo.png"));
    TextureCache::load("t/idle.png");
    shoot();
    // The sprite still holds the photo, while the idle texture is held by the cache alone and is
    // dropped.
    KMResourceManager::removeUnusedResource();
    EXPECT_FALSE(TextureCache::find("t/idle.png"));

    addFile("t/photo.png", quarters(40, 40).toPng());
    // The new image is 40 by 40, but the sprite keeps its 20 by 20: its quarters are squeezed into
    // that, and (25, 5) beside it stays black.
    EXPECT_TRUE(TextureCache::reload("t/photo.png"));
    addFile("t/photo.png", "<html>");
    // A file that is no image fails to reload and leaves the picture as it was. Emptying the cache
    // doesn't take the texture from the sprite that shows it.
    EXPECT_FALSE(TextureCache::reload("t/photo.png"));
    TextureCache::removeAll();
    shoot();
    expectPixels({{15, 15, kGreen}, {5, 5, kBlue}, {25, 5, kBlack}});
}

// Else that thread would write into memory that somebody else has by then.
TEST(GraphicsDriver, DestroysNoMutexThatAThreadIsStillLeaving) {
    // As a driver finds it that is loaded later.
    const auto destroy = reinterpret_cast<int (*)(pthread_mutex_t*)>(dlsym(RTLD_DEFAULT, "pthread_mutex_destroy"));
    // The thread holds the mutex for 50 milliseconds more. An ordinary destroy would report it as
    // busy or return at once; the one found here has to wait for the unlock and then succeed.
    pthread_mutex_t mutex = PTHREAD_MUTEX_INITIALIZER;
    std::promise<void> locked;
    std::atomic<bool> left = false;
    std::thread thread([&] {
        pthread_mutex_lock(&mutex);
        locked.set_value();
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
        left = true;
        pthread_mutex_unlock(&mutex);
    });
    // Without this wait, the destroy could come before the thread has locked the mutex, and
    // nothing would be tested.
    locked.get_future().wait();
    EXPECT_EQ(destroy(&mutex), 0);
    // Set just before the unlock, so it proves that destroy did not return while the mutex was
    // held.
    EXPECT_TRUE(left);
    thread.join();
}

}  // namespace
}  // namespace vuro
