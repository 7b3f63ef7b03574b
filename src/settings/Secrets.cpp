#include "settings/Secrets.h"

#include "base/Text.h"
#include "engine/storage/Cipher.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"

#include <filesystem>

namespace {

std::string KeyPath() { return Files::DataRoot() + "/device.key"; }

/// Made once on each device and kept beside the preferences, so that a copied preference file tells no secret. Nothing
/// while it can't be read: with another one all that was kept would be lost.
std::optional<Bytes> DeviceKey()
{
    constexpr size_t kLength = 32;
    const std::optional<std::string> stored = Files::Read(KeyPath());
    if (stored && stored->size() == kLength) {
        return Bytes(stored->begin(), stored->end());
    }
    std::error_code error;
    if (!stored && (std::filesystem::exists(KeyPath(), error) || error)) {
        Log::Warning("{0} can't be read", KeyPath());
        return std::nullopt;
    }
    const Bytes key = Cipher::Random(kLength);
    return Files::Write(KeyPath(), AsText(key)) ? std::optional(key) : std::nullopt;
}

}

bool Secrets::Set(std::string_view key, std::string_view value)
{
    const std::optional<Bytes> deviceKey = DeviceKey();
    if (deviceKey) {
        Preferences::SetString(key, Text::ToBase64(Cipher::EncryptAes(AsBytes(value), *deviceKey)));
    }
    return deviceKey.has_value();
}

std::string Secrets::Get(std::string_view key)
{
    const Bytes secret = Text::FromBase64(Preferences::GetString(key));
    const std::optional<Bytes> deviceKey = secret.empty() ? std::nullopt : DeviceKey();
    const std::optional<Bytes> plain = deviceKey ? Cipher::DecryptAes(secret, *deviceKey) : std::nullopt;
    return plain ? std::string(plain->begin(), plain->end()) : std::string();
}

void Secrets::SetAside(std::string_view key)
{
    Preferences::SetString(std::string(key) + ".old", Preferences::GetString(key));
    Preferences::DeleteKey(key);
    if (!DeviceKey()) {
        std::error_code ignored;
        std::filesystem::rename(KeyPath(), KeyPath() + ".old", ignored);
    }
}
