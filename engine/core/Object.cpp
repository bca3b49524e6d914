/*
 * Runs the end of an object's life and the lookup behind weak handles. An object gets a numbered
 * place when it is first asked for its life; ending that life raises the place's number, so older
 * handles find nothing. Memory of deleted objects rests until the frame ends, as do releases that
 * were put off. Services are held here and ended from the newest to the oldest.
 */
#include "engine/core/Object.h"
#include "engine/core/Lasting.h"
#include <new>
#include <sanitizer/asan_interface.h>
#include <vector>

namespace {

// The count of an object under destruction: handles taken meanwhile never bring it to 0 again.
constexpr int dying = 1 << 30;

struct Watched {
    Object* object;
    std::uint32_t life;
};

struct Resting {
    void* memory;
    std::size_t size;
};

struct Service {
    Strong<Object> object;
    void (*forget)();
};

constinit Lasting<std::vector<Watched>> s_watched; // place n is entry n - 1
constinit Lasting<std::vector<std::uint32_t>> s_freePlaces;
constinit Lasting<std::vector<Object*>> s_releaseLater;
constinit Lasting<std::vector<Resting>> s_resting;
constinit Lasting<std::vector<Service>> s_services;

} // namespace

Object::~Object() { endLife(); }

void* Object::operator new(std::size_t size) { return ::operator new(size); }

void Object::operator delete(void* memory, std::size_t size)
{
    ASAN_POISON_MEMORY_REGION(memory, size);
    s_resting->push_back({memory, size});
}

void Object::destroy()
{
    // The high count also makes lifeOf() refuse to give out new weak handles.
    m_count = dying;
    // Done before the delete, so that lookups already answer null while derived destructors run.
    // The call in ~Object() then finds no place and does nothing.
    endLife();
    delete this;
}

void Object::startNewLife() { endLife(); }

void Object::endLife()
{
    if (!m_place)
        return;
    Watched& watched = (*s_watched)[m_place - 1];
    // A handle to place 3 with life 0 no longer matches once the place has life 1, even when
    // another object moves in.
    watched = {nullptr, watched.life + 1};
    s_freePlaces->push_back(std::exchange(m_place, 0));
}

Object::Life Object::lifeOf(Object* object)
{
    if (!object || object->m_count > dying / 2)
        return {};
    if (!object->m_place) {
        if (s_freePlaces->empty()) {
            s_watched->push_back({});
            // Makes room for every place to be free at once, so that endLife() need not allocate
            // inside a destructor.
            s_freePlaces->reserve(s_watched->capacity());
            object->m_place = std::uint32_t(s_watched->size());
        } else {
            object->m_place = s_freePlaces->back();
            s_freePlaces->pop_back();
        }
        (*s_watched)[object->m_place - 1].object = object;
    }
    return {object->m_place, (*s_watched)[object->m_place - 1].life};
}

Object* Object::find(Life life)
{
    if (!life.place)
        return nullptr;
    const Watched& watched = (*s_watched)[life.place - 1];
    return watched.life == life.number ? watched.object : nullptr;
}

void Object::releaseLater() { s_releaseLater->push_back(this); }

void Object::keepThisFrame()
{
    retain();
    releaseLater();
}

void Object::endFrame()
{
    // Goes by index because a growing list may move. It runs before the resting memory is freed,
    // as objects that die here add theirs to it.
    for (std::size_t i = 0; i < s_releaseLater->size(); ++i) // destructors may add to the list
        (*s_releaseLater)[i]->release();
    s_releaseLater->clear();

    for (const auto [memory, size] : *s_resting) {
        ASAN_UNPOISON_MEMORY_REGION(memory, size);
        ::operator delete(memory);
    }
    s_resting->clear();
}

void Object::keepService(Object* service, void (*forget)()) { s_services->push_back({service, forget}); }

void Object::endServices()
{
    endFrame();
    // Asks anew each time, so a service that is kept while another ends is ended too.
    while (!s_services->empty()) {
        // Taken off the list before it is let go, since destructors may add to the list.
        Service last = std::move(s_services->back());
        s_services->pop_back();
        last.object = nullptr; // first, so that what dies with it still finds it
        last.forget();
        endFrame();
    }
}
