/*
 * Keeps what the tour must know of single screens and picks the screens to visit. Hints enter one
 * shared map as their objects are built, and Of reads them from there. Screens matches the
 * registered screens with the layouts on disk, then narrows them to the wanted names if there are
 * any.
 */
#include "tests/journey/tour/TourHint.h"

#include "app/AppComponents.h"
#include "base/Text.h"
#include "engine/storage/Files.h"

#include <filesystem>
#include <map>
#include <numeric>

namespace {

std::map<EUIResID, TourHint::Facts>& AllHints()
{
    // Built at the first call, so that a hint which is a global in another file can't come before
    // its map.
    static std::map<EUIResID, TourHint::Facts> hints;
    return hints;
}

/// How many letters must be changed, added or left out to get from one to the other.
size_t Distance(std::string_view from, std::string_view to)
{
    std::vector<size_t> row(to.size() + 1);
    std::iota(row.begin(), row.end(), 0);
    for (const char letter : from) {
        // row[i] is the distance from the letters read so far to the first i letters of the other
        // word. The old value, diagonally above, is needed before it is overwritten.
        size_t before = row[0]++;
        for (size_t i = 0; i < to.size(); ++i) {
            const size_t changed = before + (letter != to[i]);
            before = row[i + 1];
            // The cheapest of a change, a letter left out and a letter added. From UI_Mial to
            // UI_Mail it comes to 2, as a swap counts as two changes.
            row[i + 1] = std::min({ changed, before + 1, row[i] + 1 });
        }
    }
    return row.back();
}

std::vector<std::string> Nearest(std::vector<std::string> names, std::string_view to)
{
    constexpr size_t kMost = 5;
    std::ranges::stable_sort(names, {}, [&](const std::string& name) { return Distance(name, to); });
    names.resize(std::min(names.size(), kMost));
    return names;
}

}

TourHint::TourHint(EUIResID screen, Facts facts) { AllHints()[screen] = std::move(facts); }

// A screen without a hint gets default facts, added to the map here. References into a map outlast
// later additions.
const TourHint::Facts& TourHint::Of(EUIResID screen) { return AllHints()[screen]; }

std::vector<UIPanelConfig> TourHint::RegisteredScreens()
{
    AddAppComponents(); // this runs before the program has begun
    std::vector<UIPanelConfig> screens;
    for (const EUIResID screen : UIConfig::AllScreens()) {
        screens.push_back(*UIConfig::GetUIConfig(screen));
    }
    return screens;
}

std::vector<EUIResID> TourHint::Screens(const char* wanted)
{
    std::set<std::string, std::less<>> layouts;
    for (const std::filesystem::path file : Files::ListContent("layouts")) {
        layouts.insert(file.stem().string());
    }
    std::vector<EUIResID> screens;
    std::vector<std::string> names;
    for (const UIPanelConfig& screen : RegisteredScreens()) {
        const std::string layout = std::filesystem::path(screen._res_name).filename();
        if (layouts.contains(layout) && screen._resID != UIID_Loading) { // that one is an overlay
            // Both lists grow together, so that an index found in names also serves for screens.
            screens.push_back(screen._resID);
            names.push_back(layout);
        }
    }
    if (!wanted) {
        return screens;
    }
    std::vector<EUIResID> chosen;
    for (const std::string& name : Text::Split(wanted, ",")) {
        const auto found = std::ranges::find(names, name);
        if (found == names.end()) {
            throw std::invalid_argument(
                Format("No screen is called {0}. Near are {1}", name, Text::Join(Nearest(names, name), ", ")));
        }
        chosen.push_back(screens[static_cast<size_t>(found - names.begin())]);
    }
    return chosen;
}
