#pragma once

#include "standin/FolderLock.h"

#include <optional>
#include <string>

struct Options;

/// Each world that a player can be in has a folder of its own, and nothing of him leaves it: his own world, the
/// veterans', another server, a save that he has named. In his data folder:
///
///     settings.txt           holds for all of them
///     players/               his own world: what the small server keeps, and in device/ what the client does
///     veterans/              the same
///     server/players/        the same for `--serve`, or server/veterans/
///     walkthrough/           for `--auto`, `--headless` and `--time-start`
///     at-HOST:PORT/device/   another server. With `save` beside its address it is elsewhere/device/ in that folder,
///                            whatever the address becomes, and begins with what he has at the address
///     trip/                  a copy of his world at the time that `clock` names, made anew for each trip
///
/// What he has chosen for the device, such as the language, goes with him into each new one. Earlier versions kept the
/// client's part of all worlds in the data folder itself: those in which he has played begin with a copy of that.
class WorldFolder {
public:
    /// Chooses it: from now on `Files::DataRoot()` is the client's part, and the setting `save` the server's.
    explicit WorldFolder(const Options& options);
    /// Keeps other programs out, for as long as this lives, and fetches what the player already has. Throws, in his
    /// words, when that can't be.
    void Enter();

private:
    std::string ChooseElsewhere(const Options& options, const std::string& server);
    std::string ChooseOwn();
    void Begin(const std::string& device) const;

    const std::string _home; // the data folder
    const bool _playsItself;
    const bool _serves;
    std::string _world;
    bool _isElsewhere = false; // on another server
    bool _isPassing = false; // nothing is left of it at the next start
    std::string _origin; // the world that this one starts from, when it is a trip or another server's folder
    std::optional<FolderLock> _lock;
};
