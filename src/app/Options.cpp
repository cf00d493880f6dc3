/*
 * Turns the client's command line into Options by way of one table, which holds each option's
 * name, its value's name, its help text and the function that stores it. parse() looks the words
 * up there and usage() prints the same entries, so the two can't drift apart. A wrong command line
 * is thrown as std::invalid_argument with a text fit for the user, and no half-filled Options come
 * back.
 */
#include "app/Options.h"

#include <algorithm>
#include <stdexcept>

#include "base/Text.h"
#include "base/Value.h"

namespace vuro {

namespace {

// Fractions pass, while 0 is refused along with the negative numbers.
double positiveNumber(const std::string& text) {
    const double number = Value(text).toNumber();
    if (number <= 0) throw std::invalid_argument("'" + text + "' is not a number above 0");
    return number;
}

Size frameSize(const std::string& text) {
    static constexpr double kLargestSide = 8192;
    const auto sides = split(text, "x");
    // There must be exactly two parts, so "1280" and "1280x720x2" are both refused.
    if (sides.size() != 2) throw std::invalid_argument("'" + text + "' is not a size like 1280x720");
    const auto side = [](const std::string& digits) {
        // Cut down to the largest side first, then rounded up: "1280.5x99999" gives 1281 by 8192.
        // Rounding up also keeps a side such as 0.3 from becoming 0.
        return std::ceil(std::min(positiveNumber(digits), kLargestSide));
    };
    return {side(sides[0]), side(sides[1])};
}

// An empty value marks a flag, and parse() then takes no further word for it. Otherwise the value
// is the placeholder shown in the usage text.
struct Option {
    std::string_view name, value, meaning;
    // A plain function pointer, so the functions in the table can't capture anything and get the
    // Options to fill as an argument.
    void (*take)(Options&, const std::string& value);
};

// clang-format off
constexpr Option kOptions[] = {
    {"--help", "", "this text", [](Options& o, const std::string&) { o.help = true; }},
    {"--size", "WxH", "the window's size in pixels (1280x720)", [](Options& o, const std::string& v) { o.frame = frameSize(v); }},
    {"--offscreen", "", "no window, real drawing all the same", [](Options& o, const std::string&) { o.offscreen = true; }},
    {"--no-draw", "", "drawing calls off, to measure the rest", [](Options& o, const std::string&) { o.noDraw = true; }},
    {"--seconds", "N", "quit after N seconds", [](Options& o, const std::string& v) { o.seconds = positiveNumber(v); }},
    {"--screenshot", "FILE", "a PNG picture, written on quitting", [](Options& o, const std::string& v) { o.screenshot = v; }},
    {"--window", "NAME", "opens that window as soon as it can", [](Options& o, const std::string& v) { o.window = v; }},
    {"--settings", "FILE", "a JSON object whose members override settings (g_LoginPhp ...)", [](Options& o, const std::string& v) { o.settingsFile = v; }},
    {"--data", "DIR", "where user settings, logs and downloads go", [](Options& o, const std::string& v) { o.dataFolder = v; }},
    {"--local-map", "", "the offline test mode and resource viewer, without a server", [](Options& o, const std::string&) { o.localMap = true; }},
    {"--figures", "N", "the offline test mode, with N figures that walk about", [](Options& o, const std::string& v) { o.localMap = true; o.figures = Value(positiveNumber(v)).toInt(); }},
    {"--call", "NAME", "calls that function at the start (TestRichText ...)", [](Options& o, const std::string& v) { o.call = v; }},
    {"--script", "FILE", "plays input steps, one a line", [](Options& o, const std::string& v) { o.scriptFile = v; }},
};
// clang-format on

constexpr std::string_view kScriptHelp = R"(
Steps of a script (# starts a comment; a NAME may be a path A__b):
  wait 1.5              that many seconds
  wait NAME [SECONDS]   until a visible widget of that name is on screen; 10 s at most
  tap NAME              a finger on the middle of that widget
  touch X Y             a finger there: design units from the lower left
  type NAME TEXT        replaces the text of that edit box
  key Escape            or Enter, Backspace, Tab
  shot FILE             a PNG picture
  quit
A step that fails is named on the error stream and ends the client with exit code 1.
)";

}  // namespace

// Expects the words without the program's name, which would be refused as an unknown option.
// Options are taken in the order given, so a repeated one overwrites what it stored before.
Options Options::parse(std::span<const std::string> arguments) {
    Options options;
    for (size_t i = 0; i < arguments.size(); ++i) {
        // The name has to match in full, with the value as the next word: "--size=800x600" is
        // unknown.
        const Option* option = std::ranges::find(kOptions, arguments[i], &Option::name);
        if (option == std::end(kOptions)) throw std::invalid_argument("unknown option '" + arguments[i] + "'");
        // The index moves on just for an option that needs a value. With "--seconds" as the last
        // of three words, i goes from 2 to 3 and the error follows. The next word is taken
        // whatever it looks like, so "--data --help" names a folder "--help".
        if (!option->value.empty() && ++i == arguments.size()) {
            throw std::invalid_argument(valueToString(option->name, " needs ", option->value));
        }
        // This is the value if the option has one, and otherwise the flag's own name, which its
        // function ignores.
        option->take(options, arguments[i]);
    }
    // Checked when all words are taken, so that the order of the two options doesn't matter.
    if (options.noDraw && !options.screenshot.empty()) throw std::invalid_argument("--screenshot needs drawing");
    return options;
}

std::string Options::usage() {
    std::string text = "Usage: client [OPTION]...\nThe Vuro client. Its options are for testers.\n\n";
    for (const Option& option : kOptions) {
        // Name and value are padded to 21 columns to line up the meanings: "--size WxH" has 10
        // characters and gets 11 spaces more. A longer pair would not be cut but would push its
        // meaning to the right.
        text += strformat("  %-21s ", valueToString(option.name, " ", option.value).c_str());
        text += valueToString(option.meaning, "\n");
    }
    // The script help begins with a line break, which leaves a blank line below the options.
    return text += kScriptHelp;
}

}  // namespace vuro
