/*
 * Keeps in Preferences whether the current player has read the announcement, and looks up ids in a
 * comma-separated list there, which is shared by the players of the device.
 */
#include "features/home/Announcements.h"

#include "base/Numbers.h"
#include "base/Text.h"
#include "core/player/PlayerProfile.h"
#include "engine/storage/Preferences.h"

namespace {

std::string AnnouncementKey() { return ToText(PlayerProfile::Instance().ID) + "ReadAnnouncement"; }

}

namespace Util {

bool IsReadAnnouncement() { return Preferences::GetInt(AnnouncementKey()) == 1; }

void SetNewAnnouncement(int flag) { Preferences::SetInt(AnnouncementKey(), flag); }

bool IsRedNotcie(int id)
{
    const std::string read = Preferences::GetString("ResourceUpdateNotice");
    const auto ids = Text::SplitViews(read, ',');
    // Whole entries are compared as numbers, so 1 isn't found in "12,13".
    return std::any_of(ids.begin(), ids.end(), [=](std::string_view text) { return ParseNumber<int>(text) == id; });
}

}
