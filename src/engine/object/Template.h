#pragma once

#include "base/Dict.h"
#include "engine/object/Node.h"

#include <string>
#include <string_view>
#include <utility>
#include <vector>

/// A component as a template writes it: class and settings, both by name.
struct ComponentTemplate {
    std::string className;
    std::vector<std::pair<std::string, std::string>> settings;

    void Set(std::string_view name, std::string value); // replaces what was there
    Maybe<const std::string> Get(std::string_view name) const;
    /// Takes out the settings that its class doesn't have or can't read.
    std::vector<std::pair<std::string, std::string>> TakeFaults();
};

/// A tree of nodes as read from a file, ready to be built any number of times.
struct NodeTemplate {
    std::string name;
    std::string tag;
    std::string layer; // empty: its parent's
    bool active = true;
    Vec2 position;
    Vec2 scale { 1, 1 };
    float angle = 0;
    std::vector<ComponentTemplate> components;
    std::vector<NodeTemplate> children;

    /// From XML: <node name at scale angle layer tag active> with components and nodes inside. A broken file gives
    /// nothing and one log line that names `source`; so does each wrong setting, which is left out.
    static std::optional<NodeTemplate> Parse(std::string_view xml, std::string_view source);
};

/// Builds the tree, fills all settings, then runs the creation steps.
Node& Build(const NodeTemplate& from, Node* parent = nullptr);

/// The node templates under content/templates, read once and kept by name ("Prefabs/Rope/RopePrefab").
class TemplateLibrary {
public:
    static TemplateLibrary& Instance();

    Maybe<const NodeTemplate> Get(std::string_view name);
    /// For templates that aren't files.
    void Put(std::string_view name, NodeTemplate entry);
    void Clear();

private:
    Dict<std::string, Ptr<NodeTemplate>> _templates; // an empty one: known to be missing
};
