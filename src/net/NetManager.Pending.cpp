#include "net/NetManager.h"
#include "core/Pending.h"

void LoginRequests::InitChooseServer() { PENDING(); }
void LoginRequests::RequestQuilletLoginCheck(
    std::string_view, std::string_view, std::string_view, std::string_view, std::string_view, ActionCallback)
{
    PENDING();
}
void LoginRequests::RequestRegistPlayer(std::string_view, std::string_view, int, ActionCallback) { PENDING(); }
void LoginRequests::RequestLogin(std::string_view, std::string_view, ActionCallback) { PENDING(); }
void LoginRequests::RequestGuestLogin(std::string_view, int) { PENDING(); }
void LoginRequests::ReqeustThirdPlatformLoginOrRegist(std::string_view, int, std::string_view) { PENDING(); }
void LoginRequests::ReqeustThirdPlatformLoginOrRegistCDKey(std::string_view, int, std::string_view) { PENDING(); }
void LoginRequests::RequestEnterGame() { PENDING(); }
void LoginRequests::RequestUpdateClientInfo() { PENDING(); }
void LoginRequests::RequestCentificate(std::string_view, std::string_view, ActionCallback) { PENDING(); }
void LoginRequests::RequestThirdPlatformBind(int, ActionCallback) { PENDING(); }
void LoginRequests::TimerChecker(bool) { PENDING(); }
void LoginRequests::RequstGM(std::string_view) { PENDING(); }
void LoginRequests::TestPackageIndex(int, int) { PENDING(); }

void ProfileRequests::RequestRename(std::string_view, ActionCallback) { PENDING(); }
void ProfileRequests::ReqeustUpdatePrivence(std::string_view) { PENDING(); }
void ProfileRequests::RequestChangeDisplayAchieveIcon(std::string_view) { PENDING(); }
void ProfileRequests::RequestCancelNeeBee(int) { PENDING(); }
void ProfileRequests::RequestCheckShowNewBee(int) { PENDING(); }
void ProfileRequests::RequestNewbeeFlagBit(int) { PENDING(); }
void ProfileRequests::RequestWearActiveSkill(std::string_view) { PENDING(); }
void ProfileRequests::SharePicSuccess(int, ActionCallback) { PENDING(); }
void ProfileRequests::RequsetAccountAdsAward(int) { PENDING(); }
void ProfileRequests::RequsetMainUIAdsAward(int) { PENDING(); }

void UnitRequests::RequestGetAnimalHangUpAward(const std::vector<int>&, ActionCallback) { PENDING(); }
void UnitRequests::RequestDevideItems(const std::vector<DevideItemInfo>&) { PENDING(); }
void UnitRequests::RequestUpdataEquipList(int, std::string_view, bool, ActionCallback) { PENDING(); }
void UnitRequests::RequestUpDateEquipAttr(int, int, int, std::string_view, int, ActionCallback) { PENDING(); }
void UnitRequests::RequestUpDateEquipLock(std::string_view) { PENDING(); }
void UnitRequests::RequestEquipBreakNew(int, std::string_view, std::string_view) { PENDING(); }
void UnitRequests::SendPropMap(int, std::string_view, std::string_view, std::string_view) { PENDING(); }

void CollectionRequests::RequestWearBadge(bool, const std::vector<int>&, ActionCallback) { PENDING(); }
void CollectionRequests::RequestUpLevelBadge(int, const Dict<int, int>&, ActionCallback) { PENDING(); }
void CollectionRequests::RequestUpStarsBadge(int, const Dict<int, int>&, ActionCallback) { PENDING(); }
void CollectionRequests::RequestBeastPieceChange(std::string_view, std::string_view) { PENDING(); }
void CollectionRequests::RequestDealWithSwopItem(int, int64_t, int, int, int, int64_t) { PENDING(); }
void CollectionRequests::RequestBuySwopItem(int64_t, int, int, int) { PENDING(); }

void PurchaseRequests::BuyRMBItem(int) { PENDING(); }
void PurchaseRequests::BuyLevelPackage(int) { PENDING(); }
void PurchaseRequests::BuyTimeLimitGoods(int) { PENDING(); }
void PurchaseRequests::RequestBuyTodayMoneyBoard() { PENDING(); }
void PurchaseRequests::RequestPayItemGooglePlay(int) { PENDING(); }
void PurchaseRequests::RequestHeroChest(int) { PENDING(); }
void PurchaseRequests::RequestSuperUnitChest(int, int) { PENDING(); }
void PurchaseRequests::RequestQuickBuy(int16_t, int, int, int) { PENDING(); }

