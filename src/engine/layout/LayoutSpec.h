#pragma once

#include <initializer_list>
#include <string>
#include <vector>

#include "engine/layout/Layout.h"

// The inside of the layout reader.
namespace vuro::layout {

using Variables = std::vector<std::pair<std::string, std::string>>;  // the later one wins

struct Where {
    std::string file, widget;
    [[noreturn]] void fail(const std::string& fault) const;
};

// "layouts/FOLDER/NAME.json" for "FOLDER/NAME", and also for the bare "NAME".
std::string pathOf(std::string_view name);
Value readFile(std::string_view name);
// Makes the next look at a style notice a change of styles.json.
void refreshStyles();

// The keys of one widget, its styles and its include mixed in. It notes which of them were asked for, and every getter
// fails on a value of the wrong kind.
class Spec {
public:
    Spec(const Value& description, Where where, Variables variables);

    const Where& where() const { return where_; }
    const Variables& variables() const { return variables_; }
    [[noreturn]] void fail(std::string_view key, std::string_view expectation) const;
    void failOnUnknownKeys() const;

    const Value& raw(std::string_view key);
    std::optional<std::string> text(std::string_view key);  // with its {variables} filled in
    std::optional<float> number(std::string_view key);
    std::optional<int64_t> integer(std::string_view key);  // also from a text such as "10{n}"
    std::optional<bool> flag(std::string_view key);
    std::optional<Color> color(std::string_view key);
    std::vector<float> numbers(std::string_view key, std::initializer_list<size_t> counts);  // empty when absent
    std::optional<Vec2> point(std::string_view key);

    template <class T>
    std::optional<T> choice(std::string_view key, std::initializer_list<std::pair<std::string_view, T>> choices) {
        const auto word = text(key);
        if (!word) return {};
        std::string words;
        for (const auto& [name, value] : choices) {
            if (name == *word) return value;
            words += (words.empty() ? "one of " : ", ") + std::string(name);
        }
        fail(key, words);
    }

private:
    void mixIn(const Value& description, int depth);
    std::string filledIn(std::string text) const;

    Where where_;
    Variables variables_;
    Value keys_;
    std::vector<std::string> asked_;
};

// The widget of the spec's type with the keys of that type and those of all widgets, but neither sized nor placed.
Ref<Widget> makeWidget(Spec& spec);

}  // namespace vuro::layout
