#include "network/http/KMHttpRequest.h"

#include "network/http/http.h"
#include "support/Loopback.h"
#include "support/Sandbox.h"

namespace vuro {
namespace {

using namespace KMHttpRequest;
using loopback::httpReply;
using testing::ElementsAre, testing::EndsWith, testing::StartsWith;

struct KMHttpRequestTest : Sandbox {
    Retrying threeTries(std::optional<Verdict> verdict) {
        Retrying how{.maxTries = 3};
        how.onOk = [this](KMHttpPostFile& request, bool, int, int) { ends.push_back("ok " + request.getRecvInfo()); };
        how.onFail = [this](const Failure& failure) {
            ends.push_back(valueToString(failure.failCode, " ", failure.err, failure.code2));
        };
        if (verdict) how.validate = [verdict](auto&&...) { return *verdict; };
        return how;
    }

    loopback::Server server = loopback::web([](const std::string& asked) {
        return httpReply(R"({"u":"a\/b"})", asked.find("/bad") == std::string::npos ? 200 : 500);
    });
    std::vector<std::string> ends;
};

TEST_F(KMHttpRequestTest, WritesParametersIntoTheQuery) {
    const Value params = Value::table({{"a", 1}, {"b", "x&y"}});
    const std::tuple<std::string, Value, bool, std::string> cases[] = {
        {"/p", params, false, "/p?a=1&b=x%26y"},
        {"/p", params, true, "/p?a=1&b=x&y"},
        {"/p?k", params, false, "/p?k&a=1&b=x%26y"},
        {"/p", {}, false, "/p"},
    };
    for (const auto& [path, given, noEncode, asked] : cases) {
        EXPECT_TRUE(HttpGet(server.url(path), given, nullptr, 30, noEncode));
        settle();
        EXPECT_THAT(server.heard().back(), StartsWith("GET " + asked + ' '));
    }
    EXPECT_FALSE(HttpGet("", params, nullptr));
    EXPECT_FALSE(HttpPost(server.url(), {}, nullptr, 30, Upload{"", put("file", "x")}));
}

TEST_F(KMHttpRequestTest, ARetryingRequestEndsExactlyOnce) {
    const std::tuple<std::string, std::optional<Verdict>, size_t, std::string> cases[] = {
        {"/", Verdict{true}, 1, R"(ok {"u":"a\/b"})"},
        {"/bad", Verdict{true}, 3, "2 500"},
        {"/", std::nullopt, 3, "2 200"},
        {"/", Verdict{false, true, "no "}, 1, "3 no 200"},
        {"/", Verdict{false, false, "no "}, 3, "4 no 200"},
    };
    for (const auto& [path, verdict, tries, end] : cases) {
        ends.clear();
        const size_t before = server.heard().size();
        EXPECT_TRUE(HttpPostEx(server.url(path), Value::table({{"n", 1}}), threeTries(verdict)));
        pass(1.9);
        EXPECT_EQ(server.heard().size() - before, std::min<size_t>(tries, 2)) << end;
        pass(5);
        EXPECT_EQ(server.heard().size() - before, tries) << end;
        EXPECT_THAT(server.heard().back(), EndsWith("n=1"));
        EXPECT_THAT(ends, ElementsAre(end));
    }
}

TEST_F(KMHttpRequestTest, TriesThatDoNotStartWaitTheRetryDelay) {
    EXPECT_FALSE(HttpGetEx("", {}, threeTries(Verdict{true})));
    pass(3.9);
    EXPECT_TRUE(ends.empty());
    pass(5);
    EXPECT_THAT(ends, ElementsAre("1 0"));
}

TEST_F(KMHttpRequestTest, TheShortFormsHandOnNoErrorPage) {
    http::send_post_return_json(server.url(), "{}", [&](const Value& decoded, const std::string& text) {
        ends.push_back(decoded["u"].toText() + text);
    });
    http::send_get_return_str(server.url("/bad"), [&](const std::string& text) { ends.push_back(text); });
    settle();
    EXPECT_THAT(ends, testing::UnorderedElementsAre(R"(a/b{"u":"a/b"})", ""));
}

}  // namespace
}  // namespace vuro
