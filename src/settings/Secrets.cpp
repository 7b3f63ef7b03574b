#include "settings/Secrets.h"

#include "base/Text.h"
#include "engine/storage/Cipher.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"

#include <filesystem>

namespace {

constexpr size_t kKeyLength = 32;

std::string KeyPath() { return Files::DataRoot() + "/device.key"; }
/// The key again, with its digest: it tells which of the two is whole when they differ.
std::string CopyPath() { return KeyPath() + ".copy"; }

std::string WithDigest(std::string_view key)
{
    const auto digest = Cipher::Md5(AsBytes(key));
    return std::string(key) + std::string(AsText(digest));
}

std::optional<std::string> StoredKey()
{
    const std::string copy = Files::Read(CopyPath()).value_or("");
    const std::string copied = copy.substr(0, kKeyLength);
    const std::optional<std::string> key = Files::Read(KeyPath());
    if (copied.size() == kKeyLength && copy == WithDigest(copied)) {
        return copied;
    }
    return key && key->size() == kKeyLength ? key : std::nullopt;
}

bool CanNotBeRead(const std::string& path)
{
    std::error_code error;
    return !Files::Read(path) && (std::filesystem::exists(path, error) || error);
}

/// Made once on each device and kept beside the preferences, so that a copied preference file tells no secret. Nothing
/// while it can't be read: with another one all that was kept would be lost.
std::optional<Bytes> DeviceKey()
{
    std::optional<std::string> key = StoredKey();
    if (!key && (CanNotBeRead(KeyPath()) || CanNotBeRead(CopyPath()))) {
        Log::Warning("{0} can't be read", KeyPath());
        return std::nullopt;
    }
    const bool isNew = !key;
    if (isNew) {
        key = AsText(Cipher::Random(kKeyLength));
    }
    const auto keep = [](const std::string& path, const std::string& bytes) {
        return CanNotBeRead(path) || Files::Read(path) == bytes || Files::Write(path, bytes);
    };
    const bool isKept = keep(KeyPath(), *key) && keep(CopyPath(), WithDigest(*key));
    return isKept || !isNew ? std::optional(Bytes(key->begin(), key->end())) : std::nullopt;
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
    const std::string value = plain ? std::string(plain->begin(), plain->end()) : std::string();
    return Text::IsValidUtf8(value) ? value : std::string(); // by chance another key's bytes end as they should
}

void Secrets::SetAside(std::string_view key)
{
    Preferences::SetString(std::string(key) + ".old", Preferences::GetString(key));
    Preferences::DeleteKey(key);
    if (!DeviceKey()) {
        for (const std::string& path : { KeyPath(), CopyPath() }) {
            std::error_code ignored;
            std::filesystem::rename(path, path + ".old", ignored);
        }
    }
}
