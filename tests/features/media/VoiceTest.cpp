/*
 * Records a tone as a voice message, sends it through a test server and plays it on the other
 * side, and checks the limits, the playing order and the error messages. The Voice fixture puts
 * two players into a team; openTeamChat() must run before hold(), because it stores where the
 * button is, and letGo() ends what hold() has begun. stored() uploads a sound under the other
 * player's key, which soundGetAndPlay() then fetches. sounds() and musicPlays() show that messages
 * and music give way to each other. Speech recognition is tested last, against the test server and
 * loopback services.
 */
#include <cmath>

#include "base/Json.h"
#include "base/Log.h"
#include "base/Text.h"
#include "core/KMTimer.h"
#include "core/Settings.h"
#include "core/audio/AudioMananger.h"
#include "core/audio/DRAudioEngine.h"
#include "core/func/ChatLink.h"
#include "core/func/RichEscape.h"
#include "engine/audio/KMSoundRecordMng.h"
#include "engine/audio/SoundFile.h"
#include "engine/io/Digest.h"
#include "engine/io/Files.h"
#include "features/chat/ChatGame.h"
#include "features/login/LoginFlow.h"
#include "features/voice/Playback.h"
#include "features/voice/Recording.h"
#include "features/voice/SpeechRecognition.h"
#include "network/Protocol.h"
#include "support/Loopback.h"
#include "ui/scene/GameScene.h"

namespace vuro {
namespace {

using SoundRecMng::playKey, SoundRecMng::soundGetAndPlay;
using testing::ElementsAre, testing::HasSubstr, testing::IsEmpty, testing::Not;
using Kind = InputEvent::Kind;

constexpr int kRate = 16'000, kTeam = 2, kFriend = 7;
constexpr char kVoicePage[] = "/SoundPHP/index.php";
constexpr auto kVoiceChannel = DRAudioEngine::ChannelType::RECORD;

std::string toneFile(double seconds, SoundFile::Format format) {
    std::vector<int16_t> samples(static_cast<size_t>(seconds * kRate));
    // A sine with a peak of 9000. A step of 0.17 radians at 16,000 samples a second is about 433
    // Hz.
    for (size_t i = 0; i < samples.size(); ++i) samples[i] = static_cast<int16_t>(9000 * std::sin(double(i) * 0.17));
    const std::string path = Files::writableFolder() + (format == SoundFile::Format::Mp3 ? "/tone.mp3" : "/tone.wav");
    EXPECT_TRUE(SoundFile::write(path, format, samples, kRate));
    return path;
}

// The loudest sample of the sound's last tenth of a second.
int levelAtTheEnd(const std::shared_ptr<const SoundFile>& file) {
    SoundDecoder decoder(file);
    std::vector<int16_t> samples(kRate / 10);
    // 1,600 samples fill the last 0.1 seconds. A recording that ends in silence shows itself by a
    // low level here.
    decoder.seek(file->duration - 0.1);
    decoder.decode(samples);
    return std::ranges::max(samples);
}

// The microphone hears a steady tone of twelve seconds, so a recording can be judged by its length
// and loudness.
void plugInMicrophone() { KMSoundRecordMng::feedFrom(toneFile(12, SoundFile::Format::PcmWav)); }

class Voice : public testing::Test {
protected:
    // The other player enters first, so that he can be in the team that is formed.
    Voice() {
        other.enter();
        game.formTeam();
    }

    void openTeamChat() {
        game.tap("btnChat");
        game.tap("dwBtn");
        game.wait(0.3);
        // The box is read after a short wait, when the chat window has had time to open. It is
        // stored once and not looked up again.
        button = Hands::findOnScreen("yuYinBtn")->worldBox();
    }
    // Leaves the finger down and remembers its place, so that letGo() lifts it where it was last.
    void hold(double seconds) {
        Hands::finger(Kind::TouchBegan, finger = button.center());
        game.wait(seconds);
    }
    // The distance counts from the button's top edge. The tests below show that 18 above it
    // cancels and 14 does not.
    void slideAboveBy(float distance) {
        Hands::finger(Kind::TouchMoved, finger = {button.center().x, button.top() + distance});
        game.frames();
    }
    // With time for the upload, and for the channel's pause to pass.
    std::vector<std::string> letGo(Kind how = Kind::TouchEnded) {
        Hands::finger(how, finger);
        game.wait(3);
        return game.takeNotices();
    }

