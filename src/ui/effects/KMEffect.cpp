#include "ui/effects/KMEffect.h"

#include "config/world/effects/EffectConf.h"
#include "ui/effects/ResData.h"

namespace vuro {

Ref<KMEffect> KMEffect::create(int64_t id) {
    auto effect = make<KMEffect>(id);
    effect->runResAction();
    return effect;
}

Ref<KMEffect> KMEffect::createEx(int64_t id, int times) {
    auto effect = make<KMEffect>(id);
    effect->runResActionEx(times);
    return effect;
}

void KMEffect::runResAction() {
    const EffectRow* row = EffectConf::getEffectInfo(m_id);
    if (!row || !row->repeats()) return runResActionEx(1);
    runAction(act::forever(rewind()));
}

void KMEffect::runResActionEx(int times) {
    runAction(act::sequence({act::repeat(rewind(), times), act::removeSelf()}));
}

// Shows the first frame at once, so that callers can ask for the size.
Action KMEffect::rewind() {
    const AnimationResult animation = ResCreate({.id = m_id, .dir = g_OBJECTDIR_DOWN});
    stopAllActions();
    if (!animation.frameSets.empty()) setFrame(animation.frameSets.front().frames.front());
    return animation.action;
}

}  // namespace vuro
