#pragma once

#include <string>

/// A folder for this program alone: while this lives, no other one gets it.
class FolderLock {
public:
    /// Makes a missing folder. Throws, in the player's words, when another program has it or nothing can be kept there.
    explicit FolderLock(const std::string& folder);
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;
    ~FolderLock();

private:
    int _folder;
};