    Value uploadAsOther(const std::string& key, const std::string& sound) {
        const Value form = Value::table({{"key", key}, {"userid", other.role().charid}, {"sound", sound}});
        return postForm(game.server, "/SoundPHP/index.php?/sound/upload", form)["msg"];
    }
    // The key names its owner: the server and the character, both in hexadecimal. Server 101 gives
    // "sound65z", as the expected chat line below shows.
    std::string otherKey(std::string_view ending) {
        return strformat("sound%xz%lxz", other.role().serverid, other.role().charid) + std::string(ending);
    }
    // The sound lasts 1.8 seconds, a little less than the 2 that most callers give as its length.
    std::string stored(std::string_view ending) {
        const std::string sound = *Files::read(toneFile(1.8, SoundFile::Format::Mp3));
        EXPECT_EQ(uploadAsOther(otherKey(ending), sound)["result"], 1);
        return otherKey(ending);
    }
    // Goes the two steps of a listener: the page answers with an address, and the file is then
    // fetched from there. The server's own address is cut off, since the request line takes just
    // the path, and what follows the blank line is the body.
    std::string fetchAsOther(const std::string& key) {
        const Value found =
            postForm(game.server, "/SoundPHP/index.php?/sound/get/" + key, Value::table({{"key", key}}));
        const std::string target = found["msg"]["url"].toText().substr(game.server.url("").size());
        const std::string reply = webExchange(game.server, "GET " + target + " HTTP/1.1\r\n\r\n");
        return reply.substr(reply.find("\r\n\r\n") + 4);
    }

    // Uploads and queries for an address go to the same page, so both are counted.
    size_t requests() const { return game.server.receivedForms(kVoicePage).size(); }
    static bool sounds() { return DRAudioEngine::getStateByChannelType(kVoiceChannel) == Audio::State::Playing; }
    static bool musicPlays() { return AudioMananger::getInstance().checkPlayMusic(); }
    std::vector<std::string> noticesSoon() {
        game.wait(2.5);
        std::vector<std::string> notices = game.takeNotices();
        // Chat markup in a server's message is escaped for display; undoing that lets the tests
        // compare the plain text.
        for (std::string& text : notices) text = unescapeRichText(text);
        return notices;
    }

