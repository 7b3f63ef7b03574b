#pragma once

#include "core/EventParam.h"

#include <string>
#include <vector>

/// One world of the game: players of different blocks don't meet.
struct BlockData {
    int id = 0;
    int block_id = 0; // what the login asks for
    int section_id = 0;
    std::string block_name;
    int block_state = 0;
    float block_weight = 0;
    int section_weight = 0;
    std::string ip; // "host:port"
    int isNew = 0;
    int isShow = 0;
};

/// A group of blocks in the list that the player chooses from.
struct ServerData {
    int id = 0;
    std::string ip; // of the first block
    std::string name;
    float sectionWeight = 0; // higher ones come first
    std::vector<BlockData> blocks;
    std::string maintain_str;

    /// Leaves out a second block of the same id.
    void AddBlock(const BlockData& block);
};

struct EventParamServerListUpdate : EventParam {
    std::vector<ServerData> servers;
};
