/*
 * Packs and unpacks byte strings in memory with zlib, and returns nothing where the sizes or the
 * library don't allow a result. Packing takes one call into a buffer of the greatest possible
 * length; unpacking grows its buffer as the data comes.
 */
#include "engine/io/Codec.h"

#define ZLIB_CONST
#include <zlib.h>

#include <algorithm>

namespace vuro::Codec {

namespace {

// Setting one up costs more than unpacking a usual message, so each thread keeps its own.
struct Inflater {
    Inflater() : ready(inflateInit(&stream) == Z_OK) {}
    ~Inflater() { inflateEnd(&stream); }

    z_stream stream{};
    bool ready;
};

}  // namespace

std::optional<std::string> compress(std::string_view bytes) {
    if (bytes.empty() || bytes.size() > kMaxBodyBytes) return std::nullopt;
    uLongf length = compressBound(bytes.size());
    std::string packed(length, '\0');
    const int status = ::compress(reinterpret_cast<Bytef*>(packed.data()), &length,
                                  reinterpret_cast<const Bytef*>(bytes.data()), bytes.size());
    if (status != Z_OK || length > kMaxBodyBytes) return std::nullopt;
    packed.resize(length);
    return packed;
}

std::optional<std::string> uncompress(std::string_view packed, size_t limit) {
    thread_local Inflater inflater;
    z_stream& stream = inflater.stream;
    if (packed.empty() || packed.size() > kMaxBodyBytes) return std::nullopt;
    // The reset also clears the byte count and whatever a failed call left behind.
    if (!inflater.ready || inflateReset(&stream) != Z_OK) return std::nullopt;
    stream.next_in = reinterpret_cast<const Bytef*>(packed.data());
    stream.avail_in = static_cast<uInt>(packed.size());

    std::string bytes;
    int status = Z_OK;
    while (status == Z_OK && stream.total_out <= limit) {
        // 100 packed bytes get room for 401, then 803, and so on. The one byte beyond the limit
        // lets a result that is too long show itself.
        bytes.resize(std::min(std::max(bytes.size() * 2, packed.size() * 4), limit) + 1);
        // Set anew each time, since growing may move the string.
        stream.next_out = reinterpret_cast<Bytef*>(bytes.data()) + stream.total_out;
        stream.avail_out = static_cast<uInt>(bytes.size() - stream.total_out);
        status = inflate(&stream, Z_NO_FLUSH);
    }
    if (status != Z_STREAM_END || stream.total_out == 0 || stream.total_out > limit) return std::nullopt;
    bytes.resize(stream.total_out);
    return bytes;
}

}  // namespace vuro::Codec