    // Comes before `other`, which is built on this game's server; members are constructed in the
    // order of their declaration.
    ChatGame game{60, {.prepare = plugInMicrophone}};
    Peer other{game.server, "叶小满"};
    Rect button;
    Vec2 finger;
};

TEST_F(Voice, ARecordingTravelsToAnotherPlayerAndIsPlayedInItsFullLength) {
    openTeamChat();
    hold(4);
    EXPECT_FALSE(musicPlays());
    EXPECT_THAT(letGo(), IsEmpty());
    // The music was silent during the recording and must be back once the message is sent.
    EXPECT_TRUE(musicPlays());

    const auto heard = heardBy(other);
    // The 4 is the length in seconds, and nothing follows the last underscore because no words
    // were recognised.
    ASSERT_THAT(heard, ElementsAre(testing::MatchesRegex("soundInput_sound65z[0-9a-f]+z[0-9a-f]{18}_4_")));
    EXPECT_EQ(game.server.received(C2S_SAY).back(),
              Value::table({{"type", kTeam}, {"talk", kTeam}, {"msg", heard[0]}, {"nf_msg", ""}}));
    // The speaker's own message is not played to him.
    EXPECT_FALSE(sounds());

    const std::string sound = fetchAsOther(VoiceText::read(heard[0])->key);
    const std::string copy = Files::writableFolder() + "/heard.mp3";
    Files::write(copy, sound);
    const auto file = SoundFile::read(copy);
    ASSERT_TRUE(file);
    // A little less than the four seconds for which the button was held.
    EXPECT_NEAR(file->duration, 3.6, 0.15);
    // The tone's peak is 9000, so a value near it shows that the sound runs to its end and is not
    // padded with silence.
    EXPECT_NEAR(levelAtTheEnd(file), 9000, 1500);

    // The other player answers with the same sound, and a tap on his line plays it.
    ASSERT_EQ(uploadAsOther(otherKey("a"), sound)["result"], 1);
    // The line says 4 seconds, while the sound itself is about 3.6 long.
    peerSays(other, kTeam, VoiceText{otherKey("a"), "4", ""}.text(), Value::table({{"talk", kTeam}}));
    game.wait(0.3);
    ASSERT_TRUE(game.tapLink([] { return !playKey().empty(); }));
    ASSERT_TRUE(game.waitUntil(sounds));
    EXPECT_EQ(playKey(), otherKey("a"));
    EXPECT_EQ(DRAudioEngine::getDurationByChannelType(kVoiceChannel), file->duration);
    // After 3.2 seconds the sound must still run; one second later it is over, the key is cleared
    // and the music is back.
    game.wait(3.2);
    EXPECT_TRUE(sounds());
    EXPECT_FALSE(musicPlays());
    game.wait(1);
    EXPECT_EQ(playKey(), "");
    EXPECT_TRUE(musicPlays());

    const size_t before = requests();
    soundGetAndPlay(otherKey("a"), 4, nullptr, true);
    EXPECT_TRUE(game.waitUntil(sounds));
    // The sound was fetched for the first playing, so a second one needs no request.
    EXPECT_EQ(requests(), before);
}

TEST_F(Voice, WhatIsTooShortOrCancelledIsNotSent) {
    openTeamChat();
    // Up to a second counts as a tap and brings the hint; 1.3 seconds are a recording, but one too
    // short to send.
    for (const double seconds : {0.2, 1.0}) {
        hold(seconds);
        EXPECT_THAT(letGo(), ElementsAre("长按按钮启动录音，放开按钮发送语音！"));
    }
    hold(1.3);
    EXPECT_THAT(letGo(), ElementsAre("录音时间太短。"));
    hold(2);
    EXPECT_THAT(letGo(Kind::TouchCancelled), ElementsAre("语音消息已取消。"));
    hold(2);
    slideAboveBy(18);
    EXPECT_THAT(letGo(), ElementsAre("语音消息已取消。"));
    hold(2);
    // A second start during a recording reports an error, and the one in progress is not sent
    // either.
    SoundRecMng::startSoundRecord(kTeam);
    EXPECT_THAT(letGo(), ElementsAre("录音已经开始了。"));
    hold(2);
    SoundRecMng::closeSoundRecord();
    EXPECT_THAT(letGo(), ElementsAre("录音引擎已经关闭，正确停止录音。"));
    EXPECT_EQ(requests(), 0u);
    EXPECT_TRUE(musicPlays());

    // Closed above, so it has to be opened again before a recording can succeed.
    ASSERT_TRUE(SoundRecMng::openSoundRecord());
    hold(2);
    // Sliding up and then back to 14 takes the cancellation back, and the message of two seconds
    // is sent.
    slideAboveBy(18);
    slideAboveBy(14);
    EXPECT_THAT(letGo(), IsEmpty());
    EXPECT_THAT(heardBy(other), ElementsAre(testing::EndsWith("_2_")));
}

TEST_F(Voice, TheTimeLimitSendsUnlessTheFingerSaysCancel) {
    openTeamChat();
    // Longer than the limit, so the message arrives while the finger is still down. Lifting it
    // afterwards neither sends nor tells anything.
    hold(12.5);
    EXPECT_THAT(heardBy(other), ElementsAre(testing::ContainsRegex("_1[12]_$")));
    EXPECT_THAT(letGo(), IsEmpty());
    hold(2);
    slideAboveBy(40);
    // Makes twelve seconds in total, after which the recording has ended by itself. The finger is
    // still above the button then, so nothing is uploaded and the count stays at the one from
    // before.
    game.wait(10);
    EXPECT_FALSE(SoundRecMng::isInRecord());
    EXPECT_THAT(letGo(), ElementsAre("语音消息已取消。"));
    EXPECT_EQ(requests(), 1u);
}

TEST_F(Voice, AFriendsLineIsFiledOnceAndNamesTheFriend) {
    // Replaces the audience of the friend channel with the players on the speaker's server, so the
    // two needn't be friends for the line to arrive.
    server::setChatAudience(game.server, server::ChatChannel::Friend,
                            [](server::Player& speaker, int64_t) { return server::playersOnServerOf(speaker); });
    SoundRecMng::startSoundRecord(kFriend, other.role().charid);
    game.wait(2);
    SoundRecMng::endRecordSound(false);
    game.wait(1);
    EXPECT_EQ(game.server.received(C2S_SAY).back()["id"], other.role().charid);
    const auto& lines = ChatLines::getInstance().history(friendChatChannel);
    // Exactly one line, although the speaker's client sent it and the server handled it as well.
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_EQ(lines[0].to, other.role().charid);
    EXPECT_EQ(lines[0].info->name, "程远山");
    EXPECT_THAT(heardBy(other), ElementsAre(lines[0].soundInput));

    for (const bool pcm : {true, false}) {
        const auto wav = SoundFile::read(SoundRecMng::saveRecordToFile(true, pcm).value());
        // At 16,000 samples a second, 16-bit samples take two bytes each and the other format one:
        // about 64,000 against 32,000 bytes for two seconds. The 100 leaves room for the file's
        // head.
        EXPECT_NEAR(double(wav->bytes.size()), wav->duration * kRate * (pcm ? 2 : 1), 100);
    }
}

TEST_F(Voice, AFailedUploadIsToldAndSendsNoLine) {
    const std::string file = toneFile(2, SoundFile::Format::Mp3);
    const auto upload = [&] {
        SoundRecMng::uploadSound(file, "", 2, {kTeam});
        return noticesSoon();
    };
    const std::pair<server::WebReply, const char*> kCases[] = {
        {{"", 500}, "音频上传失败，错误号：0-500"},
        {{""}, "音频上传失败，返回异常信息"},
        {{R"({"msg": {"result": 0, "message": "满了"}})"}, "音频上传失败，返回上传信息：满了"},
        {{"<img=\"a.png\">"}, "音频上传失败，返回错误信息：<img=\"a.png\">"},
    };
    for (const auto& [reply, told] : kCases) {
        game.server.replacePage(kVoicePage, [reply = reply](const auto&) { return reply; });
        EXPECT_THAT(upload(), ElementsAre(told));
    }
    // The upload now succeeds but the link is gone, so the line cannot follow the sound and the
    // player is told so.
    game.server.replacePage(kVoicePage, [](const auto&) { return server::WebReply{R"({"msg": {"result": 1}})"}; });
    disconnectSilently();
    EXPECT_THAT(upload(), ElementsAre("与服务器断开连接，语音消息没有发出。"));
    // The temporary server ends with this statement, which leaves both addresses without a
    // listener.
    settings().g_SoundUpload = settings().g_SoundGet = TestServer().url("/");  // gone again at once
    EXPECT_THAT(upload(), ElementsAre("音频上传失败，错误号：7-0"));
    soundGetAndPlay("key", 2, nullptr, true);
    EXPECT_THAT(noticesSoon(), ElementsAre("解析音频链接地址返回错误信息，错误号：7-0"));
    settings().g_SoundUpload = "";
    EXPECT_THAT(upload(), ElementsAre("上传音频文件失败，无法连接服务器。"));
    EXPECT_THAT(game.server.received(C2S_SAY), IsEmpty());
}

TEST_F(Voice, AutomaticMessagesTakeTurnsAndATapJumpsTheQueue) {
    const std::string a = stored("a"), b = stored("b"), c = stored("c"), d = stored("d"), e = stored("e");
    // A queue with a key that the server doesn't know and with "b" twice, so that skipping and
    // repeating can both be seen.
    for (const std::string& key : {a, otherKey("missing"), b, b, c, d, e}) soundGetAndPlay(key, 2, nullptr, false);
    ASSERT_TRUE(game.waitUntil(sounds));
    game.wait(1.7);
    EXPECT_EQ(playKey(), a);
    // An automatic message leaves the music on, unlike a tapped one.
    EXPECT_TRUE(musicPlays());
    game.wait(1);
    // After "a" comes "b"; the missing key between them has not held up the queue.
    EXPECT_EQ(playKey(), b);

    soundGetAndPlay(d, 2, nullptr, true);
    game.wait(1.7);
    EXPECT_EQ(playKey(), d);
    EXPECT_TRUE(sounds());
    game.wait(0.6);
    // The tapped "d" has also moved the queue on: "e" follows, while the second "b", "c" and the
    // waiting "d" are passed over.
    EXPECT_EQ(playKey(), e);

    // A tapped message that is still being fetched outlasts the end of the one that it has stopped.
    const std::string f = stored("f");
    // Lets the end of "e" fall due at once, while "f" is still being fetched.
    KMTimer::updateTimerTriggerTime("SoundRecMng_playSound", 0.01);
    soundGetAndPlay(f, 2, nullptr, true);
    EXPECT_FALSE(sounds());
    EXPECT_TRUE(game.waitUntil(sounds, 1));
    EXPECT_THAT(game.takeNotices(), IsEmpty());

    SoundRecMng::stopAll();
    const std::string g = stored("g");
    const std::function<void()> fetch = [&] { soundGetAndPlay(g, 1, nullptr, false); },
                                record = [] { SoundRecMng::startSoundRecord(kTeam); },
                                hear = [&] { EXPECT_TRUE(game.waitUntil(sounds, 0.5)); };
    // The recording starts before the fetch, right after it, or while the sound is already
    // playing. In each order the message must be silent during the recording and be heard within
    // half a second of its cancellation.
    for (const auto& steps : {std::vector{record, fetch}, {fetch, record}, {fetch, hear, record}}) {
        for (const auto& step : steps) step();
        game.wait(1.2);
        EXPECT_FALSE(sounds()) << "into the microphone";
        SoundRecMng::cancelSoundRecord();
        hear();
        // The sound lasts 1.8 seconds, but its line says 1, and playing stops after that second.
        game.wait(1.1);
        EXPECT_FALSE(sounds()) << "longer than its line says";
    }

    soundGetAndPlay(a, 2, nullptr, false);
    SoundRecMng::startSoundRecord(kTeam);
    // Leaving for the login must end both the playing and the recording.
    GameScene::Instance().clearToReLogin();
    EXPECT_EQ(playKey(), "");
    EXPECT_FALSE(sounds() || SoundRecMng::isInRecord());
}

TEST_F(Voice, AFailedDownloadIsToldAndFreesTheQueue) {
    // Two lengths outside the range and then a malformed key. The three calls together give one
    // message and reach no server.
    for (const int seconds : {0, 22}) soundGetAndPlay("key", seconds, nullptr, true);
    soundGetAndPlay("../upload?x=", 21, nullptr, true);
    EXPECT_THAT(noticesSoon(), ElementsAre("下载音频索引错误。"));
    EXPECT_EQ(requests(), 0u);

    const std::string a = stored("a"), b = stored("b");
    soundGetAndPlay(a, 2, nullptr, true);
    soundGetAndPlay(b, 2, nullptr, false);
    // Fires the time-out at once. The stuck download of "a" is given up and "b", which was
    // waiting, takes its place.
    KMTimer::triggerAndCloseTimerNow("SoundRecMng_downloadTimeout");
    ASSERT_TRUE(game.waitUntil(sounds));
    EXPECT_EQ(playKey(), b);
    EXPECT_THAT(noticesSoon(), ElementsAre("下载发生异常，超时结束。"));

    // It stops a tapped message, and must give the music back in its place.
    game.server.replacePage("/SoundPHP/file.php", [](const auto&) { return server::WebReply{"ID3 is missing"}; });
    soundGetAndPlay(b, 2, nullptr, true);
    soundGetAndPlay(a, 2, nullptr, true);
    EXPECT_THAT(noticesSoon(), ElementsAre("下载音频文件链接返回错误信息，错误号：0-200"));
    EXPECT_TRUE(musicPlays());

    game.server.replacePage(kVoicePage, [](const auto&) {
        // An address that is not on the web must be refused like one that can't be reached.
        return server::WebReply{R"({"msg": {"result": 1, "url": "file:///etc/passwd"}})"};
    });
    soundGetAndPlay(a, 2, nullptr, true);
    EXPECT_THAT(noticesSoon(), ElementsAre("无法连接音频文件链接地址。"));
}

TEST_F(Voice, TheServerTakesOnlySmallSoundsUnderTheSpeakersOwnNewKeys) {
    // FF F3 is how an MPEG audio frame can begin, which is enough for the server to take it as a
    // sound.
    const std::string mp3 = "\xFF\xF3 sound";
    // Refused in turn: a key already in use, a path inside the key, a key of another character, a
    // text instead of a sound, and more than 256 KiB.
    const std::pair<std::string, std::string> kRefused[] = {{stored("a"), mp3},
                                                            {otherKey("/../b"), mp3},
                                                            {"sound65z0zc", mp3},
                                                            {otherKey("d"), "<html>"},
                                                            {otherKey("e"), mp3 + std::string(256 * 1024, 'x')}};
    for (const auto& [key, sound] : kRefused) EXPECT_EQ(uploadAsOther(key, sound)["result"], 0) << key;

    // Who plays on 103, which is merged into 101, names 103.
    for (const auto& [realm, result] : {std::pair(102u, 0), {103u, 1}})
        EXPECT_EQ(uploadAsOther(strformat("sound%xz%lxza", realm, other.role().charid), mp3)["result"], result);
}

TEST_F(Voice, UploadsThatNobodySaysPushOutNoRecording) {
    // This sound is named in a chat line, which protects it from the uploads that follow.
    peerSays(other, kTeam, VoiceText{stored("said"), "2", ""}.text(), Value::table({{"talk", kTeam}}));
    // Nine files of 250 KiB are about 2.2 MiB, more than is kept of unsaid sounds. The oldest,
    // "0", gives way, while "8" and the one that was said remain.
    for (const char* ending : {"0", "1", "2", "3", "4", "5", "6", "7", "8"})
        EXPECT_EQ(uploadAsOther(otherKey(ending), "\xFF" + std::string(250 * 1024, 'x'))["result"], 1);
    for (const auto& [ending, result] : {std::pair("said", 1), {"0", 0}, {"8", 1}}) {
        const std::string page = "/SoundPHP/index.php?/sound/get/" + otherKey(ending);
        EXPECT_EQ(postForm(game.server, page, Value::table({{"key", otherKey(ending)}}))["msg"]["result"], result);
    }
}

TEST_F(Voice, RecognisedWordsJoinTheLineAndNoKeyReachesTheLog) {
    const std::string file = toneFile(2, SoundFile::Format::Mp3);
    const auto wordsOf = [&](int rate) {
        // The encoded sound is 1,003 characters long, which is no multiple of four. The request is
        // expected to carry 1,000 of them and a length of 750, because four characters of Base64
        // stand for three bytes.
        SoundRecMng::speechRecognition({file, rate, std::string(1003, 'A'), 752, 2, {kTeam}});
        game.wait(0.5);
        const auto heard = heardBy(other);
        return heard.size() == 1 ? VoiceText::read(heard[0])->words : "(no line)";
    };
    // Without a recognition service the line is still sent, just without words.
    EXPECT_EQ(wordsOf(kRate), "");

    applySettings(Value::table({{"recognition_InitURL", game.server.url("/speech/token")},
                                {"recognition_URL", game.server.url("/speech/recognize")},
                                {"recognition_APIKEY", "apiapiapi"},
                                {"recognition_SECRETKEY", "hushhushhush"}}));
    SoundRecMng::tryInitSpeechRecognition();
    ASSERT_TRUE(game.waitUntil(SoundRecMng::bInitRecognition));
    EXPECT_EQ(game.server.receivedForms("/speech/token").at(0)["client_secret"], "hushhushhush");
    EXPECT_EQ(wordsOf(kRate), "");
    EXPECT_EQ(game.server.receivedForms("/speech/recognize").size(), 1u);

    const auto service = loopback::web(
        [](const std::string&) { return loopback::httpReply(R"({"err_no": 0, "result": ["", "你好， "]})"); });
    settings().recognition_URL = service.url();
    // This rate is not sent to the service, which is why it has heard a single request after both
    // calls.
    EXPECT_EQ(wordsOf(44'100), "");
    // The empty first result is skipped, and the comma and space at the end of the second are
    // dropped.
    EXPECT_EQ(wordsOf(kRate), "你好");
    ASSERT_EQ(service.heard().size(), 1u);
    const std::string request = service.heard()[0];
    // The text starts with the blank line that ends the head; JSON permits such white space before
    // the value.
    const Value body = parseJson(request.substr(request.find("\r\n\r\n"))).value();
    EXPECT_EQ(body["len"], 750);
    EXPECT_EQ(body["speech"].toText().size(), 1000u);
    EXPECT_EQ(body["cuid"], Digest::md5(valueToString("1-101-", game.server.player().role.charid)));
    for (const std::string& secret : {body["token"].toText(), std::string("hushhushhush")})
        EXPECT_THAT(Log::collected(), Not(HasSubstr(secret)));
}

TEST(Speech, AnIncompleteTokenIsAskedForOnceMore) {
    // Declared before the game, so that the service is still there while the client asks.
    const auto service = loopback::web([](const std::string&) {
        return loopback::httpReply(
            R"({"access_token": "toktok", "expires_in": 1, "refresh_token": "r", "scope": "s", "session_key": "keykey"})");
    });
    Game game({.prepare = [&] {
        plugInMicrophone();
        settings().recognition_InitURL = service.url();
    }});
    game.wait(4);
    // The first request and one repetition; after that the client gives up and recognition stays
    // off.
    EXPECT_EQ(service.heard().size(), 2u);
    EXPECT_FALSE(SoundRecMng::bInitRecognition());
    EXPECT_THAT(Log::collected(), HasSubstr("SoundRecMng_initRecognitionFail"));
    EXPECT_THAT(Log::collected(), Not(testing::ContainsRegex("toktok|keykey")));
}

}  // namespace
}  // namespace vuro
