#pragma once

#include <algorithm>
#include <initializer_list>
#include <span>

namespace vuro {

// A list inside a constant row. Too many entries for its capacity don't compile.
template <class T, size_t Capacity>
class SmallList {
public:
    constexpr SmallList() = default;
    constexpr SmallList(std::initializer_list<T> entries) {
        for (const T& entry : entries) entries_[size_++] = entry;
    }

    constexpr void push_back(const T& entry) { entries_[size_++] = entry; }

    constexpr const T* begin() const { return entries_; }
    constexpr const T* end() const { return entries_ + size_; }
    constexpr size_t size() const { return size_; }
    constexpr bool empty() const { return size_ == 0; }
    constexpr const T& operator[](size_t index) const { return entries_[index]; }
    constexpr bool contains(const T& entry) const { return std::find(begin(), end(), entry) != end(); }

    // Entries are numbered from 1.
    constexpr T entry(int number, T otherwise = {}) const {
        return number >= 1 && size_t(number) <= size_ ? entries_[number - 1] : otherwise;
    }

private:
    T entries_[Capacity]{};
    size_t size_ = 0;
};

}  // namespace vuro
