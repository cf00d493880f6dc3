#pragma once

#include "config/rewards/ChatQiPaoConf.h"
#include "engine/sprite/NineSlice.h"

namespace vuro {

inline constexpr double kBubbleSeconds = 10;

// From the sender info of a chat line; the defaults give the plain bubble.
struct BubbleChoice {
    std::optional<int> qp;
    int job = 0;
};

class BubbleStyle {
public:
    explicit BubbleStyle(BubbleChoice choice);

    std::string image(std::string_view piece) const;  // the plain bubble's when the style lacks it
    std::string markup(std::string_view text, int plainColors) const;
    void addOrnaments(Node& bubble, Vec2 head, Vec2 tail) const;

private:
    const ChatQiPaoConf::Row* row_ = nullptr;
};

// A speech bubble around a text with chat codes. Its origin is its centre.
class ChatBubble final : public Node {
public:
    ChatBubble(std::string_view text, BubbleChoice choice);

    Size frameSize() const { return frameSize_; }
    // From the point over the speaker's head to the centre.
    Vec2 offsetFromHead() const { return {side_ * (frameSize_.width / 2 - 30), (textHeight_ + 20) / 2}; }
    void standOnLeft(bool left);  // of the speaker, or on his right again

    Rect box() const;  // around the centre, without the pointer
    // Moves its centre away from the head, and points at it from there.
    void standAt(Vec2 fromHead);
    // Points at a face beside it, so far above its centre; without one, down at the head again.
    void pointAside(std::optional<float> faceHeight);
    static Vec2 rootOfPointer(const Rect& box, Vec2 head);  // on the lower edge, as near to the head as can be

private:
    void setFrame(bool withPointer);

    const BubbleStyle style_;
    Weak<NineSlice> background_;
    Weak<Node> pointer_;
    Size frameSize_;
    float textHeight_ = 0, side_ = 1;
};

}  // namespace vuro