void CoopRequests::RequestCreat2VERoom(int, int) { PENDING(); }
void CoopRequests::RequestFastJoin2VERoom(int, int) { PENDING(); }
void CoopRequests::RequestJoin2VERoom(int) { PENDING(); }
void CoopRequests::RequestRobotJoinRoom(int) { PENDING(); }
void CoopRequests::RequestChangeRoomInfo(int, bool, bool, bool) { PENDING(); }
void CoopRequests::Request2VERoomList(int, bool) { PENDING(); }
void CoopRequests::RequestIsSameWifi() { PENDING(); }

void ChallengeRequests::RequestDevilBattleResult(int, bool, ActionCallback) { PENDING(); }
void ChallengeRequests::RequestUploadingMeleeMission(const std::vector<RequestInfo>&) { PENDING(); }

void BattleRequests::RefreshSession() { PENDING(); }
void BattleRequests::RefreshSessionPlayWithAI(ActionCallback) { PENDING(); }
void BattleRequests::RequestWinBattle() { PENDING(); }
void BattleRequests::RequestEndBattle(int) { PENDING(); }
void BattleRequests::RefreshPlayerExitInBattle(int, int, int) { PENDING(); }
void BattleRequests::SycnOnAttack(std::string_view, std::string_view) { PENDING(); }
void BattleRequests::SyncOnAttackOver(std::string_view, std::string_view, std::string_view) { PENDING(); }
void BattleRequests::SendBattleDargArmFormation(int, int) { PENDING(); }
void BattleRequests::SendBattleTalk(int, int) { PENDING(); }
void BattleRequests::ReceiveBattleStart() { PENDING(); }
void BattleRequests::ReceiveChangeTurn(int, bool) { PENDING(); }
void BattleRequests::ReceieveEnemyAttack(std::string_view, std::string_view) { PENDING(); }
void BattleRequests::ReceiveBattleSyncInfo(std::string_view, std::string_view, std::string_view) { PENDING(); }
void BattleRequests::ReceiveEnemySyncedInfo(std::string_view) { PENDING(); }
void BattleRequests::ReceiveBattleWinOrLose(bool) { PENDING(); }
void BattleRequests::ReceiveEnemyRunAway(std::string_view) { PENDING(); }
void BattleRequests::ReceiveEnemyFormation(std::string_view) { PENDING(); }
void BattleRequests::ReceiveRoleFormation(std::string_view, std::string_view, std::string_view, int, int) { PENDING(); }
void BattleRequests::ReceivePlayerMoney(int64_t) { PENDING(); }
void BattleRequests::ReceivePlayerDiamond(int) { PENDING(); }
void BattleRequests::ReceivePlayerExp(int64_t) { PENDING(); }
void BattleRequests::ReceivePlayerScore(int) { PENDING(); }
void BattleRequests::RecieveWinTimes(int) { PENDING(); }
void BattleRequests::RecieveLoseTime(int) { PENDING(); }
void BattleRequests::ReceivePlayerName(std::string_view) { PENDING(); }
void BattleRequests::ReceivePlayerIcon(std::string_view) { PENDING(); }
void BattleRequests::ReceivePlayerID(int) { PENDING(); }
void BattleRequests::RecievePlayerProvince(std::string_view) { PENDING(); }
void BattleRequests::ReceiveBattleTalk(std::string_view) { PENDING(); }
void BattleRequests::ReceiveEnterGame() { PENDING(); }
void BattleRequests::ReceiveAniArmAngle(int, float) { PENDING(); }

void BattleResultRequests::SendBattleResult(bool, int, int, std::string_view, std::string_view, int, ActionCallback)
{
    PENDING();
}
void BattleResultRequests::RequestBattleInfoLog(std::string_view, std::string_view, std::string_view, std::string_view,
    int, int, bool, std::string_view, std::string_view, int, int, bool, int, int, int, int)
{
    PENDING();
}
void BattleResultRequests::RequestStageEnd(int, int, int, int, ActionCallback) { PENDING(); }
void BattleResultRequests::RequestRescueFightResult(int, int, int, int, const std::vector<int>&, int) { PENDING(); }

void MatchingRequests::JoinMatching(int, ActionCallback) { PENDING(); }
void MatchingRequests::ChangeFormation(std::string_view, std::string_view, std::string_view, int, int) { PENDING(); }
void MatchingRequests::RequestChangeFormationEquip(
    std::string_view, std::string_view, std::string_view, std::string_view)
{
    PENDING();
}
void MatchingRequests::RequestBeastBattleChange(int, int, int, int) { PENDING(); }

