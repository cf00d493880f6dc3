/*
 * Runs small scripts through ScriptPlayer against a form with an edit box and a button, and checks
 * what Options::parse takes and refuses. Script::play moves the player on until it finishes or
 * fails and hands back the failure, so std::nullopt means that the script ran through.
 */
#include "app/Options.h"
#include "app/ScriptPlayer.h"
#include "base/Json.h"
#include "engine/layout/Layout.h"
#include "engine/widget/EditBox.h"
#include "support/Game.h"

namespace vuro {
namespace {

using testing::HasSubstr;

class Script : public testing::Test {
protected:
    Script() {
        form = game.scene().add(buildLayout(*parseJson(R"({"name": "form", "size": [600, 400], "children": [
            {"style": "edit", "name": "editName", "text": "old", "at": "top"},
            {"style": "button", "name": "btnOk", "at": "bottom"}]})")));
        form->find<Widget>("btnOk")->onClick([this] { ++clicks; });
    }

    std::optional<std::string> play(std::string_view text) {
        ScriptPlayer player(text);
        // The comma makes each check move the player on by a frame before asking whether it is
        // done. A failure ends the wait too, so only a script still running at the limit of 20
        // fails here.
        EXPECT_TRUE(game.waitUntil(
            [&] { return player.update(Director::kFrameSeconds), player.isFinished() || player.failure(); }, 20));
        game.frames();
        return player.failure();
    }

    Game game{{.start = Game::Start::Engine}};
    Node* form;
    int clicks = 0;
};

TEST_F(Script, WaitsTypesAndTaps) {
    form->setVisible(false);
    // The form appears late, so the script's first step really has to wait.
    form->after(1, [this] { form->setVisible(true); });
    EXPECT_EQ(play("# a comment\nwait form__btnOk\ntype editName 程 远山\nwait 0.1\ntap btnOk\nquit\ntap btnOk"),
              std::nullopt);
    EXPECT_EQ(game.textOf("editName"), "程 远山");
    // The script taps twice, but the second tap stands after quit and must not count.
    EXPECT_EQ(clicks, 1);
    EXPECT_TRUE(Director::isQuitting());
}

TEST_F(Script, FailingStepNamesItselfButNotWhatWasTyped) {
    const std::pair<const char*, const char*> cases[] = {
        {"\nwait nobody 0.2", "line 2: wait nobody 0.2: it did not appear"},
        {"tap btnOk__form", "line 1: tap btnOk__form: no such widget"},
        {"type btnOk hunter2", "line 1: type btnOk: it takes no text"},
        {"touch 1 x", "not a number"},
        {"key F13", "unknown key"},
        {"dance", "unknown step"},
        {"shot /tmp/never.png", "could not be saved"},
    };
    // A script that succeeds against expectation becomes an empty text, which holds none of the
    // messages and so fails.
    for (const auto& [script, failure] : cases) EXPECT_THAT(play(script).value_or(""), HasSubstr(failure));
}

TEST(Options, RefusesWhatItCannotHonour) {
    using Words = std::vector<std::string>;
    EXPECT_EQ(Options::parse(Words{"--size", "960x540", "--seconds", "1.5"}).frame, Size(960, 540));
    // In turn: an unknown option, a missing value, a word for a number, a size without its second
    // half, and a picture asked for with drawing off.
    for (const Words& words : {Words{"--dance"}, Words{"--data"}, Words{"--seconds", "soon"}, Words{"--size", "9"},
                               Words{"--no-draw", "--screenshot", "a.png"}}) {
        EXPECT_THROW(Options::parse(words), std::invalid_argument) << words[0];
    }
}

}  // namespace
}  // namespace vuro
