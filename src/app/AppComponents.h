#pragma once

/// Makes the game's own components known to templates and layouts.
void AddAppComponents();
