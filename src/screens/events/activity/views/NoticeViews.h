#pragma once

#include "core/player/EventRecords.h"
#include "ui/bases/SubView.h"

/// A <NoticeTicker> of what other players have won in a draw, with a button to the whole list.
class BaseNoticeView : public SubView {
public:
    BaseNoticeView(int eEventType, View view)
        : SubView(nullptr, view, {})
        , _eventType(eEventType)
    {
    }

    int SelectType() const { return _selectType; }
    void SetSelectType(int type);

    int SubViewType() const override { return _eventType; }
    void OnPanelOpen() override;
    void OnPanelClose() override { }

protected:
    using Notice = PlayerEvents::NoticeData;
    /// Fills a list with the newest of this page's notices.
    void ShowList(View list, size_t most = SIZE_MAX);

private:
    void refreshNoticeView(Maybe<EventParam>) { ShowSampleNotice(); }
    void ShowSampleNotice();
    virtual bool IsSelected(const Notice&) const { return true; }
    static void NoticeItem(const Notice& notice, View row);

    int _selectType = 0;
    int _eventType = 0;
};

/// The dice board's: it lies in an <EventSide>, and its list in the <EventPopUps> beside that.
class NoticeView final : public BaseNoticeView {
public:
    using BaseNoticeView::BaseNoticeView;
    void Init() override;

private:
    bool IsSelected(const Notice& notice) const override { return notice.SubType == SelectType() + 1; }
    void ShowNotices();
    View Centre() const { return *_view.GetNode().Parent()->Parent(); }
};

/// The spring monster's: its list is the <NoticeDialog> "FR_TVTips" beside it.
class SpringNoticeView final : public BaseNoticeView {
public:
    using BaseNoticeView::BaseNoticeView;
    void Init() override;

private:
    void ShowNotices();
    View Tips() const { return View(*_view.GetNode().Parent())["FR_TVTips"]; }
};
