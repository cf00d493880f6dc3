#include "features/story/Speech.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <vector>

#include "core/constants/NodeTags.h"
#include "engine/Director.h"
#include "world/looks/BubbleAnchor.h"
#include "world/object/BaseObject.h"

namespace vuro::stage {

namespace {

constexpr float kBreadth = 0.55f, kHeadShare = 0.6f;  // of a figure's height
constexpr float kBars = 55, kMargin = 2, kGap = 9;
constexpr float kPointerFromSide = 34, kPointerWidth = 12;
constexpr float kFarthestBeside = 260;  // from the head to the nearer edge
constexpr double kSettling = 0.05;      // until the words before are gone, and the view has followed
constexpr float kHighest = 400, kStep = 8;
constexpr int kPlacesToASide = 16;

// What one pixel hides or one pixel of distance costs.
constexpr float kHead = 30, kBody = 3, kSpeech = 1000, kLift = 25, kAside = 5, kSlant = 30;
constexpr float kNeedle = 3, kShortPointer = 50;  // by the square of what a pointer is longer than that
constexpr float kCrossedFace = 100'000;           // by the pointer, which would seem to end there

float shared(const Rect& one, const Rect& other) {
    const Rect both = one.intersection(other);
    return both.width * both.height;
}

BubbleAnchor* speechOf(const BaseObject& figure) { return static_cast<BubbleAnchor*>(figure.child(TALK_TAG)); }

// Beyond its tip, which may touch whoever stands close to the speaker.
bool crosses(Vec2 from, Vec2 to, const Rect& head) {
    const Rect face = head.grown(-head.width / 5);
    const int steps = std::max(1, static_cast<int>((to - from).length() / kPointerWidth));
    for (int step = 2; step <= steps; ++step) {
        if (face.contains(from + (to - from) * (static_cast<float>(step) / static_cast<float>(steps)))) return true;
    }
    return false;
}

class Surroundings {
public:
    Surroundings(const BaseObject& speaker, const std::vector<BaseObject*>& cast) {
        for (const BaseObject* figure : cast) {
            if (!figure->isOnScreen()) continue;
            const Rect box = figureBox(*figure);
            add(box, kBody);
            add(headOf(box), figure == &speaker ? kSpeech : kHead);
            if (figure == &speaker) continue;
            add(speechBox(*figure), kSpeech);
            otherFaces_.push_back(headOf(box));
        }
    }

    float hiddenBy(const Rect& box) const {
        float sum = 0;
        for (const auto& [area, worth] : areas_) sum += worth * shared(area, box);
        return sum;
    }

    float crossedBetween(Vec2 head, Vec2 words) const {
        return kCrossedFace *
               std::ranges::count_if(otherFaces_, [=](const Rect& face) { return crosses(head, words, face); });
    }

private:
    void add(const Rect& area, float worth) { areas_.emplace_back(area, worth); }

    std::vector<std::pair<Rect, float>> areas_;
    std::vector<Rect> otherFaces_;
};

// Of the bubble's centre, from the point over the head.
Vec2 bestPlace(const BaseObject& speaker, const std::vector<BaseObject*>& cast) {
    const Surroundings around(speaker, cast);
    const Size window = Director::windowSize();
    const Rect stage = Rect(0, kBars, window.width, window.height - 2 * kBars).grown(-kMargin);
    const Vec2 head = speechOf(speaker)->toWorld({});
    const Rect box = speechOf(speaker)->bubble()->box();
    const Size size = box.size();

    // With no room over the head the words cover some of it, rather than stand outside.
    Vec2 best(std::clamp(head.x - kPointerFromSide, stage.x, std::max(stage.x, stage.right() - size.width)),
              std::clamp(head.y + kGap, stage.y, std::max(stage.y, stage.top() - size.height)));
    float least = std::numeric_limits<float>::max();
    const float farthest = size.width / 2 + kFarthestBeside;
    for (float lift = kGap; lift < kHighest; lift += kStep) {
        for (float aside = -farthest; aside <= farthest; aside += farthest / kPlacesToASide) {
            const Rect here(head + Vec2(aside - size.width / 2, lift), size);
            if (!stage.contains(here.origin()) || !stage.contains({here.right(), here.top()})) continue;
            const Vec2 root = ChatBubble::rootOfPointer(here, head);
            const float needle = std::max((root - head).length() - kShortPointer, 0.f);
            const float cost = around.hiddenBy(here) + around.crossedBetween(head, root) + kLift * (lift - kGap) +
                               kAside * std::abs(aside) + kSlant * std::abs(root.x - head.x) +
                               kNeedle * needle * needle;
            if (cost < least) least = cost, best = here.origin();
        }
    }
    return best - head - box.origin();
}

}  // namespace

Rect figureBox(const BaseObject& figure) {
    const float height = figure.getObjectTopPos() * figure.getAnimationScale(), width = height * kBreadth;
    return figure.toWindow().apply(Rect(figure.drawOffset() - Vec2(width / 2, 0), Size(width, height)));
}

Rect headOf(const Rect& figure) {
    const float height = figure.height * kHeadShare;
    return {figure.x, figure.top() - height, figure.width, height};
}

Rect speechBox(const BaseObject& figure) {
    const BubbleAnchor* speech = speechOf(figure);
    if (!speech || !speech->isOnScreen()) return {};
    const ChatBubble& bubble = *speech->bubble();
    return (speech->toWindow() * bubble.toParent()).apply(bubble.box());
}

bool pointsAcross(const BaseObject& speaker, const Rect& face) {
    const Rect words = speechBox(speaker);
    const Vec2 head = words.empty() ? Vec2() : speechOf(speaker)->toWorld({});
    return !words.empty() && crosses(head, ChatBubble::rootOfPointer(words, head), face);
}

void placeSpeech(const BaseObject& speaker, const StageSet& set) {
    BubbleAnchor& speech = *speechOf(speaker);
    speech.setVisible(false);
    // A flight shows the map from afar; its words stay readable, and find a new place when that changes.
    const auto place = [&] {
        const float scale = 1 / speech.toWindow().a;
        if (speech.isVisible() && std::abs(scale - speech.bubble()->scale().x) < 0.01f) return;
        speech.bubble()->setScale(scale);
        speech.bubble()->standAt(bestPlace(speaker, set.cast()));
        speech.setVisible(true);
    };
    speech.runAction(act::forever(act::sequence({act::delay(kSettling), act::call(place)})));
}

}  // namespace vuro::stage
