/*
 * Carries state between structs and JSON in both directions. A `Keeper` wraps one JSON node, and
 * the fields that a struct lists take the elements of that node in turn: writing appends one,
 * reading moves a cursor on. `States` keeps one slot for each name, where `Read` only stores the
 * JSON; the struct is made and filled on the first `Get`. `Write` takes live objects from their
 * structs and passes on the stored JSON of the others, so state that nobody asked for survives a
 * load and a save.
 */
#include "standin/Keeper.h"

#include "protocol/FieldCodec.h"

#include <nlohmann/json.hpp>

namespace {

/// Moments in named values are whole numbers, larger than any others.
void DrawBack(nlohmann::json& values, int64_t latest)
{
    if (values.is_structured()) {
        for (nlohmann::json& each : values) {
            DrawBack(each, latest);
        }
    } else if (values.is_number_integer() && values > latest) {
        values = latest;
    }
}

}

nlohmann::json Keeper::ToJson(const ActionParam& values)
{
    nlohmann::json json = nlohmann::json::object();
    for (const ActionParam::Row& row : values.ToArray()) {
        const std::string name(row.name.Text());
        if (const auto* text = std::get_if<std::string>(&row.value)) {
            json[name] = *text;
        } else if (const auto* list = std::get_if<ActionParam::List>(&row.value)) {
            json[name] = nlohmann::json::array();
            for (const ActionParam& entry : *list) {
                json[name].push_back(ToJson(entry));
            }
        } else {
            // The double stays only for float and double. Other numbers are written over as
            // int64_t, since a double can't hold every whole number above 2^53, which ticks
            // exceed.
            json[name] = FieldCodec::ToNumber<double>(&row.value);
            if (!std::holds_alternative<float>(row.value) && !std::holds_alternative<double>(row.value)) {
                json[name] = FieldCodec::ToNumber<int64_t>(&row.value);
            }
        }
    }
    return json;
}

// Booleans, nulls and bare objects match no branch and are dropped. Whole numbers come back as
// int64_t and fractions as double, whatever narrower type was written.
ActionParam Keeper::FromJson(const nlohmann::json& json)
{
    ActionParam values;
    for (const auto& [name, value] : json.items()) {
        if (value.is_string()) {
            values.Set(name, value.get<std::string>());
        } else if (value.is_array()) {
            ActionParam::List list;
            for (const auto& entry : value) {
                list.push_back(FromJson(entry));
            }
            values.Set(name, std::move(list));
        } else if (value.is_number_integer()) {
            values.Set(name, value.get<int64_t>());
        } else if (value.is_number()) {
            values.Set(name, value.get<double>());
        }
    }
    return values;
}

nlohmann::json* Keeper::Next()
{
    if (!_reading) {
        // A null node turns into an array here. The reference holds only until the next element is
        // appended, so `Field` finishes one field before it asks for another.
        return &_node.emplace_back();
    }
    return _next < Size() ? &_node[_next++] : nullptr;
}

size_t Keeper::Size() const { return _node.is_array() ? _node.size() : 0; }

void Keeper::Whole(int64_t& number)
{
    if (!_reading) {
        _node = number;
    } else if (_node.is_number_integer()) {
        number = _node.get<int64_t>();
    } else if (_node.is_number()) { // also one with more than 64 bits
        number = ToInt<int64_t>(_node.get<double>());
    }
    // Only reading is capped. Under `Days`, a saved day 20000 becomes 19990 if that is the latest
    // day; the default limit of INT64_MAX changes nothing.
    number = _reading ? std::min(number, _limits.number) : number;
}

void Keeper::Whole(double& number)
{
    if (!_reading) {
        _node = number;
    } else if (_node.is_number()) {
        number = _node.get<double>();
    }
}

void Keeper::Whole(std::string& text)
{
    if (!_reading) {
        _node = text;
    } else if (_node.is_string()) {
        text = _node.get<std::string>();
    }
}

void Keeper::Whole(DateTime& time)
{
    int64_t ticks = time.Ticks();
    Whole(ticks);
    time = _reading ? ServerTime::NotLater(DateTime(ticks), _limits.secondsAhead) : time;
}

void Keeper::Whole(ActionParam& values)
{
    if (!_reading) {
        _node = ToJson(values);
    } else if (_node.is_object()) {
        DrawBack(_node, ServerTime::Latest().AddSeconds(_limits.secondsAhead).Ticks());
        values = FromJson(_node);
    }
}

States::States(const States& other)
    : _slots(other._slots)
{
    for (auto& [name, slot] : _slots) {
        // The copied slots still point to the other's objects; without a clone, a change in one
        // would show in both.
        slot.object = slot.object ? slot.copy(slot.object.get()) : nullptr;
    }
}

void States::Read(const nlohmann::json& saved)
{
    for (const auto& [name, state] : saved.items()) {
        // An object that exists already is not refreshed, because `Get` restores only when it
        // makes one.
        _slots[name].saved = std::make_shared<nlohmann::json>(state);
    }
}

nlohmann::json States::Write() const
{
    nlohmann::json all = nlohmann::json::object();
    for (const auto& [name, slot] : _slots) {
        if (slot.object) {
            Keeper writer(all[name], false);
            slot.keep(slot.object.get(), writer);
        } else {
            // A slot without an object was made by `Read`, so `saved` is set.
            all[name] = *slot.saved;
        }
    }
    return all;
}

void States::ReadAgain()
{
    const nlohmann::json all = Write();
    for (auto& [name, slot] : _slots) {
        if (slot.object) {
            slot.saved = std::make_shared<nlohmann::json>(all.at(name));
            // The fields are filled in place, so references handed out by `Get` stay valid.
            slot.Restore();
        }
    }
}

void States::Slot::Restore()
{
    if (const auto state = std::exchange(saved, nullptr)) {
        Keeper reader(*state, true);
        keep(object.get(), reader);
    }
}

void States::Slot::Expect(Keep wanted, std::string_view name) const
{
    // `KeepAs<T>` is a function of its own for each struct, so its address tells which type the
    // slot holds before `Get` casts to it.
    if (keep != wanted) {
        throw std::logic_error(Format("two structs are saved as \"{0}\"", name));
    }
}
