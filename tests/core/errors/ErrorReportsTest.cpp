/*
 * Follows a script error or a crash dump to a loopback mail server, and a repair from a signed
 * file on a loopback web server. The fixtures point the settings at these servers and collect the
 * texts a player would see. An error goes to the screen, on Android also into one mail, or early
 * in the start into the repair. Sending goes on after the calls return, so the tests let it settle
 * before they read what the servers heard.
 */
#include "core/errors/ErrorReports.h"

#include <openssl/evp.h>

#include "base/Log.h"
#include "core/errors/SelfRepair.h"
#include "core/errors/SendMail.h"
#include "core/state/Startup.h"
#include "engine/Director.h"
#include "engine/io/Digest.h"
#include "engine/io/Files.h"
#include "support/DeviceSandbox.h"
#include "support/Loopback.h"

// Reports and the repair happen once a run, so these tests need a process each.
namespace vuro {
namespace {

using loopback::mailParts, loopback::mailSubject;
using testing::AllOf, testing::ElementsAre, testing::HasSubstr, testing::MatchesRegex, testing::Not;

struct ErrorReportsTest : DeviceSandbox {
    // The body runs after the members are built, so the mailbox already has its address.
    ErrorReportsTest() {
        Settings& all = settings();
        all.mailHost = mailbox.address();
        all.mailAccount = "game@example.org";
        all.mailCertificates = put("ca.pem", loopback::certificate());
        all.errorReportRecipient = "errors@example.org";
        all.dumpReportRecipient = "dumps@example.org";
        all.g_ShowErrorLog = true;
        setErrorHandler(G_TRACKBACK);
    }
    ~ErrorReportsTest() override { setErrorHandler(nullptr); }

    loopback::Server mailbox = loopback::mail();
    std::vector<std::string> shown;
    // Declared after shown, so the subscription ends before the vector it fills is destroyed.
    Subscription screen = errorLogWanted().subscribe([this](const std::string& text) { shown.push_back(text); });
};

TEST_F(ErrorReportsTest, EveryErrorIsShownAndAndroidMailsTheFirst) {
    reportError("a", "on the desktop");
    runOn("Android");
    // An error reported while mail is off is still shown but must not use up the single mail,
    // which goes to "c".
    settings().g_CloseSendMail = true;
    reportError("b", "mail is off");
    settings().g_CloseSendMail = false;
    MyInfo = {.username = "ann", .charid = 5};
    // Registered before the report, the secret is masked both on the screen and in the mail.
    Log::addSecret("s3cr3t-id");
    reportError("c", "<b>name</b> s3cr3t-id");
    reportError("d", "the second");
    settle();

    EXPECT_THAT(shown, AllOf(testing::SizeIs(4), testing::Each(Not(HasSubstr("s3cr3t")))));
    ASSERT_EQ(mailbox.heard().size(), 1u);
    const std::string session = mailbox.heard()[0];
    EXPECT_THAT(session, HasSubstr("RCPT TO:<errors@example.org>"));
    EXPECT_THAT(mailSubject(session),
                MatchesRegex(R"(\[ ann-5 \] script版本号:[0-9]+ 平台:99998 script error \[..-.. ..:..:..\])"));
    // The body escapes the HTML in the message and carries the log so far, which is why the
    // desktop error turns up in it.
    EXPECT_THAT(mailParts(session),
                ElementsAre(AllOf(HasSubstr("ERROR: c: &lt;b&gt;name&lt;/b&gt; ***"), HasSubstr("\r\ntrackback\r\n"),
                                  HasSubstr("on the desktop"), Not(HasSubstr("s3cr3t")))));
    EXPECT_THAT(Log::collected(), HasSubstr("send bug ok!"));
}

TEST_F(ErrorReportsTest, TheLastRunsCrashIsMailedOnce) {
    uploadMiniDmp(folder + "/crash/");
    put("crash/mini.dmp", "signal 11");
    put("crash/traceback.txt", "frames");
    // The first line gives the player and the start, the second a later time: 1090 - 1000 makes
    // the run time of 90. The name in the subject comes from here too, as this test sets no
    // MyInfo.
    put("crash/run.txt", R"({"username":"ann","charid":5,"started":1000})"
                         "\n1090");
    setUpErrorReports();
    // The second call must not mail the same crash again.
    setUpErrorReports();
    settle();
    ASSERT_EQ(mailbox.heard().size(), 1u);
    EXPECT_THAT(mailSubject(mailbox.heard()[0]),
                MatchesRegex(R"(\[ ann-5 \] [0-9]{6} buildTime: 平台:99998 minidmp \[.*\])"));
    EXPECT_THAT(mailParts(mailbox.heard()[0]),
                ElementsAre("<pre>\r\nrun time:90\r\n</pre>", Files::read(folder + "/crash/mini.dmp.gz"), "frames"));
}

TEST_F(ErrorReportsTest, AFailedMailIsLogged) {
    EXPECT_FALSE(SendMail("", "subject", "body"));
    std::optional<bool> result;
    // A missing recipient is refused at once, but a missing attachment shows up later: the call
    // returns true and the callback gets false. The optional tells that from a callback that never
    // came.
    EXPECT_TRUE(SendMail("a@example.org", "subject", "", folder + '/', {"missing"}, [&](bool sent) { result = sent; }));
    settle();
    EXPECT_EQ(result, false);
    EXPECT_THAT(Log::collected(), HasSubstr("send bug error cannot open"));
}

// Builds one block with mixed line ends and blank lines, which the reader has to put up with. The
// content must bring its own line end, or the end marker would not start a line.
std::string block(const std::string& fileLine, const std::string& content) {
    return "--[[RECOVER-BEGIN]]--\r\n\n" + fileLine + "\n\n" + content + "--[[RECOVER-END]]--\r";
}

struct SelfRepairTest : ErrorReportsTest {
    // A raw Ed25519 public key has 32 bytes; the settings take it in base64. The private half
    // stays in key for signedFile.
    SelfRepairTest() {
        std::string raw(32, '\0');
        size_t length = raw.size();
        EVP_PKEY_get_raw_public_key(key.get(), reinterpret_cast<unsigned char*>(raw.data()), &length);
        settings().recoverPublicKey = Digest::base64Encode(raw);
        settings().g_VersionFileUrl = web.url("/Api/");
    }

