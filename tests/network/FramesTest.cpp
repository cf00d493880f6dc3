/*
 * Checks the framing of the game stream and the decoding of what the frames carry. Bytes go
 * through a reader that is fed in pieces and drained after each, so a frame may be cut anywhere.
 * Two kinds of failure are kept apart: a damaged body is skipped, while a bad length ends the
 * reading, since the start of the next frame is then unknown.
 */
#include "network/Frames.h"

#include <gmock/gmock.h>

#include "base/Json.h"
#include "network/Protocol.h"

namespace vuro {
namespace {

using namespace std::string_literals;
using testing::ElementsAre;

// Gives one entry per frame: its body, or "damaged". The first "broken" ends the list, whatever
// bytes are left.
std::vector<std::string> readAll(std::string_view stream, size_t pieceSize, size_t longestBody = Codec::kMaxBodyBytes) {
    FrameReader reader;
    std::vector<std::string> results;
    for (size_t at = 0; at < stream.size(); at += pieceSize) {
        reader.feed(stream.substr(at, pieceSize));
        std::string body;
        for (FrameReader::Found found; (found = reader.next(body, longestBody)) != FrameReader::Found::Nothing;) {
            if (found == FrameReader::Found::Broken) return results.push_back("broken"), results;
            results.push_back(found == FrameReader::Found::Body ? body : "damaged");
        }
    }
    return results;
}

TEST(Frames, HaveALittleEndianLengthAFlagAndACode) {
    // Code 1002 is 0x03EA, so it travels as EA 03. With "{}" the body has 4 bytes, and the flag 1
    // marks it as plain.
    EXPECT_EQ(packFrame(PackGameData(C2S_HEARBEAT, "{}"), FrameForm::Plain), "\4\0\0\1\xEA\x03{}"s);
    EXPECT_EQ(packFrame(std::string(0x030201, 'x'), FrameForm::Plain)->substr(0, 4), "\1\2\3\1");

    const std::string compressed = packFrame("hello").value();
    EXPECT_EQ(compressed.substr(0, 4), static_cast<char>(compressed.size() - 4) + "\0\0\0"s);
    EXPECT_EQ(Codec::uncompress(compressed.substr(4)), "hello");

    EXPECT_FALSE(packFrame("", FrameForm::Plain));
    // 1 << 24 is one more than a three-byte length can tell.
    EXPECT_FALSE(packFrame(std::string(1 << 24, 'x'), FrameForm::Plain));
}

TEST(Frames, ArriveWholeAndInOrderHoweverTheStreamIsCut) {
    const std::string longBody(700, 'z');
    // The flag 0xFF is read as plain too. Pieces of 1 to 3 bytes cut even the four-byte header.
    const std::string stream = *packFrame("one") + "\3\0\0\xFFtwo"s + *packFrame(longBody, FrameForm::Plain);
    for (const size_t pieceSize : {1, 2, 3, 5, 7, 4096}) {
        EXPECT_THAT(readAll(stream, pieceSize), ElementsAre("one", "two", longBody)) << pieceSize;
    }
}

TEST(Frames, DamageCostsOneFrameButABadLengthCostsTheStream) {
    const std::string good = *packFrame("good");
    EXPECT_THAT(readAll("\4\0\0\0junk"s + good, 64), ElementsAre("damaged", "good"));
    EXPECT_THAT(readAll(good + "\0\0\0\0"s + good, 64), ElementsAre("good", "broken"));

    const std::string large(5000, 'x');
    // The compressed frame is short on the wire and outgrows the limit of 100 only when unpacked,
    // so it can be stepped over. The plain one already announces 5000 bytes in its header.
    EXPECT_THAT(readAll(*packFrame(large) + good, 64, 100), ElementsAre("damaged", "good"));
    EXPECT_THAT(readAll(*packFrame(large, FrameForm::Plain), 64, 100), ElementsAre("broken"));
}

TEST(Frames, PayloadsReachHandlersDecoded) {
    const auto message = [](MessageCode code, const std::string& text) {
        return GetGameData(PackGameData(code, text))->message();
    };
    // The number is odd and above 2^53, so a detour through double would change it.
    EXPECT_EQ(message(S2C_WALKTO, R"({"oid":18014398509491985})")["oid"].toInt64(), 18014398509491985);
    EXPECT_EQ(toJson(message(S2C_WALKTO, "[1]\0junk"s)), "[1]");
    EXPECT_EQ(toJson(message(S2C_WALKTO, "{\"oid\":")), "{}");
    EXPECT_TRUE(message(S2C_WALKTO, "").isNothing());
    EXPECT_EQ(message(S2C_MAP_BLOCK, "\0\1\0"s).toText(), "\0\1\0"s);
    EXPECT_FALSE(GetGameData("x"));
}

TEST(Protocol, NamesCodesGivenAsNumberOrText) {
    EXPECT_EQ(getProtocolName(9093), "S2C_MAP_BLOCK");
    EXPECT_EQ(getProtocolName("1002"), "C2S_HEARBEAT");
    // Cut to 16 bits, 65536 + 1001 would pass for code 1001.
    for (const Value& none : {Value(), Value(1000), Value(65536 + 1001), Value("x")}) {
        EXPECT_EQ(getProtocolName(none), "");
    }
}

}  // namespace
}  // namespace vuro
