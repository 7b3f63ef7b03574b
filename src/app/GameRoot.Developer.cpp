#include "app/GameRoot.h"
#include "app/GMBox.h"

// The one file that knows which kind of build this is. In a release build nothing else names the panel, so the linker
// leaves it out, and its library with it.

bool GameRoot::IsDeveloperBuild() { return DEVELOPER_BUILD; }

void GameRoot::AddGMBox()
{
#if DEVELOPER_BUILD
    Root()->GetNode().GetOrAdd<GMBox>();
#endif
}
