/*
 * Runs the art tool as a program of its own on small recipes and checks the pictures, the messages
 * and the exit code. Each test writes its sources into a fresh folder, calls run(), and then reads
 * single pixels from the out folder or searches what the tool said. Several tests change a source
 * and run again, because the tool must notice what is out of date. The last test instead loads
 * finished sheets and a font with the client's own classes.
 */
#include <gmock/gmock.h>
#include <sys/wait.h>

#include <cstdlib>
#include <filesystem>

#include "base/Text.h"
#include "config/rewards/FaceConf.h"
#include "engine/io/Files.h"
#include "engine/render/Image.h"
#include "engine/sprite/SpriteFrame.h"
#include "engine/text/BitmapTextNode.h"

namespace vuro {
namespace {

using testing::HasSubstr;

class ArtTool : public testing::Test {
protected:
    // mkdtemp() replaces the six X in folder_ itself, so every path built later contains the real
    // name.
    ArtTool() { EXPECT_TRUE(mkdtemp(folder_.data())); }
    ~ArtTool() override { std::filesystem::remove_all(folder_); }

    void write(const std::string& path, std::string_view text) { Files::write(folder_ + "/" + path, text); }
    std::string made(const std::string& path) const { return folder_ + "/out/" + path; }
    bool isMade(const std::string& path) const { return std::filesystem::exists(made(path)); }
    Image picture(const std::string& path) const { return Image::load(made(path)).value(); }

    // What the tool said.
    std::string run(int expectedExit = 0) {
        const std::string command =
            "cd '" + folder_ + "' && '" VURO_ART_TOOL "' --source . --out out --times --missing >said 2>&1";
        // system() answers a wait status, not the exit code, so it has to be unpacked below. A
        // tool that crashes fails the check as well, and its output is shown.
        const int status = std::system(command.c_str());
        const std::string said = Files::read(folder_ + "/said").value_or("");
        EXPECT_TRUE(WIFEXITED(status) && WEXITSTATUS(status) == expectedExit) << said;
        return said;
    }

    std::string folder_ = testing::TempDir() + "art-XXXXXX";
};

TEST_F(ArtTool, WorksOutTemplatesSeriesFormulasAndColours) {
    write("res/art/a.json", R"({
        "tile/{n:2}.png": {"use": "tile", "side": "=2 + n * 2 ^ 2", "color": "$c", "for": {"n,c": [[1, "sky"], [2, "sky-0.5"]]}},
        "tile/plain.png": {"use": "tile", "size": [3, 2]},
        "tile/derived.png": {"use": "blueTile", "side": 7}})");
    write("res/art/b.json", R"({"palette": {"sky": "#2040C0"}, "templates": {"blueTile": {"use": "tile", "color": "sky", "side": 5}, "tile": {
        "params": {"side": 4, "color": "#FF0000/0.5"}, "size": ["$side", "$side"], "layers": [
            {"for": {"x": "0..2"}, "if": "=1 - x % 2", "rect": ["$x", 0, 1, 1], "fill": "$color"}]}}})");
    run();

    // For n = 1 the side is 2 + 1 * 2 ^ 2 = 6, and {n:2} writes the number as 01. The condition 1
    // - x % 2 gives 1, 0, 1 for x = 0, 1, 2, so row 0 is painted in columns 0 and 2 and everything
    // else stays transparent.
    const Image first = picture("tile/01.png");
    EXPECT_EQ(first.width, 6);
    EXPECT_EQ(first.at(2, 0), Color::rgb(0x2040C0));
    EXPECT_EQ(first.at(1, 0).a, 0);
    EXPECT_EQ(first.at(0, 5).a, 0);
    // "sky-0.5" halves each channel: 20, 40, C0 become 10, 20, 60.
    EXPECT_EQ(picture("tile/02.png").at(0, 0), Color::rgb(0x102060));
    EXPECT_EQ(picture("tile/plain.png").width, 3);
    // This recipe names no colour, so the template's default holds, whose opacity of 0.5 becomes
    // 0x80.
    EXPECT_EQ(picture("tile/plain.png").at(0, 0), Color::rgba(0xFF000080));
    // The recipe's 7 wins over the 5 in blueTile, which would win over the 4 in tile. The colour
    // still comes from blueTile.
    EXPECT_EQ(picture("tile/derived.png").width, 7);
    EXPECT_EQ(picture("tile/derived.png").at(0, 0), Color::rgb(0x2040C0));
}

