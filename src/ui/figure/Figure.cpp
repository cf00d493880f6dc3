#include "ui/figure/Figure.h"

#include "engine/sprite/Sprite.h"
#include "ui/figure/EquipShapes.h"

namespace vuro {

namespace {

class PictureFigure final : public Figure {
public:
    PictureFigure() {
        setPassesColorDown(true);
        add(make<Sprite>("ui/figure.png"))->setAnchor({0.5, 0});
    }

    void setLook(const FigureLook&) override {}
    void setAction(int) override {}
    float faceAngle() const override { return angle_; }
    void setFaceAngle(float degrees) override { angle_ = degrees; }
    void setSizeKey(std::string_view) override {}

private:
    float angle_ = 0;
};

}  // namespace

FigureLook FigureLook::ofRole(int64_t body) {
    const HairDress dress = GetHairDressByBody(body);
    return {.body = body, .weapon = GetEquipWeaponByBody(body), .hair = dress.hair, .clothes = dress.clothes};
}

FigureSource& figureSource() {
    static FigureSource source;
    return source;
}

Ref<Figure> makeFigure(const FigureLook& look) {
    return figureSource().create ? figureSource().create(look) : make<PictureFigure>();
}

}  // namespace vuro
