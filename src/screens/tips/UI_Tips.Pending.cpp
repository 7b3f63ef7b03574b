/*
 * Gives the overlay's entry points for invitations, payment, dialogs, celebrations and other
 * features a body that goes through PENDING(). Other code can therefore link against them, and the
 * listeners and buttons wired in OnCreate have a target. The arguments are unnamed because no body
 * reads them, and callbacks passed in are neither kept nor called here. Methods with a result
 * return whatever PENDING() converts to, and a few methods call SayComingSoon() afterwards.
 */
#include "screens/tips/UI_Tips.h"
#include "core/Pending.h"
#include "screens/OpenScreen.h"

// invitations to a friend's battle, friend requests
void UI_Tips::EventOpenWaitOthersInvitePanel(Maybe<EventParam>) { PENDING(); }
// Listeners that close a panel take no argument while those that open one take the event's
// parameter; EventCallBack::Of accepts both shapes, so the signature here must match the class and
// not the event.
void UI_Tips::EventCloseWaitOtherInvitePanel() { PENDING(); }
void UI_Tips::EventOpenWaitInvitePanel(Maybe<EventParam>) { PENDING(); }
void UI_Tips::EventCloseWaitInvitePanel() { PENDING(); }
void UI_Tips::EventGetAddFriendRequest(Maybe<EventParam>) { PENDING(); }
// Both BT_Close and BT_Okay of Fr_wait_others_ac_invite lead here, and without an argument the
// handler cannot tell which was clicked.
void UI_Tips::ClickedCanelInvite() { PENDING(); }
// Closing the panel counts as refusing: its BT_Close is bound here together with BT_Cancel.
void UI_Tips::ClickedRefuseInvite() { PENDING(); }
void UI_Tips::ClickedACInvite() { PENDING(); }
// Called by Ticking once a second whether or not an invitation is open, so whatever is done here
// must be cheap and must cope with there being none.
void UI_Tips::TickInvitations() { PENDING(); }

// notices, the choice of a way to pay, the guest code, views of other features
void UI_Tips::ShowServerNotifyTalk(std::string_view) { PENDING(); }
void UI_Tips::SendHorseRaceLamp(std::string_view, float, bool) { PENDING(); }
// The pay buttons call ClickWechatPay and ClickAlipay without arguments, so these two callbacks
// can reach them only through stored state.
void UI_Tips::ChoosePayWay(Callback<>, Callback<>) { PENDING(); }
void UI_Tips::ClickWechatPay() { PENDING(); }
void UI_Tips::ClickAlipay() { PENDING(); }
void UI_Tips::ShowGuestIDScreenShot() { PENDING(); }
void UI_Tips::SavePng(std::string_view) { PENDING(); }
void UI_Tips::ShowHitLog(std::string_view) { PENDING(); }
Maybe<UI_EventPurchasePopup> UI_Tips::PopGift() { return PENDING(); }

// the rabbit of the tutorial, help texts
void UI_Tips::InitNewBeeTip(Ptr<TipNewBeeParam>, bool, std::string_view, std::string_view) { PENDING(); }
void UI_Tips::InitNewBeeIntro(std::string_view) { PENDING(); }
void UI_Tips::ResetNewBeeTip() { PENDING(); }
void UI_Tips::CloseNewBeeMsgPanel() { PENDING(); }
void UI_Tips::NewBeeClose() { PENDING(); }
Maybe<Node> UI_Tips::GetNewbeeRabbit() { return PENDING(); }
void UI_Tips::ShowIntroPanel(EIntroDes, Callback<>)
{
    // Must return normally, or the notice on the next line is never reached. The callback is not
    // invoked, so a caller cannot rely on it for its next step.
    PENDING();
    SayComingSoon();
}

// comics and dialogs
Maybe<ComicAnimation> UI_Tips::GetComicAnimation() { return PENDING(); }
// ShowSkipTutorial calls this first on both of its paths, without asking whether a comic is
// running.
void UI_Tips::ResetComicAnimation() { PENDING(); }
void UI_Tips::StartComicAnimation() { PENDING(); }
void UI_Tips::SetComicAniActiv(bool) { PENDING(); }
void UI_Tips::PlayComicAnimation(int, Callback<>) { PENDING(); }
void UI_Tips::StartDialog(const std::vector<Maybe<const DataDialog>>&, Callback<>) { PENDING(); }
// The overload for a single dialog. Neither overload forwards to the other, so a change meant for
// both has to be made twice.
void UI_Tips::StartDialog(Maybe<const DataDialog>, Callback<>) { PENDING(); }
void UI_Tips::StartGuideDialog(const TempDialogData&, Callback<>) { PENDING(); }
void UI_Tips::StopDialog() { PENDING(); }
void UI_Tips::StartDialogEndEvent(float) { PENDING(); }
void UI_Tips::SetUITrueNotTweenPos() { PENDING(); }

