#pragma once

#include "engine/object/Template.h"

#include <string_view>

/// The screens' layouts in content/layouts, and the templates that they share (common.xml). docs/layouts.md tells how
/// they are written.
class LayoutLibrary {
public:
    static LayoutLibrary& Instance();

    /// Read once and kept. A missing or broken layout gives one log line and an empty screen of that name.
    const NodeTemplate& Get(std::string_view name);
    /// A layout that isn't a file.
    NodeTemplate Read(std::string_view xml, std::string_view source);
    /// For previews without a language table: labels show the sample behind their text's number.
    void ShowSamples(bool samples) { _samples = samples; }
    /// Reads everything again when it is asked for.
    void Clear();

private:
    Dict<std::string, Ptr<NodeTemplate>> _layouts;
    Ptr<struct LayoutSource> _shared;
    bool _samples = false;
};
