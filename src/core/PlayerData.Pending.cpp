// What of the model isn't written yet. Writing an operation means deleting its line here.
#include "core/PlayerData.h"
#include "core/GuildRecords.h"
#include "core/JsonFormationData.h"
#include "core/Pending.h"
#include "core/PropRecords.h"
#include "core/RecordData.h"
#include "core/SocialRecords.h"
#include "core/StageRecords.h"
#include "core/TalkRecords.h"
#include "core/TreasureData.h"

// A void operation calls PENDING as a plain statement, because NeutralAnswer converts to a value
// but not to void. No member is touched, however often this is called.
void PlayerData::InitDatas() { PENDING(); }
void PlayerData::InitAllLocalReps() { PENDING(); }
void PlayerData::InitIngnoreList() { PENDING(); }
const std::string& PlayerData::GetMyCountry()
{
    // PENDING's answer would become a temporary string, and a reference to it would dangle after
    // the return. The static lives until the program ends, so callers may keep the reference.
    static std::string none;
    PENDING();
    return none;
}
void PlayerData::SetHeadframe_ID(int) { PENDING(); }
const std::string& PlayerData::TalkBgIcon()
{
    static std::string none;
    PENDING();
    return none;
}
void PlayerData::SetLogin_Server_time(int64_t) { PENDING(); }
int PlayerData::GuildMedalId() const { return PENDING(); }
std::string PlayerData::GuildName() const { return PENDING(); }
const Dict<int, Ptr<Badge>>& PlayerData::Badges() const
{
    // This dictionary is separate from the one in Neighbours::Badges, which isn't asked here, so a
    // change to one doesn't show in the other.
    static Dict<int, Ptr<Badge>> none;
    PENDING();
    return none;
}
int PlayerData::AchieveLevel() { return PENDING(); }
// The conversion yields int(), which is 0 and not an indeterminate value: CatCoin() >= 1 is false,
// CatCoin() >= 0 is true.
int PlayerData::CatCoin() const { return PENDING(); }
int PlayerData::StrongStone() const { return PENDING(); }
int PlayerData::WashStone() const { return PENDING(); }
int PlayerData::SummonXRCoin() const { return PENDING(); }
int PlayerData::SummonSSRCoin() const { return PENDING(); }
int PlayerData::RenameCards() const { return PENDING(); }
int PlayerData::SweepingTickets() const { return PENDING(); }
int PlayerData::DiceCoin() const { return PENDING(); }
int PlayerData::GoldCatCoin() const { return PENDING(); }
int PlayerData::SilverCatCoin() const { return PENDING(); }
int PlayerData::CopperCatCoin() const { return PENDING(); }
const std::string& PlayerData::PingJiaData()
{
    static std::string none;
    PENDING();
    return none;
}
bool PlayerData::PlayerHasHeadFrame(int) const { return PENDING(); }
int PlayerData::Group() const { return PENDING(); }
int PlayerData::SumBattleTimesFromBeginning() const { return PENDING(); }
Maybe<const DataVIP> PlayerData::VipData() const { return PENDING(); }
void PlayerData::UpdateTalks(std::string_view) { PENDING(); }
bool PlayerData::HasTalk(int) const { return PENDING(); }
// The array still has its three elements, each an empty string, so indexes 0 to 2 are valid
// although there is no text in them.
std::array<std::string, 3> PlayerData::GetDefualtFormationStr(bool) const { return PENDING(); }
void PlayerData::SetRoleInfo(const std::string&, const std::string&, const std::string&, int, int) { PENDING(); }
void PlayerData::SendFormationToServer(bool) { PENDING(); }
Ptr<FormationData> PlayerData::GetCurrentPlayerFormation() const { return PENDING(); }
int PlayerData::GetPlayerTreeID() const { return PENDING(); }
Ptr<FormationData> PlayerData::GetPlayerBattleFormation() const { return PENDING(); }
// Neither overload keeps its argument, the text or the formation, so GetRightTreeID answers 0
// after the call as it did before.
void PlayerData::SetEnemyInfo(const std::string&) { PENDING(); }
void PlayerData::SetEnemyInfo(Ptr<FormationData>) { PENDING(); }
int PlayerData::GetLeftTreeID() const { return PENDING(); }
int PlayerData::GetRightTreeID() const { return PENDING(); }
// GetRightAverageLevel answers 0 as well, so a ratio of the two would be 0 / 0, which is NaN in
// IEEE floating point. Test for zero before dividing.
float PlayerData::GetLeftAverageLevel() { return PENDING(); }
float PlayerData::GetRightAverageLevel() { return PENDING(); }
std::string PlayerData::GetAnimalsID(bool) const { return PENDING(); }
int PlayerData::GetPlayerPower() { return PENDING(); }
int PlayerData::GetRoomPower() { return PENDING(); }
// Formations sorted by this number all tie at 0, so only a stable sort keeps the order they had.
int PlayerData::GetRoleFormationPower(const FormationData&, int, bool) const { return PENDING(); }
int PlayerData::GetFormationPower(const std::string&, int) const { return PENDING(); }
int PlayerData::GetPVPAIPower(const FormationData&, int, int, float) const { return PENDING(); }
int PlayerData::GetPVPAIPower(const std::string&, int, int, float) const { return PENDING(); }
int PlayerData::GetFormationLevelPower() const { return PENDING(); }
int PlayerData::GetTreasureSkillPower(const std::vector<int>&) const { return PENDING(); }
float PlayerData::GetAddReduceHurtPower(const FormationData&) const { return PENDING(); }
void PlayerData::RefreshPlayerFriendAttributeDic() { PENDING(); }
bool PlayerData::_UnitGroupActive(const DataUnitGroup&) { return PENDING(); }
float PlayerData::GetAttrValueByAttrID(int, int) const { return PENDING(); }
// Returned by value and built afresh for each call, so a caller may add entries to its copy
// without affecting what the next caller gets.
UnitAttributeDic PlayerData::GetFriendAttribute() const { return PENDING(); }
Dict<int, int> PlayerData::GetStarAttribute() const { return PENDING(); }
// The vector is taken by value and destroyed on return, so a caller that moves its list in doesn't
// get the contents back.
void PlayerData::UpdateAbility(bool, int, std::vector<int>) { PENDING(); }
void PlayerData::RefreshAbilityTotalAttr() { PENDING(); }
AttributeDic PlayerData::GetAbilityLinkAttributes() const { return PENDING(); }
AttributeDic PlayerData::GetShowMagicAttributeDic(const PropInfo&) const { return PENDING(); }
AttributeDic PlayerData::GetPropAttribute() const { return PENDING(); }
AttributeDic PlayerData::GetGradeRightDic() const { return PENDING(); }
float PlayerData::GetGradeParamByType(int) const { return PENDING(); }
AttributeDic PlayerData::GetGradeRightAttributes() const { return PENDING(); }
void PlayerData::UpdateFriend(const Ptr<FriendData>&) { PENDING(); }
void PlayerData::UdpateFriendDetail(const FriendData&) { PENDING(); }
void PlayerData::AddFriend(const Ptr<FriendData>&) { PENDING(); }
void PlayerData::DeleteFriend(int) { PENDING(); }
// False also for an id whose friend was just passed to AddFriend, because neither function touches
// a list. Waiting in a loop for true would not end.
bool PlayerData::IsFriend(int) const { return PENDING(); }
bool PlayerData::IsFriend(std::string_view) const { return PENDING(); }
void PlayerData::SortFriend() { PENDING(); }
bool PlayerData::CanGiveMoneyToPlayerToday(int) const { return PENDING(); }
void PlayerData::UpdateMail(const MailData&) { PENDING(); }
// A loop over the result has no rounds, and GetMailData gives an empty pointer for any id, also
// for a mail that UpdateMail has just received.
std::vector<Ptr<PlayerData::MailData>> PlayerData::GetMails(bool) const { return PENDING(); }
void PlayerData::DeleteMail(int) { PENDING(); }
Ptr<PlayerData::MailData> PlayerData::GetMailData(int) const { return PENDING(); }
void PlayerData::ReadedMail(int) { PENDING(); }
void PlayerData::UpdateHasGetAwardMail(int) { PENDING(); }
// Despite the Get in their names, this and the next two return nothing and take a list from the
// caller. It is only borrowed, and no pointer in it is copied.
void PlayerData::GetNewWorldTalk(const std::vector<Ptr<WorldTalkInfo>>&) { PENDING(); }
void PlayerData::GetNewGuildTalk(const std::vector<Ptr<WorldTalkInfo>>&) { PENDING(); }
void PlayerData::GetNewGVGTalk(const std::vector<Ptr<WorldTalkInfo>>&) { PENDING(); }
std::vector<Ptr<WorldTalkInfo>> PlayerData::GetWorldTalkList() const { return PENDING(); }
void PlayerData::AddZanList(int64_t) { PENDING(); }
void PlayerData::UpdataBlackDic(const std::string&, const std::string&) { PENDING(); }
void PlayerData::SetWorldTalkIgnoreList(const std::string&) { PENDING(); }
void PlayerData::SaveIngnoreList() const { PENDING(); }
void PlayerData::UpdateRoom(int, int, int, const std::string&) { PENDING(); }
std::vector<Ptr<PlayerData::ChatRoom>> PlayerData::getLocalChatChannels() const { return PENDING(); }
std::vector<Ptr<PlayerData::ChatRoom>> PlayerData::getOtherChatChannels() const { return PENDING(); }
void PlayerData::UpdatePrivateTalkData(int, const Ptr<PrivateTalkInfo>&, bool) { PENDING(); }
// The dictionary is a non-const reference, so a caller would see whatever is written to it; here
// it comes back as it went in. The overload above does without it.
void PlayerData::UpdatePrivateTalkData(int, const Ptr<PrivateTalkInfo>&, bool, Dict<int, int>&) { PENDING(); }
void PlayerData::InitPrivateTalk() { PENDING(); }
void PlayerData::SavePrivateTalk() const { PENDING(); }
void PlayerData::UpdateOneRecord(const Ptr<RecordData>&) { PENDING(); }
void PlayerData::ReverseWorldRecords() { PENDING(); }
const std::vector<Ptr<PlayerData::RecordData>>& PlayerData::GetPlayerRecords()
{
    // The vector isn't const but the return type is, so callers can't add to the one list that
    // they all share.
    static std::vector<Ptr<PlayerData::RecordData>> none;
    PENDING();
    return none;
}
Ptr<PlayerData::RecordData> PlayerData::GetPlayerRecord(std::string_view) const { return PENDING(); }
void PlayerData::InitStageInfo() { PENDING(); }
void PlayerData::UpdateStage(int, const std::vector<int>&, int, int, int) { PENDING(); }
void PlayerData::UpdateStageFightSweepCount(int, int, int) { PENDING(); }
void PlayerData::UpdateChapterGiftInfo(int, const std::vector<int>&, int) { PENDING(); }
Ptr<PlayerData::StageData> PlayerData::GetStage(int) const { return PENDING(); }
int PlayerData::GetCurrentMaxPass(int) const { return PENDING(); }
int PlayerData::GetMaxThreeStarStage(int) const { return PENDING(); }
int PlayerData::GetMaxPassStage(int) const { return PENDING(); }
int PlayerData::GetChapterSumStar(int, int) const { return PENDING(); }
// The list is read by reference and not stored, so the caller's vector stays intact.
// DequeneRewards then gives an empty one, and a loop that runs until nothing is left ends at its
// first test.
void PlayerData::EnqueneRewards(const std::vector<RewardData>&) { PENDING(); }
std::vector<PlayerData::RewardData> PlayerData::DequeneRewards() { return PENDING(); }
void PlayerData::TryShowRewardsMsg() { PENDING(); }
Dict<int, float> PlayerData::GetHangUpGiftDic() const { return PENDING(); }
// False for every id, also right after SetNewbeeFinish with the same one, so a step guarded by
// this test runs again each time it is reached.
bool PlayerData::isNewbeeFinished(int) const { return PENDING(); }
void PlayerData::SetNewbeeFinish(int) { PENDING(); }
int PlayerData::GetMaxForceGuideId() const { return PENDING(); }
bool PlayerData::isNewbeeFlagBitDone(int) const { return PENDING(); }
void PlayerData::SetNewbeeFlagBitDone(int) { PENDING(); }
bool PlayerData::IsStageLevelBitDone(int) const { return PENDING(); }
void PlayerData::SetStageLevelBitDone(int) { PENDING(); }
void PlayerData::CheckGiftPackageListTimeOut() { PENDING(); }
// The views don't own their text and are good for the length of the call only; whatever is to
// outlast it has to be copied.
void PlayerData::UpdateFateFund(std::string_view, std::string_view, std::string_view) { PENDING(); }
void PlayerData::UpdateGemWish(std::string_view) { PENDING(); }
void PlayerData::UpdateTutorialAward(std::string_view) { PENDING(); }
void PlayerData::UpdateGroupGifrList(int, int64_t) { PENDING(); }
void PlayerData::InitFestivalDic(std::string_view) { PENDING(); }
void PlayerData::RefreshShopDailyItems(DateTime, std::string_view) { PENDING(); }
int PlayerData::SumTakeGiftCount() const { return PENDING(); }
int PlayerData::GetMagicStoneGiftFinishCount() const { return PENDING(); }
const std::vector<int>& PlayerData::Event09HasTakenList()
{
    // A search finds nothing here, whatever the number, and front() or back() on the empty list
    // would be undefined behaviour.
    static std::vector<int> none;
    PENDING();
    return none;
}
void PlayerData::UpdateEvent09Data(DateTime, std::string_view, DateTime) { PENDING(); }
void PlayerData::RefreshRankShopIDs(bool) { PENDING(); }
void PlayerData::UpdateHeadFrame(int, int64_t) { PENDING(); }
void PlayerData::UpdateUnitChestTimeDataList(std::string_view, std::string_view, int) { PENDING(); }
void PlayerData::UpdateSeasons(int, int, int) { PENDING(); }
// Empty even for an id that AddRedPacket was given, and deleting the same id twice has the same
// effect as deleting it once.
Ptr<PlayerData::RedPacketData> PlayerData::GetRedPacket(int) const { return PENDING(); }
void PlayerData::AddRedPacket(int, int) { PENDING(); }
void PlayerData::DeleteRedPacket(int) { PENDING(); }
void PlayerData::UpdateOnePacketInfo(std::vector<PacketUser>, const std::string&, int) { PENDING(); }
void PlayerData::RefreshGradeEvent(int, int) { PENDING(); }
void PlayerData::RefrshLevelEvent(int, int, int64_t) { PENDING(); }
// Doesn't combine the four narrower tests below: if one of them came to answer true, this one
// would stay false.
bool PlayerData::HasAnyOneAward() const { return PENDING(); }
bool PlayerData::HasAnyOneStarPowerAward() const { return PENDING(); }
bool PlayerData::HasAnyOnePropPowerAward() const { return PENDING(); }
bool PlayerData::HasAnyOneWeaponPowerAward() const { return PENDING(); }
bool PlayerData::HasAnyOneBeastPowerAward() const { return PENDING(); }
Ptr<NewModePlayerInfo> PlayerData::GetPlayerMoveInfo(int) const { return PENDING(); }

