#include "engine/render/Atlas.h"

#include <map>
#include <utility>

#include "engine/render/Gl.h"

namespace vuro::Atlas {
namespace {

constexpr int kMaxSharedSide = 1024, kMaxSharedArea = 256 * 256;
constexpr int kShelfStep = 4;

// A row of a page, for pictures of about one height.
class Shelf {
public:
    explicit Shelf(int height) : height_(height) {}

    int height() const { return height_; }
    bool unused() const { return gaps_.size() == 1 && gaps_.begin()->second == kPageSide; }
    bool suits(int height) const { return height <= height_ && (unused() || height * 3 >= height_ * 2); }

    std::optional<int> take(int width) {
        const auto gap = std::ranges::find_if(gaps_, [&](const auto& entry) { return entry.second >= width; });
        if (gap == gaps_.end()) return {};
        const auto [x, room] = *gap;
        gaps_.erase(gap);
        if (room > width) gaps_[x + width] = room - width;
        return x;
    }

    void giveBack(int x, int width) {
        if (auto right = gaps_.extract(x + width)) width += right.mapped();
        auto left = gaps_.lower_bound(x);
        if (left != gaps_.begin() && (--left, left->first + left->second == x)) {
            left->second += width;
        } else {
            gaps_[x] = width;
        }
    }

private:
    int height_;
    std::map<int, int> gaps_{{0, kPageSide}};  // widths by x
};

class Page {
public:
    bool unused() const { return shelves_.empty(); }

    std::optional<Rect> take(int width, int height) {
        const int shelfHeight = (height + kShelfStep - 1) / kShelfStep * kShelfStep;
        int end = 0;
        for (auto& [y, shelf] : shelves_) {
            end = y + shelf.height();
            if (!shelf.suits(shelfHeight)) continue;
            if (const auto x = shelf.take(width)) return Rect(*x, y, width, height);
        }
        if (end + shelfHeight > kPageSide) return {};
        return Rect(*shelves_.emplace(end, shelfHeight).first->second.take(width), end, width, height);
    }

    void giveBack(const Rect& room) {
        shelves_.at(int(room.y)).giveBack(int(room.x), int(room.width));
        while (!shelves_.empty() && shelves_.rbegin()->second.unused()) shelves_.erase(shelves_.rbegin()->first);
    }

private:
    std::map<int, Shelf> shelves_;  // by y
};

struct State {
    std::map<GLuint, Page> pages;
    std::vector<TextureSlot> released;
};

State& state() {
    static auto& instance = *new State;  // textures in static objects outlive any static here
    return instance;
}

std::pair<GLuint, Rect> findRoom(int width, int height) {
    for (auto& [name, page] : state().pages) {
        if (const auto room = page.take(width, height)) return {name, *room};
    }
    const GLuint name = gl::makeTexture(kPageSide, kPageSide, nullptr);
    return {name, *state().pages[name].take(width, height)};
}

// Smooth sampling reads one pixel beyond the edge, which must not be a neighbour's.
Image withRepeatedEdges(const Image& image) {
    Image framed(image.width + 2, image.height + 2);
    for (int y = 0; y < framed.height; ++y) {
        const Color* from = &image.pixels[size_t(std::clamp(y - 1, 0, image.height - 1)) * size_t(image.width)];
        Color* to = &framed.at(0, y);
        to[0] = from[0];
        std::copy_n(from, image.width, to + 1);
        to[image.width + 1] = from[image.width - 1];
    }
    return framed;
}

bool hasPlainMiddle(const Image& image) {
    const int left = image.width / 3, top = image.height / 3;
    const Color first = image.at(left, top);
    if (first.a < 255) return false;
    for (int y = top; y < image.height - top; ++y) {
        const Color* const row = &image.pixels[size_t(y) * size_t(image.width)];
        if (std::any_of(row + left, row + image.width - left, [&](Color pixel) { return pixel != first; }))
            return false;
    }
    return true;
}

}  // namespace

std::unique_ptr<TextureSlot> upload(const Image& image) {
    if (std::max(image.width, image.height) > kMaxSharedSide || image.width * image.height > kMaxSharedArea) {
        const GLuint name = gl::makeTexture(image.width, image.height, image.pixels.data());
        return std::make_unique<TextureSlot>(TextureSlot{name, {}, {1.0 / image.width, 1.0 / image.height}});
    }
    const Image framed = withRepeatedEdges(image);
    const auto [name, room] = findRoom(framed.width, framed.height);
    glBindTexture(GL_TEXTURE_2D, name);
    glTexSubImage2D(GL_TEXTURE_2D, 0, int(room.x), int(room.y), framed.width, framed.height, GL_RGBA, GL_UNSIGNED_BYTE,
                    framed.pixels.data());
    const Vec2 pixel(1, 1);
    return std::make_unique<TextureSlot>(
        TextureSlot{name, (room.origin() + pixel) / kPageSide, pixel / kPageSide, room, hasPlainMiddle(image)});
}

void release(const TextureSlot& slot) { state().released.push_back(slot); }

void collect() {
    auto& pages = state().pages;
    for (const TextureSlot& slot : std::exchange(state().released, {})) {
        if (!slot.inPage.empty()) {
            Page& page = pages.at(slot.name);
            page.giveBack(slot.inPage);
            if (!page.unused() || pages.size() == 1) continue;
            pages.erase(slot.name);
        }
        glDeleteTextures(1, &slot.name);
    }
}

int pageCount() { return int(state().pages.size()); }

}  // namespace vuro::Atlas
