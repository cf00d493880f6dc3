#pragma once

namespace vuro {

class ImageView;

namespace RoleHead {

// Shows the head of a body in the image, which stays as it is when there is no such picture; or in a new child at
// the image's centre. Role bodies may be given in either form, 5 or 1000005.
void create(ImageView* image, int bodyId, int headStyle = 1, bool asChild = false);

}  // namespace RoleHead

}  // namespace vuro
