#pragma once

#include "base/Ref.h"

#include <functional>
#include <memory>
#include <utility>

namespace detail {
template <class M> struct MethodClass;
template <class C, class R, class... A> struct MethodClass<R (C::*)(A...)> {
    using Type = C;
};
template <class C, class R, class... A> struct MethodClass<R (C::*)(A...) const> {
    using Type = const C;
};
}

/// Something to call later. It takes an owner along and does nothing once that owner is gone.
/// `Of<&Class::Method>(object)` equals any other made of the same object and method, so a fresh one removes an old one.
/// Both a method and a function may take all of the arguments or none.
template <class... Args> class Callback {
public:
    Callback() = default;
    Callback(std::nullptr_t) { }

    template <auto Method, class T> static Callback Of(T* object)
    {
        using C = typename detail::MethodClass<decltype(Method)>::Type;
        C* target = object;
        Callback made;
        made._object = const_cast<void*>(static_cast<const void*>(target));
        made._owner = target->GetLife();
        made._call = &CallMethod<Method, C>;
        return made;
    }

    /// A function that runs only while `owner` lives.
    template <class F>
    Callback(const Tracked* owner, F function)
        : Callback(std::move(function))
    {
        _owner = owner->GetLife();
    }

    /// A function without an owner: for what the storing object itself keeps alive.
    template <class F>
        requires(std::is_invocable_v<F&, Args...> || std::is_invocable_v<F&>)
    Callback(F function)
        : _function(std::make_shared<std::function<void(Args...)>>(Adapt(std::move(function))))
    {
    }

    explicit operator bool() const
    {
        return (_call || (_function && *_function)) && (!_owner.Tied() || _owner.Alive());
    }

    void operator()(Args... args) const
    {
        if (!*this) {
            return;
        }
        if (_call) {
            _call(_object, std::forward<Args>(args)...);
        } else {
            auto keep = _function; // the callback may be replaced while it runs
            (*keep)(std::forward<Args>(args)...);
        }
    }

    bool operator==(const Callback& other) const
    {
        return _call == other._call && _object == other._object && _function == other._function
            && (!_call || _owner == other._owner);
    }

private:
    template <auto Method, class C> static void CallMethod(void* object, Args... args)
    {
        if constexpr (std::is_invocable_v<decltype(Method), C*, Args...>) {
            (static_cast<C*>(object)->*Method)(std::forward<Args>(args)...);
        } else {
            (static_cast<C*>(object)->*Method)();
        }
    }
    template <class F> static std::function<void(Args...)> Adapt(F function)
    {
        if constexpr (std::is_invocable_v<F&, Args...>) {
            return function;
        } else {
            return [function = std::move(function)](Args...) mutable { function(); };
        }
    }

    void (*_call)(void*, Args...) = nullptr;
    void* _object = nullptr;
    std::shared_ptr<std::function<void(Args...)>> _function;
    Life _owner;
};
