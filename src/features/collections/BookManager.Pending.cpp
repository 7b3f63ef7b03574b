/*
 * Answers the attribute and notice queries through PENDING(); the progress query calls it and
 * returns zeros.
 */
#include "features/collections/BookManager.h"

#include "core/Pending.h"

Dict<int, int> BookManager::GetHonorAttributeDic() { return PENDING(); }
bool BookManager::IsCanBookRedNotice() { return PENDING(); }
std::pair<float, float> BookManager::GetBookHonorPorgress()
{
    PENDING();
    return {};
}
