/*
 * Makes and keeps the ids that a guest and a device go by, and tells the address type of a server.
 * Draw supplies random text for both ids. The guest's id is kept in Secrets, the device's in
 * Preferences through Stored, so later calls find the same one. IPV6Converter works on text alone:
 * getIPType splits what GetIPv6 has joined.
 */
#include "net/NetHelper.h"

#include "engine/storage/Cipher.h"
#include "engine/storage/Preferences.h"
#include "settings/Secrets.h"

namespace {

constexpr std::string_view kGuestKey = "guest_guid";
constexpr std::string_view kCapitals = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ";
constexpr std::string_view kLetters = "0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ";

/// Nobody may guess a guest's id, so it isn't drawn from the game's generators.
std::string Draw(size_t count, std::string_view characters)
{
    // With 62 characters this is 4 * 62 = 248. Bytes 248 to 255 are dropped, or the first eight
    // characters would each have five chances in 256 instead of four.
    const size_t fair = 256 / characters.size() * characters.size(); // above it the first characters would win
    std::string text;
    // Dropped bytes leave the text short, so more are drawn until the count is reached.
    while (text.size() < count) {
        for (const uint8_t byte : Cipher::Random(count)) {
            if (byte < fair && text.size() < count) {
                text += characters[byte % characters.size()];
            }
        }
    }
    return text;
}

/// What was stored under the key, or `make()`, which then is.
template <class F> std::string Stored(std::string_view key, F&& make)
{
    if (!Preferences::HasKey(key)) {
        // `make` runs only while the key is missing; drawing anew on each call would change the
        // id.
        Preferences::SetString(key, make());
    }
    return Preferences::GetString(key);
}

}

std::string NetHelper::GenerateGUID()
{
    // Together with the three letters of kStart this gives an id of 32 characters.
    constexpr size_t kRandom = 29;
    constexpr std::string_view kStart = "GUE";
    if (std::string id = Secrets::Get(kGuestKey); id.starts_with(kStart)) {
        return id;
    }
    const std::string kept = Preferences::GetString(kGuestKey);
    if (kept.starts_with(kStart)) { // earlier versions kept it in the clear
        Secrets::Set(kGuestKey, kept);
        return kept;
    }
    const std::string fresh = std::string(kStart) + Draw(kRandom, kLetters);
    // A kept value without the prefix ends here before anything is stored. An id that can't be
    // stored isn't handed out either, as the next call would draw another.
    if (!kept.empty() || !Secrets::Set(kGuestKey, fresh)) {
        return {};
    }
    SHOW_GUEST_ID_BACKUP_SCREENSHOT = true;
    return fresh;
}

void NetHelper::SetGuestAside() { Secrets::SetAside(kGuestKey); }

std::string NetHelper::getMacAddress()
{
    // Not read from any hardware: 39 digits and capitals, drawn once.
    constexpr int kLength = 39;
    return Stored("mac_address", [] { return getString(kLength); });
}

// A negative count becomes 0 and gives an empty text; cast directly, it would turn into a huge
// size.
std::string NetHelper::getString(int count) { return Draw(static_cast<size_t>(std::max(count, 0)), kCapitals); }

std::string IPV6Converter::GetIPv6(std::string_view host, std::string_view) { return std::string(host) + "&&ipv4"; }

void IPV6Converter::getIPType(
    std::string_view serverIp, std::string_view serverPorts, std::string& newServerIp, int& mIPType)
{
    // The host `h` comes back as `h&&ipv4` and splits into `h` and `ipv4`, so the address stays as
    // given and the type is kIPv4.
    const auto parts = Text::Split(GetIPv6(serverIp, serverPorts), "&&");
    const bool isIPv6 = parts.size() > 1 && parts[1] == "ipv6";
    newServerIp = isIPv6 ? parts[0] : std::string(serverIp);
    mIPType = isIPv6 ? kIPv6 : kIPv4;
}
