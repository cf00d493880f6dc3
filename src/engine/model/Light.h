#pragma once

#include <array>

#include "engine/model/Space.h"
#include "engine/scene/Node.h"

namespace vuro {

// Shines, while it is in the scene and visible, on the models whose light mask has a bit of its flag. Its colour is
// the node's tint. Lights add up to white at most, and white is the plain texture; a model that no ambient light
// reaches stands in white.
class Light final : public Node {
public:
    enum class Kind { Ambient, Direction, Point };

    static Ref<Light> ambient(Color color);
    static Ref<Light> direction(Vec3 shinesAlong, Color color);
    // x and y are the node's position, z the distance towards the viewer. It fades out at `range`.
    static Ref<Light> point(Vec3 position, Color color, float range);

    Light(Kind kind, Color color);
    ~Light() override;

    Kind kind() const { return kind_; }
    unsigned getLightFlag() const { return flag_; }
    void setLightFlag(unsigned flag) { flag_ = flag; }

    // What reaches one model.
    struct Sum {
        static constexpr int kMaxBeams = 8;

        Vec3 ambient{1, 1, 1};
        int beams = 0;
        std::array<Vec3, kMaxBeams> towardsLight, colors;
    };
    static Sum reaching(Vec2 windowPoint, unsigned mask);

private:
    Ref<Node> cloneSelf() const override { return make<Light>(*this); }
    void onEnterScene() override;
    void onLeaveScene() override;
    void addBeam(Vec2 windowPoint, Vec3 color, Sum& sum) const;

    template <class T, class... Arguments>
    friend Ref<T> make(Arguments&&...);
    Light(const Light&) = default;

    Kind kind_;
    unsigned flag_ = 1;
    Vec3 along_;
    float z_ = 0, range_ = 0;
};

}  // namespace vuro
