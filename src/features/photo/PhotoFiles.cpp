#include "features/photo/PhotoFiles.h"

#include <charconv>

#include "engine/io/Digest.h"
#include "engine/io/Files.h"
#include "engine/platform/Platform.h"
#include "engine/render/TextureCache.h"

namespace vuro::GetPhotoManager {

namespace {

unsigned digitValue(char digit) {
    unsigned value = 0;
    std::from_chars(&digit, &digit + 1, value, 16);
    return value;
}

std::string markedFolder(std::string folder) {
    if (const std::string marker = folder + "check.txt"; !Files::exists(marker)) Files::write(marker, "^_^");
    return folder;
}

}  // namespace

std::string getUserPhotoPath(std::string_view userId) {
    const std::string root = Files::writableFolder() + "/";
    if (userId.empty() || Platform::kind() == Platform::Kind::Other) return root;
    return markedFolder(markedFolder(root + "photo/") + digestName(userId).substr(0, 16) + "/");
}

std::string digestName(std::string_view text) { return HexToBase32(Digest::md5(text)); }

// Bytes are packed from the low end.
std::string HexToBase32(std::string_view hex) {
    constexpr std::string_view kDigits = "0123456789ABCDEFGHIJKLMNOPQRSTUV";
    std::string text;
    unsigned pending = 0, bits = 0;
    for (size_t at = 0; at < hex.size(); at += 2) {
        unsigned byte = digitValue(hex[at]);
        if (at + 1 < hex.size()) byte = byte * 16 + digitValue(hex[at + 1]);
        pending |= byte << bits;
        for (bits += 8; bits >= 5; bits -= 5, pending >>= 5) text += kDigits[pending & 31];
    }
    if (bits > 0) text += kDigits[pending];
    return text;
}

std::string getUserKey(std::string_view text) { return text.empty() ? "0" : Digest::md5(text).substr(0, 18); }

bool MoveFile(const std::string& from, const std::string& to) {
    if (!Files::move(from, to)) return false;
    if (TextureCache::find(to)) TextureCache::reload(to);
    return true;
}

}  // namespace vuro::GetPhotoManager
