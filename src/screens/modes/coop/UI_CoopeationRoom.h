#pragma once

#include "screens/modes/coop/CoopViews.h"
#include "ui/kit/Screen.h"

struct P2VERoomDetail;

/// Where two players meet before a boss. It only shows what the server tells of the room.
class UI_CoopeationRoom final : public Screen<UIID_CoopeationRoom> {
public:
    /// Calls for a partner in the world's chat.
    void InviteWorld();
    float SecondsUntilWorldInvite() const { return worldInviteCD; } // not above 0: at once

    void OnFrame() override;

private:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void Refresh() override;
    void EventSimpleInfomation(Maybe<EventParam> param) { CoopViews::ShowCard(param); }
    void ShowSeats(const P2VERoomDetail& room);

    /// Asks for the room as `edit` leaves it.
    template <class Edit> void Change(Edit edit);
    void SetHelpMode(bool helps);
    void StopHelpingIfAble();
    void StopHelpingIfRested();
    void OnClickHelp();
    void OnClickPublic();
    void OnClickDifficulty(int difficulty);
    void OnClickReady();
    void OnClickStart();
    void OnClickPurchase();
    void Kick();
    void SlideRewards(bool up);
    bool IsCalledRobot(const P2VERoomDetail& room) const;
    void RunRobot(const P2VERoomDetail& room);

    // The owner's client calls the robot, makes it ready and sends it away. Seconds; below 0: never.
    float robotInTimer = -1, robotReadyTime = -1, robotOutTime = -1;
    int calledRobot = 0; // its number in the room. An invited friend may have taken its place
    float worldInviteCD = 0;
    bool bAwardUp = false; // the second row of rewards shows
};
