/*
 * Checks the tools that write stub descriptions of registered tables and run small demos on
 * screen. The stub tests compare the text built from a hand-made table and then the files written
 * for everything registered. The demo test calls functions by their registered names and reads the
 * log, the frames of a sprite and standard output.
 */
#include <filesystem>

#include "base/Text.h"
#include "engine/io/Files.h"
#include "engine/sprite/Sprite.h"
#include "engine/widget/RichText2.h"
#include "features/offline/InterfaceStubs.h"
#include "features/offline/OfflineGame.h"

namespace vuro {
namespace {

using testing::HasSubstr;
using testing::Not;

const Value kFunction = Value::opaque(0);

// The stubs are written with CRLF, while the raw strings here have plain line feeds.
std::string withCrLf(std::string_view text) { return replaceAll(text, "\n", "\r\n"); }

TEST(InterfaceStubs, ListOwnThenInheritedMembersThenNestedTables) {
    const Value parent = Value::table(
        {{"x", 2}, {"createSprite", kFunction}, {".parent", Value::table({{".classname", "Base"}, {"tooFar", 1}})}});
    // Its own x of 0.5 hides the parent's 2, and members of the grandparent are left out. So are
    // system, __a, _M and the numeric key. The text under "__" appears just as it is, with its own
    // quotes. createWithFile and createSprite are given a return type, createCopy is not.
    const Value table = Value::table({{".isclass", true},
                                      {".parent", parent},
                                      {"x", 0.5},
                                      {"sub", Value::table({{"y", false}})},
                                      {"system", Value::table({{"z", 1}})},
                                      {"createWithFile", kFunction},
                                      {"createCopy", kFunction},
                                      {"__", "\"5%\""},
                                      {"__a", 1},
                                      {"_M", 1},
                                      {7, 1}});
    EXPECT_EQ(dumpClassName("Foo", table, false), withCrLf(R"(--------------Foo------------------
---@class Foo : Base
Foo={
x=0.5;
---@return Foo
createWithFile=function () end;
createCopy=function () end;
__="5%";
---@return Foo
createSprite=function () end;
--------------Foo.sub------------------
---@class Foo.sub
sub={
y=false;
};
};
)"));

    Value nest = Value::table();
    // Built from the inside out, so level1 ends up outermost; the dump has to stop after level9.
    for (int level = 10; level > 0; --level) nest = Value::table({{valueToString("level", level), nest}});
    EXPECT_THAT(dumpClassName("Foo", nest, false), testing::AllOf(HasSubstr("level9={"), Not(HasSubstr("level10"))));
}

TEST(InterfaceStubs, AreWrittenForAllThatIsRegisteredOnceTheFolderExists) {
    const OfflineGame game;
    const auto before = std::filesystem::current_path();
    // The dump writes to a path relative to the current folder, so that folder is moved for the
    // test and put back afterwards.
    std::filesystem::current_path(Files::writableFolder());
    const std::string folder = Files::writableFolder() + "/dumpscriptinterface/";
    // The target folder isn't there yet; the dump doesn't create it and leaves a message in the
    // log.
    dump_script_register_data();
    EXPECT_THAT(Log::collected(), HasSubstr("cannot write dumpscriptinterface/"));

    Files::createFolder(folder);
    Registry::instance().callFunction("dump_script_register_data");
    std::filesystem::current_path(before);
    EXPECT_THAT(Files::read(folder + "HellRuleUI.stub").value_or(""), HasSubstr("\r\nsetDesc=function () end;\r\n"));
    EXPECT_THAT(Files::read(folder + "frames.stub").value_or(""), HasSubstr("enterNewMap=function"));
}

TEST(Demos, TheSamplesLinkSwitchesItsEmoticonAndTheGridTellsWhatIsTouched) {
    Game game({.draw = true});
    Registry::instance().callFunction("TestRichText");
    const auto& text = dynamic_cast<RichText2&>(*game.scene().find("TestRichText")->children().at(0));
    const Sprite* const emoticon = text.getSpriteFromTag(1001);
    ASSERT_TRUE(emoticon);
    // Touches alternate between running and stopping. The frame is noted after the touch and
    // compared after half a second, when a running emoticon shows another one.
    for (const bool runs : {true, false, true}) {
        game.touch(emoticon->worldBox().center());
        const Rect first = emoticon->frame().rect;
        game.wait(0.5);
        EXPECT_EQ(emoticon->frame().rect != first, runs);
    }
    EXPECT_THAT(Log::collected(), HasSubstr("ClickLink = abcd"));
    game.shot("demo_text");
    game.scene().find("TestRichText")->remove();

    Registry::instance().callFunction("ShowEmotePanel");
    // The middle of the third column in the second row, counted from (200, 250) with squares of
    // 48: the point (320, 178), reported as 13.
    game.touch({200 + 2.5 * 48, 250 - 1.5 * 48});
    EXPECT_THAT(Log::collected(), HasSubstr("fnSelected idx = 13"));
    game.shot("demo_emoticons");

    // This sample prints to standard output and not to the log, so the output is captured around
    // the call.
    testing::internal::CaptureStdout();
    Registry::instance().callFunction("src/test");
    EXPECT_EQ(testing::internal::GetCapturedStdout(), "pos:5\nlen:3\nkey:abc,ghi\n");
}

}  // namespace
}  // namespace vuro
