/*
 * Sends what the player does to two statistics services, each with its own `EventUploader`. The
 * game's events go through `Services::Report` with the profile that `OnStart` fills; tracked
 * events go through `OnTAEvent` with the super properties and, if `TimeEvent` came before, a
 * duration. Both take their time from `Services::Now`, which `SetTime` corrects. `OnEvent` tells
 * the publisher's SDK as well. Events that come before their uploader is started are dropped.
 */
#include "platform/QoDataAnalyticsManager.h"

#include "core/player/PlayerProfile.h"
#include "engine/object/Clock.h"
#include "engine/storage/Cipher.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Variables.h"
#include "net/ActionParam.h"
#include "platform/EventUploader.h"
#include "platform/QuilletSDKManager.h"
#include "services/OutsideService.h"
#include "settings/GameDefines.h"
#include "settings/VersionInfo.h"
#include "util/Time.h"

namespace {

constexpr const char* kDistinctId = "TADistinctID";

}

/// The two services: one follows the game's economy and missions, the other tracks single events.
struct QoDataAnalyticsManager::Services {
    // The gate for the events of the first service: with `OUT_SEA_PACKAGE` set none of them is
    // added.
    void Report(std::string_view name, const ActionParam& properties)
    {
        if (!GameDefines::OUT_SEA_PACKAGE) {
            game.Add(name, Now(), profile, properties);
        }
    }
    int64_t Now() const
    {
        // The device's clock plus the error that `SetTime` has found, in milliseconds since 1970.
        // If the device is 5 seconds slow, `clockError` is 5 seconds and makes up for it.
        return static_cast<int64_t>((DateTime::UtcNow() + clockError - Util::Time1970).TotalMilliseconds());
    }

    EventUploader game, tracking;
    ActionParam profile, superProperties; // go with every event of the first, of the second
    // By event name, the moment at which `TimeEvent` was called; the next event of that name takes
    // it out.
    Dict<std::string, double> timedSince;
    TimeSpan clockError;
};

QoDataAnalyticsManager::QoDataAnalyticsManager()
    : _services(std::make_unique<Services>())
{
}

// Defined here because `Services` must be complete where the `unique_ptr` deletes it; the header
// just declares it.
QoDataAnalyticsManager::~QoDataAnalyticsManager() = default;

// --- the game's statistics

void QoDataAnalyticsManager::StartGameAnalytics(std::string_view channel)
{
    _services->game.Start(OutsideService::Address("analytics_address"), Variables::GetText("analytics_key"));
    _services->profile.Set("channel", channel);
}

void QoDataAnalyticsManager::OnStart()
{
    constexpr int kGuest = 100;
    const PlayerProfile& player = PlayerProfile::Instance();
    // No player yet: the profile and `account_ID` stay as they are.
    if (player.ID == 0) {
        return;
    }
    // With a registration time the account is a text such as "42|3|East", made of player, game and
    // section; without one it is just "42".
    account_ID = player.RegisteTimeData >= 1
        ? Format("{0}|{1}|{2}", player.ID, VersionInfo::GameID, player.curSectionName)
        : ToText(player.ID);
    ActionParam& profile = _services->profile;
    profile.Set("account", account_ID);
    profile.Set("account_type", player.PlatformID == kGuest ? "anonymous" : "registered");
    profile.Set("name", player.Name);
    profile.Set("server", Format("{0}-{1}", player.curSectionName, GameDefines::BlockId));
    // Moves 0 and 1 to 1 and 2, and turns other values into 0.
    profile.Set("gender", player.Sex == 0 || player.Sex == 1 ? player.Sex + 1 : 0);
}

void QoDataAnalyticsManager::SetAccountLevel(int level)
{
    // Before `OnStart` has found a player, the level is dropped and not kept for later.
    if (!account_ID.empty()) {
        _services->profile.Set("level", level);
    }
}

void QoDataAnalyticsManager::OnChargeRequest(std::string_view order, std::string_view product, double money,
    std::string_view currency, double virtualAmount, std::string_view payment)
{
    _services->Report("charge_request",
        { { "order", order }, { "product", product }, { "money", money }, { "currency", currency },
            { "amount", virtualAmount }, { "payment", payment } });
}

void QoDataAnalyticsManager::OnChargeSuccess(std::string_view order)
{
    _services->Report("charge_success", { { "order", order } });
}

void QoDataAnalyticsManager::OnReward(int amount, std::string_view reason)
{
    _services->Report("reward", { { "amount", amount }, { "reason", reason } });
}

void QoDataAnalyticsManager::OnPurchase(std::string_view item, int count, int amount)
{
    _services->Report("purchase", { { "item", item }, { "count", count }, { "price", amount } });
}

