/*
 * Builds interface nodes from lists of specifications, along with frame animations and cooldown
 * sprites, and finds nodes by path. `place` gives sprites and labels their anchor, position and
 * tag, and the tag is what `UpdateLables` uses to find a label again. Buttons are put together
 * from up to two pictures a face by `createBtnSprite`. A listed sprite that can't be loaded is
 * skipped and the rest are still added.
 */
#include "ui/kit/Builders.h"

#include "base/Log.h"
#include "base/Text.h"
#include "core/constants/Paths.h"
#include "engine/layout/Layout.h"
#include "engine/sprite/KMResourceManager.h"
#include "engine/sprite/ProgressTimer.h"
#include "engine/widget/Label.h"

namespace vuro {

namespace {

constexpr Node::Tag kMenuTag = 100, kCoolingTag = 1, kCooledTag = 2;

void place(Node& parent, const Ref<Node>& node, const auto& spec) {
    if (!node) return;
    node->setAnchor(spec.ap);
    node->setPosition(spec.x, spec.y);
    parent.add(node, 0, spec.tag);
}

void addLabel(Node& parent, const LabelSpec& spec, std::string_view text) {
    place(parent, make<Label>(text, spec.size, spec.color), spec);
}

// Shows one of two faces.
class MenuItem final : public Widget {
public:
    MenuItem(const Ref<Sprite>& normal, const Ref<Sprite>& pressed) {
        setAnchor({0.5, 0.5});
        // The size has to be set before `addFace`, which centres each face on it. The normal face
        // alone decides it, so a larger pressed face overhangs evenly.
        if (normal) setSize(normal->size());
        normal_ = addFace(normal);
        pressed_ = addFace(pressed);
        refreshLook();
    }

private:
    Node* addFace(const Ref<Sprite>& face) {
        if (face) face->setPosition(size().center());
        return face ? addInner(face) : nullptr;
    }

    void refreshLook() override {
        if (pressed_) pressed_->setVisible(isHighlighted());
        // An item without a pressed face keeps its normal one while highlighted, or it would
        // vanish when touched.
        if (normal_) normal_->setVisible(!pressed_ || !isHighlighted());
    }

