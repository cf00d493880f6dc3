#pragma once

#include <gmock/gmock.h>

#include <functional>
#include <string>

namespace vuro {

// For tests without a client: an empty writable folder, a driven clock, a quiet and empty log, no sound device.
class Sandbox : public testing::Test {
protected:
    Sandbox();
    ~Sandbox() override;

    // Writes a file below the writable folder and answers its place.
    std::string put(std::string_view name, std::string_view bytes) const;
    // A silent WAV file that `name` finds as a resource.
    static void putSound(std::string_view name, double seconds);

    // Lets background work finish and complete, without time passing.
    static void settle();
    // In frames of 0.1 s.
    static void pass(double seconds);

    std::string folder;
};

}  // namespace vuro
