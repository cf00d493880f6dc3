#include "engine/render/Bombs.h"

#include <zlib.h>

#include <algorithm>

#include "engine/render/Image.h"

namespace vuro {

namespace {

size_t numberAt(std::string_view bytes, size_t at, size_t length) {
    size_t number = 0;
    for (const char byte : bytes.substr(std::min(at, bytes.size()), length)) number = number << 8 | uint8_t(byte);
    return number;
}

}  // namespace

// Each scan walks over the whole picture. Cameras and painting programs write twenty at most.
bool isJpegBomb(std::string_view jpeg) {
    constexpr int kMostScans = 32;
    constexpr size_t kEscaped = 0x00, kRestart = 0xD0, kLastRestart = 0xD7, kEnd = 0xD9, kScan = 0xDA, kFill = 0xFF;
    if (!jpeg.starts_with("\xFF\xD8")) return false;
    int scans = 0;
    for (size_t at = 2; (at = jpeg.find('\xFF', at)) != jpeg.npos;) {
        const size_t marker = numberAt(jpeg, ++at, 1);
        if (marker == kEnd) break;
        if (marker == kFill) continue;
        scans += marker == kScan;
        const bool isWithinScan = marker == kEscaped || (marker >= kRestart && marker <= kLastRestart);
        at += 1 + (isWithinScan ? 0 : numberAt(jpeg, at + 1, 2));
    }
    return scans > kMostScans;
}

// The decoder unpacks all that is there, also when the picture has far fewer rows.
bool isPngBomb(std::string_view png) {
    constexpr size_t kHarmless = 256 * 1024;  // packed bytes; they unpack to a thousand times as many at most
    constexpr size_t kFileHead = 8, kChunkHead = 8, kChecksum = 4, kMostBytesPerPixel = 8;
    const auto size = png.size() > kHarmless && png.starts_with("\x89PNG") ? Image::sizeOf(png) : std::nullopt;
    if (!size) return false;

    const size_t most = size_t(size->width + 8) * size_t(size->height + 8) * kMostBytesPerPixel;
    std::vector<Bytef> unpacked(kHarmless);
    z_stream stream{};
    int state = inflateInit(&stream);
    for (size_t at = kFileHead; state == Z_OK && stream.total_out <= most && at + kChunkHead < png.size();) {
        const std::string_view content = png.substr(at + kChunkHead, numberAt(png, at, 4));
        stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(content.data()));
        stream.avail_in = png.substr(at + 4, 4) == "IDAT" ? uInt(content.size()) : 0;
        while (state == Z_OK && stream.avail_in > 0 && stream.total_out <= most) {
            stream.next_out = unpacked.data();
            stream.avail_out = uInt(unpacked.size());
            state = inflate(&stream, Z_NO_FLUSH);
        }
        at += kChunkHead + content.size() + kChecksum;
    }
    inflateEnd(&stream);
    return stream.total_out > most || (state != Z_OK && state != Z_STREAM_END);
}

}  // namespace vuro
