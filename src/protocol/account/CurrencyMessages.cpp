/*
 * Takes in the server's messages about currencies, energy, stamina, experience and levels. An
 * Apply that stores values writes them to PlayerData before it sends its events, so that a
 * listener finds the new totals there. Action2004 serves the currencies through one table, with
 * gold apart; Action2095 stores nothing and passes on the reason for a change of diamonds.
 * Action2072 compares the present level with CurrentLevel to decide whether the level-up screen is
 * due.
 */
#include "families/CurrencyMessages.h"
#include "app/BattleScene.h"
#include "app/SceneLoadManager.h"
#include "core/events/Events.h"
#include "core/events/Home.h"
#include "core/events/Player.h"
#include "core/events/Shops.h"
#include "core/player/PlayerData.h"
#include "net/NetReader.h"
#include "net/requests/BattleRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "platform/QuilletSDKManager.h"
#include "protocol/ActionFactory.h"
#include "protocol/MessageEvents.h"
#include "protocol/account/DiamondChange.h"
#include "protocol/account/LevelMessage.h"
#include "settings/GameDefines.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/UIFactory.h"
#include "ui/widgets/FloatWord.h"
#include "util/text/Language.h"

namespace {

constexpr int kGold = 10000; // the one currency of 64 bits
constexpr int kRankScore = 40000;

/// What the server's codes stand for.
constexpr struct {
    int code;
    // The int member that takes the new total. Gold can't have a row, since its total may pass
    // 2,147,483,647, the most that an int holds.
    int PlayerData::* total;
    // EID_End marks a row without one.
    EventID event = EID_End; // a further one
} kCurrencies[] = {
    { 1001, &PlayerData::OpenOneYuanPay },
    { 1002, &PlayerData::RestAutoChestDays, EID_UnitChestTimeDataListChanged },
    { 1003, &PlayerData::GroupGiftToSelectID, EID_RefreshGroupGift },
    { 1004, &PlayerData::BuyWeakAutoChestTimes },
    { 1007, &PlayerData::AchieveCoin },
    { 1008, &PlayerData::TrialTowerCoin },
    { 1024, &PlayerData::JadeCoin },
    { 1025, &PlayerData::SoulCoin },
    { 1026, &PlayerData::MagicCoin },
    { 1027, &PlayerData::PrayCoin },
    { 1029, &PlayerData::HoodleCoin },
    { 1030, &PlayerData::TalentCoin },
    { 1032, &PlayerData::LuckyCoin1 },
    { 1033, &PlayerData::LuckyCoin2 },
    { 1034, &PlayerData::LuckyCoin3 },
    { 1041, &PlayerData::GVGGold },
    { 20000, &PlayerData::Diamond },
    { 30000, &PlayerData::RmbDiamond },
    { kRankScore, &PlayerData::RankScore },
    { 50000, &PlayerData::Lolipop },
    { 60000, &PlayerData::Medal },
    { 70000, &PlayerData::Seed },
    { 80000, &PlayerData::festivalMoney },
    { 81160, &PlayerData::MissionCoins },
    { 81180, &PlayerData::ExchangeBox },
    { 90000, &PlayerData::GuildMedalCounts },
    { 112001, &PlayerData::BadgeMoonCoins },
    { 113001, &PlayerData::BadgeSunCoins },
    { 114001, &PlayerData::BadgeStarCoins },
};

/// The new total of one currency: in 64 bits for gold, else in 32, of which the list below is the longer form.
struct Action2004 final : Message<Action2004, 2004> {
    static constexpr Field Reply[] = { { "currency_type", Int32 }, { "value", Int64 } };

    // The width of the value depends on the code, so the code is read first; a read of the wrong
    // width would leave the reader out of step with the data. Gold waits in _gold while the
    // reply's value is 0. Code 30000 with 120 gives _gold 0 and value 120.
    void DecodePackage(NetReader& reader) override
    {
        const int code = reader.getInt();
        _gold = code == kGold ? reader.getLong() : 0;
        actionResult = MakePtr<ActionResult>(
            ActionResult { { "currency_type", code }, { "value", code == kGold ? 0 : reader.getInt() } });
    }