TEST_F(ArtTool, AMotifIsCentredAndSizedLikeAnEmoji) {
    write("res/art/a.json", R"({"templates": {"leftHalf": {"layers": [{"rect": [0, 0, 36, 72], "fill": "#FF0000"}]}},
        "sign.png": {"size": [16, 16], "layers": [{"emoji": "leftHalf", "size": 8, "at": [10, 6]}]}})");
    run();

    const Image sign = picture("sign.png");
    // A motif is drawn in a square of 72 units, so size 8 scales it by 1/9 and the rectangle
    // becomes 4 by 8 pixels. Centred on 10, 6 the square starts at 6, 2, so red covers x 6 to 9
    // and y 2 to 9. The points tested are two corners and their neighbours just outside.
    EXPECT_EQ(sign.at(6, 2), Color::rgb(0xFF0000));
    EXPECT_EQ(sign.at(9, 9), Color::rgb(0xFF0000));
    for (const auto& [x, y] : {std::pair(5, 2), {6, 1}, {10, 9}, {9, 10}}) EXPECT_EQ(sign.at(x, y).a, 0);
}

TEST_F(ArtTool, MakesOnlyWhatChangedAndRemovesWhatLostItsRecipe) {
    // Rewrites the whole shared file, so that a call can change the colour or the side alone.
    const auto share = [&](const std::string& color, const std::string& side) {
        write("res/art/shared.json", R"({"palette": {"sky": ")" + color + R"("}, "templates": {
            "outer": {"use": "inner"}, "inner": {"size": )" +
                                         side + R"(, "layers": [{}]}}})");
    };
    share("#0000FF", "4");
    write("res/art/a.json",
          R"({"colored.png": {"size": 4, "layers": [{"fill": "sky"}]}, "nested.png": {"use": "outer"}})");
    write("res/art/b.json", R"({"digits.fnt": {"characters": "12", "style": {}}})");
    write("out/foreign.txt", "not the tool's");
    // Three recipes, though the font also makes a picture, which isn't counted by itself.
    EXPECT_THAT(run(), HasSubstr("made 3 of 3"));
    EXPECT_EQ(run(), "");

    // Only colored.png uses the palette's sky, so nested.png must not be made again although the
    // same file changed.
    share("#00FF00", "4");
    EXPECT_THAT(run(), AllOf(HasSubstr("colored.png"), HasSubstr("made 1 of")));
    // nested.png names only "outer", so the change has to be followed through to "inner".
    share("#00FF00", "8");
    EXPECT_THAT(run(), AllOf(HasSubstr("nested.png"), HasSubstr("made 1 of")));
    // The recipe is digits.fnt, and the loss of its picture must be enough to make it again.
    std::filesystem::remove(made("digits.png"));
    EXPECT_THAT(run(), AllOf(HasSubstr("digits.fnt"), HasSubstr("made 1 of")));

    write("res/art/b.json", "{}");
    run();
    EXPECT_FALSE(isMade("digits.fnt") || isMade("digits.png"));
    // foreign.txt lies in the out folder but never came from a recipe, so it has to survive the
    // clearing.
    EXPECT_TRUE(isMade("colored.png") && isMade("foreign.txt"));
}

