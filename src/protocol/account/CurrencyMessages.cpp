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
    int PlayerFields::*total;
    EventID event = EID_End; // a further one
} kCurrencies[] = {
    { 1001, &PlayerFields::OpenOneYuanPay },
    { 1002, &PlayerFields::RestAutoChestDays, EID_UnitChestTimeDataListChanged },
    { 1003, &PlayerFields::GroupGiftToSelectID, EID_RefreshGroupGift },
    { 1004, &PlayerFields::BuyWeakAutoChestTimes },
    { 1007, &PlayerFields::AchieveCoin },
    { 1008, &PlayerFields::TrialTowerCoin },
    { 1024, &PlayerFields::JadeCoin },
    { 1025, &PlayerFields::SoulCoin },
    { 1026, &PlayerFields::MagicCoin },
    { 1027, &PlayerFields::PrayCoin },
    { 1029, &PlayerFields::HoodleCoin },
    { 1030, &PlayerFields::TalentCoin },
    { 1032, &PlayerFields::LuckyCoin1 },
    { 1033, &PlayerFields::LuckyCoin2 },
    { 1034, &PlayerFields::LuckyCoin3 },
    { 1041, &PlayerFields::GVGGold },
    { 20000, &PlayerFields::Diamond },
    { 30000, &PlayerFields::RmbDiamond },
    { kRankScore, &PlayerFields::RankScore },
    { 50000, &PlayerFields::Lolipop },
    { 60000, &PlayerFields::Medal },
    { 70000, &PlayerFields::Seed },
    { 80000, &PlayerFields::festivalMoney },
    { 81160, &PlayerFields::MissionCoins },
    { 81180, &PlayerFields::ExchangeBox },
    { 90000, &PlayerFields::GuildMedalCounts },
    { 112001, &PlayerFields::BadgeMoonCoins },
    { 113001, &PlayerFields::BadgeSunCoins },
    { 114001, &PlayerFields::BadgeStarCoins },
};

/// The new total of one currency: in 64 bits for gold, else in 32, of which the list below is the longer form.
struct Action2004 final : Message<Action2004, 2004> {
    static constexpr Field Reply[] = { { "currency_type", Int32 }, { "value", Int64 } };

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
            Player().Money = _gold;
        }
        for (const auto& currency : kCurrencies) {
            if (currency.code == code) {
                Player().*currency.total = reply.Get<int>("value");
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
        QoDataAnalyticsManager::Instance().SetSuperProperties(
            { { "current_diamond_stock", Player().RmbDiamond }, { "current_gold_stock", Player().Money } });
        SendEvent(EID_refreshEventActivity);
    }

private:
    int64_t _gold = 0;
};

struct Action2055 final : Message<Action2055, 2055> {
    static constexpr Field Reply[]
        = { { "lastRefreshEnergyTimeData", Int64 }, { "energy", Int32 }, { "extraEnergy", String } };
    void Apply(const ActionResult& reply) override
    {
        Player().LastMachineEnergy = reply.Get<int>("energy");
        Player().LastRefreshMachineEnergyTime = reply.Get<int64_t>("lastRefreshEnergyTimeData");
        Player().ExtraEnergyStr = reply.Get<std::string>("extraEnergy");
    }
};

/// The player's stamina; it comes in no other way.
struct Action2605 final : Message<Action2605, 2605> {
    static constexpr Field Reply[] = { { "vitCount", Int32 }, { "vitBoughtCount", Int32 }, { "lastVitTime", Ticks } };
    void Apply(const ActionResult& reply) override
    {
        const int count = reply.Get<int>("vitCount");
        const bool grew = count > std::exchange(Player().vitCount, count);
        Player().vitBoughtCount = reply.Get<int>("vitBoughtCount");
        Player().lastVitTime = reply.Get<DateTime>("lastVitTime");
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
        Player().ShopExp = reply.Get<int>("exp");
        Player().ShopLevel = reply.Get<int>("level");
        SendEvent(EID_ShopLevelUp);
    }
};

/// Why the player's paid diamonds have changed.
struct Action2095 final : Message<Action2095, 2095> {
    static constexpr Field Reply[] = { { "change", Int32 }, { "reason", String } };
    void Apply(const ActionResult& reply) override
    {
        ReportDiamondChange(reply.Get<int>("change"), reply.Get<std::string>("reason"));
    }
};

}

void Action2072::Apply(const ActionResult& reply)
{
    PlayerData& player = Player();
    player.CurrentLevel = std::exchange(player.Level, reply.Get<int>("level"));
    QoDataAnalyticsManager::Instance().SetSuperProperties({ { "level", player.Level } });
    if (LevelUpShow) {
        return;
    }
    if (player.CurrentLevel < player.Level) {
        player.CurrentLevel = player.Level - 1; // of several levels the screen shows the last step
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

void AddCurrencyMessages(ActionFactory& factory)
{
    factory.Add<Action2004, Action2055, Action2605, Action2606, Action2607, Action2045, Action2072, Action2078,
        Action2095>();
}
