/*
 * Finds out where the player is and publishes it as "country,region". InitLocateInfo takes the
 * place remembered for his IP or else asks up to two addresses, of which the first usable answer
 * counts; it is translated unless the game runs in English. TranslateLocateInfo is a separate way
 * in: it translates a country or a city by itself, and RefreshPlayerLocate publishes the pair once
 * both are there. Only this pair is remembered for the IP.
 */
#include "app/GameRoot.h"

#include "core/player/PlayerData.h"
#include "engine/storage/Cipher.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Variables.h"
#include "engine/web/WebRequest.h"
#include "net/requests/ProfileRequests.h"
#include "services/MD5Utils.h"
#include "services/OutsideService.h"
#include "settings/GameDefines.h"

using OutsideService::TextAt;

namespace {

// These have to match the numbers of LanguageType, which is cast to int for the comparisons.
constexpr int kSimplified = 1, kEnglish = 2, kTraditional = 3;

/// The address comes from the server: the prefix keeps it from naming any other preference.
std::string PlaceKey() { return PlayerData::Instance().IP.empty() ? "" : "Locate," + PlayerData::Instance().IP; }

// Also serves as the callback of Translate, so translated and untranslated places take the same
// way.
void PublishPlace(const std::string& place)
{
    PlayerData::Instance().Province = place;
    NetManager::ReqeustUpdatePrivence(place);
}

std::string NewSalt()
{
    // 16 bytes give 32 hex digits, cut into groups of 8, 4, 4, 4 and 12. Digits, letters and
    // hyphens can stand in an address without escaping.
    const std::string hex = Text::ToHex(Cipher::Random(16));
    return Format("{0}-{1}-{2}-{3}-{4}", hex.substr(0, 8), hex.substr(8, 4), hex.substr(12, 4), hex.substr(16, 4),
        hex.substr(20));
}

// Takes the address by value, since the routine outlives its caller's string. Without a
// translation the callback isn't called, and nothing is published.
Routine yieldTranslate(std::string url, Callback<const std::string&> callback)
{
    const Ref<WebRequest> request = OutsideService::Get(url);
    co_await Finished(request);
    if (const std::string translated = TextAt(*request, "/translateResult/0/0/tgt"); !translated.empty()) {
        callback(translated);
    }
}

}

void GameRoot::InitLocateInfo()
{
    const std::vector<std::string> known = Text::Split(Preferences::GetString(PlaceKey()), ",");
    // Anything but exactly two parts, such as an empty text for an unknown IP, counts as not known
    // and leads to a new lookup.
    if (known.size() == 2) {
        // The country goes in directly and first, because SetCity publishes the pair at once.
        Root()->_countryValue = known[0];
        SetCity(known[1]);
    } else if (!GameDefines::APPLE_AUDIT && !getUri()[0].empty()) {
        // Reset before the routines start: each of them gives up when it finds the flag set.
        Root()->_geoByIpSuccess = false;
        for (const int id : { 1, 2, 0 }) {
            StartOnApp(Root().Get(), Root()->goThread(id));
        }
    }
}

std::array<std::string, 2> GameRoot::getUri()
{
    const auto uri = [](std::string_view setting) {
        return OutsideService::Address(setting,
            "check?access_key=" + Text::EscapeUrl(Variables::GetText("location_key")) + "&output=json&legacy=1");
    };
    const std::string first = uri("location_address"), second = uri("location_second_address");
    // With no second address the first one is simply asked again.
    return { first, second.empty() ? first : second };
}

