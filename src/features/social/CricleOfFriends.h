#pragma once

#include "core/PlayerManager.h"
#include "features/social/MomentRecords.h"

#include <functional>

/// The moments that the player has fetched: his and his friends', and the hot ones. Both lists have the newest first,
/// and may hold the same post.
class CricleOfFriends : public PlayerManager<CricleOfFriends> {
public:
    using Posts = std::vector<CricleOfFriendData>;

    const Posts& GetList() const { return _CricleOfFriendDatas; }
    const Posts& GetRedList() const { return _RedCricleOfFriendDatas; }
    void ClearCricleOfFriends() { _CricleOfFriendDatas.clear(); }
    void ClearRedCricleOfFriends() { _RedCricleOfFriendDatas.clear(); }
    /// In place of the same post; a deleted one only removes it.
    void AddCricleOfFriend(CricleOfFriendData post);
    void AddRedCricleOfFriend(CricleOfFriendData post);
    /// From both lists, with its pictures.
    void RemoveCricleOfFriend(int id, int userId);
    /// Changes a post wherever it is held.
    void Change(int id, int userId, const std::function<void(CricleOfFriendData&)>& change);
    void SetFollowed(int author, bool followed);
    /// The circle of friends has changed: their posts have to be fetched anew.
    void Outdate();

    /// The newest first.
    std::vector<QuicklyData> NewInformationList();
    /// Marks all of that as seen, here and on the server.
    void SetReadInfo();

    /// Once a day, until the hot moments were opened.
    bool HasRedPoint() const;
    void ResetRedPointTick();

    bool firstGetCricleData = false; // false: it has to be fetched anew
    bool firstGetRedCricleData = false;
    int state = 1; // above 0: the server offers hot moments
    DateTime UpdateLastTime;

private:
    using NewsVisitor = std::function<void(const CricleOfFriendData&, FriendObserverData, MomentResponse&)>;
    void VisitNews(const NewsVisitor& visit);

    Posts _CricleOfFriendDatas, _RedCricleOfFriendDatas;
};
