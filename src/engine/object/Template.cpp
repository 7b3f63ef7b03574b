/*
 * Turns XML into node templates, and templates or living trees into new trees. Parse keeps
 * settings as text and drops those their class can't read, with a line in the log. Build makes all
 * nodes and components first, then sets references, announces the settings and inserts the root;
 * Copy goes the same way from an existing tree. Both rely on `Describe` listing a component's
 * fields to a Settings visitor, which reads, collects or links them. The library holds each
 * template by name, with an empty entry for one that couldn't be read.
 */
#include "engine/object/Template.h"

#include "base/Log.h"
#include "base/Numbers.h"
#include "base/Text.h"
#include "engine/object/Layers.h"
#include "engine/object/World.h"
#include "engine/storage/Files.h"

#include <algorithm>
#include <pugixml.hpp>

namespace {

/// False for a text that is no number; the field is left alone.
template <class T> bool Read(std::string_view text, T& field)
{
    const std::optional<T> number = ParseNumber<T>(text);
    field = number.value_or(field);
    return number.has_value();
}

bool Read(std::string_view text, std::string& field)
{
    field = text;
    return true;
}

bool Read(std::string_view text, bool& field)
{
    // Any text but these four leaves false in the field and is reported as unread.
    field = text == "1" || text == "true";
    return field || text == "0" || text == "false";
}

/// One number stands for both. Every widget has some of these: no list is made for them.
bool Read(std::string_view text, Vec2& field)
{
    // "2" gives (2, 2) and "2,3" gives (2, 3). With no comma `substr` takes the whole text.
    const size_t comma = text.find(',');
    const bool valid = Read(text.substr(0, comma), field.x);
    if (comma == std::string_view::npos) {
        field.y = field.x;
        return valid;
    }
    return Read(text.substr(comma + 1), field.y) && valid;
}

/// "#RRGGBB" or "#RRGGBBAA"
bool Read(std::string_view text, Color& field)
{
    if (text.starts_with('#')) {
        text.remove_prefix(1);
    }
    uint32_t value = 0;
    const char* end = std::from_chars(text.data(), text.data() + text.size(), value, 16).ptr;
    // With eight digits the last two are alpha: FF800080 gives the colour FF8000 and alpha 128 /
    // 255, about 0.5.
    field = text.size() > 6 ? Color::Hex(value >> 8, static_cast<float>(value & 255) / 255) : Color::Hex(value);
    // Parsing stops at the first character that is no hex digit, so the end must be reached and
    // the length be right.
    return end == text.data() + text.size() && (text.size() == 6 || text.size() == 8);
}

/// Writes a setting's text into its field. False when the field can't take it.
struct FieldParser {
    std::string_view text;

    template <class T> bool operator()(T* field) const { return Read(text, *field); }
    template <class T> bool operator()(std::vector<T>* field) const
    {
        field->clear();
        bool valid = true;
        // Points need the comma for themselves, so "1,2;3,4" makes two of them, while "1,2" in a
        // list of numbers makes two numbers.
        for (std::string_view piece : Text::SplitViews(text, std::is_same_v<T, Vec2> ? ';' : ',')) {
            // `&=` doesn't cut short: after a bad piece the rest is still read, and the bad one
            // keeps its place in the list.
            valid &= Read(piece, field->emplace_back());
        }
        return valid;
    }
    bool operator()(NamedField field) const
    {
        // The place among the names is the value: with the names "Left" and "Right" the text
        // "Right" gives 1. An unknown name changes nothing.
        const auto found = std::find(field.names.begin(), field.names.end(), text);
        if (found != field.names.end()) {
            *field.field = static_cast<int>(found - field.names.begin());
        }
        return found != field.names.end();
    }
    bool operator()(ReferenceField) const { return true; } // these wait until the tree stands
};

/// A node that a setting names, sought near its own node first: among its children, its siblings, then further up.
Node* FindNear(Node& from, std::string_view path)
{
    // In Build the root has no parent yet, so the search ends at the top of the new tree and can't
    // reach the world.
    for (Maybe<Node> node = from; node; node = node->Parent()) {
        if (Maybe<Node> found = node->Find(path)) {
            return found.Get();
        }
    }
    return nullptr;
}

/// Fills settings from a template, leaving references for later.
class SettingsReader final : public Settings {
public:
    explicit SettingsReader(const ComponentTemplate& from)
        : _from(from)
    {
    }
    /// Whether the class has the setting and could take its text.
    bool HasRead(std::string_view name) const { return std::find(_read.begin(), _read.end(), name) != _read.end(); }
    bool HasReferences() const { return _hasReferences; }

private:
    void Visit(std::string_view name, SettingField field) override
    {
        const Maybe<const std::string> text = _from.Get(name);
        if (text && std::visit(FieldParser { *text }, field)) {
            // Only the view is kept: names must outlive the reader, and in TakeFaults even the
            // component that described itself.
            _read.push_back(name);
            _hasReferences |= std::holds_alternative<ReferenceField>(field);
        }
    }

