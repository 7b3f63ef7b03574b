#pragma once

#include "engine/layout/LayoutKinds.h"

#include <pugixml.hpp>
#include <span>

/// A layout file in memory.
struct LayoutSource {
    LayoutSource(std::string_view sourceName, std::string_view xml);
    /// For messages: "layouts/home/UI_Main.xml:12".
    std::string Line(ptrdiff_t offset) const;
    pugi::xml_node Template(std::string_view wanted) const;

    std::string name;
    std::string text;
    pugi::xml_document document;
    std::string error; // why it can't be read
};

/// Turns a layout's elements into node templates. What is wrong in it is logged with its line and left out.
class LayoutReader {
public:
    /// Templates are sought in the file itself first, then in the shared ones.
    LayoutReader(const LayoutSource& source, std::span<const Ptr<LayoutSource>> shared)
        : _source(source)
        , _shared(shared)
    {
    }
    /// With `samples`, texts of the language table show what stands in for them.
    NodeTemplate ReadScreen(bool samples);

private:
    struct Slot;
    /// What "{name}" stands for in an element.
    struct Scope {
        std::vector<LayoutAttributes::Entry> values;
        const Scope* outer = nullptr;
        const Slot* slot = nullptr;
        int depth = 0; // templates in templates

        /// What has no meaning here stays: "{0}" is for the game.
        std::string Fill(std::string_view text) const;
    };
    /// The children that a template's user gave it.
    struct Slot {
        pugi::xml_node parent;
        const Scope& scope;
        const Slot* more; // what follows them
    };
    struct Element {
        pugi::xml_node xml;
        const Scope& scope;
        const LayoutAttributes& given; // by the user of the template whose root it is
        const Slot* more = nullptr; // children to add to its own
    };
    struct Children {
        std::vector<LayoutPiece> pieces;
        std::vector<ComponentTemplate> components;
    };

    LayoutPiece Read(const Element& element, LayoutStyle style);
    LayoutPiece ReadTemplate(
        const pugi::xml_node& from, const Element& element, LayoutAttributes& attributes, const LayoutStyle& style);
    LayoutPiece ReadGroup(const Element& element, LayoutAttributes& attributes, const LayoutStyle& style);
    LayoutPiece ReadNode(const Element& element, LayoutAttributes& attributes, LayoutStyle style);
    Children ReadChildren(const Element& element, const LayoutStyle& style);
    void ReadSlot(const Slot& slot, const LayoutStyle& style, Children& children);
    void ReadChild(const pugi::xml_node& xml, const Scope& scope, const LayoutStyle& style, Children& children);
    LayoutAttributes ReadAttributes(const pugi::xml_node& xml, const Scope& scope);
    ComponentTemplate ReadComponent(const pugi::xml_node& xml, const Scope& scope);
    void AddSettings(const pugi::xml_node& xml, const LayoutAttributes& attributes, ComponentTemplate& component);

    pugi::xml_node FindTemplate(std::string_view name);
    void Complain(const pugi::xml_node& where, std::string_view what);
    void ComplainOfValues(const pugi::xml_node& where, const LayoutAttributes& attributes);

    const LayoutSource& _source;
    std::span<const Ptr<LayoutSource>> _shared;
    Dict<std::string, pugi::xml_node> _templates; // by element, as far as asked for; null for what is none
    std::vector<std::string> _complaints; // some elements are read twice
};
