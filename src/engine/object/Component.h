#pragma once

#include "base/Dict.h"
#include "engine/object/Routine.h"
#include "engine/object/Settings.h"

#include <memory>

class Node;
struct ComponentClass;

/// Behaviour and data on a node. It consists of settings, which `Describe` lists, and state.
///
/// The steps come in this order: created, enabled, first frame, then each frame fixed steps, frame and late frame, at
/// last disabled and destroyed. While its node is inactive a component gets none of them; the ones it missed wait.
/// A class that doesn't override the fixed, frame or late step costs nothing there. Overrides stay public.
class Component : public Tracked {
public:
    virtual ~Component() = default;
    Component(const Component&) = delete;
    Component& operator=(const Component&) = delete;

    /// The node it sits on; valid for the component's whole life.
    Node& GetNode() const { return *_node; }
    bool Enabled() const { return _enabled; }
    void SetEnabled(bool enabled);
    /// Enabled, and the node is active in the tree.
    bool Running() const { return _running; }
    /// Takes the component off its node; it dies at the end of the frame.
    void Remove();

    /// Starts a routine that ends with this node's deactivation.
    RoutineHandle Start(Routine routine);

    virtual void Describe(Settings&) { }
    /// Settings were changed by a template or a copy.
    virtual void OnSettings() { }
    virtual void OnCreate() { }
    virtual void OnEnable() { }
    virtual void OnFirstFrame() { }
    virtual void OnFixedStep() { }
    virtual void OnFrame() { }
    virtual void OnLateFrame() { }
    virtual void OnDisable() { }
    virtual void OnDestroy() { }
    /// The node or one above it was moved, turned, scaled or given another parent. Only for classes that ask for it.
    virtual void OnMoved() { }

protected:
    Component() = default;

private:
    friend class Node;
    friend class TreeBuilder;
    friend class World;

    Node* _node = nullptr;
    const ComponentClass* _class = nullptr;
    bool _enabled = true;
    bool _created = false;
    bool _started = false;
    bool _running = false;
    uint32_t _places[3] = {}; // on the world's lists of fixed, frame and late steps
};

/// Which of the repeated steps a class overrides.
enum ComponentStep : uint8_t { kStepFixed = 1, kStepFrame = 2, kStepLate = 4, kStepMoved = 8 };

template <class T> constexpr uint8_t StepsOf()
{
    using Plain = void (Component::*)();
    uint8_t steps = 0;
    steps |= std::is_same_v<decltype(&T::OnFixedStep), Plain> ? 0 : kStepFixed;
    steps |= std::is_same_v<decltype(&T::OnFrame), Plain> ? 0 : kStepFrame;
    steps |= std::is_same_v<decltype(&T::OnLateFrame), Plain> ? 0 : kStepLate;
    steps |= std::is_same_v<decltype(&T::OnMoved), Plain> ? 0 : kStepMoved;
    return steps;
}

/// What the engine knows of a component class.
struct ComponentClass {
    std::unique_ptr<Component> (*make)();
    uint8_t steps;
};

template <class T>
inline constexpr ComponentClass kClassOf { []() -> std::unique_ptr<Component> { return std::make_unique<T>(); },
    StepsOf<T>() };

/// The one table of component classes by name, for templates. Each family has a function that adds its own.
class ComponentTable {
public:
    static ComponentTable& Instance();

    template <class T> void Add(std::string_view name) { Add(name, kClassOf<T>); }
    Maybe<const ComponentClass> Find(std::string_view name) const { return _classes.Get(name, nullptr); }

private:
    /// Adding a class again does nothing; a name that another one has is refused with a log line.
    void Add(std::string_view name, const ComponentClass& added);

    Dict<std::string, const ComponentClass*> _classes;
};
