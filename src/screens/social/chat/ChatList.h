#pragma once

#include "features/social/chat/ChatCache.h"
#include "ui/kit/View.h"

#include <algorithm>

class DynamicFlexibleSizeScrollView;
struct DFSItemData;

/// The lines of the selected channel. It follows the newest unless it is locked, which a drag does.
class ChatList final : public Component {
public:
    void Init(Node& row, Callback<> onLockChanged);
    /// From scratch, at the newest line.
    void ShowAll(const ChatLines& lines);
    bool HasRoomFor(size_t lines) const;
    bool Holds(const Ptr<Chat>& line) const { return std::ranges::count(_lines, line) > 0; }
    /// `all` is the channel with the new lines in it. Those that it holds already aren't added again.
    void Append(ChatLines fresh, const ChatLines& all);

private:
    void SetLocked(bool locked);
    Ptr<DFSItemData> NextRecord(const Ptr<Chat>& line);

    Ref<DynamicFlexibleSizeScrollView> _rows;
    Callback<> _onLockChanged;
    ChatLines _lines;
    bool _behind = false; // lines were left out while it was locked
};
