#pragma once

#include "features/NewModePlayerInfo.h"
#include "ui/kit/Page.h"

/// The players who drift along the hall's street: the player himself goes where he taps, the others wander.
class HallWalkers final : public Page {
public:
    void OnFrame() override;

private:
    void Initialize() override;
    void OnShow() override;

    void PlaceWalkers();
    void CheckWalkers();
    Node& FigureOf(int userId);
    std::vector<const NewModePlayerInfo*> OthersThan(const NewModePlayerInfo& walker) const;
    Vec2 RoomiestPlace(const NewModePlayerInfo& walker) const;
    Vec2 NextPlace(const NewModePlayerInfo& walker) const;
    bool IsCovered(const NewModePlayerInfo& walker) const;
    void WalkTo(Vec2 target);
    void HidePassedDots();
    void ClickWalker(int userId, View figure);
    void ShowWalkerCard(Maybe<EventParam> param);

    NewModePlayerInfo _myMoveInfo;
    View _lastClickItem;
};
