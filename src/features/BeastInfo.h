#pragma once

/// One owned beast.
struct BeastInfo {
    int typeId = 0;
    int level = 0;
    int exp = 0;
    int star = 0;
    int battleStatus = 0; // 0 idle, 1 in battle, 2 on watch
    int battleSubId = 0; // the slot there
};
