#pragma once

#include "net/ActionParam.h"
#include "standin/ServerTime.h"

#include <map>
#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <set>
#include <string>
#include <vector>

/// Writes fields into the saved game, or reads them back; a struct lists them once for both:
///
///     void Keep(Keeper& keep) { keep(floor, since, sweeps); }
///
/// A field is a number, enumeration, text, `DateTime` or `ActionParam`; a vector, set, map or pair of such; or a struct
/// with a `Keep` of its own. Fields go by their place: add new ones at the end, and an older save leaves them as they
/// are.
///
/// A `DateTime` that is kept has passed. One that lies ahead when it is read back is from before the clock was set
/// back, and becomes now. `keep.Ahead(until, 600)` is one that may lie so many seconds ahead; `keep.Days(day)` does
/// with the numbers of days what is done with moments.
class Keeper {
    struct Limits {
        double secondsAhead = 0;
        int64_t number = INT64_MAX;
    };
    template <class T> struct Limited {
        T& field;
        Limits limits;
    };

public:
    Keeper(nlohmann::json& node, bool reading)
        : _node(node)
        , _reading(reading)
    {
    }

    template <class... T> void operator()(T&&... fields) { (Field(fields), ...); }
    template <class T> Limited<T> Ahead(T& field, double seconds = kAnyTime) { return { field, { seconds } }; }
    template <class T> Limited<T> Days(T& field) { return { field, { 0, ServerTime::DayOf(ServerTime::Latest()) } }; }

    static nlohmann::json ToJson(const ActionParam& values);
    static ActionParam FromJson(const nlohmann::json& json);

private:
    static constexpr double kAnyTime = 1e10;

    Keeper(nlohmann::json& node, bool reading, const Limits& limits)
        : _node(node)
        , _reading(reading)
        , _limits(limits)
    {
    }

    template <class T> void Field(T& field)
    {
        if (nlohmann::json* node = Next()) {
            Keeper(*node, _reading, _limits).Whole(field);
        }
    }
    template <class T> void Whole(T& value);
    template <class T> void Whole(Limited<T>& limited) { Keeper(_node, _reading, limited.limits).Whole(limited.field); }
    template <class A, class B> void Whole(std::pair<A, B>& pair) { (*this)(pair.first, pair.second); }
    template <class T> void Whole(std::vector<T>& all) { Many<T>(all); }
    template <class T> void Whole(std::set<T>& all) { Many<T>(all); }
    template <class K, class V> void Whole(std::map<K, V>& all) { Many<std::pair<K, V>>(all); }
    template <class Entry, class All> void Many(All& all);
    void Whole(int64_t& number);
    void Whole(double& number);
    void Whole(std::string& text);
    void Whole(DateTime& time);
    void Whole(ActionParam& values);

    /// Null when the save has no further field.
    nlohmann::json* Next();
    size_t Size() const;

    nlohmann::json& _node;
    bool _reading = false;
    Limits _limits; // of what is read
    size_t _next = 0;
};

/// The saved structs of one player or of the realm, each under its `kSavedAs`. They are made on first use.
class States {
public:
    States() = default;
    States(States&&) = default;
    States& operator=(States&&) = default;
    /// With structs of its own.
    States(const States& other);

    template <class T> T& Get() const
    {
        Slot& slot = _slots[T::kSavedAs];
        if (!slot.object) {
            slot.object = std::make_shared<T>();
            slot.keep = &KeepAs<T>;
            slot.copy = &CopyAs<T>;
            slot.Restore();
        }
        slot.Expect(&KeepAs<T>, T::kSavedAs);
        return *static_cast<T*>(slot.object.get());
    }

    void Read(const nlohmann::json& saved);
    nlohmann::json Write() const;
    /// As if the program had ended and begun again.
    void ReadAgain();

private:
    using Keep = void (*)(void* object, Keeper& keep);
    using Copy = std::shared_ptr<void> (*)(const void* object);
    struct Slot {
        void Restore();
        /// Throws when two structs share a name.
        void Expect(Keep wanted, std::string_view name) const;

        std::shared_ptr<void> object;
        Keep keep = nullptr;
        Copy copy = nullptr;
        std::shared_ptr<nlohmann::json> saved; // until somebody asks for it
    };

    template <class T> static void KeepAs(void* object, Keeper& keep) { static_cast<T*>(object)->Keep(keep); }
    template <class T> static std::shared_ptr<void> CopyAs(const void* object)
    {
        return std::make_shared<T>(*static_cast<const T*>(object));
    }

    mutable std::map<std::string, Slot> _slots;
};

template <class T> void Keeper::Whole(T& value)
{
    if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>) {
        auto number = static_cast<std::conditional_t<std::is_floating_point_v<T>, double, int64_t>>(value);
        Whole(number);
        value = static_cast<T>(number);
    } else {
        value.Keep(*this);
    }
}

template <class Entry, class All> void Keeper::Many(All& all)
{
    if (!_reading) {
        for (Entry entry : all) {
            Field(entry);
        }
        return;
    }
    all.clear();
    for (size_t i = 0; i < Size(); ++i) {
        Entry entry {};
        Field(entry);
        all.insert(all.end(), std::move(entry));
    }
}