/// 1 and 2 ask the address of their number, one after the other; 0 reports when neither has answered.
Routine GameRoot::goThread(int id)
{
    constexpr float kBetweenTries = 2, kPatience = 16;
    // Number 1 starts at once, 2 after 2 seconds, and 0 looks at the outcome after 16.
    co_await Seconds(id == 0 ? kPatience : kBetweenTries * static_cast<float>(id - 1));
    if (_geoByIpSuccess) {
        co_return;
    }
    if (id == 0) {
        Log::Error("地理获取失败，所有链接都没返回");
        co_return;
    }
    Log::Info("TAG: 请求地理位置一次，localIP：{0}", PlayerData::Instance().IP);
    const Ref<WebRequest> request = OutsideService::Get(getUri().at(static_cast<size_t>(id - 1)));
    co_await Finished(request);
    const std::string country = TextAt(*request, "/country_name"), region = TextAt(*request, "/region_name");
    if (request->Text().empty()) {
        Log::Error("地理获取失败，msg为null,{0}", id);
    } else if (country.empty() && region.empty()) {
        // Both requests can be under way together, as the flag is tested only before sending. The
        // exchange lets the first usable answer through and drops the later one. One of the two
        // names is enough for an answer to count.
        Log::Error("地理获取失败，没返回city:{0},{1}", id, request->Text());
    } else if (!std::exchange(_geoByIpSuccess, true)) {
        const std::string place = country + "," + region;
        static_cast<int>(GameConfige::languageType) == kEnglish ? PublishPlace(place) : Translate(place, &PublishPlace);
    }
}

void GameRoot::SetCity(std::string_view name)
{
    Root()->_cityValue = name;
    RefreshPlayerLocate();
}

void GameRoot::SetCountry(std::string_view name)
{
    Root()->_countryValue = name;
    RefreshPlayerLocate();
}

void GameRoot::RefreshPlayerLocate()
{
    const GameRoot& root = *Root();
    // The two translations may arrive in either order; the first one only waits here for the
    // other.
    if (root._countryValue.empty() || root._cityValue.empty()) {
        return;
    }
    const std::string place = root._countryValue + "," + root._cityValue;
    // The first place stored for an IP stays. Without an IP there is no key, and the place is
    // published but not remembered.
    if (const std::string key = PlaceKey(); !key.empty() && !Preferences::HasKey(key)) {
        Preferences::SetString(key, place);
    }
    PublishPlace(place);
}

void GameRoot::TranslateLocateInfo(std::string_view name, bool isCity)
{
    // Copies the name, because the routine goes on after the caller's text may be gone.
    StartOnApp(Root().Get(), goTranslate(std::string(name), isCity));
}

Routine GameRoot::goTranslate(std::string key, bool isCity)
{
    const int language = static_cast<int>(GameConfige::languageType);
    const char* target = language == kSimplified ? "zh" : language == kTraditional ? "cht" : "auto";
    const std::string appId = Variables::GetText("translation_app_id"), salt = NewSalt();
    // The signature covers the name as it is, while the address carries it escaped. Name, app id
    // and salt have to be the same in both, so they are fixed before either is built. The key goes
    // only into the digest.
    const std::string sign = MD5Utils::Encrypt(AsBytes(appId + key + salt + Variables::GetText("translation_key")));
    const std::string url = OutsideService::Address("translation_address",
        Format("api/trans/vip/translate?q={0}&from=en&to={1}&appid={2}&salt={3}&sign={4}", Text::EscapeUrl(key), target,
            Text::EscapeUrl(appId), salt, sign));
    if (url.empty()) {
        co_return;
    }
    const Ref<WebRequest> request = OutsideService::Get(url);
    co_await Finished(request);
    // The server's cache serves all players: it gets a translation or nothing.
    if (const std::string name = TextAt(*request, "/trans_result/0/dst"); !name.empty()) {
        NetManager::RequestSetLanguageCache(key, name);
        isCity ? SetCity(name) : SetCountry(name);
    }
}

void GameRoot::Translate(std::string_view text, Callback<const std::string&> callback)
{
    // The comma is widened before escaping: "France,Lyon" is sent as the escaped form of
    // "France,.,Lyon".
    const std::string url = OutsideService::Address("free_translation_address",
        "translate?doctype=json&type=AUTO&i=" + Text::EscapeUrl(Text::Replace(text, ",", ",.,")));
    // Without an address nothing starts, and the callback is dropped uncalled.
    if (!url.empty()) {
        StartOnApp(Root().Get(), yieldTranslate(url, std::move(callback)));
    }
}
