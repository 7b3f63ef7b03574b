#pragma once

/// Whether the formation of who watches hangs on the left. In a replay `GameManager::IsLocalLeft` tells who shoots.
bool IsViewerLeft();
