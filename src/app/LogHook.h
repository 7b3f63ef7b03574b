#pragma once

/// From now on a release build writes no log, and errors are kept for the debug window and handed to the log service.
void InstallLogHook();
