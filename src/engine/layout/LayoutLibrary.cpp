/*
 * Gives out screens by name, reading a layout when it is first asked for and keeping the result,
 * failures included. Get and Usable both go through Find, which has TryRead parse the text and
 * pass it to a LayoutReader along with the shared templates; the first TryRead loads those. Clear
 * drops both, so a reference from Get must not be kept across it.
 */
#include "engine/layout/LayoutLibrary.h"

#include "engine/layout/LayoutReader.h"
#include "engine/storage/Files.h"

namespace {

std::optional<std::string> ReadFile(std::string_view path)
{
    std::optional<std::string> text = Files::ReadContent(path);
    if (!text) {
        Log::Error("There is no {0}", path);
    }
    return text;
}

std::vector<Ptr<LayoutSource>> ReadSharedTemplates()
{
    std::vector<std::string> paths = Files::ListContent("layouts");
    // This drops common.xml from the listing as well; it goes back in at the front, where TryRead
    // looks for its error and where its templates are found first.
    std::erase_if(paths, [](const std::string& path) { return !path.ends_with(".templates.xml"); });
    paths.insert(paths.begin(), "layouts/common.xml");
    std::vector<Ptr<LayoutSource>> files;
    Dict<std::string, std::string> owners;
    for (const std::string& path : paths) {
        const std::optional<std::string> text = ReadFile(path);
        // A missing file still gets an entry, so the first one stays common.xml. ReadFile has
        // logged it, hence no second line below.
        const LayoutSource& file = *files.emplace_back(MakePtr<LayoutSource>(path, text.value_or("")));
        if (text && !file.error.empty()) {
            Log::Error("{0}", file.error);
        }
        for (const pugi::xml_node& entry : file.document.document_element().children("template")) {
            const std::string name = entry.attribute("name").value();
            if (owners.Contains(name)) {
                Log::Error("{0}: <{1}> stands in {2} already", file.Line(entry.offset_debug()), name, owners.Get(name));
            }
            owners.Set(name, path);
        }
    }
    return files;
}

NodeTemplate EmptyScreen()
{
    // Needs no shared templates, so it works when common.xml is broken.
    const LayoutSource empty("", "<screen/>");
    return LayoutReader(empty, {}).ReadScreen(false);
}

}

LayoutLibrary& LayoutLibrary::Instance()
{
    static LayoutLibrary library;
    return library;
}

const NodeTemplate& LayoutLibrary::Get(std::string_view name) { return Find(name).screen; }

void LayoutLibrary::Put(std::string_view name, NodeTemplate screen)
{
    screen.name = name;
    _layouts.Set(name, MakePtr<Entry>(Entry { std::move(screen), true }));
}

const LayoutLibrary::Entry& LayoutLibrary::Find(std::string_view name)
{
    Ptr<Entry>& entry = _layouts[name];
    if (!entry) {
        // "shop/Main" looks for "Main.xml"; without a slash npos + 1 is 0 and the whole name
        // counts.
        const std::string file = Format("{0}.xml", name.substr(name.rfind('/') + 1)); // in whatever folder
        const std::string path = Files::Locate("layouts", file).value_or("layouts/" + file);
        const std::optional<std::string> text = ReadFile(path);
        std::optional<NodeTemplate> screen = text ? TryRead(*text, path) : std::nullopt;
        // Kept even without a screen, so a broken layout is not read and logged at each call.
        entry = MakePtr<Entry>();
        entry->usable = screen.has_value();
        entry->screen = screen ? std::move(*screen) : EmptyScreen();
        entry->screen.name = name;
    }
    return *entry;
}

NodeTemplate LayoutLibrary::Read(std::string_view xml, std::string_view source)
{
    std::optional<NodeTemplate> screen = TryRead(xml, source);
    return screen ? std::move(*screen) : EmptyScreen();
}

std::optional<NodeTemplate> LayoutLibrary::TryRead(std::string_view xml, std::string_view source)
{
    if (_shared.empty()) {
        _shared = ReadSharedTemplates();
    }
    // Logged already when the shared files were read.
    if (!_shared.front()->error.empty()) {
        return std::nullopt; // every layout is made of its templates
    }
    const LayoutSource layout(source, xml);
    if (!layout.error.empty()) {
        Log::Error("{0}", layout.error);
        return std::nullopt;
    }
    // The choice of samples goes into the finished nodes; layouts kept from before don't change
    // with it.
    return LayoutReader(layout, _shared).ReadScreen(_samples);
}

void LayoutLibrary::Clear()
{
    _layouts.Clear();
    _shared.clear();
}
