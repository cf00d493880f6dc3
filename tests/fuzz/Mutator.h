/*
 * Makes damaged copies of sample strings. A call of next() copies a randomly picked sample and
 * passes the copy through change() one to four times, so later damage works on what earlier damage
 * left. All choices draw from one generator, so a given input depends on the seed, on the samples
 * and on how many calls came before it. The sample list must not be empty.
 */
#pragma once

#include <algorithm>
#include <cstdint>
#include <cstdlib>
#include <random>
#include <string>
#include <string_view>
#include <vector>

#include "base/Value.h"

namespace vuro {

// An unset variable gives the fallback at once. A set one goes through Value::toNumber, which is
// handed the same fallback.
inline double fromEnvironment(const char* name, double otherwise) {
    const char* text = std::getenv(name);
    return text ? Value(text).toNumber(otherwise) : otherwise;
}

// Makes near misses of sound inputs. The same seed gives the same inputs.
class Mutator {
public:
    Mutator(std::vector<std::string> samples, uint64_t seed) : samples_(std::move(samples)), random_(seed) {}

    // 1 + below(4) gives one to four changes. A change can have no effect, such as an erase at the
    // very end, so a result may still equal its sample.
    std::string next() {
        std::string input = sample();
        for (size_t changes = 1 + below(4); changes > 0; --changes) change(input);
        return input;
    }

private:
    // The first two entries state their length, because a string_view made from the literal alone
    // would end before the first null byte and be empty.
    static constexpr std::string_view kAwkward[] = {{"\0", 1},
                                                    {"\0\0\0\0", 4},
                                                    "\xFF\xFF\xFF",
                                                    "\xE4\xB8",
                                                    "\"",
                                                    "\\",
                                                    "\\u",
                                                    "\\ud800",
                                                    "{",
                                                    "}",
                                                    "[",
                                                    "]",
                                                    "<",
                                                    ">",
                                                    "/",
                                                    "#",
                                                    "=",
                                                    ":",
                                                    ",",
                                                    "-",
                                                    "nil",
                                                    "\r\n",
                                                    "1e999",
                                                    "-9223372036854775808",
                                                    "99999999999999999999",
                                                    "2147483648"};

    // Gives 0 to limit - 1, so limit must be above zero. The plain remainder also keeps results
    // the same across standard libraries, which a std distribution would not.
    size_t below(size_t limit) { return random_() % limit; }
    const std::string& sample() { return samples_[below(samples_.size())]; }

    // The position may equal the size: for 3 bytes it is 0 to 3. The string methods accept that
    // and clip a length that reaches past the end, so an empty input works too.
    void change(std::string& input) {
        const size_t at = below(input.size() + 1), length = 1 + below(8);
        switch (below(7)) {
            // At the end there is no byte to replace, so this appends one.
            case 0: input.replace(at, 1, 1, static_cast<char>(random_())); break;
            case 1: input.erase(at, length); break;
            case 2: input.resize(at); break;
            case 3: input.insert(at, kAwkward[below(std::size(kAwkward))]); break;
            case 4: input.replace(at, length, kAwkward[below(std::size(kAwkward))]); break;
            case 5: input.insert(at, sample()); break;
            default:
                // The piece is a copy, since the loop changes the input it came from. With 99
                // copies of 8 bytes the input grows by 792 bytes at most.
                const std::string piece = input.substr(at, length);
                for (size_t copies = below(100); copies > 0; --copies) input.insert(at, piece);
        }
    }

    std::vector<std::string> samples_;
    std::mt19937_64 random_;
};

}  // namespace vuro
