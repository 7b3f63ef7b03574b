/*
 * Keeps the tags of the home screen in one list and passes the red dot conditions of each to
 * NoticeTable.
 */
#include "features/home/HomeTags.h"

namespace {

std::vector<HomeTag>& Tags()
{
    // Built on the first call, so Add also works while other files' globals are being initialised.
    static std::vector<HomeTag> tags;
    return tags;
}

}

void HomeTags::Add(const HomeTag& tag)
{
    std::erase_if(Tags(), [&](const HomeTag& other) { return other.button == tag.button; });
    Tags().push_back(tag);
    NoticeTable::Add({ NoticeType::start, tag.button, tag.reasons, tag.open });
}

const std::vector<HomeTag>& HomeTags::All() { return Tags(); }