void StageRequests::RequestStageLevelBit(int) { PENDING(); }
void StageRequests::HangUp() { PENDING(); }
void StageRequests::RequestStageReplayTimes(int) { PENDING(); }

void ReplayRequests::SendWorldBattleReplay(
    std::string_view, std::string_view, int, const PlayerFields::RecordData&, ActionCallback)
{
    PENDING();
}
void ReplayRequests::RequestUploadRecord(std::string_view) { PENDING(); }
void ReplayRequests::ReceiveRecordUrl(std::string_view) { PENDING(); }

void TrialRequests::RequestTrialTowerSkip(int, ActionCallback) { PENDING(); }
void TrialRequests::RequestTrialTowerFormation(const FormationData&) { PENDING(); }
void TrialRequests::RequestRescueChangeStage(const std::vector<RescueChange>&) { PENDING(); }
void TrialRequests::RequestRescueBuff(int, int, int, int, int) { PENDING(); }

void MissionRequests::RequestUpdateAchievemnetProgress(const Dict<int, int>&) { PENDING(); }
void MissionRequests::RequestActorMissionUpdate(const std::vector<RequestInfo>&) { PENDING(); }
void MissionRequests::RequestNewbeeDayUpdate(const std::vector<RequestInfo>&) { PENDING(); }

void GiftRequests::GetGiftAward() { PENDING(); }
void GiftRequests::RequestVipExp(const std::vector<DropItem>&, ActionCallback) { PENDING(); }
void GiftRequests::RequestDoubleMonthCardAward(bool, ActionCallback) { PENDING(); }

void FestivalRequests::RequestWishShopDailyAwardChooseChanged(const std::vector<int>&) { PENDING(); }

void PowerRankRequests::SendResourceBack(int, int, const ResourceBackData&, ActionCallback) { PENDING(); }
void PowerRankRequests::SendResourceBack(int, int, const std::vector<ResourceBackData>&, ActionCallback) { PENDING(); }

void ServiceRequests::RequestBenefits(PlayerBenefits, ActionCallback) { PENDING(); }
void ServiceRequests::GainBenefits(PlayerBenefits, int, ActionCallback) { PENDING(); }
void ServiceRequests::RequestGoldenCoupons(int, std::string_view, ActionCallback) { PENDING(); }
void ServiceRequests::RequestDaiJinQuan(int, std::string_view, ActionCallback) { PENDING(); }

void GuildRequests::RequestBossBattleAccount(int) { PENDING(); }

void GuildWarRequests::GuildBattleFinish(bool) { PENDING(); }

bool ChatRequests::CanTalk() { return PENDING(); }
bool ChatRequests::CheckChatChannelVailed(EChatChannel) { return PENDING(); }
bool ChatRequests::SendWorldTalk(std::string_view, std::string_view, int, std::string_view, int) { return PENDING(); }
bool ChatRequests::SendGuildTalk(std::string_view, std::string_view, int, std::string_view, int) { return PENDING(); }
void ChatRequests::SendPrivateTalk(std::string_view, std::string_view) { PENDING(); }
void ChatRequests::RequestMoreWorldTalk() { PENDING(); }

bool FriendRequests::RequestAddFriend(const std::vector<std::string>&) { return PENDING(); }
void FriendRequests::RequestInvateIntoFight(int, GameType, bool, bool) { PENDING(); }
void FriendRequests::SendFeedBack(std::string_view) { PENDING(); }
void FriendRequests::RequestSendFriendDy(std::string_view, const std::vector<std::string>&, ActionCallback)
{
    PENDING();
}
void FriendRequests::RequestAttention(bool, int, int, ActionCallback) { PENDING(); }
void FriendRequests::RequestReport(int, int, const std::vector<int>&, std::string_view, ActionCallback) { PENDING(); }
void FriendRequests::CheckPictures(int, const std::vector<std::string>&, ActionCallback) { PENDING(); }
void FriendRequests::CheckPicture(int, std::string_view, ActionCallback) { PENDING(); }

void NetManager::InitNetSetting() { PENDING(); }
void NetManager::TryUDPRelogin() { PENDING(); }
void NetManager::RequestRelogin() { PENDING(); }
void NetManager::RequestReloginAndResetServer() { PENDING(); }
void NetManager::InitCallBacks() { PENDING(); }
void NetManager::matched_call_back(Ptr<ActionResult>) { PENDING(); }
void NetManager::RecordPlayerInfo(
    std::string_view, int, std::string_view, std::string_view, int, int, int, int, const std::string&, int, int)
{
    PENDING();
}
