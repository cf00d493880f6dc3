/*
 * Sends HTTP requests and mails to servers on the loopback and compares what the servers heard
 * with what the caller was told. The HTTP tests mostly go through fetch(), which starts the shared
 * request, lets it finish with settle() and returns its one outcome; what was set on the request
 * stays for the next fetch. The mail tests go through send(), which turns the completion into a
 * text. A server's heard() shows what went over the wire, and also that nothing did when a request
 * is refused.
 */
#include "base/Text.h"
#include "engine/io/Files.h"
#include "engine/net/KMHttpPostFile.h"
#include "engine/net/Smtp.h"
#include "support/Loopback.h"
#include "support/Sandbox.h"

namespace vuro {
namespace {

using namespace std::string_literals;
using loopback::httpReply;
using testing::AllOf, testing::ElementsAre, testing::EndsWith, testing::HasSubstr, testing::StartsWith;

struct HttpTest : Sandbox {
    struct Outcome {
        bool ok;
        int code1, code2;
    };

    Outcome fetch(const std::string& url) {
        // The callback writes into this local vector, so the transfer has to be over before
        // fetch() returns; settle() sees to that.
        std::vector<Outcome> outcomes;
        request->setPostURL(url);
        request->registerNotify([&](KMHttpPostFile&, bool ok, int code1, int code2) {
            outcomes.push_back({ok, code1, code2});
        });
        EXPECT_TRUE(request->perform());
        // A request that is still running refuses a second start, and the refused start must not
        // cause a second notification.
        EXPECT_FALSE(request->perform());
        settle();
        EXPECT_EQ(outcomes.size(), 1u);
        return outcomes.at(0);
    }