TEST_F(ArtTool, NamesAFaultyRecipeAndMakesTheOthers) {
    // Each pair holds the inside of a JSON object, without its braces, and a part of the expected
    // complaint.
    const std::pair<std::string, std::string> kFaults[] = {
        {R"("x.png": {"size": 4, "layers": [{"fill": "mauve"}]})", "unknown colour \"mauve\""},
        {R"("x.png": {"size": 4, "layers": [{"fil": "#FFFFFF"}]})", "no \"fil\""},
        {R"("x.png": {"size": 4, "layers": [{"path": "M0 0L3"}]})", "a number is missing"},
        {R"("x.png": {"size": "=4 / 0"})", "can't work out"},
        {R"("x.png": {"size": "$side"})", "\"side\" has no value"},
        {R"("x.png": {"layers": []})", "size 0 x 0"},
        {R"("x.png": {"use": "loop"}, "templates": {"loop": {"use": "loop"}})", "uses itself"},
        {R"("x.mp3": {"seconds": 1, "voices": []})", "silent"},
        {R"("x.bin": {})", "unknown kind"},
        {R"("../x.png": {"size": 4})", "outside the resource folder"},
    };
    for (const auto& [recipe, complaint] : kFaults) {
        // Without this, a good.png from the round before would hide that the tool gave up at the
        // faulty recipe.
        std::filesystem::remove(made("good.png"));
        write("res/art/a.json", "{" + recipe + R"(, "good.png": {"size": 4}})");
        EXPECT_THAT(run(1), AllOf(HasSubstr("a.json: "), HasSubstr(complaint)));
        EXPECT_TRUE(isMade("good.png")) << recipe;
    }
}

TEST_F(ArtTool, PaintsTheGroundOfAMapFileAndAgainWhenThatChanges) {
    write("res/map/props.txt", "mat lies");
    write("res/art/a.json", R"({"g.png": {"kind": "ground", "map": "a.map",
        "grounds": [{"name": "land", "color": "#00FF00", "grain": 0},
                    {"name": "sea", "color": "#0000FF", "grain": 0, "rim": [[-8, "#FFFF00"], [0, "#FFFF00"], [1, "#FFFF00/0"]]}],
        "marks": {"mat": {"size": [40, 40], "layers": [{"rect": [0, -20, 20, 40], "fill": "#FF0000"}]}}}})");
    const auto writeMap = [&](const std::string& rest) {
        write("res/a.map", "[map]\nsquare = 16\npicture = g.png\n[legend]\n. = land\n~ = sea\n[ground]\n" + rest);
    };
    const Color land = Color::rgb(0x00FF00), sea = Color::rgb(0x0000FF);
    writeMap("..~\n...\n[props]\nmat 4 2 flipped");
    run();
    // Each map square is 256 pixels wide, so three make 768, cut into pictures of 512 and 256. The
    // sea starts at x = 512 in the upper row: 2 pixels inside it is blue, while 508 lies 4 pixels
    // outside, within the rim of 8.
    const Image left = picture("g_000.png"), right = picture("g_001.png");
    EXPECT_EQ(right.width, 256);
    EXPECT_EQ(right.at(2, 100), sea);
    EXPECT_EQ(right.at(100, 400), land);
    EXPECT_EQ(left.at(508, 100), Color::rgb(0xFFFF00));
    // The mark's red half lies right of its centre, and flipping moves it to the left. The two
    // points fit a centre at 72, 472, ten pixels from each.
    EXPECT_EQ(left.at(62, 472), Color::rgb(0xFF0000));
    EXPECT_EQ(left.at(82, 472), land);

    // Two squares fill just one picture of 512, so the second one from the run before must
    // disappear.
    writeMap("~.");
    run();
    EXPECT_EQ(picture("g_000.png").at(100, 100), sea);
    EXPECT_FALSE(isMade("g_001.png"));

    writeMap("..\n.");
    EXPECT_THAT(run(1), HasSubstr("a.map, line 9: "));
    writeMap("..\n[legend]\nx = lava");
    EXPECT_THAT(run(1), HasSubstr("unknown ground \"lava\""));
}

TEST_F(ArtTool, ListsNamedResourcesThatNothingProvides) {
    write("res/art/a.json", R"({"ui/drawn.png": {"size": 4}})");
    write("res/ui/real.png", "a real file");
    write("res/layouts/Shop.json", R"({"image": "ui/lacking.jpg"})");
    // The first two names are provided, one by a recipe despite its "res/" in front and one by a
    // file. "ui/%d.png" and ".png" name no single resource and must not be reported.
    write("src/Shop.cpp",
          R"(show("res/ui/drawn.png", "ui/real.png", "ui/%d.png", ".png"); play("sound/lacking.mp3");)");
    run();
    // The first run also reports what it made; only the second says nothing but the missing names.
    EXPECT_EQ(run(), "sound/lacking.mp3 (src/Shop.cpp)\nui/lacking.jpg (res/layouts/Shop.json)\n");
}

TEST(MadeArt, TheClientReadsItsSheetsAndFonts) {
    for (const FaceConf::Row& face : FaceConf::dataTb()) {
        ASSERT_TRUE(SpriteFrameCache::addSheet(strformat("ui/richTextImg/f%d.plist", face.index / 10)));
        // Goes one past the last frame on purpose: with 3 frames, 0 to 2 must be found and 3 must
        // not. A face's sheet is its index divided by ten, so face 23 lies in f2.
        for (int frame = 0; frame <= face.frameNumber; ++frame) {
            const std::string name = strformat("ui/richTextImg/f%d/%05d.png", face.index, frame);
            EXPECT_EQ(SpriteFrameCache::find(name).has_value(), frame < face.frameNumber) << name;
        }
    }
    BitmapTextNode tab("装备");
    ASSERT_TRUE(tab.setFontFile("godui/fnt/tab05.fnt"));
    EXPECT_NEAR(tab.width(), 50, 4);
}

}  // namespace
}  // namespace vuro