    void Apply(const ActionResult& reply) override
    {
        const int code = reply.Get<int>("currency_type");
        if (code == kGold) {
            PlayerData::Instance().Money = _gold;
        }
        // The codes differ from row to row, so at most one row matches. A code without a row
        // stores nothing here, yet the general events below still go out.
        for (const auto& currency : kCurrencies) {
            if (currency.code == code) {
                PlayerData::Instance().*currency.total = reply.Get<int>("value");
                if (currency.event != EID_End) {
                    SendEvent(currency.event);
                }
            }
        }
        SendEvent(EID_PlayerBaseDataChanged);
        if (code == kRankScore) {
            SendEvent(EID_UpdateRankShop);
        } else {
            const auto type
                = code == kGold ? Event_RefreshPlayerDataUI::Money : Event_RefreshPlayerDataUI::OtherCurrency;
            SendEvent(EID_RefreshPlayerDataUI, MakePtr<Event_RefreshPlayerDataUI>(type));
        }
        // Reported after the store, so that both stocks are current whichever currency has
        // changed.
        QoDataAnalyticsManager::Instance().SetSuperProperties(
            { { "current_diamond_stock", PlayerData::Instance().RmbDiamond },
                { "current_gold_stock", PlayerData::Instance().Money } });
        SendEvent(EID_refreshEventActivity);
    }

private:
    int64_t _gold = 0;
};

// Stores the machine energy without sending an event. The refresh time stays a raw 64-bit number,
// unlike lastVitTime below, which is a DateTime.
struct Action2055 final : Message<Action2055, 2055> {
    static constexpr Field Reply[]
        = { { "lastRefreshEnergyTimeData", Int64 }, { "energy", Int32 }, { "extraEnergy", String } };
    void Apply(const ActionResult& reply) override
    {
        PlayerData::Instance().LastMachineEnergy = reply.Get<int>("energy");
        PlayerData::Instance().LastRefreshMachineEnergyTime = reply.Get<int64_t>("lastRefreshEnergyTimeData");
        PlayerData::Instance().ExtraEnergyStr = reply.Get<std::string>("extraEnergy");
    }
};

/// The player's stamina; it comes in no other way.
struct Action2605 final : Message<Action2605, 2605> {
    static constexpr Field Reply[] = { { "vitCount", Int32 }, { "vitBoughtCount", Int32 }, { "lastVitTime", Ticks } };
    void Apply(const ActionResult& reply) override
    {
        const int count = reply.Get<int>("vitCount");
        // The exchange stores the new count and returns the old one. From 5 to 8 the result is
        // true and the event carries a parameter; from 8 to 8 or 3 it is false and the parameter
        // is null, so a listener can tell a gain from other changes.
        const bool grew = count > std::exchange(PlayerData::Instance().vitCount, count);
        PlayerData::Instance().vitBoughtCount = reply.Get<int>("vitBoughtCount");
        PlayerData::Instance().lastVitTime = reply.Get<DateTime>("lastVitTime");
        SendEvent(EID_UpdateVit, grew ? MakePtr<EventParam>() : nullptr);
    }
};

struct Action2606 final : Message<Action2606, 2606> {
    static constexpr Field Reply[] = { { "bought", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        if (reply.Get<int>("bought") > 0) {
            FloatWord::text(Util::GetLanguageStr(530297));
        }
        SendEvent(EID_BuyVitSuccessed);
    }
};

struct Action2607 final : Message<Action2607, 2607> {
    static constexpr Field Request[] = { { "type", Int32 } };
};

struct Action2045 final : Message<Action2045, 2045> {
    static constexpr Field Request[] = { { "add_exp", Int32 } };
    static constexpr Field Reply[] = { { "exp", Int64 } };
    void Apply(const ActionResult& reply) override
    {
        NetManager::ReceivePlayerExp(reply.Get<int64_t>("exp"));
        SendEvent(EID_ExpChanged);
    }
};

struct Action2078 final : Message<Action2078, 2078> {
    static constexpr Field Reply[] = { { "level", Int32 }, { "exp", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        PlayerData::Instance().ShopExp = reply.Get<int>("exp");
        PlayerData::Instance().ShopLevel = reply.Get<int>("level");
        SendEvent(EID_ShopLevelUp);
    }
};

/// Why the player's paid diamonds have changed.
struct Action2095 final : Message<Action2095, 2095> {
    static constexpr Field Reply[] = { { "change", Int32 }, { "reason", String } };
    void Apply(const ActionResult& reply) override
    {
        // The change isn't added to PlayerData: it is a difference for the statistics, while new
        // totals come through Action2004.
        ReportDiamondChange(reply.Get<int>("change"), reply.Get<std::string>("reason"));
    }
};

}

void Action2072::Apply(const ActionResult& reply)
{
    PlayerData& player = PlayerData::Instance();
    // CurrentLevel takes the old level: from 7 to 10 it becomes 7 and Level 10. The same level
    // told again changes neither, so a gap that is still open is found again below.
    if (const int level = reply.Get<int>("level"); level != player.Level) { // it is told again after an absence
        player.CurrentLevel = std::exchange(player.Level, level);
    }
    QoDataAnalyticsManager::Instance().SetSuperProperties({ { "level", player.Level } });
    // While the screen shows, the level has been stored and reported, but no event goes out and no
    // second panel opens.
    if (LevelUpShow) {
        return;
    }
    if (player.CurrentLevel < player.Level) {
        // With 7 and 10 it becomes 9, which leaves a gap of one level. In a battle no panel opens
        // and the gap stays, so a later message with the same level can still open it.
        player.CurrentLevel = player.Level - 1; // of several levels the last is shown
        if (!SceneLoadManager::Instance().GetCurrentScene<BattleScene>()) {
            LevelUpShow = true;
            UIFactory::Instance().PushGamePanel(UIID_LevelUp, MakePtr<LevelUpOpenParam>());
            if (GameDefines::USING_QUILLET_ONE_SDK) {
                QuilletSDKManager::Instance().QUILLET_SDK_UPDATE_ROLE(0);
            }
        }
        QoDataAnalyticsManager::Instance().SetAccountLevel(player.Level);
    }
    SendEvent(EID_PlayerBaseDataChanged);
    SendEvent(EID_LevelUp);
}

// The types of the unnamed namespace can't be named in another source file, so they are registered
// here.
void AddCurrencyMessages(ActionFactory& factory)
{
    factory.Add<Action2004, Action2055, Action2605, Action2606, Action2607, Action2045, Action2072, Action2078,
        Action2095>();
}
