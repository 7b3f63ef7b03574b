#include "battle/modes/GameModes.h"

#include "families/AllModes.h"
#include "settings/GameConfige.h"

const GameMode& GameModes::Current() { return Of(GameConfige::_gameType); }

const GameMode& GameModes::Of(GameType gameType)
{
    static const GameModes modes = [] {
        GameModes all;
        AddAllModes(all);
        return all;
    }();
    const auto type = static_cast<size_t>(gameType); // the server or a replay may have named any
    return modes._byType[type < kTypes ? type : 0];
}
