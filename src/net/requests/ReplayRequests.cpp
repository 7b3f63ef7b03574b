#include "net/requests/ReplayRequests.h"

#include "net/requests/Request.h"

void ReplayRequests::RequestReplays(int recordType, std::string_view battleKey)
{
    Request(2027, { { "record_type", recordType }, { "battle_key", battleKey } });
}

void ReplayRequests::RequestWatchReplay(int recordType, std::string_view battlekey)
{
    Request(2028, { { "record_type", recordType }, { "battle_key", battlekey } });
}
