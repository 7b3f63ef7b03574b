#pragma once

#include "base/Ref.h"
#include "core/player/PlayerFields.h"

#include <string_view>

class Badge;
class DataUnitGroup;
class DataVIP;
struct PropInfo;

/// The model of the logged-in player. Replies of the server write it and then raise events; screens read it.
///
/// How to find something: a plain value is a public field under the name that the rest of the game calls it by
/// (`PlayerData::Instance().Diamond`); see PlayerFields.h. What is worked out, looked up or has an effect when written
/// is a function of that name, and `Set…` writes it (`Headframe_ID()`, `SetHeadframe_ID(id)`). Lists and dictionaries
/// are always there; a record is empty until the server has sent it.
///
/// The instance changes at logout: ask `Instance()` each time, keep no reference. Main thread only.
class PlayerData : public PlayerFields, public Tracked {
public:
    static PlayerData& Instance();
    /// The player logs out: a fresh model takes over. What the former one had started ends; its values last until the
    /// next logout, for those who are still at work with them.
    static void Release();

    PlayerData();
    ~PlayerData();
    PlayerData(const PlayerData&) = delete;
    PlayerData& operator=(const PlayerData&) = delete;

    /// Starts a login: level 1, empty lists, what the device has stored.
    void InitDatas();
    void InitAllLocalReps();
    void InitIngnoreList();

    /// The key that the server's messages are enciphered with; from the setting "CipherKey".
    static std::string teststring();

    // PlayerData.cpp: identity and currencies
    const std::string& GetMyCountry();
    int Headframe_ID() const { return _headframe_id; }
    void SetHeadframe_ID(int id);
    /// The picture behind the player's chat lines; it comes with the head frame.
    const std::string& TalkBgIcon();
    int64_t Login_Server_time() const { return _server_time; }
    /// Sets the server-corrected clock too.
    void SetLogin_Server_time(int64_t ticks);
    int GuildMedalId() const;
    std::string GuildName() const;
    const Dict<int, Ptr<Badge>>& Badges() const;
    int AchieveLevel() const;
    int CatCoin() const;
    int StrongStone() const;
    int WashStone() const;
    int SummonXRCoin() const;
    int SummonSSRCoin() const;
    int RenameCards() const;
    int SweepingTickets() const;
    int DiceCoin() const;
    int GoldCatCoin() const;
    int SilverCatCoin() const;
    int CopperCatCoin() const;
    static constexpr int FormationCounts() { return 3; }
    int PiggyRestTimes() const { return RequestFinishPiggyTimes - CurFinishedPiggyTimes; }
    /// "version;day of the year" that the rating prompt waits for, -1 once the player has rated.
    const std::string& PingJiaData();
    void SetPingJiaData(std::string text) { pingJiaData = std::move(text); }
    bool PlayerHasHeadFrame(int id) const;
    bool PlayerIsUseHeadFrame(int id) const { return id == _headframe_id; }
    int Group() const;
    int SumBattleTimesFromBeginning() const;

    // PlayerData.Vip.cpp
    bool IsVip() const { return IsChestVip() || IsBattleVip(); }
    bool IsChestVip() const { return VipRest[0] > 0; }
    bool IsBattleVip() const { return VipRest[1] > 0; }
    int MaoxianVIPRestDay() const { return VipRest[1]; }
    int BaoxiangVIPRestDay() const { return VipRest[0]; }
    int GetRestVIPDays() const { return VipRest[0] + VipRest[1]; }
    Maybe<const DataVIP> VipData() const;
    void UpdateTalks(std::string_view text);
    bool HasTalk(int id) const;