    const ComponentTemplate& _from;
    bool _hasReferences = false;
    std::vector<std::string_view> _read;
};

// Second pass over a component's settings, run when every node of the tree exists; it touches
// nothing but references.
class ReferenceReader final : public Settings {
public:
    ReferenceReader(Node& node, const ComponentTemplate& from)
        : _node(node)
        , _from(from)
    {
    }

private:
    void Visit(std::string_view name, SettingField field) override
    {
        const Maybe<const std::string> text = _from.Get(name);
        const auto* reference = std::get_if<ReferenceField>(&field);
        if (!text || !reference) {
            return;
        }
        Node* target = FindNear(_node, *text);
        if (!target) {
            Log::Error("{0}: there is no node {1} for {2}", _node.Path(), *text, name);
        }
        // Set even when nothing was found: the reference is null then.
        reference->set(reference->field, target);
    }

    Node& _node;
    const ComponentTemplate& _from;
};

/// Lists a component's fields, so that two of one class can be walked side by side.
class SettingsList final : public Settings {
public:
    // Walks the component once, on construction. The pointers in `fields` lead into that component
    // and hold only as long as it does.
    explicit SettingsList(Component& component) { component.Describe(*this); }
    std::vector<SettingField> fields;

private:
    void Visit(std::string_view, SettingField field) override { fields.push_back(field); }
};

// The first overload copies values, the second enumerations. The last takes every other pairing
// that `std::visit` must compile, references among them; CopyReference handles those.
struct FieldCopier {
    template <class T> void operator()(T* from, T* to) const { *to = *from; }
    void operator()(NamedField from, NamedField to) const { *to.field = *from.field; }
    template <class A, class B> void operator()(A, B) const { }
};

}

/// Puts trees together outside the world, where no step runs, and hands them over whole.
class TreeBuilder {
public:
    static Node& Build(const NodeTemplate& from, Node* parent)
    {
        TreeBuilder builder;
        std::unique_ptr<Node> root = builder.MakeNode(from, parent ? parent->_layer : 0);
        // References may point forward or upward in the tree, so they are filled only now, when
        // MakeNode has returned the whole.
        for (const Pending& pending : builder._pending) {
            ReferenceReader references(pending.component->GetNode(), *pending.from);
            pending.component->Describe(references);
        }
        builder.AnnounceSettings();
        Node& built = *root;
        built.Insert(std::move(root), parent);
        return built;
    }

    static Node& Copy(const Node& from, Node* parent)
    {
        TreeBuilder builder;
        std::unique_ptr<Node> root = builder.CopyNode(from);
        // By now `_nodes` knows every copied node, so a reference can be redirected wherever it
        // points in the tree.
        for (const auto& [original, copy] : builder._copies) {
            const SettingsList source(*original);
            const SettingsList target(*copy);
            // Both components have one class, so the same index means the same setting, provided
            // Describe lists the fields in the same order each time.
            for (size_t i = 0; i < source.fields.size(); ++i) {
                std::visit(FieldCopier(), source.fields[i], target.fields[i]);
                builder.CopyReference(source.fields[i], target.fields[i]);
            }
        }
        builder.AnnounceSettings();
        Node& copy = *root;
        copy.Insert(std::move(root), parent);
        return copy;
    }

private:
    struct Pending {
        Component* component;
        const ComponentTemplate* from;
    };

