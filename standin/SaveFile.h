#pragma once

#include "standin/FolderLock.h"

#include <map>
#include <optional>
#include <string>

class Realm;

/// A realm on disk: one file, so that what passes between two players is there for both or for neither.
class SaveFile {
public:
    /// With an empty folder nothing is kept. Throws when another program keeps its realm there.
    explicit SaveFile(std::string folder);

    /// From the save before it when the last one is damaged. Throws when there is none: the file would be written over.
    void Load(Realm& realm);
    /// Writes when something has changed. False when that failed; the next call tries again.
    bool Save(Realm& realm);

private:
    std::string Path() const { return _folder + "/players.json"; }
    std::string FormerPath() const { return Path() + ".old"; }
    bool TryRead(const std::string& path, Realm& realm);
    void Read(const std::string& text, Realm& realm);
    void KeepFormer() const;

    std::string _folder;
    std::optional<FolderLock> _lock;
    std::string _shared; // the texts of the last save
    std::map<int, std::string> _players;
    bool _behind = false;
    bool _damaged = false; // what lies on the disk
};
