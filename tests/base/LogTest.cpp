/*
 * Checks how the log masks, stamps and bounds its lines, and how a signal copes with listeners
 * that misbehave. The log is shared by the tests: secrets, the console switch and collected lines
 * last from one to the next. The signal test also reads the log, where a listener's exception must
 * end up.
 */
#include <gmock/gmock.h>

#include "base/Log.h"
#include "base/Signal.h"
#include "base/Utf8.h"

namespace vuro {
namespace {

using testing::ContainsRegex;
using testing::HasSubstr;

TEST(Log, MasksSecrets) {
    Log::addSecret("hunter22");
    Log::addSecret("hunter22-and-more");
    // It overlaps the end of the secret before it, so "hunter22-and-more-of-it" must become one
    // mask with no tail left over.
    Log::addSecret("more-of-it");
    // The first three secrets must still be masked after 200 newer ones.
    for (int signIn = 0; signIn < 200; ++signIn) Log::addSecret(valueToString("later-", signIn));
    const std::pair<std::string, std::string> cases[] = {
        {R"({"sess":"a\"b","name":"x"})", R"({"sess":"***","name":"x"})"},
        {"user=me&password=p4&x=1", "user=me&password=***&x=1"},
        {R"({ ["access_token"]="t", ["pushToken"]=12})", R"({ ["access_token"]="***", ["pushToken"]=***})"},
        {R"("{\"sess\":\"abc\"}")", R"("{\"sess\":\"***\"}")"},
        {"said hunter22 twice: hunter22", "said *** twice: ***"},
        {"said hunter22-and-more", "said ***"},
        {"said hunter22-and-more-of-it again", "said *** again"},
        {R"(user_pw=p4&token="cut short\)", R"(user_pw=***&token="***)"},
        {"design: possess=3", "design: possess=3"},
    };
    for (const auto& [line, shown] : cases) EXPECT_EQ(Log::masked(line), shown);
}

TEST(Log, StampsLinesCutsThemAtAWholeCharacterAndStaysBounded) {
    Log::setConsole(false);
    cclog("ready %s");
    EXPECT_THAT(Log::collected(), ContainsRegex(R"(\[[0-9-]{5} [0-9:]{8} [0-9]{3}\]:ready %s)"));

    cclog("a\x1B[2Jb\r\n\tc");
    EXPECT_THAT(Log::collected(), HasSubstr("a?[2Jb?\n\tc"));

    std::string longLine;
    for (int i = 0; i < 3000; ++i) longLine += "侠";
    Log::clearCollected();
    // The 3000 characters take three bytes each, so a cut at a byte limit can fall inside one and
    // leave invalid UTF-8.
    cclog(longLine);
    EXPECT_LE(Log::collected().size(), Log::kMaxLineBytes + 1);
    EXPECT_TRUE(utf8::isValid(Log::collected()));

    for (int i = 0; i < 100; ++i) cclog(longLine);
    EXPECT_LE(Log::collected().size(), 256u * 1024);
}

TEST(Signal, SurvivesListenersThatCancelOrThrow) {
    Signal<int> signal;
    int heard = 0;
    Subscription second;
    // Cancels the second listener in mid-call and then throws. A total of 7 shows that the
    // cancelled one added no 100 and that the third still ran.
    const Subscription first = signal.subscribe([&](int) {
        second.cancel();
        throw std::runtime_error("broken listener");
    });
    second = signal.subscribe([&](int) { heard += 100; });
    signal.connect([&](int number) { heard += number; });
    signal(7);
    EXPECT_EQ(heard, 7);
    EXPECT_THAT(Log::collected(), HasSubstr("broken listener"));
}

}  // namespace
}  // namespace vuro
