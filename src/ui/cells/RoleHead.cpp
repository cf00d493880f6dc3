#include "ui/cells/RoleHead.h"

#include "config/world/BodyIds.h"
#include "ui/cells/CellImages.h"

namespace vuro {

void RoleHead::create(ImageView* image, int bodyId, int /*headStyle*/, bool asChild) {
    if (!image || bodyId <= 0) return;
    const std::string path = numberedImage("roleIcon/", bodyId < 100 ? bodyId + kBody3DBase : bodyId);
    if (asChild) {
        addImage(*image, path, image->size().center());
    } else {
        image->load(path);
    }
}

}  // namespace vuro
