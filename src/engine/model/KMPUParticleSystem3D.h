#pragma once

#include "engine/model/KMSprite3D.h"

namespace vuro {

class ParticleSystem;

// Particles at a bone: a child of an attach node. They are drawn flat, with their y axis along the node's.
//
// A script is JSON, in points and seconds; a pair is a mean and how far a particle may differ from it:
//   {"material": "spark", "count": 12, "life": [0.8, 0.2], "spread": [4, 20], "speed": [10, 5],
//    "size": [18, 4], "endSize": [4, 0], "color": [255, 224, 128], "endColor": [255, 128, 0, 0]}
// A material file names the materials: {"spark": {"texture": "…png", "additive": true}}.
class KMPUParticleSystem3D final : public Node3D {
public:
    static Ref<KMPUParticleSystem3D> create(std::string_view script);  // null when it is missing or damaged
    static bool loadMaterials(std::string_view file);
    static void loadPUParticleTextureCache();  // of all materials; they stay loaded

    // How many particles may live in all systems that heed it; 0: they emit nothing.
    static void setGlobalEmitLimit(int limit) { globalEmitLimit = limit; }
    static inline int globalEmitLimit = 200;

    explicit KMPUParticleSystem3D(const Ref<ParticleSystem>& emitter);
    KMPUParticleSystem3D(const KMPUParticleSystem3D& other);

    void setUseGlobalLimit(bool on) { limited_ = on; }
    // A rotation against the screen, in place of the one that follows the bone.
    void setNodeSpecRotation(Vec3 degrees) { specialRotation_ = degrees; }

    void startParticleSystem();  // anew, also when it is running
    void stopParticleSystem();   // living particles live to their end
    bool isEmitting() const;
    size_t particleCount() const;

    // Where it is drawn, given its attach node's place in the view.
    Transform flatPlace(const Transform3& attachNode) const;
    void visit(Renderer& renderer, const Transform& placeToWindow, Color tint) override;

private:
    Ref<Node> cloneSelf() const override { return make<KMPUParticleSystem3D>(*this); }
    void onEnterScene() override { setUpdating(true); }
    void onLeaveScene() override { count(0); }
    void onRemoved() override { count(0); }
    void update(double delta) override;
    void count(size_t living);

    ParticleSystem* emitter_;
    std::optional<Vec3> specialRotation_;
    int counted_ = 0;
    bool limited_ = false;
};

}  // namespace vuro
