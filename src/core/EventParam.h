#pragma once

#include "base/Log.h"
#include "base/Maybe.h"

#include <any>
#include <typeinfo>

/// What an event carries. Features derive their own with named fields; a listener asks for the one it expects:
/// `param.As<EventParamBattleTalk>()`.
class EventParam {
public:
    virtual ~EventParam() = default;

    /// A parameter that only wraps one value.
    template <class T> static Ptr<EventParam> Create(T value)
    {
        auto param = MakePtr<EventParam>();
        param->_value = std::move(value);
        return param;
    }
    /// The wrapped value, or nothing; one of another type is logged.
    template <class T> Maybe<const T> GetValue() const
    {
        const T* value = std::any_cast<T>(&_value);
        if (!value && _value.has_value()) {
            Log::Error("An event's value is {0}, not {1}", _value.type().name(), typeid(T).name());
        }
        return value;
    }

private:
    std::any _value;
};
