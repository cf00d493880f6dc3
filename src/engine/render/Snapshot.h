#pragma once

#include <array>

namespace vuro {

class Renderer;

// What a frame had drawn at some moment, to begin later frames with.
class Snapshot {
public:
    Snapshot() = default;
    Snapshot(const Snapshot&) = delete;
    ~Snapshot() { drop(); }

    void take(Renderer& renderer);
    // Over all that the frame has drawn so far. False, with nothing changed, when the window has another size by now.
    bool show(Renderer& renderer) const;
    void drop();
    bool isTaken() const { return texture_ != 0; }

private:
    unsigned texture_ = 0, framebuffer_ = 0;
    std::array<int, 4> viewport_{};
};

}  // namespace vuro
