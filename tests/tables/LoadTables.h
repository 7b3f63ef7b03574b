#pragma once

#include "engine/object/World.h"
#include "tables/TableManagement.h"

#include <chrono>
#include <thread>

/// Loads the tables as the game does, beside running frames. Gives up after half a minute.
inline void LoadTables()
{
    TableManagement& tables = TableManagement::Instance();
    tables.Load();
    for (int frame = 0; frame < 30000 && !tables.Initialized(); ++frame) {
        World::Instance().RunFrame(0.001);
        tables.Update();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}