// celebrations
void UI_Tips::PlayLevelUpAnimation(const TreeInfo&, int, int) { PENDING(); }
void UI_Tips::ClickCloseAnim() { PENDING(); }
void UI_Tips::activeDisable() { PENDING(); }
void UI_Tips::closeEnable() { PENDING(); }
// TickFinger reads _isShowFinger and _fingerTime once a second, so a change to them takes effect
// at a later tick, not at once.
void UI_Tips::StartShowFinger() { PENDING(); }
void UI_Tips::EndShowFinger() { PENDING(); }
void UI_Tips::ShowQualityUpAnimation(int, bool) { PENDING(); }
void UI_Tips::ShowStarUpAnimation(int, bool) { PENDING(); }
void UI_Tips::ShowEquipBreakAnimation(const GoodData&, Callback<>, int) { PENDING(); }
void UI_Tips::StartShowUnlockAni(std::string_view, std::string_view, Maybe<Node>, Callback<>) { PENDING(); }
void UI_Tips::OnFuncUnlockFinish() { PENDING(); }
void UI_Tips::CloseShowUnlockAni() { PENDING(); }
void UI_Tips::ShowFunctionlockUI(Maybe<const DataUnlockLevel>) { PENDING(); }
void UI_Tips::ShowTeamPowerLevelUI(int, int) { PENDING(); }
void UI_Tips::ShowLeadNewTitle(int) { PENDING(); }
void UI_Tips::Show2VEBossUnlockAnimaltion1(int) { PENDING(); }
void UI_Tips::Show2VEBossUnlockAnimaltion2() { PENDING(); }
void UI_Tips::ShowMajorChipItem(int, int) { PENDING(); }
void UI_Tips::ShowNewBeast(int, Callback<>) { PENDING(); }
void UI_Tips::SetBeastAttrFlag(Maybe<Node>, int, int) { PENDING(); }
void UI_Tips::ShowExpInfo()
{
    PENDING();
    SayComingSoon();
}
void UI_Tips::ShowFightPowerChange(int, int, bool) { PENDING(); }
// Two Vec2 lists and then four int lists follow each other, so swapped arguments of the same type
// still compile; the class declaration gives their names and order.
void UI_Tips::StartMoveTips(const std::vector<Vec2>&, const std::vector<Vec2>&, const std::vector<int>&,
    const std::vector<int>&, const std::vector<int>&, const std::vector<int>&, bool, bool)
{
    PENDING();
}
Maybe<PropertyMoveTips> UI_Tips::GetPropertyMoveTips() { return PENDING(); }

// cards, matching, reports, offers and widgets of other features
void UI_Tips::ShowPlayerSimpleInfomation(const Event_SimpleInfomation&, Maybe<Node>) { PENDING(); }
void UI_Tips::OpenGuildCard(const GuildCardInfo&) { PENDING(); }
void UI_Tips::StartPlayBattleMatch()
{
    PENDING();
    SayComingSoon();
}
// PENDING() has to convert to bool here, to int in CalPlayerBenefitsCount and to a Maybe in the
// getters, so a change to its result type touches them all.
bool UI_Tips::Matching() { return PENDING(); }
void UI_Tips::EndPlayBattleMatch() { PENDING(); }
void UI_Tips::SendBattlematchInfo(int, const DataServerNames&, Callback<>) { PENDING(); }
void UI_Tips::SetBattleMatchButton(bool) { PENDING(); }
void UI_Tips::SetSign(bool) { PENDING(); }
void UI_Tips::ShowGiftPack(int) { PENDING(); }
void UI_Tips::ShowSeasonReport() { PENDING(); }
void UI_Tips::ShowLastBigSeasonDetails(int, int, int, int, int) { PENDING(); }
// Static in the class, so callers need no overlay instance and the body has no members to draw on.
int UI_Tips::CalPlayerBenefitsCount(int) { return PENDING(); }
bool UI_Tips::GetPlayerBenefitsNotice(int) { return PENDING(); }
void UI_Tips::DisplayPlayerBenefits(int) { PENDING(); }
void UI_Tips::DisplayPlayerBenefitsCallback(int) { PENDING(); }
void UI_Tips::OpenQuestionUI()
{
    PENDING();
    SayComingSoon();
}
void UI_Tips::CloseQuestion() { PENDING(); }
Maybe<UI_NewItemTip> UI_Tips::NewItemTip() { return PENDING(); }
Maybe<UI_UserTokenTips> UI_Tips::GetUserTokenTips() { return PENDING(); }
Maybe<UI_BagSelectableItemTip> UI_Tips::GetBagSelectableItemTip() { return PENDING(); }
void UI_Tips::ShowGoodTips(const GoodTipParam&) { PENDING(); }
void UI_Tips::HideGoodTips() { PENDING(); }
void UI_Tips::ShowBreakDown(const std::vector<Ptr<GoodData>>&, int) { PENDING(); }
void UI_Tips::ShowOldPlayerFrame(std::string_view, int, int, int) { PENDING(); }
void UI_Tips::BreakSetDataReset() { PENDING(); }
void UI_Tips::RefreshBreakSet() { PENDING(); }
void UI_Tips::EventEquipBreakNewReturn(Maybe<EventParam>) { PENDING(); }
void UI_Tips::UnitPieceQuickJump(int) { PENDING(); }
// Runs on EID_EliteSweepBuy, while its neighbour below runs on EID_QuickBattleSweep; the pairing
// is made in RegisterEvents and cannot be read from the method names.
void UI_Tips::EventPieceQuick(Maybe<EventParam>) { PENDING(); }
void UI_Tips::EventPieceQuickBattle(Maybe<EventParam>) { PENDING(); }
// Also reached from EID_OneKeyLoadUpdate through the inline EventOneKeyLoad, so it can run without
// a click or a direct call.
void UI_Tips::UpdateOnekyLoad() { PENDING(); }
