/*
 * Checks a byte buffer that is written and read as numbers, strings, nested streams and structs,
 * either at a given position or at a moving cursor. Positions start at 1, zero appends on a write,
 * and negative ones count back from the end. A refused call gives a false or empty result and
 * leaves buffer and cursor as they were, which the later checks rely on.
 */
#include "core/stream/KMStringStream.h"

#include <gtest/gtest.h>

#include "base/Json.h"

namespace vuro {
namespace {

using namespace CStructLayouts;
using namespace std::string_literals;

TEST(KMStringStream, PositionsAppendPadAndCountFromTheEnd) {
    auto stream = KMStringStream::createStream();
    EXPECT_TRUE(stream.setStream_int16(0, -2));
    // The buffer holds two bytes here, so the third is padded with zero and 300 keeps its low
    // byte, 300 - 256 = 44, the comma.
    EXPECT_TRUE(stream.setStream_uint8(4, 300));
    EXPECT_FALSE(stream.setStream_uint8(-5, 1));
    EXPECT_FALSE(stream.setStream_uint8(INT64_MAX, 1));
    EXPECT_EQ(stream.buffer(), "\xFE\xFF\0,"s);
    EXPECT_EQ(stream.getStream_int8(2), -1);
    EXPECT_EQ(stream.getStream_uint16(1), 65534);
    EXPECT_EQ(stream.getStream_uint8(-1), 44);
    EXPECT_FALSE(stream.getStream_uint8(0));
    EXPECT_FALSE(stream.getStream_uint16(-1));

    auto copy = KMStringStream::createStream("x");
    EXPECT_FALSE(copy.setStream_strstream(0, stream, 5));
    EXPECT_TRUE(copy.setStream_strstream(0, stream));
    EXPECT_EQ(copy.getStream_strstream(2, 4).value().buffer(), stream.buffer());
}

TEST(KMStringStream, TheCursorMovesOnSuccessOnly) {
    auto stream = KMStringStream::createStream();
    stream.writeStream_string("ab", 4);
    stream.writeStream_uint64(UINT64_MAX);
    stream.writeStream_float(1.5);
    stream.writeStream_double(0.1);
    // The writes took 4 + 8 + 4 + 8 = 24 bytes, so going back 25 would pass the start.
    EXPECT_FALSE(stream.seek(SEEK_CUR, -25));
    EXPECT_TRUE(stream.seek(SEEK_CUR, -24));
    EXPECT_EQ(stream.readStream_string(4), "ab");
    EXPECT_EQ(stream.readStream_uint64(), UINT64_MAX);
    EXPECT_EQ(stream.readStream_float(), 1.5f);
    EXPECT_FALSE(stream.readStream_string(9));
    EXPECT_EQ(stream.readStream_double(), 0.1);
}

TEST(KMStringStream, StructsReadBackAndBadOnesWriteNothing) {
    StructLayout layout{
        {{"id", "int_32"}, {"grid", "short", {}, {2, 3}}, {"name", "string", 4}, {"inner", "struct", "uint8_t"}}};
    ASSERT_TRUE(parseStruct(layout));
    // 4 bytes for id, 2 * 3 * 2 for grid, 4 for name and 1 for inner.
    EXPECT_EQ(layout.structSize, 21);

    Value record = *parseJson(R"({"id": -7, "grid": [[1,2,3],[4,5,6]], "name": "ab", "inner": {"var1": 200}})");
    auto stream = KMStringStream::createStream();
    EXPECT_TRUE(stream.writeStream_struct(record, layout));
    EXPECT_EQ(stream.getStream_struct(1, layout), record);
    // Rows lie one after another: offset 4 + 3 * 2 = 10 is position 11, the first number of the
    // second row.
    EXPECT_EQ(stream.getStream_int16(11), 4);
    EXPECT_FALSE(stream.writeStream_struct(record.set("name", 5), layout));
    EXPECT_FALSE(stream.writeStream_struct(record, "unknown"));
    EXPECT_EQ(stream.buffer().size(), 21u);

    // A layout that contains itself has no finite size, and three dimensions of INT32_MAX overflow
    // 64 bits when multiplied.
    StructLayout endless, huge{{{"a", "int", {}, {INT32_MAX, INT32_MAX, INT32_MAX}}}};
    endless.fields = {{"self", "struct", &endless}};
    EXPECT_FALSE(parseStruct(endless));
    EXPECT_FALSE(parseStruct(huge));
}

}  // namespace
}  // namespace vuro
