#pragma once

#include <algorithm>
#include <array>
#include <string_view>

// The forms of question that several quizzes share. Tables write the right answer first.
namespace vuro {

// Moves the first option to a place that the id decides, and tells which, from 0.
template <class Option, size_t Count>
constexpr size_t hideRightOption(int id, std::array<Option, Count>& options) {
    const size_t place = (static_cast<unsigned>(id) * 2654435761u >> 13) % Count;
    std::ranges::swap(options[0], options[place]);
    return place;
}

struct FlaggedQuestion {
    struct Answer {
        std::string_view text;
        bool right = false;
    };

    int id;
    std::string_view question;
    std::array<Answer, 4> answer;  // A to D

    constexpr FlaggedQuestion(int number, std::string_view text, std::string_view right, std::string_view second,
                              std::string_view third, std::string_view fourth)
        : id(number), question(text), answer{{{right, true}, {second}, {third}, {fourth}}} {
        hideRightOption(id, answer);
    }
};

struct NumberedQuestion {
    int id;
    std::string_view desc;
    std::array<std::string_view, 4> option;
    int rightOption;  // 1 to 4

    constexpr NumberedQuestion(int number, std::string_view text, std::string_view right, std::string_view second,
                               std::string_view third, std::string_view fourth)
        : id(number),
          desc(text),
          option{right, second, third, fourth},
          rightOption(1 + static_cast<int>(hideRightOption(id, option))) {}
};

}  // namespace vuro
