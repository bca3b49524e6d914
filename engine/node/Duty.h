#pragma once
#include "engine/node/Node.h"
#include <vector>

// Something that a node has going: an action, a timer, a listener. The node keeps it, and a roster
// brings it to its turn. It never holds its node.
class Duty : public Object {
public:
    explicit Duty(Node* node) : m_node(node) {}
    Node* getNode() const { return m_node; } // null once it has ended
    bool isOver() const { return !m_node; }
    bool isAwake() const { return m_node && m_node->isAwake(); }

    void end()
    {
        if (std::exchange(m_node, nullptr))
            letGo();
    }

protected:
    virtual void letGo() {} // of its functions, and with them of all that they have captured

private:
    Node* m_node;
};

// Entries in the order of their coming, which may come and end while the roster is walked: ended
// ones are skipped, new ones wait for the next walk. T tells isOver().
template <class T>
class Roster {
public:
    T* add(T* entry)
    {
        if (m_entries.size() == m_entries.capacity())
            sweep(); // some rosters are seldom walked
        m_entries.push_back(entry);
        return entry;
    }

    template <class Visit>
    void walk(Visit visit)
    {
        bool anyOver = false;
        ++m_walkers;
        for (std::size_t i = 0, count = m_entries.size(); i < count; ++i) {
            T& entry = *m_entries[i];
            if (!entry.isOver())
                visit(entry);
            anyOver |= entry.isOver();
        }
        --m_walkers;
        if (anyOver)
            sweep();
    }

    template <class Test>
    T* find(Test test) const
    {
        for (T* entry : m_entries)
            if (!entry->isOver() && test(*entry))
                return entry;
        return nullptr;
    }

    void endAll()
    {
        walk([](T& entry) { entry.end(); });
    }

private:
    void sweep()
    {
        if (m_walkers > 0)
            return;
        ++m_walkers; // an entry that goes may take others along, or add some
        std::size_t kept = 0;
        for (std::size_t i = 0; i < m_entries.size(); ++i) {
            if (m_entries[i]->isOver())
                m_entries[i]->end();
            else
                std::swap(m_entries[kept++], m_entries[i]);
        }
        m_entries.resize(kept);
        --m_walkers;
    }

    std::vector<Strong<T>> m_entries;
    int m_walkers = 0;
};

// Keeps a node and all that it hangs on alive while the engine runs one of the game's functions.
class Hold {
public:
    explicit Hold(Node* node);
    Hold(const Hold&) = delete;
    ~Hold();

private:
    std::size_t m_before; // how many nodes were held
};
