#include "app/GameRoot.h"

#include "core/Pending.h"

void GameRoot::SetPlace(std::string_view, bool) { PENDING(); }
void GameRoot::TranslateLocateInfo(std::string_view, bool) { PENDING(); }
void GameRoot::RefreshServerBulletin() { PENDING(); }
