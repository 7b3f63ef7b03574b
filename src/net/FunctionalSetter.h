/*
 * Fills request bags, either under given names or under running numbers. The typed setters fix the
 * type under which a value is stored, and the numbered writers draw a fresh name and pass it to
 * them. The order of the writes therefore decides which number a value gets.
 */
#pragma once

#include "net/ActionParam.h"

/// A bag with typed setters. Truth values go into it as 1 or 0, dates and durations as ticks.
class ActionSetter : public ActionParam {
public:
    // The exact type matters on reading: what is stored here answers to Get<int16_t>, while
    // Get<int> throws WrongType.
    void SetInt16(Name name, int16_t value) { Set(std::move(name), value); }
    void SetInt32(Name name, int32_t value) { Set(std::move(name), value); }
    void SetInt64(Name name, int64_t value) { Set(std::move(name), value); }
    // The literals make this an int, so it is read back with Get<int>; Get<bool> would throw.
    void SetBool(Name name, bool value) { Set(std::move(name), value ? 1 : 0); }
    void SetDateTime(Name name, DateTime value) { Set(std::move(name), value.Ticks()); }
    void SetTimeSpan(Name name, TimeSpan value) { Set(std::move(name), value.Ticks()); }
    void SetFloat(Name name, float value) { Set(std::move(name), value); }
    void SetDouble(Name name, double value) { Set(std::move(name), value); }
    void SetByte(Name name, uint8_t value) { Set(std::move(name), value); }
    void SetUInt16(Name name, uint16_t value) { Set(std::move(name), value); }
    void SetUInt32(Name name, uint32_t value) { Set(std::move(name), value); }
    void SetUInt64(Name name, uint64_t value) { Set(std::move(name), value); }
    void SetString(Name name, std::string_view value) { Set(std::move(name), value); }
};

/// The bag of a service request: values without names, numbered "v_1", "v_2" … The first is the service's function
/// code; `FunctionalSetter(1, id, count)` writes it and the arguments at once.
class FunctionalSetter : public ActionSetter {
public:
    // Leaves the numbering at the start, so the caller must write the function code first.
    FunctionalSetter() = default;
    template <class... Args> explicit FunctionalSetter(int function, const Args&... args)
    {
        // The code must fit into 16 bits. FunctionalSetter(1, 7, true) stores "v_1" as a 16-bit 1,
        // then "v_2" as 7 and "v_3" as 1, since the arguments are written from left to right.
        WriteInt16(static_cast<int16_t>(function));
        (Write(args), ...);
    }

    void WriteInt16(int16_t value) { SetInt16(NextName(), value); }
    void WriteInt32(int32_t value) { SetInt32(NextName(), value); }
    void WriteInt64(int64_t value) { SetInt64(NextName(), value); }
    void WriteBool(bool value) { SetBool(NextName(), value); }
    void WriteDateTime(DateTime value) { SetDateTime(NextName(), value); }
    void WriteTimeSpan(TimeSpan value) { SetTimeSpan(NextName(), value); }
    void WriteFloat(float value) { SetFloat(NextName(), value); }
    void WriteDouble(double value) { SetDouble(NextName(), value); }
    void WriteString(std::string_view value) { SetString(NextName(), value); }

private:
    // Truth values and dates need their own branches, because a plain Set would keep them as bool
    // and DateTime instead of numbers. Numbers keep their own type.
    template <class T> void Write(const T& value)
    {
        if constexpr (std::is_same_v<T, bool>) {
            WriteBool(value);
        } else if constexpr (std::is_same_v<T, DateTime>) {
            WriteDateTime(value);
        } else {
            Set(NextName(), value);
        }
    }
    // Counts up before use, so the first name is "v_1".
    std::string NextName() { return "v_" + std::to_string(++_index); }

    int _index = 0;
};
