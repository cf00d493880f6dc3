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
    std::string_view option_1, option_2, option_3, option_4;
    int rightOption = 0;  // 1 to 4

    constexpr NumberedQuestion(int number, std::string_view text, std::string_view right, std::string_view second,
                               std::string_view third, std::string_view fourth)
        : id(number), desc(text) {
        std::array mixed{right, second, third, fourth};
        rightOption = 1 + static_cast<int>(hideRightOption(id, mixed));
        option_1 = mixed[0], option_2 = mixed[1], option_3 = mixed[2], option_4 = mixed[3];
    }

    constexpr std::array<std::string_view, 4> options() const { return {option_1, option_2, option_3, option_4}; }
};

}  // namespace vuro
