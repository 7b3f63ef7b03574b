#include "settings/Secrets.h"

#include "base/Text.h"
#include "engine/storage/Cipher.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"

namespace {

/// Made once on each device and kept beside the preferences, so that a copied preference file tells no secret.
Bytes DeviceKey()
{
    constexpr size_t kLength = 32;
    const std::string path = Files::DataRoot() + "/device.key";
    if (const auto stored = Files::Read(path); stored && stored->size() == kLength) {
        return Bytes(stored->begin(), stored->end());
    }
    Bytes key = Cipher::Random(kLength);
    Files::Write(path, std::string(key.begin(), key.end()));
    return key;
}

}

void Secrets::Set(std::string_view key, std::string_view value)
{
    Preferences::SetString(key, Text::ToBase64(Cipher::EncryptAes(AsBytes(value), DeviceKey())));
}

std::string Secrets::Get(std::string_view key)
{
    const Bytes secret = Text::FromBase64(Preferences::GetString(key));
    const std::optional<Bytes> plain = secret.empty() ? std::nullopt : Cipher::DecryptAes(secret, DeviceKey());
    return plain ? std::string(plain->begin(), plain->end()) : std::string();
}
