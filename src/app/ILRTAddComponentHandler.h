#pragma once

#include "ui/framework/BaseHandle.h"

/// Adds the component that a layout names to its node.
class ILRTAddComponentHandler : public BaseHandle {
public:
    std::string componentName;

    void Describe(Settings& settings) override { settings("componentName", componentName); }

protected:
    void OnInitialize() override;
};
