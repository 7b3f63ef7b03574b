/*
 * Switches components on and off through their node, starts their routines and keeps the table of
 * classes by name.
 */
#include "engine/object/Component.h"

#include "base/Log.h"
#include "engine/object/Node.h"
#include "engine/object/Scheduler.h"

void Component::SetEnabled(bool enabled)
{
    if (_enabled == enabled || IsRetired()) {
        return;
    }
    _enabled = enabled;
    // On an inactive node only the flag changes; neither Activate nor Deactivate is called.
    if (!_node->_activeInTree) {
        return;
    }
    enabled ? _node->Activate(*this) : _node->Deactivate(*this);
}

void Component::Remove() { _node->Detach(*this); }

RoutineHandle Component::Start(Routine routine)
{
    if (!_node->_activeInTree || IsRetired()) {
        Log::Error("A routine can't start on the inactive node {0}", _node->Path());
        return {};
    }
    return Scheduler::Instance().Start(GetLife(), _node, std::move(routine));
}

ComponentTable& ComponentTable::Instance()
{
    static ComponentTable table;
    return table;
}

void ComponentTable::Add(std::string_view name, const ComponentClass& added)
{
    // A new name gets a null entry here. Addresses suffice to compare, as kClassOf is one object
    // per class.
    const ComponentClass*& known = _classes[name];
    if (known && known != &added) {
        Log::Error("Two component classes are called {0}", name);
        return;
    }
    known = &added;
}
