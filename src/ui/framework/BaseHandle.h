#pragma once

#include "engine/object/Node.h"

#include <utility>

/// Stands in a layout for a logic component: it holds that component's settings and adds it to its node once, when the
/// node is created or when a screen asks for the component earlier (`Util::GetComponentByHandle`).
class BaseHandle : public Component {
public:
    void Initialize()
    {
        if (!std::exchange(_initialized, true)) {
            OnInitialize();
        }
    }
    bool Initialized() const { return _initialized; }
    void OnCreate() override { Initialize(); }

protected:
    virtual void OnInitialize() = 0;

private:
    bool _initialized = false;
};

/// The handle of a component that names its settings `Setup` and takes them in `ILAddComponent`.
template <class Logic> class HandleOf : public BaseHandle {
public:
    typename Logic::Setup setup;

    void Describe(Settings& settings) override { setup.Describe(settings); }

protected:
    void OnInitialize() override { Logic::ILAddComponent(GetNode(), setup); }
};