    static std::unique_ptr<Node> NewNode(std::string_view name) { return std::unique_ptr<Node>(new Node(name)); }
    // Links the two directly, without Insert, which comes once for the finished root.
    static void Adopt(Node& parent, std::unique_ptr<Node> child)
    {
        child->_parent = &parent;
        parent._children.push_back(std::move(child));
    }

    std::unique_ptr<Node> MakeNode(const NodeTemplate& from, int parentLayer)
    {
        std::unique_ptr<Node> node = NewNode(from.name);
        node->_tag = from.tag;
        // A node without a layer gets its parent's as already worked out, so a layer passes down
        // through several levels.
        node->_layer = from.layer.empty() ? parentLayer : Layers::Number(from.layer);
        node->_active = from.active;
        node->_position = from.position;
        node->_scale = from.scale;
        node->_angle = from.angle;
        // Children come before the node's own components, so OnSettings runs from the leaves up;
        // CopyNode goes the other way.
        for (const NodeTemplate& child : from.children) {
            Adopt(*node, MakeNode(child, node->_layer));
        }
        for (const ComponentTemplate& component : from.components) {
            Maybe<Component> added = node->Add(component.className);
            if (!added) {
                // Without a component the rest of the tree is still built; only this entry is left
                // out.
                continue;
            }
            SettingsReader values(component);
            values("enabled", added->_enabled); // a setting that every component has
            added->Describe(values);
            if (values.HasReferences()) {
                _pending.push_back({ added.Get(), &component });
            }
            _made.push_back(added.Get());
        }
        return node;
    }

    std::unique_ptr<Node> CopyNode(const Node& from)
    {
        std::unique_ptr<Node> node = NewNode(from._name);
        node->_tag = from._tag;
        node->_layer = from._layer;
        node->_active = from._active;
        node->_position = from._position;
        node->_scale = from._scale;
        node->_angle = from._angle;
        _nodes[&from] = node.get();
        for (const auto& component : from._components) {
            Component& copy = node->Attach(*component->_class);
            copy._enabled = component->_enabled;
            _copies.emplace_back(component.get(), &copy);
            _made.push_back(&copy);
        }
        for (const auto& child : from._children) {
            Adopt(*node, CopyNode(*child));
        }
        return node;
    }

    void CopyReference(const SettingField& from, const SettingField& to) const
    {
        const auto* source = std::get_if<ReferenceField>(&from);
        const auto* target = std::get_if<ReferenceField>(&to);
        if (!source || !target) {
            return;
        }
        Node* node = source->get(source->field);
        // A node within the copied tree is replaced by its copy, one outside stays shared. Null
        // isn't in the table and so stays null.
        const Maybe<Node* const> inside = _nodes.Find(static_cast<const Node*>(node));
        target->set(target->field, inside ? *inside : node);
    }

    void AnnounceSettings() const
    {
        // Runs before Insert, when values and references are in place, so a component can work
        // things out from them before it enters the world.
        for (Component* component : _made) {
            Guarded(component->GetNode().Name(), [&] { component->OnSettings(); });
        }
    }

    std::vector<Pending> _pending;
    std::vector<std::pair<Component*, Component*>> _copies;
    Dict<const Node*, Node*> _nodes;
    std::vector<Component*> _made;
};

Node& Build(const NodeTemplate& from, Node* parent) { return TreeBuilder::Build(from, parent); }
Node& Node::Copy(Node* parent) const { return TreeBuilder::Copy(*this, parent); }

// --- templates as text

void ComponentTemplate::Set(std::string_view name, std::string value)
{
    for (auto& [known, text] : settings) {
        if (known == name) {
            text = std::move(value);
            return;
        }
    }
    settings.emplace_back(name, std::move(value));
}

Maybe<const std::string> ComponentTemplate::Get(std::string_view name) const
{
    for (const auto& [known, text] : settings) {
        if (known == name) {
            return text;
        }
    }
    return nullptr;
}