void QoDataAnalyticsManager::OnUse(std::string_view item, int count)
{
    _services->Report("use", { { "item", item }, { "count", count } });
}

void QoDataAnalyticsManager::OnMissionBegin(const std::string& name)
{
    _services->Report("mission_begin", { { "mission", name } });
}

void QoDataAnalyticsManager::OnMissionCompleted(const std::string& name)
{
    _services->Report("mission_completed", { { "mission", name } });
}

void QoDataAnalyticsManager::OnMissionFailed(const std::string& name, const std::string& reason)
{
    _services->Report("mission_failed", { { "mission", name }, { "cause", reason } });
}

void QoDataAnalyticsManager::OnEvent(std::string_view name) { OnEvent(name, { { "value", 1 } }); }

void QoDataAnalyticsManager::OnEvent(std::string_view name, const ActionParam& properties)
{
    constexpr int kNamedEvent = 3;
    _services->Report(name, properties);
    // Outside `Report`, so the SDK hears of the event even when `OUT_SEA_PACKAGE` keeps it from
    // the service.
    OnEventNew(kNamedEvent, name);
}

void QoDataAnalyticsManager::OnEventNew(int type, std::string_view text)
{
    QuilletSDKManager::Instance().QUILLET_SDK_EVENT(type, text);
}

// --- tracking

void QoDataAnalyticsManager::Init()
{
    // Has to come first: until tracking is started, `OnTAEvent` drops what it gets.
    InitTA();
    TATrack("ta_app_start");
}

void QoDataAnalyticsManager::InitTA()
{
    _services->tracking.Start(OutsideService::Address("tracking_address"), Variables::GetText("tracking_app_id"));
    if (_services->tracking.Started()) {
        // Skipped without an address. Otherwise the id could be stored while "device_active" is
        // dropped, and a later start would no longer take the device for new.
        Identify();
    }
}

void QoDataAnalyticsManager::Identify()
{
    // Asked before `GetTADistinctID`, which stores the key; afterwards no device would look new.
    const bool isNew = !Preferences::HasKey(kDistinctId);
    // Set before the event below, so that this one carries the id too.
    _services->superProperties.Set("distinct_id", GetTADistinctID());
    if (isNew) {
        OnTAEvent("device_active", { { "device_id", GetTADistinctID() } });
    }
}

std::string QoDataAnalyticsManager::GetTADistinctID()
{
    if (!Preferences::HasKey(kDistinctId)) {
        // 16 random bytes make 32 hex digits. They are drawn once, and later calls read the stored
        // text.
        Preferences::SetString(kDistinctId, Text::ToHex(Cipher::Random(16)));
    }
    return Preferences::GetString(kDistinctId);
}

void QoDataAnalyticsManager::OnTAEvent(std::string_view name, const ActionParam& properties)
{
    // Leaves a running time measurement in place, as it returns before `timedSince` is read.
    if (!_services->tracking.Started()) {
        return;
    }
    // A copy, so that the duration goes with this event and not with those after it.
    ActionParam common = _services->superProperties;
    if (const auto since = _services->timedSince.Find(name)) {
        common.Set("duration", Clock::UnscaledNow() - *since);
        // A measurement counts for one event; the next of that name has no duration unless
        // `TimeEvent` is called again.
        _services->timedSince.Remove(name);
    }
    _services->tracking.Add(name, _services->Now(), common, properties);
}

void QoDataAnalyticsManager::TATrack(std::string_view name) { OnTAEvent(name, {}); }
void QoDataAnalyticsManager::TimeEvent(std::string_view name) { _services->timedSince.Set(name, Clock::UnscaledNow()); }
void QoDataAnalyticsManager::OnChestAdShown() { OnTAEvent("reward_video_enter", { { "slot_id", 2 } }); }
void QoDataAnalyticsManager::LogIn(int userId) { _services->superProperties.Set("account_id", ToText(userId)); }
void QoDataAnalyticsManager::LogOut() { _services->superProperties.Set("account_id", ""); }
void QoDataAnalyticsManager::SetTime()
{
    // The game's time in UTC minus the device's. Call it again when either clock is set anew, or
    // later events carry the old error.
    _services->clockError = Util::GetCurrentDateTime().ToUtc() - DateTime::UtcNow();
}

void QoDataAnalyticsManager::SetSuperProperties(const ActionParam& properties)
{
    for (const ActionParam::Row& row : properties.ToArray()) {
        // `visit` hands `Set` the value in its own type, so numbers stay numbers.
        std::visit([&](const auto& value) { _services->superProperties.Set(row.name, value); }, row.value);
    }
}