Maybe<const DataPassivityNeed> PetPassivityInfo::PassivityData() const { return PENDING(); }
bool PlayerFields::FriendData::bHaveNewMsg() const { return PENDING(); }

void TreasureData::Release() { PENDING(); }
bool TreasureData::TreasureSkillInBattle() const { return PENDING(); }
void TreasureData::UpdateSkill(std::string_view) { PENDING(); }
int TreasureData::GetMySkillLevel(int) const { return PENDING(); }
Ptr<Treasure> TreasureData::GetMyTreasureData(int) const { return PENDING(); }
std::vector<Ptr<Treasure>> TreasureData::GetActivetyTreasureList(const Treasures&) const { return PENDING(); }
// An empty dictionary is neutral in a sum: merging it into a total changes no entry.
AttributeDic TreasureData::GetTreasureAttributeDic(const Treasure&, bool) const { return PENDING(); }
AttributeDic TreasureData::GetTreasureAttributeDic(const Treasures&, bool) const { return PENDING(); }
AttributeDic TreasureData::GetBadgeAttrDicByTreasure(const AttributeDic&, const std::vector<Ptr<Treasure>>&) const
{
    // Neither argument flows into the answer, which is empty even when the dictionary passed in
    // has entries.
    return PENDING();
}

std::string JsonEquipData::GetPropertyListToString(const std::vector<PropertyData>&) { return PENDING(); }
// Text such as "5,30;7,12;" gives no elements, and since no piece is looked at, a malformed one
// throws nothing.
std::vector<PropertyData> JsonEquipData::GetStringToProperList(std::string_view) { return PENDING(); }
std::string JsonEquipData::GetGemListToString(const std::vector<int>&) { return PENDING(); }
std::vector<int> JsonEquipData::GetStringToGemList(std::string_view) { return PENDING(); }

