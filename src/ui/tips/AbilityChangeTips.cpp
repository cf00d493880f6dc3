#include "ui/tips/AbilityChangeTips.h"

#include <utility>

#include "config/combat/AbilityConf.h"
#include "core/KMTimer.h"
#include "engine/Director.h"
#include "engine/widget/BitmapLabel.h"
#include "model/player/OwnPlayer.h"
#include "ui/notice/TipsLayer.h"

namespace vuro {
namespace {

constexpr std::string_view kAnswerTimer = "AbilityChangeTipsAnswer";
constexpr double kAnswerSeconds = 5;  // a refusal is only a notice; what changes later has another cause
constexpr double kPause = 0.3, kRiseSeconds = 1.5;
constexpr float kLine = 36, kRise = 180, kAbovePowerTip = 320;

std::vector<double> ownAttributes() {
    const Value& ability = OwnPlayer::getInstance().mMeInfo.mAbility;
    std::vector<double> values;
    for (const AbilityRow& row : AbilityKeysConf::getTbData()) values.push_back(ability[row.key].toNumber());
    return values;
}

}  // namespace

Ref<Widget> AbilityChangeTips::createLabel(std::string_view name, const Value& change) {
    const std::string amount = valueToString(change);
    const bool fall = amount.starts_with('-');
    return make<BitmapLabel>(valueToString(name, fall ? "  " : "  +", amount),
                             fall ? "newui/fnt/tipsred.fnt" : "newui/fnt/tipsgreen.fnt");
}

void AbilityChangeTips::setAbilityChangeOp() {
    before_ = ownAttributes();
    KMTimer::delayCall(kAnswerTimer, kAnswerSeconds, [this] { before_.clear(); });
}

void AbilityChangeTips::showAbilityChangeTips() {
    if (before_.empty()) return;
    const std::vector<double> before = std::exchange(before_, {}), now = ownAttributes();
    std::deque<Ref<Widget>> labels;
    for (size_t index = 0; index < now.size(); ++index) {
        const AbilityRow& row = AbilityKeysConf::getTbData()[index];
        const double change = now[index] - before[index];
        if (change != 0 && row.show == 1)
            labels.push_back(createLabel(row.name, AbilityKeysConf::changeDataByKey(row.key, change)));
    }
    if (labels.empty() || !Show(&TipsLayer::Instance().layerForChanges())) return;
    waiting_ = std::move(labels);
    floatNext();
}

void AbilityChangeTips::showSample() {
    if (!Show()) return;
    waiting_ = {createLabel("攻击力", 48), createLabel("重击概率", "1.5%"), createLabel("防御力", -12)};
    floatNext();
}

void AbilityChangeTips::AfterCreate() {
    bg()->setAnchor({0.5, 0});
    bg()->setPosition(Director::windowSize().width / 2, kAbovePowerTip);
    RemoveMask();
}

void AbilityChangeTips::Reset() {
    KMTimer::killTimer(kAnswerTimer);
    before_.clear();
    Close();
}

void AbilityChangeTips::floatNext() {
    if (waiting_.empty()) return Close(kRiseSeconds - kPause);
    const Ref<Widget> label = waiting_.front();
    waiting_.pop_front();
    bg()->add(label, 0, "txtChange")->setPosition(bg()->width() / 2, 0);
    label->runAction(act::sequence({act::moveBy(kPause, {0, kLine}), act::call([this] { floatNext(); }),
                                    act::moveBy(kRiseSeconds - kPause, {0, kRise - kLine}), act::removeSelf()}));
}

}  // namespace vuro