    // PlayerData.Formations.cpp
    std::array<std::string, 3> GetDefualtFormationStr(bool resetAll) const;
    void SetRoleInfo(const std::string& str_formation1, const std::string& str_formation2,
        const std::string& str_formation3, int id, int maxPower);
    /// Tidies the selected formation and, when asked, sends all three in the next frame.
    void SendFormationToServer(bool isSendServer);
    Ptr<FormationData> GetCurrentPlayerFormation() const;
    int GetPlayerTreeID() const;
    Ptr<FormationData> GetPlayerBattleFormation() const;
    void SetEnemyInfo(const std::string& str_formation);
    void SetEnemyInfo(Ptr<FormationData> formation);
    Ptr<FormationData> GetLeftFormationData() const { return _leftFormation; }
    Ptr<FormationData> GetRightFormationData() const { return _rightFormation; }
    int GetLeftTreeID() const;
    int GetRightTreeID() const;
    float GetLeftAverageLevel();
    float GetRightAverageLevel();
    std::string GetAnimalsID(bool isLeftTree) const;

    // PlayerData.Units.cpp
    void UpdateActor(int typeId, int level, int star, int pieceCount, std::string_view equips, std::string_view honor,
        int growStep, int satisfyCount, std::string_view missions, int64_t waterRequestTime, int foodCount);
    void UpdateBoard(int typeId, int level, int star, int pieceCount, std::string_view equips, std::string_view honor);
    /// Indexes the worn and free equipment of `goodList`.
    void PrepareGoodDataList();
    /// Kind 1 is animal equipment, 2 board equipment; unit 0 is nobody.
    std::vector<Ptr<GoodData>> GetGoodDataList(int unitTypeId, int kind) const;
    bool GetActorIsUnlock(int typeId) const { return _newActorDic.Contains(typeId); }
    bool GetBoardIsUnlock(int typeId) const { return _newBoardDic.Contains(typeId); }
    int GetAnimalPieceCount(int typeId) const;
    int GetBoardPieceCount(int typeId) const;
    /// Whether the unit of an item is owned. Its values are written only when its level is above `level`.
    bool GetActorLevel(int itemId, int& level, int& star, int& typeId, int& posId) const;
    bool ItemActive(int itemId) const;
    std::vector<Ptr<NewActorData>> GetRoleTopActors(int count) const;
    std::vector<Ptr<NewBoardData>> GetRoleTopBoards(int count) const;

    // PlayerData.Equipment.cpp
    std::vector<Ptr<GoodData>> GetEquipListByPart(int type, int part) const;
    bool UnitCanWearEquip(bool isActor, const std::vector<Ptr<GoodData>>& wearList) const;
    int UnitWearEquipPart(bool isActor, const std::vector<Ptr<GoodData>>& wearList) const;
    int UnitWearEquipChoose(bool isActor, const std::vector<Ptr<GoodData>>& wearList) const;
    bool CanStrongEquip(const Ptr<GoodData>& equip) const;
    /// Washing is never offered.
    bool CanWashEquip(const Ptr<GoodData>&) const { return false; }
    Ptr<GoodData> CopyEquipData(const GoodData& goodData) const;
    int GetSumCountsLevel1(int id, bool isActor) const;
    int GetObjOwnCountsInformation(int id, bool isActor) const;

    // PlayerData.Power.cpp
    int GetPlayerPower();
    int GetRoomPower();
    int GetRoleFormationPower(const FormationData& formation, int RoleLevel, bool ignoreHeroPower) const;
    int GetFormationPower(const std::string& formationData, int RoleLevel) const;
    int GetPVPAIPower(const FormationData& formation, int RoleLevel, int abilityDataID, float abilityRate) const;
    int GetPVPAIPower(const std::string& formationData, int RoleLevel, int abilityDataID, float abilityRate) const;
    int GetFormationLevelPower() const;
    int GetTreasureSkillPower(const std::vector<int>& skillList) const;
    float GetAddReduceHurtPower(const FormationData& formation) const;

