#pragma once

/// Time stands still at ten o'clock of a Monday, until a test sets or moves the clock. Every test begins like this, so
/// that none depends on when and where it runs.
void StopClock();

/// Leaves nothing of the running client but its data folder and the settings, as if its process had been killed.
void EndClient();
