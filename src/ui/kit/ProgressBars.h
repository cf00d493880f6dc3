#pragma once

#include <optional>

#include "engine/sprite/Sprite.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/Label.h"

namespace vuro {

// The loading bar. Its position is the middle of its left edge.
class ProgressBarPlus final : public Node {
public:
    ProgressBarPlus(std::string_view background, std::string_view bar, float capX, float height, float minWidth,
                    float maxWidth);

    void setProgress(double fraction);
    void setProgressText(std::string_view text);
    void setPackageSize(double kilobytes);
    void setProgressBar(std::string_view image) { m_barProgress->load(image); }

private:
    Label& addLabel(Color color, float y);

    ImageView* m_barProgress;
    Label *progressTxt = nullptr, *packageSizeTxt = nullptr;
    float minX, maxX;
    std::optional<double> packageSize;
};

// A bar of three sprites under a percentage. Its position is the mask's upper left corner.
class SpriteProgressBar final : public Node {
public:
    SpriteProgressBar(std::string_view background, std::string_view progress, std::string_view mask);

    void setProgress(double percent);

private:
    Sprite* m_barProgress;
    Label* progressTxt;
};

}  // namespace vuro
