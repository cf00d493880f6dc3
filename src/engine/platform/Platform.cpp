#include "engine/platform/Platform.h"

#include <array>
#include <cstdlib>
#include <fstream>
#include <string>

namespace vuro::Platform {

namespace {

Kind currentKind = Kind::Windows;

std::optional<int64_t> bytesIn(const char* file, std::string_view label) {
    std::ifstream lines(file);
    for (std::string line; std::getline(lines, line);) {
        if (line.starts_with(label)) return std::strtoll(line.c_str() + label.size(), nullptr, 10) * 1024;
    }
    return std::nullopt;
}

using Matrix = std::array<float, 16>;

Matrix product(const Matrix& left, const Matrix& right) {
    Matrix result{};
    for (size_t cell = 0; cell < result.size(); ++cell) {
        for (size_t step = 0; step < 4; ++step) result[cell] += left[cell / 4 * 4 + step] * right[step * 4 + cell % 4];
    }
    return result;
}

}  // namespace

Kind kind() { return currentKind; }

void setKind(Kind kind) { currentKind = kind; }

std::optional<int64_t> freeMemory() { return bytesIn("/proc/meminfo", "MemAvailable:"); }

std::optional<int64_t> totalMemory() { return bytesIn("/proc/meminfo", "MemTotal:"); }

std::optional<int64_t> processMemory() { return bytesIn("/proc/self/status", "VmRSS:"); }

void testMultiMat4(int count) {
    constexpr int kProductsPerRound = 100;
    constexpr Matrix kTurn{0.6f, -0.8f, 0, 0, 0.8f, 0.6f, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};
    [[maybe_unused]] volatile float kept = 0;  // so that the work isn't optimised away
    Matrix matrix = kTurn;
    for (int round = 0; round < count; ++round) {
        for (int step = 0; step < kProductsPerRound; ++step) matrix = product(matrix, kTurn);
        kept = matrix[0];
    }
}

}  // namespace vuro::Platform
