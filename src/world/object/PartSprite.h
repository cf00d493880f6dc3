#pragma once

#include <map>
#include <optional>

#include "config/world/Object3DBodyConf.h"
#include "engine/model/KMSprite3D.h"

namespace vuro {

struct BoneEffectRow;
struct ColorTextureRow;

// The model in one part slot of a 3D body.
class PartSprite final : public KMSprite3D {
public:
    explicit PartSprite(const BodyRow& row);

    const BodyRow& row() const { return row_; }
    int mBodyId() const { return row_.id; }
    bool floats() const { return row_.floatSprite == 1; }  // moves onto the mount

    bool loadNow();
    // With its textures, its standing and running clips and `alsoClip`. `done` comes after a failure too.
    void loadInBackground(std::string_view alsoClip, Done done);
    bool isLoading() const { return loading_; }
    bool isLoaded() const { return getMeshCount() > 0; }

    // Where the part of that slot hangs; `riding` asks a mount for its rider's. Null without such a bone.
    AttachNode* getSprite3DAttachNode(int slot, bool riding = false) const;
    void resetAllAttachNode();

    // By the textures that the model has for this colour, or else by the colour switch. Kept while the model loads.
    void setSpriteColorTexture(int mode, int value);

    std::map<int64_t, const BoneEffectRow*> mEffect;  // bound, or waiting for their bones (BodyEffect3D.h)

private:
    struct Dye {
        int mode, value, key;
    };

    void onLoaded();
    void applyTouchArea();
    void applyDye();
    void wearTextures(const ColorTextureRow& textures);
    void wearTexture(std::span<const std::string_view> meshes, std::string path);

    const BodyRow& row_;
    std::optional<Dye> dye_;
    uint64_t dyeNumber_ = 0;  // textures that arrive for an earlier one are dropped
    bool loading_ = false, wearsDyedTextures_ = false;
};

}  // namespace vuro