    // PlayerData.Attributes.cpp
    void RefreshPlayerFriendAttributeDic();
    static bool _UnitGroupActive(const DataUnitGroup& group);
    float GetAttrValueByAttrID(int typeID, int type) const;
    UnitAttributeDic GetFriendAttribute() const;
    Dict<int, int> GetStarAttribute() const;
    void UpdateAbility(bool isActor, int typeId, std::vector<int> abilityArr);
    void RefreshAbilityTotalAttr();
    const UnitAttributeDic& GetAbilityLevelAttribute() const { return abilityLevelTotalDic; }
    AttributeDic GetAbilityLinkAttributes() const;
    AttributeDic GetShowMagicAttributeDic(const PropInfo& propInfo) const;
    AttributeDic GetPropAttribute() const;
    AttributeDic GetGradeRightDic() const;
    float GetGradeParamByType(int type) const;
    AttributeDic GetGradeRightAttributes() const;

    // PlayerData.Friends.cpp
    void UpdateFriend(const Ptr<FriendData>& data);
    void UdpateFriendDetail(const FriendData& data);
    void AddFriend(const Ptr<FriendData>& data);
    void DeleteFriend(int id);
    bool IsFriend(int id) const;
    bool IsFriend(std::string_view name) const;
    void SortFriend();
    bool CanGiveMoneyToPlayerToday(int id) const;
    void ClearMails() { server_mails.clear(); }
    void UpdateMail(const MailData& mail);
    std::vector<Ptr<MailData>> GetMails(bool isGift) const;
    void DeleteMail(int id);
    Ptr<MailData> GetMailData(int id) const;
    void ReadedMail(int id);
    void UpdateHasGetAwardMail(int id);

    // PlayerData.Talk.cpp: public talk and chat rooms
    void GetNewWorldTalk(const std::vector<Ptr<WorldTalkInfo>>& infos);
    void GetNewGuildTalk(const std::vector<Ptr<WorldTalkInfo>>& infos);
    void GetNewGVGTalk(const std::vector<Ptr<WorldTalkInfo>>& infos);
    /// Without what black-listed players say.
    std::vector<Ptr<WorldTalkInfo>> GetWorldTalkList() const;
    void AddZanList(int64_t talkID);
    void UpdataBlackDic(const std::string& id, const std::string& name);
    std::vector<std::string>& GetWorldTalkIgnoreList() { return _ignoreTalkList; }
    void SetWorldTalkIgnoreList(const std::string& id);
    void SaveIngnoreList() const;
    void UpdateRoom(int sectionID, int channelID, int count, const std::string& name);
    void ClearChannels() { _dicChatRooms.Clear(); }
    std::vector<Ptr<ChatRoom>> getLocalChatChannels() const;
    std::vector<Ptr<ChatRoom>> getOtherChatChannels() const;

    // PlayerData.PrivateTalk.cpp
    /// `client` puts the message before the others: it was read from the device and is older.
    void UpdatePrivateTalkData(int id, const Ptr<PrivateTalkInfo>& info, bool client);
    /// The same, but notes the partner instead of telling the friend lists.
    void UpdatePrivateTalkData(int id, const Ptr<PrivateTalkInfo>& info, bool client, Dict<int, int>& partners);
    void InitPrivateTalk();
    void SavePrivateTalk() const;

    // PlayerData.Records.cpp
    void UpdateOneRecord(const Ptr<RecordData>& record);
    void UpdatePlayerRecord(const std::vector<Ptr<RecordData>>& records) { player_records = records; }
    void UpdateServerRecord(const std::vector<Ptr<RecordData>>& records) { server_records = records; }
    void ReverseWorldRecords();
    const std::vector<Ptr<RecordData>>& GetWorldRecords() const { return server_records; }
    /// Newest first.
    const std::vector<Ptr<RecordData>>& GetPlayerRecords();
    Ptr<RecordData> GetPlayerRecord(std::string_view battle_key) const;

