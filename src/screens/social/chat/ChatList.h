#pragma once

#include "features/social/chat/ChatCache.h"
#include "ui/kit/View.h"

class DynamicFlexibleSizeScrollView;

/// The lines of the selected channel. It follows the newest unless it is locked, which a drag does.
class ChatList final : public Component {
public:
    void Init(Node& row, Callback<> onLockChanged);
    /// From scratch, at the newest line.
    void ShowAll(const ChatLines& lines);
    bool HasRoomFor(size_t lines) const;
    /// `all` is the channel with the new lines in it.
    void Append(const ChatLines& fresh, const ChatLines& all);

private:
    void SetLocked(bool locked);

    Ref<DynamicFlexibleSizeScrollView> _rows;
    Callback<> _onLockChanged;
    bool _behind = false; // lines were left out while it was locked
};
