#pragma once

#include "features/social/CricleOfFriends.h"
#include "ui/kit/Page.h"
#include "ui/lists/PageView.h"

/// A feed of moments, or one of its posts with all that was said about it. The three tabs share the page.
class MomentsPage final : public Page {
public:
    enum class Feed { Friends, Hot, Mine };

    void Open(Feed feed);
    void Refresh() override;

private:
    void Initialize() override;
    void OnShow() override;
    CricleOfFriends::Posts ReadData() const;
    size_t Held() const;
    bool& Fetched() const;
    void FetchAnew();
    void FetchMore();
    void OpenView(FriendObserverData post);
    void ShowList(CricleOfFriends::Posts posts);
    void ShowDetail(const CricleOfFriendData& post);
    void ShowPages(size_t lines);
    void setDataInfo(View card, const CricleOfFriendData& post);
    void RefreshNewInfo();

    void onClickGiveALike(FriendObserverData post, bool liked);
    void onClickFocus(FriendObserverData post, bool followed);
    void onClickReport(FriendObserverData post);
    void onClickLine(const MomentLine& line);
    template <class W> W& Window(std::string_view name);

    Feed _feed = Feed::Friends;
    FriendObserverData _open; // the post that is shown alone; its author is 0 while the list shows
    PageView _pages; // of that post's lines
    size_t _pagedAt = 0; // how many posts were held when an empty list last asked for more
};