    // Puts a header line with the signature before the blocks. The signature covers what follows
    // that line, not the header itself.
    std::string signedFile(const std::string& blocks) const {
        const std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> context(EVP_MD_CTX_new(), EVP_MD_CTX_free);
        std::string signature(64, '\0');
        size_t length = signature.size();
        // No digest is named because Ed25519 does its own hashing, and for the same reason it
        // needs the one-shot EVP_DigestSign.
        EVP_DigestSignInit(context.get(), nullptr, nullptr, nullptr, key.get());
        EVP_DigestSign(context.get(), reinterpret_cast<unsigned char*>(signature.data()), &length,
                       reinterpret_cast<const unsigned char*>(blocks.data()), blocks.size());
        return "--[[RECOVER-FILE-1]]-- " + Digest::base64Encode(signature) + '\n' + blocks;
    }

    std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key{EVP_PKEY_Q_keygen(nullptr, nullptr, "ED25519"),
                                                            EVP_PKEY_free};
    std::string reply = loopback::httpReply("", 404);
    // The handler reads reply at each request, so a test can still change it after construction.
    // Left alone, the 404 makes the repair fail.
    loopback::Server web = loopback::web([this](auto&) { return reply; });
    std::vector<std::string> texts;
    // Starts the countdown as soon as the dialog is wanted, since no real dialog is there to do
    // it.
    Subscription opening = RepairDialog::events().wanted.subscribe(RepairDialog::startCountDown);
    Subscription dialog = RepairDialog::events().changed.subscribe(
        [this](const std::string& text, bool buttons) { texts.push_back(text + (buttons ? " buttons" : "")); });
};

TEST_F(SelfRepairTest, WritesTheGoodBlocksOfASignedFile) {
    // Text before the first block is skipped, and an indented end marker counts as content. The
    // block without leading dashes and the empty one are passed over without failing the file.
    const std::string file =
        signedFile("note\n" + block("--FILE:res/a/one.csv", "1\n\n --[[RECOVER-END]]--\n") +
                   block("FILE:bad.txt", "x\n") + block("--FILE:empty.txt", "") + block("--FILE:two.json", "{}\r\n"));
    // An added byte, a damaged header and a missing signature: each refuses the file before
    // anything is written.
    for (const std::string& forged :
         {file + ' ', file.substr(1), "--[[RECOVER-FILE-1]]--" + file.substr(file.find('\n'))}) {
        EXPECT_FALSE(recover_recoverFile(forged));
        EXPECT_FALSE(Files::exists("two.json"));
    }
    EXPECT_TRUE(recover_recoverFile(file));
    EXPECT_EQ(Files::read("a/one.csv"), "1\n\n --[[RECOVER-END]]--\n");
    EXPECT_EQ(Files::read(folder + "/tmpdir/two.json"), "{}\r\n");
    EXPECT_FALSE(Files::exists("empty.txt") || Files::exists("bad.txt"));
}

TEST_F(SelfRepairTest, WritesOnlyDataFilesInsideItsFolder) {
    // A valid signature doesn't open other paths: parent folders, with backslashes too, absolute
    // paths, scripts and libraries are refused.
    for (const std::string& path :
         std::vector<std::string>{"../out.txt", "a\\..\\..\\out.txt", folder + "/out.txt", "run.sh", "lib.so"}) {
        EXPECT_FALSE(recover_recoverFile(signedFile(block("--FILE:" + path, "x\n")))) << path;
        EXPECT_FALSE(Files::exists(folder + "/out.txt") || Files::exists(path)) << path;
    }
}

TEST_F(SelfRepairTest, AnEarlyErrorRepairsOnceCountsDownAndQuits) {
    reply = loopback::httpReply(signedFile(block("--FILE:mended.txt", "x\n")));
    buildFor("9999");
    runOn("Android", R"({"getCurrChannel": "12", "getCurrChannelSub": "3/4"})");
    reportError("the start", "broken");
    // The repair takes over from the error screen, but the mail still goes out.
    EXPECT_TRUE(shown.empty());
    settle();
    EXPECT_EQ(mailbox.heard().size(), 1u);
    reportError("the start", "again");
    // Stops between the last text and the quit. The texts count 10 to 1 during the repair, then
    // give the result with buttons and count down again to 1, which is the 41st text.
    pass(40.5);
    // The second error starts no second download. The sub-channel "3/4" is preferred to "12", and
    // its slash is escaped so that it can't add a folder to the address.
    EXPECT_THAT(web.heard(), ElementsAre(testing::StartsWith("GET /Api/channel/3%2F4/updatefile.txt ")));
    EXPECT_TRUE(Files::exists("mended.txt"));
    ASSERT_EQ(texts.size(), 41u);
    EXPECT_EQ(texts[1], "启动客户端发生异常，正在尝试修复，请稍候。。。（10）");
    EXPECT_EQ(texts[11], "启动客户端发生异常，修复结束，请重启客户端进行游戏。 buttons");
    EXPECT_EQ(texts[40], "启动客户端发生异常，修复结束，请重启客户端进行游戏。（1） buttons");
    EXPECT_FALSE(Director::isQuitting());
    pass(1);
    EXPECT_TRUE(Director::isQuitting());
}

TEST_F(SelfRepairTest, NoneAfterTheMainEntryAndAFailedOneSaysSo) {
    // Once the main entry is reached the call declines and nothing is fetched.
    startup().G_ENTERMAIN = true;
    EXPECT_FALSE(recover_tryRecoverUpdate("late"));
    startup().G_ENTERMAIN = false;
    EXPECT_TRUE(recover_tryRecoverUpdate("early"));
    pass(12);
    EXPECT_THAT(web.heard(), ElementsAre(HasSubstr("/channel/99998/")));
    EXPECT_THAT(texts.back(), HasSubstr("修复失败"));
    // After a failed repair the error text reaches the screen after all; the declined "late" never
    // does.
    EXPECT_THAT(shown, ElementsAre("early"));
}

}  // namespace
}  // namespace vuro
