#pragma once

#include <string>
#include <string_view>

#include "engine/scene/Node.h"

namespace vuro {

// A short text of pictures, one for each byte, from a folder of "godui/base/digits". A missing one is left out.
class TxtImage : public Node {
public:
    enum Align { Left = 1, Centre = 2, Right = 3 };  // of x = 0; any other number is Right

    static Ref<TxtImage> createMS(std::string_view text, std::string_view folder, float spacing, int align);

    void setTxtImg(std::string_view text);
    void reSetTxtImg(std::string_view text, std::string_view folder, float spacing, int align);
    Size getImgSize() const { return imgSize_; }  // with the spacing behind the last glyph
    void clearImg() { removeChildren(); }
    void Destroy() { clearImg(); }

    std::string txt;  // as given at creation or to reSetTxtImg

private:
    std::string folder_;
    float space_ = 0;
    int leftCenterRight_ = Left;
    Size imgSize_;
};

}  // namespace vuro
