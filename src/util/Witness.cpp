/*
 * Runs a test while a global pointer offers a list for notes, to which the searches inside the
 * test add what they found.
 */
#include "util/Witness.h"

#include "base/Text.h"
#include "tables/room/ItemTables.h"
#include "util/text/Language.h"

#include <cxxabi.h>
#include <memory>

namespace {

// Null except while `Of` runs. There is only one, so an `Of` inside another would end the outer
// one's notes.
std::vector<std::string>* notesOfNow = nullptr;

}

std::vector<std::string>* Witness::Notes() { return notesOfNow; }

std::optional<std::string> Witness::Of(bool (*test)())
{
    struct Listening {
        Listening() { notesOfNow = &notes; }
        // Runs on every way out, also when the test throws.
        ~Listening() { notesOfNow = nullptr; }
        std::vector<std::string> notes;
    } listening;
    if (!test()) {
        return std::nullopt;
    }
    // An inner search finishes and writes before the one around it, so the notes arrive innermost
    // first.
    std::ranges::reverse(listening.notes);
    return Text::Join(listening.notes, ", ");
}

std::string Witness::NameOfItem(int itemId)
{
    const auto item = TableItem::Instance().GetData(static_cast<uint32_t>(itemId));
    return Format("item {0} ({1})", itemId, item ? Util::GetLanguageStr(item->itemName_id) : "");
}

std::string Witness::NameOfRecord(const std::type_info& type, int64_t id)
{
    // The demangled name is allocated with malloc and must go back through `free`.
    const std::unique_ptr<char, decltype(&std::free)> name(
        abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), std::free);
    return Format("{0} {1}", std::string(name.get()), id);
}
