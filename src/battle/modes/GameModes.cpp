#include "battle/modes/GameModes.h"

#include "families/AllModes.h"
#include "settings/GameConfige.h"

const GameMode& GameModes::Current()
{
    static const GameModes modes = [] {
        GameModes all;
        AddAllModes(all);
        return all;
    }();
    const auto type = static_cast<size_t>(GameConfige::_gameType); // the server or a replay may have named any
    return modes._byType[type < kTypes ? type : 0];
}