std::vector<std::pair<std::string, std::string>> ComponentTemplate::TakeFaults()
{
    // A trial component of the class is described with the real texts; what the reader couldn't
    // take is a fault. For an unknown class nothing is read, so all settings count as faults.
    SettingsReader reader(*this);
    if (const Maybe<const ComponentClass> known = ComponentTable::Instance().Find(className)) {
        bool enabled = true;
        reader("enabled", enabled);
        known->make()->Describe(reader);
    }
    const auto sound = [&](const auto& setting) { return reader.HasRead(setting.first); };
    // Keeps the order within both halves, so the log follows the file.
    const auto firstFault = std::stable_partition(settings.begin(), settings.end(), sound);
    std::vector<std::pair<std::string, std::string>> faults(firstFault, settings.end());
    settings.erase(firstFault, settings.end());
    return faults;
}

namespace {

bool ReadAttribute(std::string_view name, std::string_view text, NodeTemplate& node)
{
    // An unknown name falls through to the last line and gives false, so ReadNode reports it like
    // a bad value.
    return name == "name" ? Read(text, node.name)
        : name == "tag"   ? Read(text, node.tag)
        : name == "layer" ? Read(text, node.layer)
        : name == "at"    ? Read(text, node.position)
        : name == "scale" ? Read(text, node.scale)
        : name == "angle" ? Read(text, node.angle)
                          : name == "active" && Read(text, node.active);
}

NodeTemplate ReadNode(const pugi::xml_node& xml, std::string_view source)
{
    const auto complain = [&](std::string_view element, std::string_view name, std::string_view value) {
        Log::Error("{0}: <{1}> can't have {2}=\"{3}\"", source, element, name, value);
    };
    NodeTemplate node;
    for (const pugi::xml_attribute& attribute : xml.attributes()) {
        if (!ReadAttribute(attribute.name(), attribute.value(), node)) {
            complain(xml.name(), attribute.name(), attribute.value());
        }
    }
    for (const pugi::xml_node& child : xml.children()) {
        if (child.type() != pugi::node_element) {
            continue;
        }
        // Every other element is a component, with its tag as the class name.
        if (std::string_view(child.name()) == "node") {
            node.children.push_back(ReadNode(child, source));
            continue;
        }
        ComponentTemplate& component = node.components.emplace_back();
        component.className = child.name();
        for (const pugi::xml_attribute& attribute : child.attributes()) {
            component.settings.emplace_back(attribute.name(), attribute.value());
        }
        // Checked on reading, so a fault is logged once and not at each Build.
        for (const auto& [name, value] : component.TakeFaults()) {
            complain(child.name(), name, value);
        }
    }
    return node;
}

}

std::optional<NodeTemplate> NodeTemplate::Parse(std::string_view xml, std::string_view source)
{
    pugi::xml_document document;
    const pugi::xml_parse_result result = document.load_buffer(xml.data(), xml.size());
    if (!result) {
        Log::Error("{0} is broken at byte {1}: {2}", source, result.offset, result.description());
        return std::nullopt;
    }
    // The tag of the outermost element isn't looked at: whatever its name, it is read as a node.
    return ReadNode(document.document_element(), source);
}

TemplateLibrary& TemplateLibrary::Instance()
{
    static TemplateLibrary library;
    return library;
}

Maybe<const NodeTemplate> TemplateLibrary::Get(std::string_view name)
{
    if (const Maybe<Ptr<NodeTemplate>> known = _templates.Find(name)) {
        return Maybe<const NodeTemplate>(known->Get());
    }
    // Entered before reading: if that fails, the entry stays empty and marks the template as
    // missing.
    Ptr<NodeTemplate>& entry = _templates[name];
    const std::string path = Format("templates/{0}.xml", name);
    if (const std::optional<std::string> text = Files::ReadContent(path)) {
        if (std::optional<NodeTemplate> parsed = NodeTemplate::Parse(*text, path)) {
            entry = MakePtr<NodeTemplate>(std::move(*parsed));
        }
    } else {
        Log::Error("There is no template {0}", name);
    }
    return Maybe<const NodeTemplate>(entry.Get());
}

void TemplateLibrary::Put(std::string_view name, NodeTemplate entry)
{
    _templates.Set(name, MakePtr<NodeTemplate>(std::move(entry)));
}

void TemplateLibrary::Clear()
{
    // Walks a copy, since Remove changes the table itself.
    for (const auto& [name, entry] : Dict(_templates)) {
        if (entry) { // the others would only be reported again
            _templates.Remove(name);
        }
    }
}
