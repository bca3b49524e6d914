#pragma once
#include "engine/core/Object.h"
#include <set>

// The characters that something shall pass without touching, by their ids.
class NoContactCharacterIDCtr : public Object {
public:
    void pushCharacterID(int id) { m_ids.insert(id); }
    bool hasCharacterID(int id) const { return m_ids.contains(id); }
    void clear() { m_ids.clear(); }

private:
    std::set<int> m_ids;
};
