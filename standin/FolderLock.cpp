/*
 * Puts an flock on the folder itself and keeps it for as long as the descriptor is open, which the
 * destructor ends.
 */
#include "standin/FolderLock.h"

#include "engine/storage/Files.h"
#include "util/text/FixedText.h"

#include <cerrno>
#include <fcntl.h>
#include <stdexcept>
#include <sys/file.h>
#include <unistd.h>

FolderLock::FolderLock(const std::string& folder)
{
    Files::MakeFolder(folder);
    _folder = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (_folder < 0) {
        throw std::runtime_error(Format(Util::FixedText("{0} 无法保存玩家数据"), folder));
    }
    // Without LOCK_NB this would wait until the other program lets go.
    if (flock(_folder, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
        // Closed by hand, since no destructor runs when a constructor throws.
        close(_folder);
        throw std::runtime_error(Format(Util::FixedText("另一个游戏正在使用 {0} 里的玩家数据。\n请先关闭它，或者为"
                                                        "这个游戏另选一个文件夹：\n./play --set data=文件夹"),
            folder));
    }
}

FolderLock::~FolderLock() { close(_folder); }
