/*
 * Holds a list of functions that each put one global variable back, and runs them in the order in
 * which they were added. The list is never emptied, so the same values can be restored after every
 * test.
 */
#include "tests/Globals.h"

#include "screens/tips/UI_Tips.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"

#include <gtest/gtest.h>
#include <vector>

namespace {

std::vector<std::function<void()>> restorers;

}

void AddRestorer(std::function<void()> restore) { restorers.push_back(std::move(restore)); }

void RestoreGlobals()
{
    for (const std::function<void()>& restore : restorers) {
        restore();
    }
}

TEST(Globals, AreFoundHoweverTheyAreDeclared)
{
    // Each value here differs from the remembered one.
    GameConfige::SOUND_ENABLE = false; // the second of its line
    GameDefines::AnimalArmAngleDic.Clear(); // defined elsewhere
    UI_Tips::signalNotGood = 3; // of a class
    RestoreGlobals();
    EXPECT_TRUE(GameConfige::SOUND_ENABLE);
    EXPECT_FALSE(GameDefines::AnimalArmAngleDic.Empty());
    EXPECT_EQ(UI_Tips::signalNotGood, 0);
}
