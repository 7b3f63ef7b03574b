/*
 * Gives five operations of the root object bodies that only invoke `PENDING()` and ignore their
 * arguments.
 */
#include "app/GameRoot.h"

#include "core/Pending.h"

void GameRoot::SetCity(std::string_view) { PENDING(); }
void GameRoot::SetCountry(std::string_view) { PENDING(); }
void GameRoot::SetIconFromUrl(std::string_view) { PENDING(); }
void GameRoot::TranslateLocateInfo(std::string_view, bool) { PENDING(); }
void GameRoot::RefreshServerBulletin() { PENDING(); }