// Both results go out through references and neither is assigned, so the caller's variables keep
// their values. An int64_t that wasn't initialised before the call is still indeterminate after
// it.
void PrivateTalkInfo::GetFightID(int64_t&, std::string&) const { PENDING(); }
int PrivateTalkInfo::GetEmotionID() const { return PENDING(); }
int PrivateTalkInfo::GetThankItemId() const { return PENDING(); }
std::string PrivateTalkInfo::GetFightContent(std::string_view) { return PENDING(); }

void PlayerFields::RecordData::SaveToPlayerPrefab() const { PENDING(); }
void PlayerFields::RecordData::InitLocal(int) { PENDING(); }

// False even for two zeros, because CountById isn't consulted.
bool PlayerFields::MajorData::EnoughCountById(int, int) const { return PENDING(); }
int PlayerFields::MajorData::CountById(int) const { return PENDING(); }
int PlayerFields::MajorData::LevelById(int) const { return PENDING(); }
bool PlayerFields::MajorData::HasChipItemById(int) const { return PENDING(); }
Dict<int, int> PlayerFields::MajorData::GetAttribute() const { return PENDING(); }
bool PlayerFields::MajorData::HasMajorUplevelOrComplex() const { return PENDING(); }
// An empty Maybe, not a record full of zeros, so it has to be tested before a field is read.
Maybe<const DataGuildPosionPower> PlayerFields::GuildData::GetMyPowerData() const { return PENDING(); }
