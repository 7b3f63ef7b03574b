#pragma once

/// Leaves nothing of the running client but its data folder and the settings, as if its process had been killed.
void EndClient();
