#include "base/Log.h"
#include "config/world/effects/EffectConf.h"
#include "engine/layout/Layout.h"
#include "engine/sprite/Sprite.h"
#include "engine/widget/EditBox.h"
#include "engine/widget/ProgressBar.h"
#include "features/offline/viewer/localtestUI.h"
#include "ui/effects/ResData.h"
#include "world/registry/ObjectMng.h"

namespace vuro {

namespace {

constexpr float kOffsetFontSize = 25;
constexpr size_t kOffsetLength = 30;
constexpr double kGreatestOffset = 100000;

// A text that is no number counts as 0.
float offsetIn(const EditBox* box) {
    return box ? static_cast<float>(std::clamp(Value(box->text()).toNumber(), -kGreatestOffset, kGreatestOffset)) : 0;
}

void logEdit(EditEvent event) {
    constexpr std::pair<std::string_view, std::string_view> kLines[] = {
        {"began", "editBox began"}, {"changed", ""}, {"ended", "end-----------"}, {"return", "return-----------"}};
    const auto& [name, remark] = kLines[static_cast<size_t>(event)];
    cclogex("strEventName:", name);
    if (!remark.empty()) cclogex(remark);
}

Ref<Sprite> makeEffect(const EffectRow& row) {
    const Action animation = ResCreate({.id = row.id, .dir = g_OBJECTDIR_DOWN}).action;
    auto sprite = make<Sprite>();
    sprite->runActionNow(row.repeats() ? act::forever(animation) : animation);
    sprite->setScale(EffectConf::getEffectScale(row.id));
    sprite->setOpacity(EffectConf::getEffectAlpha(row.id));
    sprite->setTag(localtestUI::m_effectTag);
    return sprite;
}

}  // namespace

void localtestUI::initTextInput() {
    const auto setUp = [this](std::string_view name) {
        EditBox& box = get<EditBox>(name);
        box.setFontSize(kOffsetFontSize);
        box.setMaxLength(kOffsetLength);
        box.onEdit([this](EditEvent event, bool) {
            logEdit(event);
            if (event == EditEvent::Ended) btnSwitchEffectSprite();
        });
        return &box;
    };
    uTxtH = setUp("txtH");
    uTxtX = setUp("txtX");
    uTxtY = setUp("txtY");
}

void localtestUI::showOffsets(const BodyRow& row) {
    setText("txtH", row.height);
    setText("txtX", row.center.x);
    setText("txtY", row.center.y);
}

void localtestUI::setHeightInfo() {
    if (m_selObj3DId <= 0) showOffsets({});
    if (const BodyRow* const row = Object3DBodyConf::getConfig(m_selObj3DId)) showOffsets(*row);
    btnSwitchEffectSprite();
}

void localtestUI::btnSwitchEffectSprite() {
    BaseObject* const avatar = ObjectMng::getSelfObject();
    if (!avatar) return;
    avatar->removeChild(m_effectTag);
    if (const EffectRow* const row = EffectConf::getEffectInfo(m_selEffectId)) {
        const Ref<Sprite> effect = makeEffect(*row);
        avatar->addObjectChildNode(effect, row->behind != 1);
        if (row->seat == EffectSeat::Head) effect->setY(offsetIn(uTxtH));
        if (row->seat == EffectSeat::Heart) effect->setPosition(offsetIn(uTxtX), offsetIn(uTxtY));
    }
    showHpBar();
}

void localtestUI::btnShowHP() {
    m_ShowHP = !m_ShowHP;
    showHpBar();
}

void localtestUI::showHpBar() {
    BaseObject* const avatar = ObjectMng::getSelfObject();
    if (!avatar) return;
    avatar->removeChild(m_hpTag);
    const Ref<Widget> bar = m_ShowHP ? loadLayout("hpTopBar") : nullptr;
    if (!bar) return;
    bar->setPosition(-bar->width() / 2, offsetIn(uTxtH));
    bar->setTag(m_hpTag);
    for (const char* const name : {"hp", "mp"}) {
        if (auto* const gauge = bar->find<ProgressBar>(name)) gauge->setPercent(100);
    }
    avatar->addObjectChildNode(bar, true);
}

}  // namespace vuro
