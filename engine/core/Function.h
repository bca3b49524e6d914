#pragma once
#include "engine/core/Object.h"
#include <new>
#include <type_traits>

// A function that is kept and called later. It takes whatever can be called, also what has no use
// for the arguments; calling an empty one does nothing.
//
// What a node keeps ends with the node:
//   after(1, "close", [this] { removeSelf(); });
// Any other function names its owner. It stays silent once the owner is gone:
//   http::send({.url = url, .onAnswer = {this, &Board::onAnswer}});
//   showVideo({this, [this] { refreshCards(); }});
//
// A copy shares what was captured. So a function may replace, empty or destroy the member that it
// stands in while it runs.
template <class Signature>
class Function;

template <class Result, class... Args>
class Function<Result(Args...)> {
public:
    Function() = default;
    Function(std::nullptr_t) {}

    template <class F>
    requires(std::is_invocable_v<F&, Args...> || std::is_invocable_v<F&>) Function(F function)
    {
        if constexpr (requires { function.operator bool(); })
            if (!function)
                return;
        m_kept = new Kept<F>(std::move(function));
    }

    template <class Owner, class F>
    Function(Owner* owner, F function)
        : Function([owner = Weak<Owner>(owner), function](Args... args) mutable -> Result {
              const Strong<Owner> held = owner.get(); // for as long as it runs
              if (!held)
                  return Result();
              if constexpr (!std::is_member_pointer_v<F>)
                  return call(function, static_cast<Args&&>(args)...);
              else if constexpr (std::is_invocable_v<F, Owner*, Args...>)
                  return static_cast<Result>((held.get()->*function)(static_cast<Args&&>(args)...));
              else
                  return static_cast<Result>((held.get()->*function)());
          })
    {
    }

    Function(const Function& other) : m_kept(other.m_kept)
    {
        if (m_kept)
            ++m_kept->users;
    }
    Function(Function&& other) noexcept : m_kept(std::exchange(other.m_kept, nullptr)) {}
    ~Function()
    {
        if (m_kept && --m_kept->users == 0)
            delete m_kept;
    }
    Function& operator=(Function other) noexcept
    {
        std::swap(m_kept, other.m_kept);
        return *this;
    }

    explicit operator bool() const { return m_kept; }
    Result operator()(Args... args) const
    {
        const Function running = *this;
        return running ? running.m_kept->run(static_cast<Args&&>(args)...) : Result();
    }

private:
    struct Base {
        int users = 1;
        virtual ~Base() = default;
        virtual Result run(Args... args) = 0;
    };
    template <class F>
    struct Kept final : Base {
        F function;
        explicit Kept(F&& f) : function(std::move(f)) {}
        Result run(Args... args) override { return call(function, static_cast<Args&&>(args)...); }
    };
    template <class F>
    static Result call(F& function, Args... args)
    {
        if constexpr (std::is_invocable_v<F&, Args...>)
            return static_cast<Result>(function(static_cast<Args&&>(args)...));
        else
            return static_cast<Result>(function());
    }

    Base* m_kept = nullptr;
};
