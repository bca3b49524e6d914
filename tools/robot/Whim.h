#pragma once
#include <random>
#include <vector>

namespace robot {

// The robot's seeded choices. It has a generator of its own, so that they take nothing from the game's.
class Whim {
public:
    explicit Whim(int seed) : m_numbers(unsigned(seed)) {}

    bool oneIn(int count) { return m_numbers() % unsigned(count) == 0; }

    template <class T>
    T* anyOf(const std::vector<T*>& all) // null of none
    {
        return all.empty() ? nullptr : all[m_numbers() % all.size()];
    }

private:
    std::mt19937 m_numbers;
};

} // namespace robot
