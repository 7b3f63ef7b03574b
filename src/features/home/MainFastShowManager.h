#pragma once

#include "base/DateTime.h"
#include "base/Format.h"
#include "base/Maybe.h"
#include "core/PlayerManager.h"

#include <vector>

struct WorldTalkInfo;

enum class MainFastType : int { None, Melee, Rescue, Trial, Rank, Adventure, AdventureSweep };

/// What the player has already seen or done, kept in the preferences for each account of the device, and the
/// shortcuts of the home screen that follow from it.
class MainFastShowManager : public PlayerManager<MainFastShowManager> {
public:
    bool CanFastShow(MainFastType mainFastType) const;
    bool IsResourceBackHasRed() const;

    // --- of a mode, since the login or on this game day. In: its screen was opened. Change: a battle was begun
    void SetCurrentLoginIn(MainFastType type);
    void SetCurrentLoginChange(MainFastType type);
    void SetCurrentDayIn(MainFastType type);
    void SetCurrentDayChange(MainFastType type);
    bool GetCurrentLoginIn(MainFastType type) const;
    bool GetCurrentLoginChange(MainFastType type) const;
    bool GetCurrentDayIn(MainFastType type) const;
    bool GetCurrentDayChange(MainFastType type) const;
    void ResetCurrentLoginInData();
    void ResetCurrentLoginChangeData();

    // --- raised by the first login of a game day, lowered by any later one and by who shows the thing
    void SetTodayFirstEnterTime();
    void SetTodayCompeFirstEnter(bool flag) { SetFlag("TodayCompeFirstEnterFlag", flag); }
    bool IsTodayCompeFirstEnterFlag() const { return Flag("TodayCompeFirstEnterFlag"); }
    void SetTodayBookFirstEnter(bool flag) { SetFlag("TodayBookFirstEnterFlag", flag); }
    bool IsTodayBookFirstEnterFlag() const { return Flag("TodayBookFirstEnterFlag"); }
    void SetTodayXunbaoShopFirstEnter(bool flag) { SetFlag("TodayXunbaoShopFirstEnterFlag", flag); }
    bool IsTodayXunbaoShopFirstEnterFlag() const { return Flag("TodayXunbaoShopFirstEnterFlag"); }
    void SetTodayResourceBackEnter(bool flag) { SetFlag("TodayResourceBackEnterFlag", flag); }
    bool IsTodayResourceBackEnterFlag() const { return Flag("TodayResourceBackEnterFlag"); }

    // --- lowered at every login
    void SetOneKeyStrongEquip(bool flag) { SetFlag("OneKeyStrongEquip", flag); }
    bool IsClickOneKeyStrongEquip() const { return Flag("OneKeyStrongEquip"); }
    void SetEliteStageLose(bool flag) { SetFlag("EliteStageLose", flag); }
    bool IsEliteStageLose() const { return Flag("EliteStageLose"); }
    void SetBeastLotteryFlagEnter(bool flag) { SetFlag("BeastLotteryFlagEnter", flag); }
    bool IsBeastLotteryFlagEnter() const { return Flag("BeastLotteryFlagEnter"); }
    void SetCristalShopFlagEnter(bool flag) { SetFlag("CristalShopFlagEnter", flag); }
    bool IsCristalShopFlagEnter() const { return Flag("CristalShopFlagEnter"); }
    void SetHeroCallFlagEnter(bool flag) { SetFlag("HeroCallFlagEnter", flag); }
    bool IsHeroCallFlagEnter() const { return Flag("HeroCallFlagEnter"); }
    void SetTreasureShopFlagEnter(bool flag) { SetFlag("TreasureShopFlagEnter", flag); }
    bool IsTreasureShopFlagEnter() const { return Flag("TreasureShopFlagEnter"); }
    void SetGVGShopFlagEnter(bool flag) { SetFlag("GVGShopFlagEnter", flag); }
    bool IsGVGShopFlagEnter() const { return Flag("GVGShopFlagEnter"); }

    // --- kept for good
    void SetEnterMeleePanel(bool flag) { SetFlag("EnterMeleePanel", flag); }
    bool IsEnterMeleePanel() const { return Flag("EnterMeleePanel"); }
    void SetOwnRedEquip() { SetFlag("IsOwnRedEquip", true); }
    bool IsOwnRedEquip() const { return Flag("IsOwnRedEquip"); }
    void SetShowedUnitBreakRedPoint() { SetFlag("IsShowedUnitBreakRedPoint", true); }
    bool IsShowedUnitBreakRedPoint() const { return Flag("IsShowedUnitBreakRedPoint"); }

    // --- for a rating, on this game day
    bool HasAskedForRating() const;
    void SetAskedForRating();

    // --- reminders: true for a day from the time that was set
    void SetExchangeSetting1(DateTime time);
    bool ExchangeSetting1() const;
    void SetExchangeSetting2(DateTime time);
    bool ExchangeSetting2() const;

    void SetFirst648(); // only the first call counts
    bool GetFirst648() const; // on that game day and the next

    /// Remembers the first three lines of the city war's chat, each only once.
    void SetThreeGVGChat(const std::vector<Ptr<WorldTalkInfo>>& list);
    /// Whether one of the first three isn't what was remembered.
    bool CheckThreeGVGChat(const std::vector<Ptr<WorldTalkInfo>>& list) const;

    // what may still come up after this login
    bool isEnterGame = false;
    bool isEnterGame_Sign = false;
    bool isEnterGame_Spring = false;
    bool isEnterGame_Active = false;
    bool isEnterGame_MainUIAds = false;
    bool isEnterGame_SmallCard = false;
    bool isEnterGame_BigCard = false;

private:
    static void SetFlag(std::string_view name, bool flag);
    static bool Flag(std::string_view name);
    bool CanShowMelee() const;
    bool CanShowRescue() const;
    bool CanShowRank() const;
    bool CanShowAdventure(const std::vector<int>& switches, bool firstRule) const;
};
