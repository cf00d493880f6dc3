#pragma once

#include <cstdint>

#include "engine/sprite/Sprite.h"

namespace vuro {

// An effect by its id, already playing: create it, place it, add it. Without a file it shows nothing.
//
//     panel->add(KMEffect::create(10025))->setPosition(panel->size().center());
class KMEffect : public Sprite {
public:
    // Repeats if its row in EffectConf says so; else it plays once and removes itself.
    static Ref<KMEffect> create(int64_t id);
    // Plays so many times and removes itself, whatever its row says.
    static Ref<KMEffect> createEx(int64_t id, int times);

    explicit KMEffect(int64_t id) : m_id(id) {}

    int64_t id() const { return m_id; }
    // Both start over.
    void runResAction();
    void runResActionEx(int times);

private:
    Action rewind();

    int64_t m_id;
};

}  // namespace vuro
