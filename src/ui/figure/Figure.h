#pragma once

#include <functional>
#include <optional>
#include <string_view>

#include "engine/scene/Node.h"

namespace vuro {

// Part ids of 0 mean none, but for a role its own hair; dyes are the server's dye words.
struct FigureLook {
    int64_t body = 0;  // a role's number or any body id
    int64_t weapon = 0, weaponGlow = 0, hair = 0, clothes = 0;
    int64_t hairDye = 0, clothesDye = 0;

    static FigureLook ofRole(int64_t body);  // with the role's own weapon, hair and clothes
};

// A body as a node, for windows. Its feet stand at its position.
class Figure : public Node {
public:
    virtual void setLook(const FigureLook& look) = 0;
    virtual void setAction(int action) = 0;  // EAction_IDLE, EAction_RUN …
    virtual float faceAngle() const = 0;     // 0 faces the viewer, 90 the right
    virtual void setFaceAngle(float degrees) = 0;
    virtual void setSizeKey(std::string_view key) = 0;  // the scale that the body's table row gives for such a window
};

// Windows stand below the world, which supplies the bodies.
struct FigureSource {
    std::function<Ref<Figure>(const FigureLook&)> create;
    std::function<std::optional<FigureLook>()> ownLook;
};
FigureSource& figureSource();

// Never null: a body without a model gets a stand-in.
Ref<Figure> makeFigure(const FigureLook& look);

}  // namespace vuro
