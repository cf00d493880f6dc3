#include <gmock/gmock.h>

#include <filesystem>

#include "base/Json.h"
#include "base/Log.h"
#include "engine/io/Digest.h"
#include "engine/io/Files.h"
#include "network/Protocol.h"
#include "support/Noon.h"
#include "support/Peer.h"

namespace vuro {
namespace {

using testing::EndsWith;
using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;

Value signIn(TestServer& server, std::string_view name, std::string_view password) {
    return postForm(server, "/login/login_server_all.php", Value::table({{"user_name", name}, {"user_pw", password}}));
}

class LoginApi : public testing::Test {
protected:
    Value chooseServer(int serverid) { return postForm(server, "/login_game.php", form.set("serverid", serverid)); }

    Value create(std::string_view name, int job = 5) {
        return postForm(server, "/login/login_create.php", form.set("charname", name).set("job", job));
    }

    void takeCreationTicket(int serverid) {
        const Value answer = chooseServer(serverid);
        ASSERT_EQ(answer["code"].toInt(), -1);
        for (const char* key : {"username", "serverid", "timestamp", "sign"}) form.set(key, answer["data"][key]);
    }

    TestServer server;
    Value login = signIn(server, "anna", "p&ss=wörd");
    Value form = Value::table({{"username", "anna"}, {"authkey", login["authkey"]}});
};

TEST_F(LoginApi, TheFirstPasswordOfANameIsTheOnlyOne) {
    EXPECT_EQ(login["code"].toInt(), 1);
    EXPECT_EQ(signIn(server, "anna", "p&ss=wörd")["code"].toInt(), 1);
    for (const auto& [name, password] :
         {std::pair{"anna", "p&ss"}, {"anna", ""}, {"", "x"}, {"a b", "x"}, {"anna\u200B", "x"}, {"\xFF", "x"}}) {
        const Value refusal = signIn(server, name, password);
        EXPECT_EQ(refusal["code"].toInt(), 0) << name;
        EXPECT_TRUE(refusal["msg"].isText() && !refusal.has("authkey")) << name;
    }
    signIn(server, "bert", "p&ss=wörd");
    EXPECT_NE(server.accounts.find("anna")->passwordHash, server.accounts.find("bert")->passwordHash);
}

TEST_F(LoginApi, TheListRecommendsAServerAndRemembersTheLastOne) {
    const Value& zone = login["data"].get(login["recommend_default_zone_id"]);
    EXPECT_TRUE(zone["servers"].has(login["recommend_default_server_id"]));
    EXPECT_EQ(zone["url"].toText(), server.url("/login_game.php"));
    EXPECT_FALSE(login.has("lastZoneSerId"));

    for (const int serverid : {102, 201, 202}) chooseServer(serverid);
    EXPECT_EQ(toJson(signIn(server, "anna", "p&ss=wörd")["lastZoneSerId"]),
              R"({"zones":{"1":102,"2":201},"last_zone":2,"last_serverid":201})");
}

TEST_F(LoginApi, RefusesClosedServersAndBorrowedKeys) {
    EXPECT_EQ(chooseServer(202)["msg"].toText(), "服务器维护中");
    EXPECT_EQ(chooseServer(203)["msg"].toText(), "服务器尚未开放");
    EXPECT_EQ(chooseServer(999)["msg"].toText(), "服务器不存在");
    Peer(server, "bert").signIn();
    form.set("username", "bert");
    EXPECT_EQ(chooseServer(101)["code"].toInt(), 0);
}

TEST_F(LoginApi, CreatesOneRoleWithASoundName) {
    Peer(server, "程远").signIn();
    takeCreationTicket(101);
    for (const char* name : {"", "李", "一二三四五六七八九十一二三", "a#Rb", "<b>", "a b", "a\xE4", "㐀㐁", "程远"}) {
        EXPECT_EQ(create(name)["code"].toInt(), 0) << name;
    }
    EXPECT_EQ(create("方薇", 15)["code"].toInt(), 0);

    const Value created = create("方薇");
    ASSERT_EQ(created["code"].toInt(), 1);
    EXPECT_EQ(created["serverport"].toInt(), server.gamePort());
    EXPECT_EQ(create("方薇")["charid"], created["charid"]);
    EXPECT_EQ(create("沈禾")["code"].toInt(), 0);
    EXPECT_EQ(chooseServer(103)["charid"], created["charid"]) << "103 is merged into 101";

    form.set("serverid", 102);
    EXPECT_EQ(create("沈禾")["code"].toInt(), 0) << "the ticket is for 101";
}

// The client files what it keeps of a role under the server that it is told.
TEST_F(LoginApi, ARoleIsOfOneServerByWhateverNameOfAMergedOneItEnters) {
    const auto expectAlways = [&](int serverid) {
        for (const int chosen : {101, 103, 101})
            EXPECT_EQ(chooseServer(chosen)["serverid"], serverid) << "by " << chosen;
    };
    takeCreationTicket(103);
    EXPECT_EQ(create("方薇")["serverid"], 103);
    expectAlways(103);

    server::Role& role = *server.accounts.findRoleNamed("方薇", 101);
    for (const int last : {101, 103}) {  // as an older server has left it
        role.states.restore(Value::table());
        server.accounts.find("anna")->lastServers[1] = last;
        expectAlways(last);
    }
}

TEST_F(LoginApi, AChannelLoginIsCheckedAndSigned) {
    server.options.loginValidityKey = "abcdefgh12345678";
    Value request = Value::table({{"channel", 12},
                                  {"sid", "tok"},
                                  {"phoneid", "dev"},
                                  {"action", "login"},
                                  {"timestamp", 99},
                                  {"sign", Digest::md5("tok12devlogin99")}});
    const Value answer = postForm(server, "/login/login_channel.php", request);
    ASSERT_EQ(answer["code"].toInt(), 1);
    EXPECT_EQ(answer["sign"].toText(), Digest::md5(answer["userid"].toText() + "12devlogin99abcdefgh12345678"));
    EXPECT_EQ(signIn(server, answer["username"].toText(), "guess")["code"].toInt(), 0);
    EXPECT_EQ(postForm(server, "/login/login_channel.php", request.set("sid", "other"))["code"].toInt(), 0);
}

TEST(WebServer, ReadsEveryKindOfFormAndAnswersGarbageWithAnError) {
    TestServer server;
    server.onPage("/echo", [](const server::WebRequest& request) { return server::WebReply::json(request.fields); });
    const std::string parts =
        "--b\r\nContent-Disposition: form-data; name=\"a\"\r\n\r\n1--b\r\n\r\n2\r\n"
        "--b\r\nContent-Disposition: form-data; name=\"e\"\r\n\r\n\r\n--b--\r\n";
    EXPECT_THAT(webExchange(server, valueToString("POST /echo?q=x+%26 HTTP/1.1\r\ncontent-type: multipart/form-data; "
                                                  "boundary=b\r\nCONTENT-LENGTH: ",
                                                  parts.size(), "\r\n\r\n", parts)),
                EndsWith(R"({"q":"x &","a":"1--b\r\n\r\n2","e":""})"));
    EXPECT_THAT(webExchange(server, "GET /version HTTP/1.1\r\n\r\n"),
                EndsWith("\r\n\r\n" + server.options.clientVersion));

    const std::pair<std::string, const char*> cases[] = {
        {"GET /../etc/passwd HTTP/1.1\r\n\r\n", "404"},
        {"\r\n\r\n", "400"},
        {"POST /echo HTTP/1.1\r\nContent-Length: -1\r\n\r\n", "400"},
        {"POST /echo HTTP/1.1\r\nContent-Length: 99999999999999999999\r\n\r\n", "413"},
        {std::string(20'000, 'x'), "431"},
    };
    for (const auto& [request, status] : cases) {
        EXPECT_THAT(webExchange(server, request), StartsWith(valueToString("HTTP/1.1 ", status)));
    }
    server.settle();
    EXPECT_TRUE(server.isIdle());
}

class SaveFile : public testing::Test {
protected:
    SaveFile() { stopClocksAtNoon(); }
    ~SaveFile() override { std::filesystem::remove_all(folder); }

    const std::string folder = testing::TempDir() + "vuro-server-" + Digest::randomText(12);
    const std::string file = folder + "/accounts.json";
};

TEST_F(SaveFile, KeepsAccountsAndRolesButNoSecret) {
    server::Role before;
    {
        TestServer server({.dataFolder = folder});
        Peer peer(server, "anna");
        peer.enter();
        peer.walkTo({20, 30});
        peer.role().coins[g_COINS_MONEY] = INT64_MAX;
        peer.role().states.restore(peer.role().states.saved().set("unknown", Value::list({1, 2})));
        before = peer.role();
        const std::string sessionid = peer.signIn()["sessionid"].toText();
        server.stop();
        for (const std::string& text : {Files::read(file).value(), Log::collected()}) {
            EXPECT_THAT(text, Not(HasSubstr(Peer::kPassword)));
            EXPECT_THAT(text, Not(HasSubstr(sessionid)));
        }
    }
    TestServer server({.dataFolder = folder});
    EXPECT_EQ(signIn(server, "anna", "wrong")["code"].toInt(), 0);
    Peer again(server, "anna"), other(server, "bert");
    other.enter();
    again.enter();
    EXPECT_EQ(again.role().saved(), before.saved());
    EXPECT_EQ(again.received(S2C_NEWMAP).at(0)["3"].toInt(), 30);
    EXPECT_EQ(again.received(S2C_COINS).at(0)["2"].toInt64(), INT64_MAX);
    EXPECT_NE(other.oid(), again.oid());
}

TEST_F(SaveFile, ASignInOutlastsARestartOfTheServer) {
    Value form = Value::table({{"username", "anna"}, {"serverid", 101}});
    {
        TestServer server({.dataFolder = folder});
        Peer(server, "anna").signIn();
        form.set("authkey", signIn(server, "anna", Peer::kPassword)["authkey"]);
    }
    EXPECT_THAT(Files::read(file).value(), Not(HasSubstr(form["authkey"].toText())));
    TestServer server({.dataFolder = folder});
    EXPECT_EQ(postForm(server, "/login_game.php", form)["code"].toInt(), 1);
    form.set("authkey", server.accounts.find("anna")->authkeyDigests.back());
    EXPECT_EQ(postForm(server, "/login_game.php", form)["code"].toInt(), 0) << "what the file holds is no key";
}

TEST_F(SaveFile, ADamagedOneStopsTheStartAndIsLeftAlone) {
    for (const char* text : {"{\"accounts\":[", "{}", R"({"accounts":[],"roles":[{"charid":1,"username":"x"}]})"}) {
        ASSERT_TRUE(Files::write(file, text));
        EXPECT_FALSE(server::Server({.dataFolder = folder}).start()) << text;
        EXPECT_EQ(Files::read(file), text);
    }
}

}  // namespace
}  // namespace vuro
