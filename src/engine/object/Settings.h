#pragma once

#include "base/Geometry.h"
#include "base/Ref.h"

#include <span>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

class Node;

/// A reference from one node to another (or to a component there), seen without its type.
struct ReferenceField {
    void* field;
    Node* (*get)(const void* field);
    void (*set)(void* field, Node* node);
};
/// An enumeration with its names in order of value.
struct NamedField {
    int* field;
    std::span<const std::string_view> names;
};
using SettingField = std::variant<bool*, int*, float*, std::string*, Vec2*, Color*, std::vector<float>*,
    std::vector<int>*, std::vector<Vec2>*, std::vector<std::string>*, NamedField, ReferenceField>;

/// Walks through the settings of a component: what its template gives it and what a copy takes over.
/// State isn't listed, so a copy starts without it.
class Settings {
public:
    template <class T> void operator()(std::string_view name, T& field) { Visit(name, SettingField(&field)); }
    template <class T> void operator()(std::string_view name, Ref<T>& field)
    {
        Visit(name, ReferenceField { &field, &GetReference<T>, &SetReference<T> });
    }
    template <class E>
        requires std::is_enum_v<E>
    void operator()(std::string_view name, E& field, std::span<const std::string_view> names)
    {
        static_assert(sizeof(E) == sizeof(int));
        Visit(name, NamedField { reinterpret_cast<int*>(&field), names });
    }

protected:
    ~Settings() = default;
    virtual void Visit(std::string_view name, SettingField field) = 0;

private:
    template <class T> static Node* GetReference(const void* field);
    template <class T> static void SetReference(void* field, Node* node);
};
