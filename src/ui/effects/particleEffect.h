#pragma once

#include "engine/sprite/ParticleSystem.h"

// Sparks that draw the eye to a widget, and showers of sprites.
namespace vuro::particleEffect {

// Sparks. A widget carries at most one emitter under each tag: starting again replaces it.
//
//     particleEffect::runParticleRect(&button, 1, Rect({}, button.size()), 150, true, 0, 2);

inline constexpr Node::Tag tagId = 9871230, tagId2 = 9871231;
using Done = std::function<void()>;

Ref<ParticleSystem> createParticle(int kind, Node::Tag tag);  // kinds 1 to 3; null for any other

// Two emitters chase each other, or one without a second kind. Speeds are points a second; 0 laps never end.
void runParticleRect(Node* widget, int kind, std::optional<Rect> rect, float speed, bool clockwise = true, int laps = 0,
                     int secondKind = 0, Done done = {});
void runParticleRound(Node* widget, int kind, Vec2 centre, float radius, float speed, bool clockwise = true,
                      int laps = 0, int secondKind = 0, Done done = {});

// Corner 1 is the upper right one, any other the lower left. Angles are degrees, counter-clockwise from the right.
bool runOneParticleRect(Node* widget, int kind, std::optional<Rect> rect, float speed, bool clockwise, int laps,
                        int corner, Node::Tag tag, Done done = {});
bool runOneParticleCircle(Node* widget, int kind, Vec2 centre, float radius, float speed, int laps, float startAngle,
                          float endAngle, Node::Tag tag, Done done = {});

bool isNodeParticleRunning(const Node* widget);
void stopParticleEffect(Node* widget);

// Showers. The parameters are those of ShowerSettings.h, and may come from the server.

enum class StopStatus { Expired, Stopped, Replaced, Failed };
// Travels in the parameters as "callback", by Value::opaque.
using StopCallback = std::function<void(const Value& userData1, const Value& userData2, StopStatus)>;

bool showMoveParticle(Node* owner, const Value& parameters);
void stopMoveParticle(Node* owner, const Value& particleId, StopStatus status = StopStatus::Stopped);

}  // namespace vuro::particleEffect
