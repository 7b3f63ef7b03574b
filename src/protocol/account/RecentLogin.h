#pragma once

#include <cstdint>
#include <vector>

struct ServerData;

/// One login: where, how and when.
struct RecentLoginBase {
    int key = 0; // the block's logical id
    int login_platform_id = 0; // -1: not known
    int64_t loginTime = 0; // ticks, local time
};

/// The servers that the player has been on last, kept on the device: four at most, each once, the newest first.
namespace RecentLogin {

void Add(int block, int platform);
/// Entries of an older form name servers by address; they are turned into the present form with the help of `servers`.
std::vector<RecentLoginBase> Read(const std::vector<ServerData>& servers);
void Forget();

}
