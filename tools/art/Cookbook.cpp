/*
 * Reads every .json file below a folder into a palette, a set of templates and a flat list of
 * recipes, and turns a recipe into plain data when asked. Reading unrolls only the outermost "for"
 * of a recipe, so that each path gets its own entry. Variables, formulas, conditions and templates
 * wait for `expanded`, because a template may stand in a file that is read later than its user.
 * Expansion walks the value recursively, along a chain of scopes in which inner variables hide
 * outer ones. `ingredients` walks the unexpanded values instead, and gathers the text that the
 * result depends on.
 */
#include "art/Cookbook.h"

#include <cstdio>

#include "art/Formula.h"
#include "art/Job.h"
#include "base/Json.h"

namespace vuro::art {
namespace {

// Templates may be nested 32 deep. The 33rd level is taken for a template that uses itself, which
// would otherwise recurse without end.
constexpr int kDeepestUse = 32;
constexpr double kMotifSide = 72;

// One level of variables. `outer` is a bare pointer, so the enclosing scope must outlive this one;
// during expansion they all live on the call stack.
struct Scope {
    Value variables;
    const Scope* outer = nullptr;

    // The innermost scope that has a value wins. A variable that is set to nothing counts as
    // absent, and the search goes on outwards.
    const Value& operator[](std::string_view name) const {
        for (const Scope* scope = this; scope; scope = scope->outer) {
            if (const Value& found = scope->variables[name]; !found.isNothing()) return found;
        }
        throw RecipeError("\"" + std::string(name) + "\" has no value");
    }
    double evaluate(std::string_view formula) const {
        return art::evaluate(formula, [this](std::string_view name) { return (*this)[name].toNumber(); });
    }
};

// "f{n}/{frame:5}.png": each pair of braces holds a variable or a formula, and may ask for leading zeros.
std::string filledIn(std::string text, const Scope& scope) {
    // With n = 2 and frame = 7 the example becomes "f2/00007.png". The search resumes behind the
    // filling, so braces that come from a variable are not filled in again. An unclosed brace or
    // an empty pair ends the loop and leaves the rest of the text as it is.
    for (size_t open = 0; (open = text.find('{', open)) != std::string::npos;) {
        const size_t close = text.find('}', open);
        if (close == std::string::npos || close == open + 1) break;
        const std::string inner = text.substr(open + 1, close - open - 1);
        const std::string name = inner.substr(0, inner.find(':'));
        const bool isFormula = name.find_first_of("+-*/%(") != std::string::npos;
        std::string filling = isFormula ? numberText(scope.evaluate(name)) : scope[name].toText();
        const size_t width = name == inner ? 0 : Value(inner.substr(name.size() + 1)).toInt();
        if (filling.size() < width) filling.insert(0, width - filling.size(), '0');
        text.replace(open, close + 1 - open, filling);
        open += filling.size();
    }
    return text;
}

// "3..7" counts from 3 to 7; "0..1/8" takes eight even steps from 0 and stops before 1.
Value rangeOf(const std::string& text) {
    const size_t dots = text.find(".."), slash = text.find('/');
    if (dots == std::string::npos) throw RecipeError("\"" + text + "\" is no range");
    const double first = Value(text.substr(0, dots)).toNumber();
    // Without a slash, `slash` is npos and this length stays huge, so substr takes all that
    // follows the dots.
    const double last = Value(text.substr(dots + 2, slash - dots - 2)).toNumber();
    const bool counts = slash == std::string::npos;
    // "3..7" gives int(4) + 1 = 5 steps, both ends included; "0..1/8" gives 0, 0.125 and so on up
    // to 0.875. A range that runs backwards, such as "7..3", has no steps and gives an empty list.
    const int steps = counts ? int(last - first) + 1 : Value(text.substr(slash + 1)).toInt();
    Value values = Value::list();
    for (int step = 0; step < steps; ++step) {
        values.append(counts ? Value(int64_t(first) + step) : Value(first + (last - first) * step / steps));
    }
    return values;
}

// {"id,emoji": [[1, "a"], [2, "b"]], "n": "0..3"} → the variables of each combination.
std::vector<Value> seriesOf(const Value& loops) {
    // The first key needs one member to combine with. If there are no keys, this empty table is
    // the whole series, and a recipe without loops is made once.
    std::vector<Value> members{Value::table()};
    for (const auto& [key, given] : loops.fields()) {
        const std::string names = key.toText();
        const Value rows = given.isText() ? rangeOf(given.toText()) : given;
        std::vector<Value> combined;
        // Each key multiplies the members so far by its rows: two rows and then "0..3" make 2 * 4
        // = 8, with the earlier key varying slowest. A key without rows leaves no members at all.
        for (const Value& member : members) {
            for (const Value& row : rows.items()) {
                Value& variables = combined.emplace_back(member);
                if (names.find(',') == std::string::npos) {
                    variables.set(names, row);
                    continue;
                }
                // Columns count from 1: for "id,emoji" and [1, "a"], `id` takes row[1] and `emoji`
                // row[2]. The min turns the npos behind the last name into the end of the text.
                for (size_t start = 0, column = 1; start < names.size(); ++column) {
                    const size_t end = std::min(names.find(',', start), names.size());
                    variables.set(names.substr(start, end - start), row[int64_t(column)]);
                    start = end + 1;
                }
            }
        }
        members = std::move(combined);
    }
    return members;
}

// Expands one recipe. An error leaves `depth_` raised, so an expander must not be used again after
// it has thrown; `expanded` makes a new one for each call.
class Expander {
public:
    explicit Expander(const std::map<std::string, Value>& templates) : templates_(templates) {}

