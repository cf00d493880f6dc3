/*
 * Lays pictures out in rows, in the order given, and draws them onto one sheet. The boxes come
 * back in the same order.
 */
#include "art/paint/Atlas.h"

#include <algorithm>
#include <cmath>

namespace vuro::art {

Atlas pack(const std::vector<Picture>& pieces, int greatestWidth, int gap) {
    // Zero means a roughly square sheet: an area of 10000 gives a width of 125.
    if (greatestWidth == 0) {
        double area = 0;
        for (const Picture& piece : pieces) area += (piece.width() + gap) * (piece.height() + gap);
        greatestWidth = int(std::sqrt(area) * 1.25);
    }
    std::vector<Box> boxes;
    int x = gap, y = gap, width = 0, height = 0;
    for (const Picture& piece : pieces) {
        // A piece wider than the limit stays first in its row and widens the sheet.
        if (x > gap && x + piece.width() > greatestWidth) {
            x = gap;
            y = height;
        }
        boxes.push_back({x, y, piece.width(), piece.height()});
        x += piece.width() + gap;
        width = std::max(width, x);
        height = std::max(height, y + piece.height() + gap);
    }
    Picture picture(width, height);
    for (size_t at = 0; at < pieces.size(); ++at) picture.draw(pieces[at], boxes[at].x, boxes[at].y);
    return {picture, boxes};
}

}  // namespace vuro::art
