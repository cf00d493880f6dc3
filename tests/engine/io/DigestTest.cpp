/*
 * Checks hashes, text encodings and random texts against fixed values or forms, and that
 * compressed data comes back whole or not at all. The functions keep no state between the tests.
 */
#include "engine/io/Digest.h"

#include <gmock/gmock.h>

#include "engine/io/Codec.h"

namespace vuro {
namespace {

TEST(Digest, MatchesThePublishedValues) {
    EXPECT_EQ(Digest::md5(""), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(Digest::md5("abc"), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(Digest::sha256("abc"), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
    // The texts cover padding of two, one and no characters, and the last one the signs + and /.
    const std::pair<std::string, std::string> cases[] = {
        {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foobar", "Zm9vYmFy"}, {"\xFB\xFF\xFE", "+//+"}};
    for (const auto& [bytes, text] : cases) {
        EXPECT_EQ(Digest::base64Encode(bytes), text);
        EXPECT_EQ(Digest::base64Decode(text), bytes);
    }
    for (const char* bad : {"Z", "Zg=a", "Z g=="}) EXPECT_FALSE(Digest::base64Decode(bad)) << bad;
}

TEST(Digest, PercentEncodingLeavesNoSeparator) {
    EXPECT_EQ(Digest::percentEncode("a b&c=/+~汉"), "a%20b%26c%3D%2F%2B~%E6%B1%89");
    // Hex digits count in either case, and broken escapes stay as they are. A plus becomes a space
    // just when the second argument asks for it, while %2B is a plus in both forms.
    EXPECT_EQ(Digest::percentDecode("%e6%B1%89+%4z%-1%4"), "汉+%4z%-1%4");
    EXPECT_EQ(Digest::percentDecode("a+%2B", true), "a +");
}

TEST(Digest, RandomTextsHaveTheirFormAndDiffer) {
    EXPECT_THAT(Digest::uuid(),
                testing::MatchesRegex("[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}"));
    EXPECT_EQ(Digest::randomText(33).size(), 33u);
    EXPECT_NE(Digest::randomText(32), Digest::randomText(32));
}

TEST(Codec, RefusesWhatIsDamagedOrTooLarge) {
    const std::string body(100'000, 'a');
    const std::string packed = Codec::compress(body).value();
    std::string flipped = packed;
    // One changed bit in the last byte must be noticed, not just a missing end.
    flipped.back() ^= 1;
    for (const std::string& bad : {flipped, packed.substr(0, packed.size() - 1), std::string("plain"), std::string()}) {
        EXPECT_FALSE(Codec::uncompress(bad));
    }
    // The limit is inclusive: 99,999 bytes refuse a body of 100,000, and 100,000 accept it.
    EXPECT_FALSE(Codec::uncompress(packed, body.size() - 1));
    EXPECT_EQ(Codec::uncompress(packed, body.size()), body);
    EXPECT_FALSE(Codec::compress(""));
    EXPECT_FALSE(Codec::compress(std::string(Codec::kMaxBodyBytes + 1, 'a')));
}

}  // namespace
}  // namespace vuro
