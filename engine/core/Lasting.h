#pragma once

// A global that is ready before any constructor runs and is never destroyed, so that objects may
// come and go at any time of the program's life.
template <class T>
union Lasting {
    constexpr Lasting() : m_value() {}
    ~Lasting() {}
    T* operator->() { return &m_value; }
    T& operator*() { return m_value; }

private:
    T m_value;
};
