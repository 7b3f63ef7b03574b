#pragma once

#include "base/Errors.h"

#include <cstddef>
#include <cstdint>
#include <type_traits>
#include <typeinfo>

/// One life of one tracked object. Slots are never freed, only used again under a new generation.
struct LifeSlot {
    uint32_t generation = 1;
    LifeSlot* nextFree = nullptr;
};

/// Tells whether an object still lives, without owning or naming its type.
class Life {
public:
    constexpr Life() = default;
    Life(const LifeSlot* slot, uint32_t generation)
        : _slot(slot)
        , _generation(generation)
    {
    }

    bool Alive() const { return _slot && _slot->generation == _generation; }
    /// False for a life that was never tied to an object, true for a dead one.
    bool Tied() const { return _slot != nullptr; }
    bool operator==(const Life&) const = default;

private:
    const LifeSlot* _slot = nullptr;
    uint32_t _generation = 0;
};

/// The base of everything that others hold by `Ref`: nodes, components, managers, pages. Main thread only.
class Tracked {
public:
    Tracked();
    Tracked(const Tracked&)
        : Tracked()
    {
    }
    Tracked& operator=(const Tracked&) { return *this; }

    Life GetLife() const { return Life(_slot, _generation); }
    bool IsRetired() const { return !GetLife().Alive(); }

protected:
    ~Tracked();
    /// Lets every `Ref` test false now, before the memory goes at the end of the frame.
    void Retire();

private:
    LifeSlot* _slot;
    uint32_t _generation;
};

/// A pointer that knows when its object is gone. Trivially copied and destroyed, so it may cross frames and waits.
template <class T> class Ref {
public:
    constexpr Ref() = default;
    constexpr Ref(std::nullptr_t) { }
    Ref(T* object)
        : _object(object)
        , _life(object ? object->GetLife() : Life())
    {
    }
    Ref(T& object)
        : Ref(&object)
    {
    }
    template <class U>
        requires(std::is_convertible_v<U*, T*> && !std::is_same_v<U, T>)
    Ref(const Ref<U>& other)
        : _object(other.Get())
        , _life(_object ? other.GetLife() : Life())
    {
    }

    /// The object, or null once it is gone.
    T* Get() const { return _life.Alive() ? _object : nullptr; }
    explicit operator bool() const { return _life.Alive(); }
    T* operator->() const { return Checked(); }
    T& operator*() const { return *Checked(); }
    Life GetLife() const { return _life; }

    template <class U> bool operator==(const Ref<U>& other) const { return Get() == other.Get(); }
    bool operator==(std::nullptr_t) const { return !_life.Alive(); }
    template <class U>
        requires(std::is_convertible_v<U*, const void*>)
    bool operator==(U* other) const
    {
        return Get() == other;
    }

private:
    T* Checked() const
    {
        if (!_life.Alive()) {
            ThrowGone(typeid(T).name());
        }
        return _object;
    }

    T* _object = nullptr;
    Life _life;
};
