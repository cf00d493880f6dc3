// Every reader of outside input gets so many mutated samples; the sanitizers judge the rest.
// VURO_FUZZ_TIMES=50 makes a run so many times as long, and VURO_FUZZ_SEED different.

#include <gtest/gtest.h>

#include "base/Json.h"
#include "base/Log.h"
#include "base/Utf8.h"
#include "config/words/FilterFontConf.h"
#include "core/func/ChatLink.h"
#include "engine/io/Files.h"
#include "engine/map/MapFormat.h"
#include "engine/widget/RichTextParser.h"
#include "fuzz/Mutator.h"
#include "network/Frames.h"
#include "network/KeyChange.h"
#include "network/Protocol.h"
#include "support/Peer.h"
#include "ui/text/RichMarkup.h"

namespace vuro {
namespace {

// Feeds read with mutated samples, one per round, and stops at the first round that goes wrong.
// The seed is 1 unless the environment sets another, so a plain run repeats the same inputs.
// Besides exceptions, a failed check inside read and an error reported to the log both count as
// failures.
void fuzz(int rounds, std::vector<std::string> samples, const std::function<void(const std::string&)>& read) {
    Log::setConsole(false);
    const auto seed = static_cast<uint64_t>(fromEnvironment("VURO_FUZZ_SEED", 1));
    // The factor multiplies the rounds: 20'000 rounds with VURO_FUZZ_TIMES=50 make 1'000'000.
    const double last = rounds * fromEnvironment("VURO_FUZZ_TIMES", 1);
    const int errorsBefore = reportedErrorCount();
    Mutator mutator(std::move(samples), seed);
    for (int round = 1; round <= last; ++round) {
        const std::string input = mutator.next();
        EXPECT_NO_THROW(read(input));
        // HasFailure also sees the EXPECTs made inside read, so the message names the input that
        // caused them and later rounds do not bury it.
        ASSERT_FALSE(testing::Test::HasFailure() || reportedErrorCount() != errorsBefore)
            << "seed " << seed << ", round " << round << ": " << testing::PrintToString(input);
    }
}

// The first number is above 2^54 and odd, so a double cannot hold it. A reader that went through
// doubles would change its last digits.
const std::vector<std::string> kJson = {
    R"({"1":18014398509491985,"2":-3,"7":"昆仑山","10":[{"1":8,"2":1.5e3},null,true]})",
    R"({"fn":"chatReceived","data":{"msg":{"type":"5","msg":"a\"b\\c\n\u4e2d\ud83d\ude00"}}})", "[[[],{}],0.25]"};
// Wire tables allow what JSON does not, such as bare numeric keys and nil, but plain JSON objects
// are tried on the same reader too.
const std::vector<std::string> kWireTables = {R"({1:10,2:{1:"a\"b",3:nil},"x":-1e+15,7:{}})", kJson[0], kJson[1]};

const std::vector<std::string> kMarkup = {
    "<color=0xff0000ff>红<size=24><u>字</u></size></color>\n&lt;&#35;<shadow>",
    R"(<link="a&amp;b"><func='{"type":1}'>点</func></link><color="16711680">)",
    R"(<img="res/ui/a.png" NAME="n" w="32" h="32"><img="../x"><em4="12,4,0.2,7,1">)"};

std::vector<std::string> frameSamples() {
    // One frame alone, then two forms of frame in one stream, then a long body of a single
    // repeated byte. The second sample lets mutations hit the border between two frames.
    const std::string map = PackGameData(S2C_NEWMAP, kJson[0]);
    return {*packFrame(map), *packFrame(map, FrameForm::Plain) + *packFrame(PackGameData(S2C_RELOGIN, "")),
            *packFrame(PackGameData(S2C_MAP_BLOCK, std::string(300, '\1')))};
}

// Feeds the stream in pieces of the given size and collects the bodies that come out. After each
// piece the reader is asked until it has nothing more, since one piece can complete several
// frames. A broken frame ends the reading, and the bodies found before it are kept.
std::vector<std::string> bodiesOf(std::string_view stream, size_t pieceSize) {
    std::vector<std::string> bodies;
    FrameReader reader;
    for (size_t at = 0; at < stream.size(); at += pieceSize) {
        reader.feed(stream.substr(at, pieceSize));
        std::string body;
        for (FrameReader::Found found; (found = reader.next(body)) != FrameReader::Found::Nothing;) {
            if (found == FrameReader::Found::Broken) return bodies;
            if (found == FrameReader::Found::Body) bodies.push_back(body);
        }
    }
    return bodies;
}

