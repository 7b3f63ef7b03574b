#pragma once

#include "net/ActionParam.h"

#include <vector>

/// The "id" of each record in a list.
inline std::vector<int> ListedIds(const ActionResult::List& records)
{
    std::vector<int> ids;
    for (const ActionResult& record : records) {
        ids.push_back(record.Get<int>("id"));
    }
    return ids;
}
