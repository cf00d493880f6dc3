/*
 * Two loading bars, each built from stacked children whose order of adding decides what covers
 * what. ProgressBarPlus takes a fraction and changes its bar's width; its labels are made on first
 * use. SpriteProgressBar takes a percentage and scales its bar sideways beneath a mask.
 */
#include "ui/kit/ProgressBars.h"

namespace vuro {

ProgressBarPlus::ProgressBarPlus(std::string_view background, std::string_view bar, float capX, float height,
                                 float minWidth, float maxWidth)
    : minX(minWidth), maxX(maxWidth) {
    const auto addBar = [&](std::string_view path, float width) {
        ImageView* image = add(make<ImageView>(path));
        // Only a column one unit wide at capX stretches, so the ends keep their shape at any
        // width.
        image->setCaps({capX, 0, 1, image->pictureSize().height});
        image->setSize({width, height});
        image->setAnchor({0, 0.5});
        return image;
    };
    addBar(background, maxX);
    m_barProgress = addBar(bar, minX);
}

void ProgressBarPlus::setProgress(double fraction) {
    // With widths from 20 to 400, 0.5 gives 200, 0.01 is raised to 20 and 1.2 is held at 400. minX
    // must not exceed maxX.
    m_barProgress->setSize({std::clamp(maxX * float(fraction), minX, maxX), m_barProgress->height()});
    // A size implies the label, since setPackageSize provides both. The text itself first appears
    // with the next progress.
    if (packageSize) packageSizeTxt->setText(valueToString(*packageSize * fraction, "/", *packageSize, "KB"));
}

void ProgressBarPlus::setProgressText(std::string_view text) {
    if (!progressTxt) progressTxt = &addLabel({35, 35, 45}, 30);
    progressTxt->setText(text);
}

void ProgressBarPlus::setPackageSize(double kilobytes) {
    packageSize = kilobytes;
    if (!packageSizeTxt) packageSizeTxt = &addLabel(kWhite, 0);
}

Label& ProgressBarPlus::addLabel(Color color, float y) {
    Label& label = *add(make<Label>("", 18, color));
    label.setPosition(maxX / 2, y);
    return label;
}

SpriteProgressBar::SpriteProgressBar(std::string_view background, std::string_view progress, std::string_view mask) {
    const auto frame = make<Sprite>(mask);
    const auto addCentred = [&](const Ref<Sprite>& sprite) {
        sprite->setAnchor({0, 1});
        // Positions count from the mask's upper left corner with y going down into the negative: a
        // 360 x 40 sprite in a 400 x 60 mask lands at (20, -10).
        sprite->setPosition((frame->width() - sprite->width()) / 2, (sprite->height() - frame->height()) / 2);
        return add(sprite);
    };
    addCentred(make<Sprite>(background));
    m_barProgress = addCentred(make<Sprite>(progress));
    addCentred(frame);
    progressTxt = add(make<Label>("onloading....", 36, Color{0, 205, 0}));
    progressTxt->setPosition(frame->width() / 2, 50);
}

void SpriteProgressBar::setProgress(double percent) {
    // The anchor's x is 0, so the bar grows from its left edge. The value isn't clamped: 50 gives
    // half the width, 120 would pass the full one.
    m_barProgress->setScale(float(percent / 100), 1);
    progressTxt->setText(valueToString("加载进度:", percent, "%"));
}

}  // namespace vuro
