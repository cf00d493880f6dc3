/*
 * Turns one Spec into a widget. makeWidget picks a maker by the key "type", the maker creates the
 * widget and reads the keys of its type, and readCommonKeys then applies those that do not depend
 * on the type. Reading a key is also what marks it as asked for, even when it is absent, so
 * Spec::failOnUnknownKeys has to come after makeWidget. An absent key either leaves the widget's
 * own setting alone (the "if" lines) or sets the default given to value_or.
 */
#include "engine/layout/LayoutSpec.h"
#include "engine/widget/BitmapLabel.h"
#include "engine/widget/Button.h"
#include "engine/widget/CheckBox.h"
#include "engine/widget/EditBox.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/Label.h"
#include "engine/widget/ListView.h"
#include "engine/widget/RichText2.h"
#include "engine/widget/Slider.h"

// The keys of each type of widget.
namespace vuro::layout {

namespace {

// Separate from readFont because makeButton needs these effects on its title, but reads its colors
// per state.
void readTextEffects(Spec& spec, Label& label) {
    if (const auto color = spec.color("shadow")) label.setShadow(*color);
    if (const auto color = spec.color("outline")) label.setOutline(*color);
}

// For widgets with a single text color. The label may be the widget itself or the caption inside a
// check box, bar or slider.
void readFont(Spec& spec, Label& label) {
    if (const auto size = spec.number("fontSize")) label.setFontSize(*size);
    if (const auto color = spec.color("color")) label.setColor(*color);
    readTextEffects(spec, label);
}

Ref<Widget> makePanel(Spec& spec) {
    auto panel = make<Panel>(Size(), spec.color("color").value_or(kTransparent));
    panel->setBackground(spec.text("image").value_or(""));
    return panel;
}

Ref<Widget> makeImage(Spec& spec) {
    auto image = make<ImageView>(spec.text("image").value_or(""));
    image->setSliced(spec.flag("slice").value_or(false));
    // The count {4} admits no list of another length, so once the absent key is ruled out all four
    // indexes exist.
    if (const auto caps = spec.numbers("caps", {4}); !caps.empty())
        image->setCaps({caps[0], caps[1], caps[2], caps[3]});
    return image;
}

Ref<Widget> makeLabel(Spec& spec) {
    auto label = make<Label>();
    readFont(spec, *label);
    if (const auto gap = spec.number("lineGap")) label->setLineGap(*gap);
    if (const auto width = spec.number("maxWidth")) label->setMaxWidth(*width);
    using enum TextAlign;
    // A word outside the list does not fall back to the default: "middle" makes choice() fail with
    // "one of left, center, right". Only an absent key reaches the value_or below.
    const auto align = spec.choice<TextAlign>("textAlign", {{"left", Left}, {"center", Center}, {"right", Right}});
    const auto vertical = spec.choice<VerticalAlign>(
        "verticalAlign",
        {{"top", VerticalAlign::Top}, {"center", VerticalAlign::Center}, {"bottom", VerticalAlign::Bottom}});
    label->setAlign(align.value_or(Left), vertical.value_or(VerticalAlign::Center));
    return label;
}

// Created with an empty text, as makeRichText does too, because readCommonKeys fills in "text"
// afterwards.
Ref<Widget> makeBitmapLabel(Spec& spec) { return make<BitmapLabel>("", spec.text("font").value_or("")); }

Ref<Widget> makeRichText(Spec& spec) {
    auto text = make<RichText2>("", spec.number("fontSize").value_or(22), Size(), spec.color("color").value_or(kWhite));
    text->setVerticalSpace(spec.number("lineGap").value_or(0));
    return text;
}

Ref<Widget> makeButton(Spec& spec) {
    using enum Button::State;
    struct Keys {
        Button::State state;
        std::string_view image, color;
    };
    // Pairs a state with its two keys. The unprefixed "image" and "color" belong to the normal
    // state alone. A new state needs just one more row here.
    static constexpr Keys kKeys[] = {{Normal, "image", "color"},
                                     {Pressed, "pressedImage", "pressedColor"},
                                     {Disabled, "disabledImage", "disabledColor"},
                                     {Selected, "selectedImage", "selectedColor"}};
    auto button = make<Button>();
    for (const Keys& keys : kKeys) {
        // States without a key are not touched. With only "image" and "pressedImage" given,
        // setImage runs twice, for Normal and Pressed, and Disabled and Selected stay as the
        // button made them.
        if (const auto path = spec.text(keys.image)) button->setImage(*path, keys.state);
        if (const auto color = spec.color(keys.color)) button->setTextColor(*color, keys.state);
    }
    button->setSliced(spec.flag("slice").value_or(false));
    if (const auto size = spec.number("fontSize")) button->setFontSize(*size);
    if (const auto scale = spec.number("pressedScale")) button->setPressedScale(*scale);
    if (const auto selected = spec.flag("selected")) button->setSelected(*selected);
    // Not readFont, which would also put "color" straight on the title, though here it is the
    // color of one state.
    readTextEffects(spec, button->title());
    return button;
}

Ref<Widget> makeCheckBox(Spec& spec) {
    auto box = make<CheckBox>();
    readFont(spec, box->caption());
    // Both paths go in with one call, so an absent key is passed on as an empty path.
    box->setImages(spec.text("image").value_or(""), spec.text("selectedImage").value_or(""));
    box->setSelected(spec.flag("selected").value_or(false));
    return box;
}

// Shared by makeBar and makeSlider. It does not read "direction", so for a slider that key is
// never marked as asked for.
void readBar(Spec& spec, ProgressBar& bar) {
    if (const auto path = spec.text("image")) bar.setBackground(*path);
    if (const auto path = spec.text("barImage")) bar.setBarImage(*path);
    if (const auto tint = spec.color("barTint")) bar.bar().setTint(*tint);
    bar.setPercent(spec.number("percent").value_or(0));
    readFont(spec, bar.caption());
}

Ref<Widget> makeBar(Spec& spec) {
    using enum ProgressBar::Direction;
    auto bar = make<ProgressBar>();
    readBar(spec, *bar);
    const auto direction = spec.choice<ProgressBar::Direction>(
        "direction", {{"right", Right}, {"left", Left}, {"up", Up}, {"down", Down}});
    bar->setDirection(direction.value_or(Right));
    return bar;
}

Ref<Widget> makeSlider(Spec& spec) {
    auto slider = make<Slider>();
    readBar(spec, *slider);
    if (const auto path = spec.text("knobImage")) slider->setKnobImage(*path);
    return slider;
}

Ref<Widget> makeEditBox(Spec& spec) {
    auto box = make<EditBox>();
    box->setBackground(spec.text("image").value_or(""));
    if (const auto size = spec.number("fontSize")) box->setFontSize(*size);
    if (const auto color = spec.color("color")) box->setTextColor(*color);
    if (const auto color = spec.color("placeholderColor")) box->setPlaceholderColor(*color);
    box->setPlaceholder(spec.text("placeholder").value_or(""));
    // The clamp comes before the cast because size_t has no negative values: -5 becomes 0 here,
    // but would turn into a huge length if cast directly. An absent key gives 0 as well.
    box->setMaxLength(static_cast<size_t>(std::max<int64_t>(0, spec.integer("maxLength").value_or(0))));
    box->setPassword(spec.flag("password").value_or(false));
    return box;
}

// Serves both ScrollView and ListView, which share these keys and their defaults: vertical and
// bouncing.
template <class View>
Ref<Widget> makeScrolling(Spec& spec) {
    using enum ScrollDirection;
    const auto direction =
        spec.choice<ScrollDirection>("direction", {{"vertical", Vertical}, {"horizontal", Horizontal}});
    auto view = make<View>(Size(), direction.value_or(Vertical));
    view->setBackground(spec.text("image").value_or(""));
    view->setBarImage(spec.text("barImage").value_or(""));
    view->setBounce(spec.flag("bounce").value_or(true));
    // Resolved at compile time, so View needs setGap only when it is ListView. For a ScrollView
    // "gap" is not even read and so stays unasked.
    if constexpr (std::is_same_v<View, ListView>) view->setGap(spec.number("gap").value_or(0));
    return view;
}

// Runs after the maker, so the text arrives when font, color and alignment are already set.
void readCommonKeys(Spec& spec, Widget& widget) {
    if (auto name = spec.text("name")) widget.setName(std::move(*name));
    if (const auto tag = spec.integer("tag")) widget.setTag(*tag);
    if (const auto text = spec.text("text")) {
        widget.setText(*text);
        // Reads the text back to find out whether this type keeps one at all. If "Hello" comes
        // back empty, the layout fails here instead of silently showing nothing. An empty "text"
        // passes for any type.
        if (!text->empty() && widget.text().empty()) spec.where().fail("this type of widget shows no \"text\"");
    }
    if (const auto on = spec.flag("visible")) widget.setVisible(*on);
    if (const auto on = spec.flag("enabled")) widget.setEnabled(*on);
    if (const auto on = spec.flag("touch")) widget.setTouchEnabled(*on);
    if (const auto on = spec.flag("swallow")) widget.setSwallowTouches(*on);
    if (const auto on = spec.flag("clip")) widget.setClipping(*on);
    if (const auto on = spec.flag("flipX")) widget.setFlippedX(*on);
    if (const auto on = spec.flag("flipY")) widget.setFlippedY(*on);
    if (const auto margin = spec.number("touchMargin")) widget.setTouchMargin(*margin);
    // The cast drops the fraction: 127.9 becomes 127.
    if (const auto opacity = spec.number("opacity")) widget.setOpacity(static_cast<int>(*opacity));
    if (const auto tint = spec.color("tint")) widget.setTint(*tint);
    if (const auto scale = spec.number("scale")) widget.setScale(*scale);
    if (const auto degrees = spec.number("rotation")) widget.setRotation(*degrees);
    if (const auto order = spec.integer("order")) widget.setOrder(static_cast<int>(*order));
}

}  // namespace

Ref<Widget> makeWidget(Spec& spec) {
    using Maker = Ref<Widget> (*)(Spec&);
    // The choices are function pointers, so a new type of widget needs a maker and a row here. An
    // unknown word fails with the list of all these names. The maker template appears once per
    // view class, because a pointer needs a concrete instance.
    const auto maker = spec.choice<Maker>("type", {{"panel", makePanel},
                                                   {"image", makeImage},
                                                   {"label", makeLabel},
                                                   {"bitmapLabel", makeBitmapLabel},
                                                   {"richText", makeRichText},
                                                   {"button", makeButton},
                                                   {"checkBox", makeCheckBox},
                                                   {"bar", makeBar},
                                                   {"slider", makeSlider},
                                                   {"edit", makeEditBox},
                                                   {"scroll", makeScrolling<ScrollView>},
                                                   {"list", makeScrolling<ListView>}});
    // Without a "type" the widget is a panel.
    Ref<Widget> widget = maker.value_or(makePanel)(spec);
    readCommonKeys(spec, *widget);
    return widget;
}

}  // namespace vuro::layout
