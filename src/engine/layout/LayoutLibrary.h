#pragma once

#include "engine/object/Template.h"

#include <string_view>

/// The screens' layouts in content/layouts, and the templates that they share (common.xml, *.templates.xml).
/// docs/layouts.md tells how they are written.
class LayoutLibrary {
public:
    static LayoutLibrary& Instance();

    /// Read once and kept. A missing or broken layout gives one log line and an empty screen of that name.
    const NodeTemplate& Get(std::string_view name);
    /// False when `Get` gives the empty screen in its place.
    bool Usable(std::string_view name) { return Find(name).usable; }
    /// For layouts that aren't files.
    void Put(std::string_view name, NodeTemplate screen);
    /// A layout that isn't a file.
    NodeTemplate Read(std::string_view xml, std::string_view source);
    /// For previews without a language table: labels show the sample behind their text's number.
    void ShowSamples(bool samples) { _samples = samples; }
    /// Reads everything again when it is asked for.
    void Clear();

private:
    struct Entry {
        NodeTemplate screen;
        bool usable = false;
    };

    const Entry& Find(std::string_view name);
    std::optional<NodeTemplate> TryRead(std::string_view xml, std::string_view source);

    Dict<std::string, Ptr<Entry>> _layouts;
    std::vector<Ptr<struct LayoutSource>> _shared; // common.xml first
    bool _samples = false;
};
