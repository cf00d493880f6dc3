#include "ui/kit/baseFunc.h"

#include "base/Log.h"
#include "base/Utf8.h"
#include "config/combat/SkillsConf.h"
#include "config/items/ItemTipsTypeConf.h"
#include "core/constants/NodeTags.h"
#include "engine/io/Files.h"
#include "ui/effects/TargetAnimate.h"
#include "ui/page/UIManager.h"

namespace vuro::baseFunc {

namespace {

constexpr int kEmptySkill = -1, kRecommendedSkill = -2;
constexpr int kAnimatedFrame = 3;
constexpr Vec2 kLoneIconPosition{49.5, 49.5};
constexpr double kTickSeconds = 0.2, kFirstTickSeconds = 1;

std::string iconFile(int iconId) {
    const std::string own = valueToString("res/skillIcon/", iconId, ".png");
    return Files::exists(own) ? own : "res/skillIcon/0.png";
}

Ref<ImageView> showIcon(Node* parent, std::string_view path, int effect, float enlarged,
                        const SkillIconOptions& options) {
    const Ref<ImageView> icon = options.reuse ? options.reuse : make<ImageView>();
    icon->loadOrStandIn(path);
    if (options.position) {
        icon->setPosition(*options.position);
    } else if (!options.reuse) {
        icon->setPosition(parent ? parent->size().center() : kLoneIconPosition);
    }
    if (options.scale) icon->setScale((*options.scale < 0.01f ? 1 : *options.scale) * enlarged);
    const Vec2 middle = icon->size().center();
    asyncSetTargetAnimate(icon.get(), "res/resdata/effect/200150.pg2", effect != kAnimatedFrame,
                          {.x = middle.x, .y = middle.y});
    if (parent) parent->add(icon);
    return icon;
}

}  // namespace

Ref<ImageView> createSkillIconById(Node* parent, int iconId, int effect, const SkillIconOptions& options) {
    if (iconId > 0) return showIcon(parent, iconFile(iconId), effect, 1, options);
    if (iconId == kEmptySkill) return showIcon(parent, "res/newui/hero/icon4.png", effect, 1, options);
    if (iconId != kRecommendedSkill) return nullptr;
    if (parent) parent->data().set("id", iconId);
    return showIcon(parent, "godui/pet/icon_jinengtuijian.png", effect, 1.4f, options);
}

Ref<ImageView> createSkillIcon(Node* parent, int skillId, const SkillIconOptions& options) {
    if (skillId <= 0) return createSkillIconById(parent, skillId, 0, options);
    const SkillRow* skill = SkillsConf::find(skillId);
    if (parent) parent->data().set("id", skillId);
    return showIcon(parent, iconFile(skill ? skill->icon : 0), skill ? skill->typeLv : 0, 1, options);
}

void setEditWidgetText(Widget* widget, const Value& text) {
    if (widget) widget->setText(text.toText());
}

void updateTable(Value& destination, const Value& source) {
    if (!destination.isTable()) return;
    for (auto& [key, value] : source.entries()) {
        if (value.isTable()) {
            Value inner = destination.get(key).isTable() ? destination.get(key) : Value::table();
            updateTable(inner, value);
            value = inner;
        }
        destination.set(key, value);
    }
}

Figure* setPanelObject(Widget* panel, std::string_view sizeKey, int64_t body, bool keepChildren) {
    if (!panel) return nullptr;
    if (!keepChildren) panel->removeChildren();
    const std::optional<FigureLook> look = body > 0 ? FigureLook{.body = body} : figureSource().ownLook();
    if (!look) return nullptr;
    const Ref<Figure> figure = makeFigure(*look);
    if (!sizeKey.empty()) figure->setSizeKey(sizeKey);
    figure->setPosition(panel->width() / 2, 0);
    panel->onTouch([lastX = std::make_shared<float>()](Widget& touched, TouchPhase phase) {
        if (phase == TouchPhase::Began) *lastX = touched.touchBeganPoint().x;
        if (phase != TouchPhase::Moved) return;
        changePanelObjectAngle(&touched, touched.touchMovePoint().x - *lastX);
        *lastX = touched.touchMovePoint().x;
    });
    return panel->add(figure, 0, TAG_UIVIEWOBJECT);
}

void changePanelObjectAngle(const Node* panel, float degrees) {
    auto* figure = panel ? panel->find<Figure>(TAG_UIVIEWOBJECT) : nullptr;
    if (!figure || degrees == 0) return;
    const float angle = std::fmod(figure->faceAngle() + degrees, 360.f);
    figure->setFaceAngle(angle < 0 ? angle + 360 : angle);
}

void setTouchTickEvent(Widget* button, std::function<void()> call) {
    if (!button || !call) return;
    const Action repeating = act::sequence({act::delay(kFirstTickSeconds - kTickSeconds),
                                            act::forever(act::sequence({act::delay(kTickSeconds), act::call(call)}))});
    button->onTouch([repeating, call](Widget& touched, TouchPhase phase) {
        if (phase == TouchPhase::Moved) return;
        touched.stopActionsByTag(TAG_UIBUTTONTICK);
        if (phase == TouchPhase::Began) touched.runAction(repeating, TAG_UIBUTTONTICK);
        if (phase == TouchPhase::Ended) call();
    });
}

void CreateNumImageByTxt(Node* panel, const Value& text, std::string_view prefix) {
    if (!panel || prefix.empty()) return;
    panel->removeChildren();
    Node& holder = *panel->add(make<Widget>());
    const std::string characters = text.toText();
    for (std::string_view rest = characters; !rest.empty();) {
        const std::string_view character = utf8::firstCharacters(rest, 1);
        rest.remove_prefix(character.size());
        Node& image = *holder.add(make<ImageView>(valueToString(prefix, character, ".png")));
        image.setAnchor({});
        image.setX(holder.width());
        holder.setSize({holder.width() + image.width(), image.height()});
    }
    holder.setAnchor({});
    holder.setPosition(panel->size().center() - holder.size().center());
}

bool showSpecialItemTips(const Value& itemId) {
    static constexpr std::string_view kWindows[] = {"SummonerBaseInfoUI", "StarGeneralBaseInfoUI", "MountBaseInfoUI",
                                                    "WingBaseInfoUI"};
    const ItemTipsTypeRow* row = ItemTipsTypeConf::getDataByItemId(itemId.toInt());
    if (!row) return false;
    cclogex("showSpecialItemTips:", row->itemId, "-", row->targetId);
    if (row->tipsType < 1 || row->tipsType > std::ssize(kWindows) || row->targetId <= 0) return false;
    const std::string_view window = kWindows[row->tipsType - 1];
    const std::string method = valueToString("show", window);
    UIManager::callUIFunction(window, method, row->targetId);
    return Registry::instance().has(window, method);  // where that window is missing, the plain tip is better than none
}

}  // namespace vuro::baseFunc
