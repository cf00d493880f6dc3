/*
 * Builds a tree of widgets from a JSON description and lays it out once. readBox() makes a widget
 * from its Spec, notes in a Box how it is to be sized and placed, and calls itself through
 * readBoxes() for the children and parts. Only when the whole tree stands does arrange() give out
 * sizes and positions; the boxes are then dropped and just the widgets live on. Faults are thrown
 * as a LayoutError, which loadLayout() turns into a null result.
 */
#include "engine/layout/Layout.h"

#include "base/Log.h"
#include "engine/Director.h"
#include "engine/layout/LayoutBox.h"
#include "engine/layout/LayoutSpec.h"
#include "engine/widget/ScrollView.h"

namespace vuro {

namespace layout {

namespace {

constexpr int kDeepestTree = 40;
constexpr int64_t kMostRepeats = 1000;

Box readBox(const Value& description, const Where& where, const Variables& variables, int depth);

Length readLength(Spec& spec, std::string_view key) {
    const auto text = spec.text(key);
    if (!text || text == "auto") return {};
    if (text == "fill") return {Length::Kind::Fill};
    const bool share = text->ends_with('%');
    // `share` counts as 1 here and cuts off the percent sign: "50%" is read as 50 and becomes the
    // share 0.5.
    const auto number = static_cast<float>(Value(text->substr(0, text->size() - share)).toNumber(-1));
    // Written this way round so that NaN fails too.
    if (!(number >= 0)) spec.fail(key, R"(a number, "50%", "fill" or "auto")");
    return share ? Length{Length::Kind::Share, number / 100} : Length{Length::Kind::Units, number};
}

std::optional<Pair<float>> readAlignment(Spec& spec, std::string_view key) {
    return spec.choice<Pair<float>>(key, {{"top-left", {0, 1}},
                                          {"top", {0.5f, 1}},
                                          {"top-right", {1, 1}},
                                          {"left", {0, 0.5f}},
                                          {"center", {0.5f, 0.5f}},
                                          {"right", {1, 0.5f}},
                                          {"bottom-left", {0, 0}},
                                          {"bottom", {0.5f, 0}},
                                          {"bottom-right", {1, 0}}});
}

// The variables of each copy; one copy without any when the widget isn't repeated.
std::vector<Variables> readRepeats(const Value& description, const Where& where) {
    // "repeat" and "first" are taken from the description as written, before any variable is
    // filled in, so "{count}" is not a count.
    const Value& repeat = description["repeat"];
    if (repeat.isNothing()) return {{}};
    const int64_t count = repeat.isList() ? static_cast<int64_t>(repeat.length()) : repeat.toInt64(-1);
    if (count < 0 || count > kMostRepeats) where.fail("\"repeat\" must be a count up to 1000 or a list");
    std::vector<Variables> copies;
    for (int64_t index = 0; index < count; ++index) {
        Variables& own = copies.emplace_back();
        // With "first": 5 and three copies, {n} is 5, 6 and 7.
        own.emplace_back("n", std::to_string(description["first"].toInt(1) + index));
        const Value& item = repeat[index + 1];
        if (item.isText() || item.isNumber()) own.emplace_back("item", item.toText());
        // An item {"id": 7} gives the variable {id}. A field named "n" wins over the number, as
        // the last variable of a name counts.
        for (const auto& [key, value] : item.fields()) own.emplace_back(key.toText(), value.toText());
    }
    return copies;
}

std::vector<Box> readBoxes(Spec& spec, std::string_view key, Node& parent, int depth) {
    const Value& list = spec.raw(key);
    if (!list.isNothing() && !list.isList()) spec.fail(key, "a list of widgets");
    std::vector<Box> boxes;
    int place = 0;
    for (Value description : list.items()) {
        const Where where{spec.where().file,
                          spec.where().widget + "." + std::string(key) + valueToString("[", ++place, "]")};
        const auto copies = readRepeats(description, where);
        // Used up here, as Spec would otherwise carry them as keys of the widget.
        if (description.has("repeat")) description.set("repeat", {}).set("first", {});
        for (const Variables& own : copies) {
            Variables variables = spec.variables();
            // The copy's own variables go last, where they hide outer ones of the same name.
            variables.insert(variables.end(), own.begin(), own.end());
            const Box& box = boxes.emplace_back(readBox(description, where, variables, depth + 1));
            parent.add(box.widget, box.widget->order());
        }
    }
    return boxes;
}

void readSpacing(Spec& spec, Box& box) {
    if (const auto gap = spec.numbers("gap", {1, 2}); !gap.empty()) box.gap = {gap.front(), gap.back()};
    const auto sides = spec.numbers("padding", {1, 2, 4});
    // Four numbers go left, top, right, bottom: [1, 2, 3, 4] gives the low sides {1, 4} and the
    // high sides {3, 2}, as y grows upwards.
    if (sides.size() == 4) {
        box.paddingLow = {sides[0], sides[3]};
        box.paddingHigh = {sides[2], sides[1]};
    } else if (!sides.empty()) {
        box.paddingLow = box.paddingHigh = {sides.front(), sides.back()};
    }
}

void readChildren(Spec& spec, Box& box, int depth) {
    struct Kind {
        std::string_view key;
        Flow flow;
        Pair<float> align;
    };
    static constexpr Kind kKinds[] = {{"children", Flow::Free, {0.5f, 0.5f}},
                                      {"row", Flow::Row, {0, 0.5f}},
                                      {"column", Flow::Column, {0.5f, 1}},
                                      {"grid", Flow::Grid, {0.5f, 1}}};
    const auto given = [&](const Kind& kind) { return !spec.raw(kind.key).isNothing(); };
    if (std::ranges::count_if(kKinds, given) > 1)
        spec.where().fail("it has more than one of children, row, column, grid");
    // Asked for even without children, so that "align" alone is no unknown key.
    const auto align = readAlignment(spec, "align");
    const Kind* kind = std::ranges::find_if(kKinds, given);
    if (kind == std::end(kKinds)) return;

    box.flow = kind->flow;
    box.align = align.value_or(kind->align);
    if (box.flow == Flow::Grid) {
        const int64_t columns = spec.integer("columns").value_or(0);
        // A missing count fails here too, so gridCounts() can divide by it.
        if (columns < 1) spec.fail("columns", "1 or more");
        box.columns = static_cast<size_t>(columns);
    }
    // A scroll view holds its children in its content, while its parts are added to the view
    // itself.
    auto* scroll = dynamic_cast<ScrollView*>(box.widget.get());
    box.children = readBoxes(spec, kind->key, scroll ? scroll->content() : *box.widget, depth);
}

Box readBox(const Value& description, const Where& where, const Variables& variables, int depth) {
    Spec spec(description, where, variables);
    // Children that include their own file would go on without end; an include that leads straight
    // back to itself is stopped in Spec::mixIn().
    if (depth > kDeepestTree) spec.where().fail("it is nested too deeply; does a file include itself?");
    Box box{makeWidget(spec)};
    box.length = {readLength(spec, "width"), readLength(spec, "height")};
    box.at = readAlignment(spec, "at");
    box.position = spec.point("position");
    box.anchor = spec.point("anchor");
    box.offset = spec.point("offset").value_or(Vec2());
    readSpacing(spec, box);
    readChildren(spec, box, depth);
    box.parts = readBoxes(spec, "parts", *box.widget, depth);
    // Has to come after the other reads, since a key counts as known once it was asked for.
    spec.failOnUnknownKeys();
    return box;
}

Ref<Widget> build(const Value& description, std::string file, std::optional<Size> area) {
    Box root = readBox(description, {std::move(file), "root"}, {}, 0);
    arrange(root, area ? *area : Director::windowSize());
    return root.widget;
}

}  // namespace

}  // namespace layout

Ref<Widget> loadLayout(std::string_view name, std::optional<Size> area) {
    const std::string file = layout::pathOf(name);
    Ref<Widget> root;
    if (!layoutExists(name)) {
        cclog("there is no " + file);
        return root;
    }
    guarded("reading a layout", [&] {
        // buildLayout() has no such step: it uses the styles read last, or reads them if there are
        // none yet.
        layout::refreshStyles();
        // Assigned only when the build is complete, so a fault leaves it null.
        root = layout::build(layout::readFile(name), file, area);
    });
    return root;
}

Ref<Widget> buildLayout(const Value& description, std::optional<Size> area) {
    return layout::build(description, "a layout in code", area);
}

}  // namespace vuro
