#pragma once

#include "engine/object/Node.h"
#include "engine/widget/Table.h"

/// The page numbers of a long view: a few from the current page on, three dots and the last one, with an arrow on
/// either side.
class PageView : public Tracked {
public:
    using PageIndexAction = Callback<int>;

    /// `buttons` holds the template of a button; `onPageIndexAction` hears of pages that the player picks.
    void Init(PageIndexAction onPageIndexAction, Node& buttons, Node& left, Node& right, Maybe<Table> uiTable = {});
    /// From the first page.
    void SetPageCount(int pagecount);
    int PageCount() const { return _pageCount; }

private:
    void TurnBack() { ChangePage(_curPageIndex - 1); }
    void TurnOn() { ChangePage(_curPageIndex + 1); }
    void ChangePage(int page);
    void RefreshItems();
    void OnClickPage(Node& button);

    PageIndexAction _onPageIndexAction;
    Ref<Node> _buttons;
    Ref<Table> _uiTable;
    int _curPageIndex = 0;
    int _pageCount = 0;
};
