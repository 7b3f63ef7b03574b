/*
 * Lets GoogleTest cases use the headless battle's helpers as their own.
 */
#pragma once

#include "tests/battle/HeadlessBattle.h"

#include <gtest/gtest.h>

class BattleFixture : public testing::Test, protected HeadlessBattle { };
