/*
 * Gives a block's state its colour, finds a block by id across all groups, and switches numbered
 * children.
 */
#include "screens/account/servers/ServerBlocks.h"

Color ServerBlocks::getColorByState(int state)
{
    switch (state) {
    case kSmooth:
        return Color::Hex(0x12B88A);
    case kBusy:
        return Color::Hex(0xFF6F61);
    case kClosed:
        return Color::Hex(0xA94CFB);
    default:
        return { 0.5f, 0.5f, 0.5f };
    }
}

Maybe<const BlockData> ServerBlocks::getBlockById(const std::vector<ServerData>& servers, int id)
{
    for (const ServerData& server : servers) {
        const auto block = std::ranges::find(server.blocks, id, &BlockData::id);
        if (block != server.blocks.end()) {
            return *block;
        }
    }
    // An id that no group holds gives an empty result, which callers have to test.
    return nullptr;
}

void ServerBlocks::ShowOnly(View parent, int number)
{
    const Node& node = parent.GetNode();
    // Every child is set, so a number without a child of that name hides them all.
    for (size_t i = 0; i < node.ChildCount(); ++i) {
        node.Child(i)->SetActive(node.Child(i)->Name() == ToText(number));
    }
}
