#include "core/Pending.h"
#include "core/StageRecords.h"
#include "engine/widget/Widget.h"
#include "util/Aim.h"
#include "util/Awards.h"
#include "util/Bag.h"
#include "util/BattleStart.h"
#include "util/BattleSync.h"
#include "util/ChatText.h"
#include "util/Costs.h"
#include "util/Device.h"
#include "util/Encodings.h"
#include "util/FormationRules.h"
#include "util/GameFiles.h"
#include "util/Gems.h"
#include "util/IdleIncome.h"
#include "util/ItemLook.h"
#include "util/Items.h"
#include "util/Jumps.h"
#include "util/Messages.h"
#include "util/Objects.h"
#include "util/Pets.h"
#include "util/PlayerLook.h"
#include "util/Progress.h"
#include "util/Random.h"
#include "util/RedPoints.h"
#include "util/Shortcuts.h"
#include "util/TableText.h"
#include "util/TextTools.h"
#include "util/Time.h"
#include "util/TimeText.h"
#include "util/UnitPower.h"

/// What the toolbox declares and doesn't do yet. Whoever writes an operation deletes its line here.
namespace Util {

// Time.h
DateTime GetLogicRefreshTime(DateTime) { return PENDING(); }
DateTime GetRefreshTimeByTime(DateTime) { return PENDING(); }
DateTime GetCurrentMondayTime() { return PENDING(); }
int64_t GetDeltaTime(int64_t) { return PENDING(); }
int GetBattleMissionRestTime() { return PENDING(); }
int64_t GetStandardTime() { return PENDING(); }
std::string GetTimeStamp() { return PENDING(); }
std::string GetTimeStampMS() { return PENDING(); }
std::string GetTimeStampFrom(DateTime) { return PENDING(); }
DateTime GetPieceEndTime(const std::vector<Ptr<HuangUpMoneyInfo>>&, int) { return PENDING(); }
void SetCD(int) { PENDING(); }

// TimeText.h
std::string GetTime(int) { return PENDING(); }
std::string GetTime02Plus(int) { return PENDING(); }
std::string GetTime01(int) { return PENDING(); }
std::string GetTime02(int) { return PENDING(); }
std::string GetTime03(int) { return PENDING(); }
std::string GetTime03Simple(int) { return PENDING(); }
std::string GetTime03Simple02(int) { return PENDING(); }
std::string GetTime03Simple03(int) { return PENDING(); }
std::string GetTime03Simple04(int) { return PENDING(); }
std::string GetTime03Plus03(int) { return PENDING(); }
std::string GetTime03Plus04(int) { return PENDING(); }
std::string GetTime04(int) { return PENDING(); }
std::string GetTime04_Simple(int) { return PENDING(); }
std::string GetTime05(int) { return PENDING(); }
std::string GetTime05Simple01(int) { return PENDING(); }
std::string GetTime06(int) { return PENDING(); }
std::string GetTime07(int) { return PENDING(); }
std::string GetTime07Simple01(int) { return PENDING(); }
std::string GetTime07Simple(int) { return PENDING(); }
std::string GetTime07Simple02(int) { return PENDING(); }
std::string GetTime07Simple03(int) { return PENDING(); }
std::string GetTime08(int) { return PENDING(); }
std::string GetTimestr(TimeSpan) { return PENDING(); }
std::string GetTimestr(int) { return PENDING(); }
std::string GetDateTime(DateTime) { return PENDING(); }
std::string GetDateTime(int) { return PENDING(); }
std::string GetTime03(int64_t) { return PENDING(); }

// TextTools.h
std::string GetWhiteStr(std::string_view) { return PENDING(); }
std::string GetGreenStr(std::string_view) { return PENDING(); }
std::string GetBlueStr(std::string_view) { return PENDING(); }
std::string GetPurpleStr(std::string_view) { return PENDING(); }
std::string GetOrangeStr(std::string_view) { return PENDING(); }
std::string GetRedStr(std::string_view) { return PENDING(); }
std::string GetRedPlusStr(std::string_view) { return PENDING(); }
std::string GetXXRStr(std::string_view) { return PENDING(); }
std::string GetXXRPlusStr(std::string_view) { return PENDING(); }
std::string GetRedSpecailStr(std::string_view) { return PENDING(); }
std::string GetColorStrByQuality(int, std::string_view) { return PENDING(); }
std::string GetReplaceStr(std::string_view) { return PENDING(); }
std::string GetResidueDesStr(int, const std::vector<int>&) { return PENDING(); }
std::string GetCombineStrByInt(int, int) { return PENDING(); }
std::string FormatPrice(int) { return PENDING(); }
std::string GetStaticLengthName(std::string_view, int) { return PENDING(); }
bool HasBBCode(std::string_view, std::string&) { return PENDING(); }
int GetStringByteCounts(std::string_view) { return PENDING(); }
void WordsFilter(const std::string&, Callback<const std::string&>) { PENDING(); }
bool HasBlockwords(std::string_view) { return PENDING(); }
bool CentificateRole(std::string_view) { return PENDING(); }
bool IsHandset(std::string_view) { return PENDING(); }
int ToInt32(std::string_view) { return PENDING(); }
bool RegNumber(std::string_view) { return PENDING(); }
std::string GetNPCAnswer(std::string_view) { return PENDING(); }

// Random.h
std::string GetRandomString(int, bool, bool, bool, bool, std::string_view) { return PENDING(); }
std::string RandomName(int) { return PENDING(); }
std::string RandomNameAI() { return PENDING(); }
std::vector<size_t> ShuffleOrder(float, size_t, int) { return PENDING(); }
std::vector<size_t> ShuffleOrder(float, size_t) { return PENDING(); }

// TableText.h
Strings SplitStr(std::string_view, std::string_view) { return PENDING(); }
Vector3 GetVector3(std::string_view) { return PENDING(); }
std::vector<Vec2> GetVector2Array(std::string_view) { return PENDING(); }
std::vector<Vector3> GetVector3Array(std::string_view) { return PENDING(); }
std::vector<Vec2> GetVector2List(std::string_view) { return PENDING(); }
std::vector<std::vector<Vec2>> GetVector2ListList(std::string_view) { return PENDING(); }

// Messages.h
void ShowMessageYesNo(
    TipType, std::string, std::string, Callback<>, Callback<>, Callback<>, Callback<const std::string&>)
{
    PENDING();
}
void ShowMessageYesNo(TipType, std::string, std::string, std::string, Callback<>, Callback<>, Callback<>,
    Callback<const std::string&>, bool)
{
    PENDING();
}
void ShowMessageWithItem(
    std::string, std::vector<int>, std::vector<int>, Callback<>, bool, std::string, std::string, Callback<>)
{
    PENDING();
}
void ShowNewBeeYesNo(std::string, Callback<>, Callback<>, Callback<>, bool, std::string, std::string) { PENDING(); }
void CloseMessage() { PENDING(); }

// Shortcuts.h
void ConnectInputHooks() { PENDING(); }
void PlayClickSound() { PENDING(); }
bool IsSceneLoading() { return PENDING(); }
void SendClickEvent() { PENDING(); }
bool GetSoundEnabled() { return PENDING(); }
bool UICameraNewbee(Node&, std::string_view, bool) { return PENDING(); }
void SetLanguage(int) { PENDING(); }
void SetMuice(bool) { PENDING(); }
void SetSound(bool) { PENDING(); }
bool IsGuiding() { return PENDING(); }
bool IsFighting() { return PENDING(); }
bool IsMainScene() { return PENDING(); }
Node& GetUIFactoryRoot()
{
    PENDING();
    throw std::logic_error("pending");
}
Maybe<Node> GetUIFactoryRootContainer() { return PENDING(); }
Vec2 GetGameRootPosition() { return PENDING(); }
Vec2 GetScreenSize(float) { return PENDING(); }
std::string GetFullPath(const Node&) { return PENDING(); }
Maybe<Node> GetUITouchedGameObject(Vec2) { return PENDING(); }
Maybe<Node> InstantiatePrefab(std::string_view) { return PENDING(); }
Maybe<Node> GetFingerRunObj() { return PENDING(); }
void FingerRunSetGuideFingerAnimation(Node&) { PENDING(); }
void SendNewBeePassivityAniEnd() { PENDING(); }
void StopAllCoroutineAndInvoke() { PENDING(); }
Maybe<PlayerWealthBar> CreatePlayerWealthBar(Node&, int, bool, const std::vector<int>&) { return PENDING(); }
void SetWealthBarShowState(PlayerWealthBar&, int) { PENDING(); }
void DealWealthBarHeroWealthRes(PlayerWealthBar&) { PENDING(); }
void ShowWealthBarOneKeyPressStone(PlayerWealthBar&, int) { PENDING(); }
float LerpEaseIn(float, float, float) { return PENDING(); }
Vec2 LerpEaseInV3(Vec2, Vec2, float) { return PENDING(); }

// Objects.h
void ReturnToZero(Node&, Node&, bool) { PENDING(); }

// Items.h
int GetGoodCountByItemId(int) { return PENDING(); }
GoodList GetGoodListByType(int) { return PENDING(); }
bool IsCanGoodUse(int, int) { return PENDING(); }
bool IsUnlockFunction(int) { return PENDING(); }
bool IsCanBoursePut(const Ptr<GoodData>&) { return PENDING(); }
bool IsSelectableGift(int) { return PENDING(); }
bool IsNeedToSelectGift(int, int) { return PENDING(); }
bool IsNeedToSelectGet(int, int) { return PENDING(); }
bool IsNeedToPassivityBox(int, int) { return PENDING(); }
bool IsNeedToSelectRandomProp(int, int) { return PENDING(); }
bool IsNeedToSelectAll(int, int) { return PENDING(); }
bool IsNeedToRandomBox(int, int) { return PENDING(); }
bool IsNeedToSelectLimitBox(int, int) { return PENDING(); }
bool IsNeedToRandomLimitBox(int, int) { return PENDING(); }
bool IsMultipleRandomGift(int, int) { return PENDING(); }

// Bag.h
Ints GetItemTypesByPackType(int) { return PENDING(); }
int GetPackCurNum(int) { return PENDING(); }
int GetPackGridNum(int) { return PENDING(); }
bool GetPackFullState(int) { return PENDING(); }
bool GetPackEquipFullState(int) { return PENDING(); }
std::vector<int> IsCanGetMailRewards(const std::vector<Ptr<PlayerFields::MailData>>&, bool&) { return PENDING(); }

// Gems.h
GoodList GetGemListByType(int, int) { return PENDING(); }
Maybe<const DataItem> GetIdByGemTypeAndGemId(int, int) { return PENDING(); }
Maybe<const DataItem> GetItemByGemPropertyType(int) { return PENDING(); }
Maybe<const DataItem> GetItemByCombinationId(int) { return PENDING(); }
Maybe<const DataGemProperty> GetGemDataByTypeAndGrand(int, int) { return PENDING(); }
std::vector<const DataGemProperty*> GetDataGemPropertyByGrade(int, const GoodList&) { return PENDING(); }
bool GemPropertySort(const DataGemProperty&, const DataGemProperty&) { return PENDING(); }
bool GemPropertySortGrade(const DataGemProperty&, const DataGemProperty&) { return PENDING(); }
bool SortPropByQuality(int, int) { return PENDING(); }
bool SortGoodByQuality(const Ptr<GoodData>&, const Ptr<GoodData>&) { return PENDING(); }
std::string GetGrowTypeByGrowLevel(int) { return PENDING(); }

// Awards.h
int GetRoleBreakStoneAward() { return PENDING(); }
int GetSweepBreakStoneAward() { return PENDING(); }
int GetSweepExpAward(int) { return PENDING(); }
int GetSweepSoloStoneAward(int) { return PENDING(); }
std::vector<int> GetTrialParam() { return PENDING(); }
int GetBreakSandParam(int) { return PENDING(); }
int GetMoneySandParam(int) { return PENDING(); }
std::string ConvertToTimeItemDes(std::string_view, int, int) { return PENDING(); }

// IdleIncome.h
Ptr<HuangUpMoneyInfo> GetHangUpSpeedUpNearestInfo(const std::vector<Ptr<HuangUpMoneyInfo>>&, int) { return PENDING(); }
float GetAnimalHangUpMoneyPerSec(int) { return PENDING(); }
void GetAnimalHangUpMoneyProgress(int, int64_t&, float&) { PENDING(); }

// Pets.h
int GetShowPetGoodType(UIMainActorInfo&, const std::vector<int>&) { return PENDING(); }
double GetPetWaterTime(int) { return PENDING(); }
bool GetPetFoodTime(int) { return PENDING(); }
DateTime GetPetFoodTime(PetFoodTime&) { return PENDING(); }
DateTime CheckPetFoodRangeTime(PetFoodTime&) { return PENDING(); }
void AddPetFoodTimeList(int) { PENDING(); }
int AllPetGrowLevel() { return PENDING(); }
int GetAllShowPets() { return PENDING(); }
std::string GetPetWaterMoney() { return PENDING(); }
bool IsPetHavePassivity() { return PENDING(); }
bool IsInteractiveGood(int) { return PENDING(); }

// Progress.h
bool IsPassOneChapter() { return PENDING(); }
bool IsHeroAnimal(int) { return PENDING(); }
bool IsInKinggroup(int) { return PENDING(); }
float GetWorldBossCurHpRate() { return PENDING(); }
bool IsOpenWorldBattle() { return PENDING(); }
bool IsFestivalActive() { return PENDING(); }
bool IsLevelFundActive() { return PENDING(); }
bool IsRankFundActive() { return PENDING(); }
bool IsTowerFundActive() { return PENDING(); }
int GetChestEmptyIndex() { return PENDING(); }
bool CheckLevelup() { return PENDING(); }

// Costs.h
bool MoneyEnough(int64_t) { return PENDING(); }
bool DiamondEnough(int) { return PENDING(); }
bool RMBDiamondEnough(int) { return PENDING(); }
bool LolipopEnough(int) { return PENDING(); }
bool GuildMedalEnough(int, Callback<>) { return PENDING(); }
bool bSeedEoungh(int) { return PENDING(); }
bool FestivalMoneyEnough(int) { return PENDING(); }
bool HeroChestTicketEnough(int, bool) { return PENDING(); }
bool CanBuy(const IntLists&) { return PENDING(); }
bool CanBuy(std::string_view) { return PENDING(); }
bool SeedEoungh(int) { return PENDING(); }
bool EnoughCostByType(EMoneyType, int64_t) { return PENDING(); }
void BuyGO(Maybe<const DataShopItem>, ActionCallback, int, int, int) { PENDING(); }
void PurchaseByRMBAppStore(std::string_view) { PENDING(); }
int GetVitMaxCount(int) { return PENDING(); }
void CheckAndBuyVit() { PENDING(); }
float GetCanUseGradeParam(GradeType) { return PENDING(); }
bool CanGradeOpenShopBox(GradeType) { return PENDING(); }
int GetBoxOpenMaxCount() { return PENDING(); }
bool IsCanBuyShopMoneyBox() { return PENDING(); }
bool IsCanBuyShopSeedBox() { return PENDING(); }
int GetSweepMaxCount(int, int) { return PENDING(); }
std::string PetMoneyConvert(int64_t) { return PENDING(); }
Ints CheckAwradStringMoneyRate(Ints) { return PENDING(); }
IntLists CheckAwradStringMoneyRate(IntLists) { return PENDING(); }
std::string CheckAwradStringMoneyRate(std::string_view) { return PENDING(); }
bool GetFirstPayAward() { return PENDING(); }
bool CanShowGiftPackage() { return PENDING(); }

// ItemLook.h
Color GetQualityColor(int) { return PENDING(); }
std::string GetQualitySpriteName(int) { return PENDING(); }
int GetItemColor(int) { return PENDING(); }
void SetItemIcon(Sprite&, std::string_view) { PENDING(); }
void SetAniamlFaceIcon(Sprite&, std::string_view) { PENDING(); }
void SetFreamByQuality(Sprite&, int) { PENDING(); }
void SetBgByQuality(Sprite&, int) { PENDING(); }
bool SetRare(Sprite&, const DataItem&) { return PENDING(); }
void SetItem(Node&, const DataItem&, int) { PENDING(); }
std::vector<TableItem::Reward> GetRewards(const IntLists&) { return PENDING(); }
void ShowItems(Node&, const std::vector<TableItem::Reward>&, Callback<Node&>) { PENDING(); }
bool BStarShow(int, int) { return PENDING(); }
void SetStarIcon(Sprite&, int, int) { PENDING(); }
void RemoveColor(Node&, Color) { PENDING(); }
void RemoveColorOnlySprite(Node&, Color) { PENDING(); }
void RemoveAlpha(Node&) { PENDING(); }
void RecoverColor(Node&) { PENDING(); }
void RecoverColorNolySprite(Node&) { PENDING(); }

// PlayerLook.h
std::string GetIconByScore(int) { return PENDING(); }
void GetPlayerRankScoreIcon(int, std::string&, int&) { PENDING(); }
void SetExpUI(Node&) { PENDING(); }
Maybe<Widget> SetPlayerIcon(Node&, std::string_view, int, int) { return PENDING(); }
void SetPlayerSkelda(Node&, int, float, float, float, float) { PENDING(); }
void SetPlayerTitle(Maybe<Node>, int) { PENDING(); }

// UnitPower.h
int GetObjPower_Int(const NewUnitData&, bool, bool, const FormationData&) { return PENDING(); }
AttributeDic GetObjAttributeDic(const NewUnitData&, bool, const FormationData&, bool) { return PENDING(); }
float GetObjLevelValue(int, int, bool) { return PENDING(); }
float GetLevelBreakValue(int) { return PENDING(); }
int GetMaxLevelByStar(int, int) { return PENDING(); }
int GetPropTotalPower(int) { return PENDING(); }
int GetTreasureTotalPower(int) { return PENDING(); }
int GetBadgeTotalPower(int) { return PENDING(); }
int GetBookPower(int) { return PENDING(); }
int GetChangeStarTotalPower(int) { return PENDING(); }
int GetRoomPowerNoBadge() { return PENDING(); }
Best GetBestAnimal() { return PENDING(); }
Best GetBestTreasure() { return PENDING(); }
int GetPowerTeamLevelCount(int) { return PENDING(); }
Maybe<const DataPVBossTable_LeaderEffect> GetConfigByHurt() { return PENDING(); }
float GetFloatByHurt() { return PENDING(); }

// RedPoints.h
bool GetBagGemIsComposition() { return PENDING(); }
bool FormationNullWearRedPoint() { return PENDING(); }
bool IsUnitLevelUp() { return PENDING(); }
bool IsUnitAbility() { return PENDING(); }
bool IsUnitStarOrChange() { return PENDING(); }
bool IsUnitEquipStrong() { return PENDING(); }
bool IsShowEquipBreakRedPoint() { return PENDING(); }
bool IsActorBadge() { return PENDING(); }
bool IsCanMakeStone() { return PENDING(); }
bool IsCanLevelStone() { return PENDING(); }
bool IsCanStarProp() { return PENDING(); }
bool CanUpgrade(int, int, bool) { return PENDING(); }
bool CanOneKeyUpgrade(int, int, bool) { return PENDING(); }
bool CanObjUpStar(int, int, int, bool) { return PENDING(); }
bool CanChange(int, int, bool) { return PENDING(); }
bool IsUnitMaxStar(bool, int) { return PENDING(); }
bool CanObjAbility(bool, int, int) { return PENDING(); }
bool CanLevelAbility(const std::vector<int>&, int, int, bool) { return PENDING(); }
int GetCanSoulUseUnitId() { return PENDING(); }
bool IsUnitLevel5() { return PENDING(); }
bool GetRedNoticeById(int) { return PENDING(); }
bool IsActorInFormation(int) { return PENDING(); }
bool IsBoardInFormation(int) { return PENDING(); }
bool IsUnitEquipGet() { return PENDING(); }
bool IsUnitEquipWash() { return PENDING(); }
bool CheckEquipWear(int, const GoodList&) { return PENDING(); }
bool CanStrongEquip(const Ptr<GoodData>&) { return PENDING(); }
bool CheckEquipWash(const GoodData&) { return PENDING(); }
bool IsShowUnitEquipBreakRedPoint(const NewUnitData&) { return PENDING(); }
bool IsEnoughBreakWear(const GoodData&) { return PENDING(); }
bool IsEnoughBreakCost(const GoodData&) { return PENDING(); }
GoodList GetBreakEquipList(const GoodData&) { return PENDING(); }
bool GetShowGemRed(int, const GoodList&) { return PENDING(); }
bool CheckBetterMagicStone() { return PENDING(); }
bool CanToBeStrong(TobeStrongType) { return PENDING(); }
TobeStrongType GetStrongTypeBest(int) { return PENDING(); }
std::vector<int> GetNoGetChapterIdList(int, int) { return PENDING(); }
bool BHaveNoGetChapterIdList(int) { return PENDING(); }
bool IsPassSilverOne() { return PENDING(); }
bool IsUnLockHeroCall() { return PENDING(); }
bool IsGuildTaskRed() { return PENDING(); }
bool IsEmotionUnlock(int) { return PENDING(); }
bool IsEmotionUnlock(int, int, int) { return PENDING(); }
bool IsUnlockFunctionAndTips(int, bool) { return PENDING(); }
bool BGuidingType(int) { return PENDING(); }
bool IsReadAnnouncement() { return PENDING(); }
void SetNewAnnouncement(int) { PENDING(); }
bool IsRedNotcie(int) { return PENDING(); }

// BattleStart.h
void LoadPVEBattleScene(int) { PENDING(); }
void LoadDailyChallenge(int) { PENDING(); }
void LoadWorldBossScene(int) { PENDING(); }
void LoadBossBattle() { PENDING(); }
void LoadTrialTowerBattle() { PENDING(); }
void LoadRescue(const Ptr<FormationData>&, int) { PENDING(); }
void LoadGuildBattle(float) { PENDING(); }
void LoadGVGBattle(int, int, int, int, const Ptr<GVGMineInfo>&, const Ptr<GVGMineInfo>&) { PENDING(); }
void LoadReplay(std::string_view, int) { PENDING(); }
void TAPointStartGame(int, int, int) { PENDING(); }
void TAPointEndGame(bool, int64_t, int, int) { PENDING(); }
void SetPVEBumpsRatio(int) { PENDING(); }
float GetPVEBumpsRatio(int) { return PENDING(); }
bool ReadyBattle(int) { return PENDING(); }
int StageAllowed(int) { return PENDING(); }
bool IsCanContinueStage(bool, bool) { return PENDING(); }
void UpdateNewbeeDayMission(int, int, int, int) { PENDING(); }
void UpdateActorMission(int, int, int, int) { PENDING(); }

// Jumps.h
bool SkipCommonFunction(int) { return PENDING(); }
bool SkilCommonFunction(std::string_view, int, int, const std::vector<std::string>&) { return PENDING(); }
bool TryConvertResID(std::string_view, EUIResID&) { return PENDING(); }
bool IsCanSkipToPanel(EUIResID) { return PENDING(); }
Maybe<const DataBananaMode> GetTodayGameType() { return PENDING(); }
Maybe<const DataBananaMode> GetNextGameType() { return PENDING(); }

// FormationRules.h
bool CheckTreeAllowed() { return PENDING(); }
std::vector<TreeInfo> ConvertStringToList_FormationInfo(std::string_view, char) { return PENDING(); }
std::string RandomAIFormation(int) { return PENDING(); }
Ptr<FormationData> GetAIFormationLevels(const Ptr<FormationData>&, int, int) { return PENDING(); }
int GetAIObjLevelUpRate(int, int, int, int, BeReplacedType, int) { return PENDING(); }
Ptr<PlayerDisplayInfo> GetSelfDisplayInfo() { return PENDING(); }
bool IsActorPos(int) { return PENDING(); }
Ptr<NewActorData> GetActorData(int) { return PENDING(); }
Ptr<NewActorData> GetActorDataByTypeId(int) { return PENDING(); }
bool IsHaveHeroType(int) { return PENDING(); }

// BattleSync.h
std::string ConvertToString_AttackInfo(const AttackNetInfo&, char) { return PENDING(); }
Ptr<AttackNetInfo> ConvertToInfo_AttackInfo(std::string_view, char) { return PENDING(); }
std::string ConverToString_SyncAttackInfo(AttackOverNetInfo&, char) { return PENDING(); }
Ptr<AttackOverNetInfo> ConvertToInfo_SyncAttackInfo(std::string_view, char) { return PENDING(); }
void RecodeReplayData() { PENDING(); }
void ReadReplayData(std::string_view) { PENDING(); }
std::string GetCompressString(std::string_view) { return PENDING(); }
std::string GetDecompressString(std::string_view) { return PENDING(); }

// Aim.h
Vec2 formulaProjectile(float, float, float, float, bool) { return PENDING(); }
EulerAngles GetLookAtEuler(const Node&, Vec2) { return PENDING(); }

// GameFiles.h
void WriteFile(std::string_view, std::string_view, std::string_view) { PENDING(); }
std::string ReadFile(std::string_view, std::string_view) { return PENDING(); }

// Device.h
float GetBatteryLevel() { return PENDING(); }
std::string GetGameVersion() { return PENDING(); }
void ClearPicture() { PENDING(); }
void CaptureCamera(Vec2, Vec2) { PENDING(); }
void SavePictureToLocal() { PENDING(); }
void TraceLog(std::string_view) { PENDING(); }
Image EncodeQRCode(std::string_view, int, int) { return PENDING(); }

// Encodings.h
std::string URLEncode(std::string_view) { return PENDING(); }
std::string EscapeURL(std::string_view) { return PENDING(); }
std::string HexStringToString(std::string_view) { return PENDING(); }
std::string DoFastEncryptCaesar(std::string_view, int) { return PENDING(); }
std::string QoFastEncryptCaesar(std::string_view) { return PENDING(); }
std::string QoFastDecryptCaesar(std::string_view) { return PENDING(); }
bool FastEncrypt(Bytes&, std::string_view) { return PENDING(); }
Bytes QoFastEncrypt(std::string_view, std::string_view) { return PENDING(); }
std::string QoFastDecrypt(Bytes, std::string_view) { return PENDING(); }
std::string genSignature(std::string_view, const Dict<std::string, std::string>&) { return PENDING(); }
std::string KeyValueCombination(std::string_view) { return PENDING(); }

// ChatText.h
std::string GetGuildCardInfoStr(std::string_view, std::string_view) { return PENDING(); }
Ptr<GuildCardInfo> GetGuildCardInfo(std::string_view) { return PENDING(); }
std::string FormatChat(int, std::vector<std::string>) { return PENDING(); }
void FormatChatPrefab(int, Node&) { PENDING(); }
std::vector<Ptr<Giftpack>> GetStrToGiftList(std::string_view) { return PENDING(); }
std::string GetChestIntorText(const DataUnitChest&, const DataChampionConfig&, int) { return PENDING(); }

}
