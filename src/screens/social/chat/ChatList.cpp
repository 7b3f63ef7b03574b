/*
 * Keeps the selected channel's lines in a scrolling list with pooled rows. New lines come through
 * Append, which either adds them quietly while the player reads older ones, shows them at the
 * bottom, or rebuilds everything with ShowAll. _lines mirrors the records handed to the scroll
 * view, so both must grow and be cleared together. The lock itself is kept in ChatManager.
 */
#include "screens/social/chat/ChatList.h"

#include "engine/controls/ScrollView.h"
#include "features/social/ChatManager.h"
#include "screens/social/chat/ChatRow.h"
#include "ui/lists/DynamicFlexibleSizeScrollView.h"

namespace {

constexpr int kPooledRows = 16;
constexpr int kMostRecords = 2 * ChatCache::kMostLines;

struct ChatRecord final : DFSItemData {
    Ptr<Chat> chat;
};

}

void ChatList::Init(Node& row, Callback<> onLockChanged)
{
    constexpr float kReach = 560, kGap = 10;
    _onLockChanged = std::move(onLockChanged);
    _rows = DynamicFlexibleSizeScrollView::ILAddComponent(GetNode(), {});
    _rows->Init(-kReach, kReach, row, kPooledRows, kGap);
    // Rows are reused, so this draws a record's line into whichever row it is given.
    _rows->onInitItem = [](DFSItemCtrl& item, const Ptr<DFSItemData>& record) {
        item.GetNode().GetOrAdd<ChatRow>().Show(static_cast<const ChatRecord&>(*record).chat);
        item.SetData(record);
    };
    _rows->onBottomAction = [this](DFSItemCtrl&, const Ptr<DFSItemData>&) { SetLocked(false); };
    GetNode().Get<ScrollView>()->SetContentPivot(Pivot::Bottom);
    GetNode().Get<ScrollView>()->onDragStarted.Add({ this, [this] { SetLocked(true); } });
}

void ChatList::SetLocked(bool locked)
{
    ChatManager::SetLocked(locked);
    _onLockChanged();
}

Ptr<DFSItemData> ChatList::NextRecord(const Ptr<Chat>& line)
{
    auto record = MakePtr<ChatRecord>();
    // The index is the line's place in _lines, so it has to be read before the line is added.
    record->Index = static_cast<int>(_lines.size());
    record->chat = line;
    _lines.push_back(line);
    return record;
}

void ChatList::ShowAll(const ChatLines& lines)
{
    _rows->RecycleAllChatInfoCell();
    _rows->RecycleItems();
    _lines.clear();
    // A rebuild takes in the lines that were left out, so the list is no longer behind.
    _behind = false;
    DynamicFlexibleSizeScrollView::Records records;
    for (const Ptr<Chat>& line : lines) {
        records.push_back(NextRecord(line));
    }
    _rows->ShowAllItems(records);
}

bool ChatList::HasRoomFor(size_t lines) const { return _rows->Count() + static_cast<int>(lines) <= kMostRecords; }

void ChatList::Append(ChatLines fresh, const ChatLines& all)
{
    std::erase_if(fresh, [this](const Ptr<Chat>& line) { return Holds(line); });
    if (fresh.empty()) {
        return;
    }
    const bool fits = HasRoomFor(fresh.size());
    if (ChatManager::Locked() && _rows->Count() >= kPooledRows) {
        // Once a batch doesn't fit, it and the later ones are left out until ShowAll, since adding
        // later lines alone would leave a gap.
        _behind = _behind || !fits;
        for (size_t i = 0; !_behind && i < fresh.size(); ++i) {
            _rows->AddData(NextRecord(fresh[i]));
        }
        return;
    }
    // The new lines must be the channel's newest, compared from the end. With A B C D in the
    // channel, C D passes, but B C fails at its first step and causes a rebuild. The size test
    // comes first and keeps the comparison within `all`.
    const bool atEnd = fresh.size() <= std::min<size_t>(all.size(), kPooledRows)
        && std::equal(fresh.rbegin(), fresh.rend(), all.rbegin());
    if (!fits || !atEnd || _behind || !_rows->IsScrollInBottom()) {
        ShowAll(all);
        return;
    }
    for (const Ptr<Chat>& chat : fresh) {
        _rows->ShowSingleItem(NextRecord(chat));
    }
    _rows->ResetPanelStatus();
}