    Value expand(const Value& value, const Scope& scope) {
        if (value.isText()) return expandText(value.toText(), scope);
        if (value.isList()) return expandList(value, scope);
        return value.isTable() ? expandTable(value, scope) : value;
    }

private:
    static Value expandText(const std::string& text, const Scope& scope) {
        // "$name" hands over the variable's value in its own type, even a list or a table, whereas
        // "{name}" always ends up as text. A lone "$" or "=" is ordinary text.
        if (text.size() > 1 && text[0] == '$') return scope[text.substr(1)];
        if (text.size() > 1 && text[0] == '=') return scope.evaluate(text.substr(1));
        return filledIn(text, scope);
    }

    Value expandList(const Value& list, const Scope& scope) {
        Value result = Value::list();
        const auto add = [&](const Value& item, const Scope& itemScope) {
            // An item whose "if" fails comes back as nothing and is dropped, so it leaves no gap
            // in the list.
            if (Value made = expand(item, itemScope); !made.isNothing()) result.append(std::move(made));
        };
        for (const Value& item : list.items()) {
            if (!item.has("for")) {
                add(item, scope);
                continue;
            }
            // The loop is expanded in the surrounding scope first, so its range may hold
            // variables: "0..{n}" with n = 3 repeats the item four times.
            for (Value& variables : seriesOf(expand(item["for"], scope))) add(item, {std::move(variables), &scope});
        }
        return result;
    }

    // `over` is laid over the table, or over the arguments when it is a use of a template.
    Value expandTable(const Value& table, const Scope& outer, const Value& over = {}) {
        Scope scope{{}, &outer};
        // Each variable is set before the next is expanded, so later ones can build on earlier
        // ones. "n": "=n+1" takes its n from an outer scope, as this scope has none yet.
        for (const auto& [name, value] : table["let"].fields()) scope.variables.set(name, expand(value, scope));
        if (table.has("if")) {
            const Value condition = expand(table["if"], scope);
            // Comparisons in formulas give 1 or 0, so zero has to count as false here: "=n>2" with
            // n = 2 removes the table.
            if (!condition.isTruthy() || condition == 0 || condition == "") return {};
        }
        Value result = Value::table();
        for (const auto& [key, value] : table.fields()) {
            const std::string name = key.toText();
            if (name == "for" || name == "let" || name == "if" || name == "params" || name == "note") continue;
            result.set(key, expand(value, scope));
        }
        const bool isUse = result.has("use");
        if (!isUse && templates_.contains(result["emoji"].toText())) result = withMotif(std::move(result), scope);
        // `over` comes after the table's own members and replaces them. For a use it must also
        // come before applyTemplate, so that these members can reach the inner template as
        // arguments.
        for (const auto& [key, value] : over.fields()) result.set(key, value);
        return isUse ? applyTemplate(std::move(result), scope) : result;
    }

    // A template in an emoji's place is centred and sized like one.
    Value withMotif(Value layer, const Scope& scope) {
        const double size = layer["size"].toNumber(48);
        // No arguments go along, so the template's parameters take their defaults.
        Value motif = applyTemplate(Value::table({{"use", layer["emoji"]}}), scope);
        // Without a "size" this gives the offset -24, -24 and the scale 48 / 72 = 0.667. The layer
        // keeps its other members and gets the motif as its only sublayer.
        motif.set("at", Value::list({-size / 2, -size / 2})).set("scale", size / kMotifSide);
        layer.set("emoji", {}).set("size", {}).set("layers", Value::list({motif}));
        return layer;
    }