void readFrames(const std::string& stream) {
    const KeyMap keys = numberedKeys({"oid", "x"}, {{"10", "member", numberedKeys({"oid"}), KeyRule::Holds::List}});
    // The whole stream as one piece. For an empty stream the step would be 0, but the loop in
    // bodiesOf then does not start at all.
    const auto bodies = bodiesOf(stream, stream.size());
    // How the bytes are cut up must not matter: 10 bytes arrive here as 3, 3, 3 and 1, and have to
    // give the same bodies as all at once.
    EXPECT_EQ(bodies, bodiesOf(stream, 3));
    for (const std::string& body : bodies) {
        // Bodies that do not decode are skipped; the rest go through the key change, with a nested
        // list under key 10 so that this path is walked too.
        if (const auto packet = GetGameData(body)) NetKeyChange(keys, packet->message());
    }
}

// What was read can be written and read again, and from then on stays the same.
template <auto read, auto write>
void readAndRewrite(const std::string& text) {
    const std::optional<Value> value = read(text);
    if (!value) return;
    const std::optional<Value> again = read(write(*value));
    ASSERT_TRUE(again) << write(*value);
    // The first writing is not compared with the input, which may spell the same value otherwise.
    // Only the second and third writings have to agree.
    EXPECT_EQ(write(*again), write(read(write(*again)).value()));
}

void readMarkup(const std::string& markup) {
    for (const richtext::Piece& piece : richtext::parse(markup)) {
        const auto* text = std::get_if<richtext::Text>(&piece.content);
        const auto* picture = std::get_if<richtext::Picture>(&piece.content);
        // get_if gives null for a piece of another kind, and such pieces pass. The text must stay
        // valid UTF-8 even when a mutation has cut a character in two.
        EXPECT_TRUE(!text || utf8::isValid(text->text));
        // A picture may lose its path but must not point outside the resources; the sample with
        // \"../x\" aims at this.
        EXPECT_TRUE(!picture || picture->path.empty() || Files::isResourcePath(picture->path));
    }
}

const std::vector<std::string> kChatLines = {
    R"(#cc018@某人 #cc000看<func='{"oid":18014398509491985,"type":1,"q":3}'>#cc016[剑&lt;]</color></func>#12)",
    R"({"type":11,"newsId":"7","charId":1e99,"b":[1]})",
    "map|1002|x",
    "soundInput_a1.mp3_3_你好_吗",
    "<20|01>#fnt98<br>#red#Cc052<size=99>\n<link=\"npc|1\">",
    kMarkup[2]};

// Whatever a player writes, the converters make no picture, size or second line of it.
void readChatLine(const std::string& line) {
    // The result does not matter here, only that reading ends without an exception or a reported
    // error.
    ChatLink::read(line);
    if (const auto voice = VoiceText::read(line)) {
        // None of these characters may get into the key of a voice message, whatever stood in the
        // line.
        EXPECT_EQ(voice->key.find_first_of("/\\?&\"<|"), std::string::npos);
    }
    // Tries to take a mention or a record at the front and drops one byte when neither is there.
    // The loop ends only because a successful take shortens rest.
    for (std::string_view rest = line; !rest.empty();) {
        if (!takeMention(rest) && !ChatShowRecord::take(rest)) rest.remove_prefix(1);
    }
    // Both converters get the tamed text, as the checks below hold for that and not for the raw
    // line. The raw sample with <size=99> and a line break shows what has to be gone afterwards.
    const std::string tamed = tamedChatMarkup(line);
    for (const std::string& markup :
         {ToNewRichStr(ChatColorChange(tamed, 2), allFaces()), ConvertRichtextString(tamed)}) {
        for (const richtext::Piece& piece : richtext::parse(markup)) {
            EXPECT_FALSE(std::holds_alternative<richtext::Picture>(piece.content) ||
                         std::holds_alternative<richtext::LineBreak>(piece.content) || piece.style.size);
        }
    }
    EXPECT_EQ(ChatInputChange(line).find('<'), std::string::npos);
    EXPECT_TRUE(utf8::isValid(FilterFontConf::replaceFilterByWordEx(line)));
}

