#pragma once

#include "screens/guild/city/CityWarLook.h"

/// Units are dragged from a list into a working copy of the teams, which is sent when the page is left.
class CityTeamEditor final : public CityPopUp {
public:
    /// Opens it with a fresh copy. `onLeft` runs once the server has taken the teams, or the player has given up.
    void RefreshTeamSet(Callback<> onLeft);
    void Refresh() override;

private:
    struct ListedUnit {
        Ptr<NewUnitData> unit;
        bool isAnimal = true;
    };

    void Initialize() override;
    void OnShow() override;
    void OnHide() override;
    void Dismiss() override { SendSetFormation(); }

    /// Null for one that is locked.
    Ptr<FormationData> OpenTeam(int teamId) const;
    /// The open team in which it stands; 0 without one.
    int TeamOf(const ListedUnit& listed) const;
    void ShowTeamSetList(bool isReset);
    void ShowTeamSetDetail();
    void ShowTeam(View card, int teamId, FormationData& team);
    void ShowSlots(View slots, int teamId, const std::vector<Ptr<NewUnitData>>& units, bool areAnimals);

    void OnTeamSetPress(const ListedUnit& listed, bool isPress);
    void OnTeamSetDrag(const ListedUnit& listed);
    void OnSetDragScrollView(bool show);
    void EndDrag();
    void Drop(ListedUnit listed, int teamId);
    void OnUnitDeleteClick(int teamId, int typeId, bool isAnimal);
    void OnInhibitClick();
    void SendSetFormation();
    void EventMyTeamUpdate();
    void Leave();

    Dict<int, Ptr<FormationData>> _setUnitDic; // by team; the units are shared, not copied
    std::vector<ListedUnit> _unitList;
    View curDragDisplayObj; // shown while it follows the finger
    float _pressedAt = 0; // x
    RequestGuard _save;
    bool _sent = false; // the reply to `_save` closes the page
    Callback<> _onLeft;
};

/// The beasts, and the morale that each gives a team.
class CityMoraleList final : public CityPopUp {
public:
    void Refresh() override { ShowInhibitDetail(); }

private:
    void Initialize() override;
    void ShowInhibitDetail();
};