    // Members that the template declares are its arguments; all others are laid over what it gives.
    Value applyTemplate(Value call, const Scope& outer) {
        const std::string name = call["use"].toText();
        const auto found = templates_.find(name);
        if (found == templates_.end()) throw RecipeError("unknown template \"" + name + "\"");
        if (++depth_ > kDeepestUse) throw RecipeError("template \"" + name + "\" uses itself");
        // Whatever stays in `call` is laid over the template's result, where "use" must not turn
        // up again.
        call.set("use", {});
        // The template's scope lies inside the caller's, so its body also sees those variables of
        // the caller that no parameter hides.
        Scope scope{{}, &outer};
        for (const auto& [parameter, otherwise] : found->second["params"].fields()) {
            // Arguments were already expanded in the caller's scope and are taken as they are. A
            // default is expanded here and may refer to the parameters before it.
            scope.variables.set(parameter, call.has(parameter) ? call.get(parameter) : expand(otherwise, scope));
            call.set(parameter, {});
        }
        Value result = expandTable(found->second, scope, call);
        --depth_;
        return result;
    }

    const std::map<std::string, Value>& templates_;
    int depth_ = 0;
};

}  // namespace

// The files come in sorted order, so it is the same in every run which of two recipes for one path
// is kept. The first faulty file ends the reading.
Cookbook::Cookbook(const std::string& folder) {
    for (const std::string& file : filesBelow(folder)) {
        if (!file.ends_with(".json")) continue;
        try {
            // The qualifier is needed because the member function of the same name hides the free
            // one.
            readFile(file, art::readFile(folder + "/" + file));
        } catch (const RecipeError& error) {
            throw RecipeError(file + ": " + error.what());
        }
    }
}

void Cookbook::readFile(const std::string& file, const std::string& text) {
    std::string error;
    const auto content = parseJson(text, &error);
    if (!content) throw RecipeError(error);
    for (const auto& [key, value] : content->fields()) {
        if (key == "palette") {
            // A colour that is defined again takes the later definition, while a second template
            // of the same name is an error.
            for (const auto& [name, color] : value.fields()) palette_.define(name.toText(), color.toText());
        } else if (key == "templates") {
            for (const auto& [name, body] : value.fields()) {
                if (templates_.emplace(name.toText(), body).second) continue;
                throw RecipeError("there is another template \"" + name.toText() + "\"");
            }
        } else if (key != "note") {
            addRecipes(file, key.toText(), value);
        }
    }
}

void Cookbook::addRecipes(const std::string& file, const std::string& pattern, Value body) {
    const std::vector<Value> members = seriesOf(body["for"]);
    // The series is unrolled by now. Without the "for", a member's `ingredients` hold only its own
    // values, and a new row leaves the text of the other members unchanged.
    body.set("for", {});
    for (const Value& variables : members) {
        std::string path = filledIn(pattern, {variables});
        if (path.starts_with("res/")) path.erase(0, 4);
        // The first recipe for a path stays. A later one is reported and skipped, and the reading
        // goes on.
        if (const auto [first, isNew] = fileOfPath_.emplace(path, file); !isNew) {
            std::fprintf(stderr, "art: %s: %s already has a recipe in %s\n", file.c_str(), path.c_str(),
                         first->second.c_str());
            continue;
        }
        recipes_.push_back({file, std::move(path), body, variables});
    }
}

Value Cookbook::expanded(const Recipe& recipe) const {
    return Expander(templates_).expand(recipe.body, {recipe.variables});
}

void Cookbook::collectTemplates(const Value& value, std::map<std::string, const Value*>& used) const {
    // Any text may end up behind "use", by way of a variable.
    if (value.isText()) {
        const auto found = templates_.find(value.toText());
        // `used` also marks what has been visited, which ends the recursion when templates refer
        // to each other. A text that merely equals a template's name is counted too, which only
        // adds to the ingredients.
        if (found != templates_.end() && used.emplace(found->first, &found->second).second) {
            collectTemplates(found->second, used);
        }
    }
    for (const Value& item : value.items()) collectTemplates(item, used);
    for (const auto& field : value.fields()) collectTemplates(field.value, used);
}

std::string Cookbook::ingredients(const Recipe& recipe) const {
    const Value own = Value::list({recipe.body, recipe.variables});
    std::map<std::string, const Value*> used;
    collectTemplates(own, used);
    std::string text = toJson(own);
    for (const auto& [name, body] : used) text += name + toJson(*body);
    // The palette is searched last, with the templates already in the text, so that colours named
    // only inside a template count as well.
    return text + palette_.definitionsUsedBy(text);
}

}  // namespace vuro::art
