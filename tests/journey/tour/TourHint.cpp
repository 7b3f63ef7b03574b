#include "tests/journey/tour/TourHint.h"

#include "app/AppComponents.h"
#include "base/Text.h"
#include "engine/storage/Files.h"

#include <filesystem>
#include <map>

namespace {

std::map<EUIResID, TourHint::Facts>& AllHints()
{
    static std::map<EUIResID, TourHint::Facts> hints;
    return hints;
}

}

TourHint::TourHint(EUIResID screen, Facts facts) { AllHints()[screen] = std::move(facts); }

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

std::vector<EUIResID> TourHint::Screens()
{
    std::set<std::string, std::less<>> layouts;
    const char* wanted = std::getenv("TOUR");
    for (const std::filesystem::path file : Files::ListContent("layouts")) {
        if (!wanted || std::ranges::count(Text::Split(wanted, ","), file.stem().string()) > 0) {
            layouts.insert(file.stem().string());
        }
    }
    std::vector<EUIResID> screens;
    for (const UIPanelConfig& screen : RegisteredScreens()) {
        const std::string layout = std::filesystem::path(screen._res_name).filename();
        if (layouts.contains(layout) && screen._resID != UIID_Loading) { // that one is an overlay
            screens.push_back(screen._resID);
        }
    }
    return screens;
}
