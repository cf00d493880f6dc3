#include "engine/platform/PhotoPicker.h"

#include <stb_image_resize.h>

#include <algorithm>
#include <filesystem>
#include <optional>
#include <utility>

#include "engine/Background.h"
#include "engine/io/Digest.h"
#include "engine/io/Files.h"
#include "engine/platform/KMGameInterface.h"
#include "engine/render/Bombs.h"
#include "engine/render/Jpeg.h"

namespace vuro::PhotoPicker {

namespace {

constexpr uintmax_t kLargestFile = 32 * 1024 * 1024;
constexpr char kDone[] = "0,", kNoPicture[] = "2300,1", kUnreadable[] = "2300,2", kUnsaved[] = "2300,3",
               kGivenUp[] = "2400,";

struct Order {
    int width, height, quality;
    std::string target;
};

std::optional<Order> waiting;

void answer(const std::string& status) { KMGameInterface::getInstance().raiseCallback("KMGetPhoto," + status); }

// The largest part of the middle that has the order's shape, in the order's size and on white.
Image clipped(const Image& whole, const Order& order) {
    const int width = std::clamp(whole.height * order.width / order.height, 1, whole.width);
    const int height = std::clamp(whole.width * order.height / order.width, 1, whole.height);
    const Color* corner = &whole.pixels[size_t((whole.height - height) / 2 * whole.width + (whole.width - width) / 2)];
    Image part(order.width, order.height);
    if (!stbir_resize_uint8_srgb(reinterpret_cast<const uint8_t*>(corner), width, height, whole.width * 4,
                                 reinterpret_cast<uint8_t*>(part.pixels.data()), part.width, part.height, 0, 4, 3, 0)) {
        return {};
    }
    for (Color& pixel : part.pixels) {
        const auto onWhite = [alpha = pixel.a](uint8_t level) { return uint8_t(255 - (255 - level) * alpha / 255); };
        pixel = {onWhite(pixel.r), onWhite(pixel.g), onWhite(pixel.b)};
    }
    return part;
}

std::string carryOut(const Order& order, const std::string& path) {
    std::error_code failed;
    const uintmax_t size = std::filesystem::file_size(path, failed);  // fails for all but regular files
    const auto bytes = failed || size > kLargestFile ? std::nullopt : Files::read(path);
    if (!bytes) return kUnreadable;
    const auto picture = isPngBomb(*bytes) ? std::nullopt : Image::decode(*bytes);
    if (!picture) return kNoPicture;
    const std::string jpeg = Jpeg::encode(clipped(Jpeg::upright(*picture, *bytes), order), order.quality);
    return !jpeg.empty() && Files::write(order.target, jpeg) ? kDone : kUnsaved;
}

}  // namespace

bool command(const std::vector<std::string>& arguments) {
    if (arguments.size() == 1) return arguments[0] == "isSupport";
    if (arguments.size() != 5 || (arguments[0] != "getPhotoAndClip" && arguments[0] != "getPictureAndClip"))
        return false;
    const auto number = [&](size_t index) { return Value(arguments[index]).toInt(); };
    const auto isSide = [](int side) { return side > 0 && side <= Image::kMaxSide; };
    if (waiting || !isSide(number(1)) || !isSide(number(2))) return false;
    waiting = Order{number(1), number(2), number(3), Digest::percentDecode(arguments[4])};
    return true;
}

void fileDropped(const std::string& path) {
    if (!waiting) return;
    Background::load([order = *std::exchange(waiting, std::nullopt), path] { return carryOut(order, path); },
                     [](const std::string& status) { answer(status.empty() ? kUnreadable : status); });
}

void giveUp() {
    if (std::exchange(waiting, std::nullopt)) answer(kGivenUp);
}

}  // namespace vuro::PhotoPicker
