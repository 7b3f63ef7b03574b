#pragma once

/// What the device remembers of the announcements that were read.
namespace Util {

bool IsReadAnnouncement();
void SetNewAnnouncement(int flag);
bool IsRedNotcie(int id); // of an update's notices

}
