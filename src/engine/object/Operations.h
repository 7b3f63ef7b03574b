#pragma once

/// For the world's frame: frees the operations that had already ended at the end of the frame before.
void FreeEndedOperations();
void FreeAllOperations();
/// A download, a look-up or a scene load hasn't ended yet.
bool AnyOperationRuns();