    // PlayerData.Stages.cpp; stage kind 1 is normal, any other elite
    void InitStageInfo();
    void UpdateStage(int id, const std::vector<int>& stars, int replayCD, int fightSweepCount, int eliteBuyCount);
    void UpdateStageFightSweepCount(int id, int fightSweepCount, int eliteBuyCount);
    void UpdateChapterGiftInfo(int chapter, const std::vector<int>& list, int stageType);
    Ptr<StageData> GetStage(int id) const;
    int GetCurrentMaxPass(int stageType) const;
    int GetMaxThreeStarStage(int stageType) const;
    /// The next stage to play.
    int GetMaxPassStage(int stageType) const;
    int GetChapterSumStar(int chapter, int stageType) const;
    void EnqueneRewards(const std::vector<RewardData>& rewards);
    /// Empty when nothing waits.
    std::vector<RewardData> DequeneRewards();
    void TryShowRewardsMsg();
    /// Item id → what the pets have collected so far.
    Dict<int, float> GetHangUpGiftDic() const;

    // PlayerData.Tutorial.cpp
    bool isNewbeeFinished(int id) const;
    const std::vector<int>& EndedNewbeeList() const { return ended_newbee_list; }
    void SetNewbeeFinish(int id);
    int GetMaxForceGuideId() const;
    bool isNewbeeFlagBitDone(int bit) const;
    void SetNewbeeFlagBitDone(int bit);
    bool IsStageLevelBitDone(int bit) const;
    void SetStageLevelBitDone(int bit);
    void CheckGiftPackageListTimeOut();

    // PlayerData.Offers.cpp
    void UpdateFateFund(std::string_view idStr, std::string_view buyStr, std::string_view awardStr);
    void UpdateGemWish(std::string_view wishStr);
    void UpdateTutorialAward(std::string_view tutorialAwardStr);
    void UpdateGroupGifrList(int id, int64_t date);
    void InitFestivalDic(std::string_view str);
    int GetFestivalItemBuyTimes(int id) const { return festivalDic.Get(id); }
    void RefreshSuperChestData(int count, DateTime lastPurchaseTime) { SuperChestData = { count, lastPurchaseTime }; }
    void RefreshShopDailyItems(DateTime lastPurchaseTime, std::string_view dailyItems);
    /// How many magic stones make a gift.
    int SumTakeGiftCount() const;
    int GetMagicStoneGiftFinishCount() const;
    const std::vector<int>& Event09HasTakenList();
    void UpdateEvent09Data(DateTime dateTime, std::string_view str, DateTime dailyTime);

    // PlayerData.Lists.cpp: rank shop, head frames, chests, seasons, red packets, event states
    void RefreshRankShopIDs(bool useMoney);
    void UpdateHeadFrame(int id, int64_t getTime);
    /// The offers of the timed shop need no update of their own.
    void UpdateTimeLimiteShop(int) { }
    void UpdateUnitChestTimeDataList(std::string_view times, std::string_view ids, int quickCount);
    void UpdateSeasons(int id, int rank, int grade);
    const std::vector<Ptr<RedPacketData>>& GetPackets() const { return server_packets; }
    Ptr<RedPacketData> GetRedPacket(int id) const;
    void AddRedPacket(int id, int logic_id);
    void DeleteRedPacket(int id);
    void UpdateOnePacketInfo(std::vector<PacketUser> users, const std::string& from_userName, int logicId);
    Ptr<OnePacketInfo> GetCurrentOpenedPacket() const { return opened_packet; }
    void RefreshGradeEvent(int id, int state);
    void RefrshLevelEvent(int id, int state, int64_t onsale_end_time);

    // PlayerData.PowerEvents.cpp: awards of the power rankings that wait to be taken
    bool HasAnyOneAward() const;
    bool HasAnyOneStarPowerAward() const;
    bool HasAnyOnePropPowerAward() const;
    bool HasAnyOneWeaponPowerAward() const;
    bool HasAnyOneBeastPowerAward() const;
    Ptr<NewModePlayerInfo> GetPlayerMoveInfo(int userId) const;

private:
    std::string _mycountry;
    int _headframe_id = 0;
    std::string talk_bg_icon;
    int64_t _server_time = 0;
    std::string pingJiaData;
    std::vector<int> _event09HasTakenList;
};
