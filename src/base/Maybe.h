#pragma once

#include "base/Errors.h"

#include <cstddef>
#include <memory>
#include <type_traits>
#include <typeinfo>
#include <utility>

/// What a look-up found, or nothing. For use within the call that asked; never kept.
template <class T> class Maybe {
public:
    constexpr Maybe() = default;
    constexpr Maybe(std::nullptr_t) { }
    constexpr Maybe(T* found)
        : _found(found)
    {
    }
    constexpr Maybe(T& found)
        : _found(&found)
    {
    }
    template <class U>
        requires(std::is_convertible_v<U*, T*> && !std::is_same_v<U, T>)
    constexpr Maybe(const Maybe<U>& other)
        : _found(other.Get())
    {
    }

    constexpr T* Get() const { return _found; }
    constexpr explicit operator bool() const { return _found != nullptr; }
    constexpr bool operator==(std::nullptr_t) const { return _found == nullptr; }
    constexpr bool operator==(const Maybe&) const = default;
    T* operator->() const { return Checked(); }
    T& operator*() const { return *Checked(); }
    /// The same object as a derived class; nothing when there is none or it is another kind.
    template <class U> Maybe<U> As() const { return dynamic_cast<U*>(_found); }
    /// A copy of the value, or `fallback`.
    std::remove_cv_t<T> Or(std::remove_cv_t<T> fallback) const { return _found ? *_found : std::move(fallback); }

private:
    T* Checked() const
    {
        if (!_found) {
            ThrowMissing(typeid(T).name());
        }
        return _found;
    }

    T* _found = nullptr;
};

/// A record that several places share and change. Using an empty one throws `Missing`.
template <class T> class Ptr {
public:
    Ptr() = default;
    Ptr(std::nullptr_t) { }
    explicit Ptr(std::shared_ptr<T> object)
        : _object(std::move(object))
    {
    }
    template <class U>
        requires(std::is_convertible_v<U*, T*>)
    Ptr(const Ptr<U>& other)
        : _object(other.Shared())
    {
    }

    T* Get() const { return _object.get(); }
    const std::shared_ptr<T>& Shared() const { return _object; }
    explicit operator bool() const { return _object != nullptr; }
    T* operator->() const { return Checked(); }
    T& operator*() const { return *Checked(); }
    operator Maybe<T>() const { return Maybe<T>(_object.get()); }
    template <class U> bool operator==(const Ptr<U>& other) const { return _object == other.Shared(); }
    bool operator==(std::nullptr_t) const { return _object == nullptr; }
    /// The same record as a derived class, or empty when it is another kind.
    template <class U> Ptr<U> As() const { return Ptr<U>(std::dynamic_pointer_cast<U>(_object)); }

private:
    T* Checked() const
    {
        if (!_object) {
            ThrowMissing(typeid(T).name());
        }
        return _object.get();
    }

    std::shared_ptr<T> _object;
};

template <class T, class... Args> Ptr<T> MakePtr(Args&&... args)
{
    return Ptr<T>(std::make_shared<T>(std::forward<Args>(args)...));
}
