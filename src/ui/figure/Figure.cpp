/*
 * Builds a role's look from its own parts, and leaves the making of figures to the function stored
 * in the shared `FigureSource`.
 */
#include "ui/figure/Figure.h"

#include "ui/figure/EquipShapes.h"

namespace vuro {

FigureLook FigureLook::ofRole(int64_t body) {
    const HairDress dress = GetHairDressByBody(body);
    return {.body = body, .weapon = GetEquipWeaponByBody(body), .hair = dress.hair, .clothes = dress.clothes};
}

FigureSource& figureSource() {
    static FigureSource source;
    return source;
}

// `create` must be set before this is called: an empty std::function throws.
Ref<Figure> makeFigure(const FigureLook& look) { return figureSource().create(look); }

}  // namespace vuro