    Node *normal_ = nullptr, *pressed_ = nullptr;
};

}  // namespace

// An empty name stays empty instead of becoming the bare `ImgBase`, so `createBtnSprite` can tell
// that no picture was asked for.
std::string GetImgPath(std::string_view name) { return name.empty() ? "" : valueToString(ImgBase, name); }

void AddSprite(Node& parent, const std::vector<SpriteSpec>& sprites) {
    for (const SpriteSpec& spec : sprites) place(parent, KMResourceManager::getUiSprite(GetImgPath(spec.img)), spec);
}

void AddSpriteUI(Node& parent, const std::vector<SpriteSpec>& sprites) {
    // Takes `img` as a full path, where `AddSprite` puts `ImgBase` in front.
    for (const SpriteSpec& spec : sprites) place(parent, KMResourceManager::getUiSprite(spec.img), spec);
}

Ref<Sprite> createBtnSprite(std::string_view background, std::string_view image) {
    const auto load = [](std::string_view path, std::string_view complaint) {
        // An empty path means no picture is wanted and stays silent; only a path that fails to
        // load is logged.
        Ref<Sprite> sprite = path.empty() ? nullptr : KMResourceManager::getUiSprite(path);
        if (!sprite && !path.empty()) cclogex(complaint, path);
        return sprite;
    };
    const auto back = load(background, image.empty() ? "createBtnSprite " : "createBtnSprite bg ");
    const auto front = load(image, "createBtnSprite ");
    // With both pictures the front becomes a child of the back and moves with it. With one, that
    // one is the result; with none, null.
    if (back && front) back->add(front)->setPosition(back->size().center());
    return back ? back : front;
}

Node& AddButtons(Node& parent, Vec2 position, const std::vector<ButtonSpec>& items,
                 std::function<void(Widget&)> onTap) {
    Node& menu = *parent.add(make<Node>(), 0, kMenuTag);
    menu.setPosition(position);
    for (const ButtonSpec& spec : items) {
        // Only the type "sprite" uses a background and names relative to `ImgBase`; any other
        // takes the image alone, by its full path.
        const auto face = [&spec](std::string_view background, std::string_view image) {
            return spec.btnType == "sprite" ? createBtnSprite(GetImgPath(background), GetImgPath(image))
                                            : createBtnSprite("", image);
        };
        Widget& item = *menu.add(make<MenuItem>(face(spec.bg1, spec.img1), face(spec.bg2, spec.img2)), 0, spec.tag);
        item.setPosition(spec.x, spec.y);
        // Each item keeps its own copy of `onTap` and passes itself, so one handler can tell the
        // buttons apart by tag.
        item.onClick([onTap, &item] { onTap(item); });
        if (!spec.txt.empty()) item.add(make<Label>(spec.txt, spec.size))->setPosition(item.size().center());
    }
    return menu;
}

void AddLables(Node& parent, const LabelSpecs& specs, const LabelTexts& texts) {
    // Each spec gets a label, with its own `txt` where `texts` has no entry. An entry that is
    // empty still replaces `txt`.
    for (const auto& [key, spec] : specs) addLabel(parent, spec, texts.contains(key) ? texts.at(key) : spec.txt);
}

void UpdateLables(Node& parent, const LabelSpecs& specs, const LabelTexts& texts) {
    for (const auto& [key, text] : texts) {
        const auto spec = specs.find(key);
        if (spec == specs.end()) continue;
        // Only a tagged label can be found and taken off. The new label gets the same tag from the
        // spec, so the next update finds it in turn.
        if (spec->second.tag != Node::kNoTag) parent.removeChild(spec->second.tag);
        addLabel(parent, spec->second, text);
    }
}

Action GetAnimate(std::string_view prefix, int count, double delay, bool zeroBased) {
    std::vector<SpriteFrame> frames;
    for (int i = 0; i < count; ++i) {
        // For a count of 2 the names end in 00000.png and 00001.png, or in 001.png and 002.png.
        // Frames that don't load are skipped, which leaves the animation with fewer.
        const std::string name = zeroBased ? strformat("%05d.png", i) : strformat("%03d.png", i + 1);
        if (auto frame = SpriteFrameCache::load(valueToString(prefix, name))) frames.push_back(std::move(*frame));
    }
    return act::animate(std::move(frames), delay);
}

Action createAnimate(Sprite& node, std::string_view prefix, int count, double delay, bool zeroBased) {
    const Action animation = GetAnimate(prefix, count, delay, zeroBased);
    node.runAction(act::forever(animation));
    // The result is a single pass, not the endless action that runs on the node.
    return animation;
}

Ref<Sprite> createCDSprite(std::string_view background, std::string_view image, double seconds) {
    auto sprite = make<Sprite>(GetImgPath(background));
    // The sprite's own tag tells its state: `kCoolingTag` until the timer has run out,
    // `kCooledTag` afterwards.
    sprite->setTag(kCoolingTag);
    ProgressTimer& timer = *sprite->add(make<ProgressTimer>(GetImgPath(image)), 0, kCoolingTag);
    timer.setPosition(sprite->size().center());
    timer.setRadial(false);
    timer.setPercentage(99);
    timer.setOpacity(128);
    // The action runs on the timer, so `ended` is the timer and its parent is the sprite.
    const auto EndTimeCB = [](Node& ended) {
        ended.parent()->setTag(kCooledTag);
        ended.parent()->runAction(act::blink(2, 5));
    };
    timer.runAction(act::sequence({act::progressFromTo(seconds, 99, 0), act::callWithNode(EndTimeCB)}));
    return sprite;
}

Ref<Widget> getUiLayout(std::string_view name) { return loadLayout(name); }

Node* getChildByLayer(Node* root, std::string_view path) {
    // Strict: an empty name or a missing child gives null, which is then carried through the
    // remaining names.
    for (const std::string& name : split(path, "__")) root = root && !name.empty() ? root->child(name) : nullptr;
    return root;
}

Node* Func::getChildByNameEx(Node* root, std::string_view path, std::string_view separator) {
    for (const std::string& name : split(path, separator)) {
        // Lenient about empty names only: `a____b` split at `__` still reaches `b` inside `a`,
        // where `getChildByLayer` gives null. A missing child ends in null here too.
        if (root && !name.empty()) root = root->child(name);
    }
    return root;
}

}  // namespace vuro
