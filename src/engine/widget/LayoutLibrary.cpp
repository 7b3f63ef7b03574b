/*
 * Turns layout files into node templates and keeps them by name. Get reads a file on the first
 * request and hands its text to Read, which loads the shared templates once and builds the screen
 * from both.
 */
#include "engine/widget/LayoutLibrary.h"

#include "engine/storage/Files.h"
#include "engine/widget/LayoutReader.h"

LayoutLibrary& LayoutLibrary::Instance()
{
    static LayoutLibrary library;
    return library;
}

const NodeTemplate& LayoutLibrary::Get(std::string_view name)
{
    Ptr<NodeTemplate>& layout = _layouts[name];
    if (!layout) {
        const std::string path = Format("layouts/{0}.xml", name);
        const std::optional<std::string> text = Files::ReadContent(path);
        if (!text) {
            Log::Error("There is no {0}", path);
        }
        // The empty screen of a missing file is kept as well, so its error isn't logged again
        // before Clear.
        NodeTemplate screen = Read(text.value_or("<screen/>"), path);
        screen.name = name;
        layout = MakePtr<NodeTemplate>(std::move(screen));
    }
    return *layout;
}

NodeTemplate LayoutLibrary::Read(std::string_view xml, std::string_view source)
{
    if (!_shared) {
        constexpr std::string_view kPath = "layouts/common.xml";
        _shared = MakePtr<LayoutSource>(kPath, Files::ReadContent(kPath).value_or("<shared/>"));
        if (!_shared->error.empty()) {
            Log::Error("{0}", _shared->error);
        }
    }
    const LayoutSource layout(source, xml);
    if (!layout.error.empty()) {
        Log::Error("{0}", layout.error);
        return LayoutReader(LayoutSource(source, "<screen/>"), *_shared).ReadScreen(_samples);
    }
    // _samples counts at reading: layouts already kept don't change with ShowSamples.
    return LayoutReader(layout, *_shared).ReadScreen(_samples);
}

void LayoutLibrary::Clear()
{
    // References from Get must not be used after this.
    _layouts.Clear();
    _shared = nullptr;
}