std::optional<Value> readJson(const std::string& text) { return parseJson(text); }

TEST(Fuzz, FrameReader) { fuzz(20'000, frameSamples(), readFrames); }
TEST(Fuzz, JsonReader) { fuzz(30'000, kJson, readAndRewrite<readJson, toJson>); }
TEST(Fuzz, WireTableReader) { fuzz(30'000, kWireTables, readAndRewrite<parseWireTable, toWireTable>); }
TEST(Fuzz, RichTextParser) { fuzz(10'000, kMarkup, readMarkup); }

TEST(Fuzz, ChatLinksAndMarkup) { fuzz(5'000, kChatLines, readChatLine); }

TEST(Fuzz, MapReader) {
    const std::vector<std::string> samples = {
        "[map]\nsquare = 2\npicture = a.jpg\n[legend]\n. = grass\n~ = water blocked\n[ground]\n..~\n~..\n"
        "[blocks]\n#+~\n...\n[props]\nshed 5 3 flipped\n[animations]\nfire a.pg2 1 1 lies\n"};
    // A MapError is a proper refusal of a bad map and is swallowed here. Another exception would
    // reach the check in fuzz and fail the round. A map that is accepted must have exactly columns
    // times rows squares.
    fuzz(10'000, samples, [](const std::string& text) {
        try {
            const MapFile map = parseMap(text, "shed stands -2 0 5 2");
            EXPECT_EQ(std::ssize(map.ground.squares), map.ground.columns * map.ground.rows);
        } catch (const MapError&) {
        }
    });
}

TEST(Fuzz, ServerRequests) {
    TestServer server;
    Peer peer(server, "fuzzer");
    peer.enter();
    // Built after the peer has entered, because some requests carry its oid. The oid 1099511767779
    // is 2^40 + 140003, which belongs to the same NPC as the C2S_TALKTO sample.
    const std::vector<std::string> samples = {
        PackGameData(C2S_WALKTO, valueToString("{\"oid\":", peer.oid(), R"(,"x":1,"y":2,"ex":3,"ey":4,"FR":{"5":7}})")),
        PackGameData(C2S_CURRPOS, valueToString("{\"oid\":[", peer.oid(), R"(],"x":[1],"y":[2],"f":[3]})")),
        PackGameData(C2S_CHANGEMAP, R"({"index":1001,"dir":3,"type":1})"),
        PackGameData(C2S_SAY, toWireTable(Value::table({{"type", 5}, {"msg", kChatLines[0]}}))),
        PackGameData(C2S_SCRIPT_DEAL, R"({"fn":"L_C2S_M_78","data":{"code":1,"id":1,"info":{"tmpos":5,"msg":"好"}}})"),
        PackGameData(C2S_CHANGEMAP_OK, "{}"),
        PackGameData(C2S_TALKTO, R"({"id":140003,"action":0})"),
        PackGameData(C2S_SCRIPT_DEAL, R"({"fn":"npcTransfer","data":{"npcId":140032}})"),
        PackGameData(C2S_SCRIPT_DEAL, R"({"fn":"c2s_npc_change_gold","data":{"oid":1099511767779}})"),
        PackGameData(C2S_CLIENT_STAT, R"({"type":1})"),
        PackGameData(C2S_SCRIPT_DEAL, R"({"fn":"c2s_confirm","data":{"p1":1,"cb":2}})")};
    fuzz(200, samples, [&](const std::string& body) {
        // The server may have dropped the peer for the previous request, and one that is not
        // connected would test nothing.
        if (!peer.isConnected()) peer.enter();
        peer.forget();
        // A body that cannot be packed is sent as no bytes at all, which leaves the round without
        // a request.
        peer.sendBytes(packFrame(body).value_or(""));
        // With its role gone from the world the peer would stay useless, so it disconnects and
        // enters anew in the next round.
        if (!server.world.find(peer.role().charid)) peer.disconnect();  // the mutation was C2S_QUIT
    });
}

}  // namespace
}  // namespace vuro