    std::shared_ptr<KMHttpPostFile> request = KMHttpPostFile::create();
};

TEST_F(HttpTest, PostsFormsFilesAndRawBodies) {
    const auto server = loopback::web([](auto&) { return httpReply("好"); });
    request->setPostPerform(true);
    // The same field is sent in two ways. Alone it is form-encoded, where the space becomes %20, &
    // becomes %26 and = becomes %3D; together with a file it is a multipart section and stays
    // "1&c=2" as it is.
    request->addPostString("a b", "1&c=2");
    EXPECT_TRUE(fetch(server.url("/form")).ok);
    EXPECT_EQ(request->getRecvInfo(), "好");
    EXPECT_TRUE(request->resultIsUTF8String());
    // The s suffix keeps the zero byte, which would otherwise end the string after "x". The file
    // must arrive with all three bytes.
    request->addPostFile("voice", put("v.wav", "x\0y"s));
    fetch(server.url());
    // A raw body takes the place of the fields and the file that are still set from the requests
    // before: nothing but {} follows the headers.
    request->setPostBody("{}");
    request->addHeaderInfoToList("Content-Type:application/json");
    fetch(server.url());
    EXPECT_THAT(server.heard(),
                ElementsAre(AllOf(StartsWith("POST /form "), EndsWith("\r\n\r\na%20b=1%26c%3D2")),
                            AllOf(HasSubstr("\r\n\r\n1&c=2\r\n"), HasSubstr("name=\"voice\"; filename=\"v.wav\""),
                                  HasSubstr("\r\n\r\nx\0y\r\n"s)),
                            AllOf(HasSubstr("Content-Type:application/json"), EndsWith("\r\n\r\n{}"))));
}

TEST_F(HttpTest, AnErrorPageIsReadableButNotOk) {
    const auto server = loopback::web([](auto&) { return httpReply("gone", 404); });
    const Outcome outcome = fetch(server.url());
    // The transfer itself worked, so code1 is 0; code2 carries the HTTP status. An error status
    // alone makes ok false, yet the page can be read.
    EXPECT_EQ(std::tuple(outcome.ok, outcome.code1, outcome.code2), std::tuple(false, 0, 404));
    EXPECT_EQ(request->getRecvInfo(), "gone");
}

TEST_F(HttpTest, FollowsARedirectAndSavesTheSound) {
    const std::string sound = "RIFF\xFF\0\0\0WAVEdata"s;
    const auto server = loopback::web([&](const std::string& asked) {
        // The first request asks for "/" and is sent on to /new, where the sound is. The zero
        // bytes and the \xFF in it must survive both the transfer and the saving, and \xFF also
        // keeps it from being UTF-8.
        return asked.starts_with("GET /new") ? httpReply(sound) : httpReply("moved", 302, "Location: /new\r\n");
    });
    EXPECT_TRUE(fetch(server.url()).ok);
    EXPECT_TRUE(request->resultIsWavFile());
    EXPECT_FALSE(request->resultIsUTF8String());
    EXPECT_TRUE(request->saveRecv(folder + "/a/v.wav"));
    EXPECT_EQ(Files::read(folder + "/a/v.wav"), sound);
}

TEST_F(HttpTest, BrokenTransfersFailAndCannotBeSaved) {
    const std::string whole = httpReply("whole");
    // In order: a body that lacks its last byte, a body one byte over the limit, a redirect from
    // the web to a local file, a redirect that leads to itself without end, and no reply at all.
    const std::string replies[] = {
        whole.substr(0, whole.size() - 1),
        httpReply(std::string(KMHttpPostFile::kMaxReplyBytes + 1, 'x')),
        httpReply("", 302, "Location: file://" + put("secret", "x") + "\r\n"),
        httpReply("", 302, "Location: /\r\n"),
        "",
    };
    for (const std::string& reply : replies) {
        const auto server = loopback::web([&](auto&) { return reply; });
        // Silence ends only by the timeout, so that case gets a short one. The others must fail
        // for their own reason well before 30 seconds.
        request->setTimeout(reply.empty() ? 0.05 : 30);
        const Outcome outcome = fetch(server.url());
        EXPECT_FALSE(outcome.ok) << reply.substr(0, 100);
        EXPECT_NE(outcome.code1, 0);
        EXPECT_FALSE(request->saveRecv(folder + "/saved"));
    }
}

TEST_F(HttpTest, APostThatMayHaveBeenHeardIsNotRepeated) {
    // The first GET leaves its link open, so the POST after it can go over the same link. When
    // that link ends without a reply, an HTTP client may take it for a stale one and send again on
    // a new link, which could carry out the POST twice.
    const auto server = loopback::web([](const std::string& asked) -> std::string {
        if (asked.starts_with("POST /moved")) return "HTTP/1.1 307 X\r\nLocation: /\r\nContent-Length: 0\r\n\r\n";
        if (asked.starts_with("POST")) throw loopback::LinkEnded();
        return "HTTP/1.1 200 X\r\nContent-Length: 0\r\n\r\n";  // the link stays open
    });
    EXPECT_TRUE(fetch(server.url()).ok);
    request->setPostPerform(true);
    EXPECT_FALSE(fetch(server.url()).ok);
    // One GET and one POST; a repeated POST would make it three.
    EXPECT_EQ(server.heard().size(), 2u);
    EXPECT_FALSE(fetch(server.url() + "moved").ok);
    // The POST to /moved and the one to "/" that the 307 asks for add two. A 307 keeps the method,
    // so the second is a POST as well and isn't repeated when its link ends.
    EXPECT_EQ(server.heard().size(), 4u);
}

TEST_F(HttpTest, AnUnknownCertificateIsRefused) {
    const auto server = loopback::web([](auto&) { return httpReply("hi"); }, true);
    EXPECT_FALSE(fetch("https://" + server.address()).ok);
    // The refusal comes before the request is sent, so the server has heard nothing of it.
    EXPECT_THAT(server.heard(), ElementsAre());
}

TEST_F(HttpTest, UnsafeRequestsDoNotStart) {
    // An empty address, two schemes other than the web's, an address without a scheme, and one
    // whose line break would add a header of its own.
    for (const char* url : {"", "file:///etc/passwd", "ftp://127.0.0.1/", "127.0.0.1", "http://127.0.0.1/\r\nX: y"}) {
        request->setPostURL(url);
        EXPECT_FALSE(request->perform()) << url;
    }
    request->setPostURL("http://127.0.0.1/");
    request->addPostFile("file", folder + "/missing");
    EXPECT_FALSE(request->perform());
    request->addPostFile("file", put("there", "x"));
    // A line break inside a header would start a second one, so perform() refuses this as well.
    request->addHeaderInfoToList("A: b\r\nC: d");
    EXPECT_FALSE(request->perform());
}

TEST_F(HttpTest, ManyRunAtOnceWithoutAnOwner) {
    const auto server = loopback::web([](const std::string& asked) { return httpReply(split(asked, " ")[1]); });
    int matched = 0;
    for (int number = 0; number < 40; ++number) {
        const std::string path = '/' + std::to_string(number);
        // The last outside reference goes at the end of each turn, so a started request has to
        // keep itself alive until its callback has run. The callback therefore uses the request it
        // is handed, and it holds its own copy of path, which ends with the turn too.
        const auto one = KMHttpPostFile::create();
        one->setPostURL(server.url(path));
        one->registerNotify(
            [&, path](KMHttpPostFile& reply, bool, int, int) { matched += reply.getRecvInfo() == path; });
        one->perform();
    }
    settle();
    // The server answers with the path that was asked for, so a reply that reached the wrong
    // request would not be counted.
    EXPECT_EQ(matched, 40);
}

struct SmtpTest : Sandbox {
    // The error; "" when it was sent.
    std::string send(const loopback::Server& server, Smtp::Mail mail, bool trusted = true) {
        // Stays as it is if the completion never comes, so a lost callback can't pass for a mail
        // that was sent.
        std::string result = "no completion";
        Smtp::send(
            {server.address(), "game@example.org", "hunter22", trusted ? put("ca.pem", loopback::certificate()) : ""},
            std::move(mail), [&](bool ok, const std::string& error) { result = ok ? "" : "failed: " + error; });
        settle();
        return result;
    }
};

TEST_F(SmtpTest, SignsInOverTlsAndSendsBodyAndFiles) {
    const auto server = loopback::mail();
    const std::string dump(5000, '\xFF');
    // The body mixes both kinds of line ends and has a line with a single dot, which would end the
    // mail in SMTP unless it is escaped. The parts read back below show the dot intact and both
    // line ends as \r\n.
    ASSERT_EQ(send(server, {"bugs@example.org", "崩溃 1", "a\n.\r\nb", {put("d.gz", dump), put("t.txt", "trace")}}),
              "");
    const std::string session = server.heard().at(0);
    // The sign-in must come after the switch to TLS, or the password would cross the network in
    // plain text.
    EXPECT_LT(session.find("STARTTLS"), session.find("AUTH"));
    EXPECT_THAT(session, AllOf(HasSubstr("\0game@example.org\0hunter22"s), HasSubstr("MAIL FROM:<game@example.org>"),
                               HasSubstr("RCPT TO:<bugs@example.org>"), HasSubstr("filename=\"d.gz\"")));
    EXPECT_EQ(loopback::mailSubject(session), "崩溃 1");
    EXPECT_THAT(loopback::mailParts(session), ElementsAre("a\r\n.\r\nb", dump, "trace"));
    // The 5000 bytes of the dump have no line break of their own, so they have to be encoded and
    // wrapped to keep within 78 characters.
    for (const std::string& line : split(session, "\r\n")) EXPECT_LE(line.size(), 78u);
}

TEST_F(SmtpTest, SendsNothingUnsafe) {
    const auto server = loopback::mail(), plain = loopback::mail(false);
    const Smtp::Mail good{"bugs@example.org", "subject"};
    EXPECT_THAT(send(plain, good), StartsWith("failed"));
    EXPECT_THAT(send(server, good, false), StartsWith("failed"));
    // The line break in the address would become a further RCPT TO command, and the one in the
    // subject below a Bcc header; both are refused with a reason of their own.
    EXPECT_EQ(send(server, {"a@b\r\nRCPT TO:<c@d>", "subject"}), "failed: bad address");
    EXPECT_EQ(send(server, {good.to, "a\nBcc: c@d"}), "failed: bad subject");
    EXPECT_THAT(send(server, {good.to, "subject", "", {folder + "/missing"}}), HasSubstr("cannot open"));
    EXPECT_TRUE(server.heard().empty() && plain.heard().empty());
}

}  // namespace
}  // namespace vuro
