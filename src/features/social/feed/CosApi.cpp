/*
 * Uploads files to an object storage with signed requests, and turns public addresses of its files
 * into those to ask. Upload first measures the clock's error with a time server, if one is set,
 * then calls Put for each file; Put gets its address through GetUrl and Locate and its
 * Authorization header from Sign. SetConfig has to come first: with an empty bucket Locate returns
 * nothing, and Put reports failure without sending.
 */
#include "features/social/feed/CosApi.h"

#include "base/Log.h"
#include "base/Text.h"
#include "engine/object/Clock.h"
#include "engine/storage/Cipher.h"
#include "engine/storage/Variables.h"
#include "engine/web/UdpSocket.h"
#include "services/MainUtil.h"
#include "services/OutsideService.h"
#include "settings/GameDefines.h"

namespace {

constexpr size_t kTimePacketSize = 48;

bool ConsistsOf(std::string_view text, std::string_view signs)
{
    return std::ranges::all_of(
        text, [&](unsigned char c) { return (c < 128 && std::isalnum(c)) || signs.find(c) != signs.npos; });
}

std::string GetPath(const CosApiFile& file)
{
    return Format(
        "/{0}/{1}/{2}/{3}", Variables::GetText("storage_project", "game"), file.UserID, file.ModuleName, file.FileName);
}

std::string GetSHA1(std::string_view message) { return Text::ToHex(Cipher::Sha1(AsBytes(message))); }

std::string GetHMACSHA1(std::string_view key, std::string_view message)
{
    return Text::ToHex(Cipher::HmacSha1(AsBytes(key), AsBytes(message)));
}

/// When a time server sent its answer: seconds since 1900, and their fraction.
DateTime TransmitTime(const Bytes& answer)
{
    constexpr size_t kSecondsAt = 40, kFractionAt = 44;
    const auto word = [&](size_t at) {
        return uint32_t { answer[at] } << 24 | answer[at + 1] << 16 | answer[at + 2] << 8 | answer[at + 3];
    };
    // The bytes 00 00 0E 10 make 3600 seconds, one hour into 1900; a fraction of 0x80000000 adds
    // half a second. The caller must have checked that all 48 bytes are there.
    return DateTime(1900, 1, 1).AddSeconds(word(kSecondsAt) + word(kFractionAt) / 0x1p32);
}

}

void CosApi::SetConfig(CosApiConfig config)
{
    if (!ConsistsOf(config.Bucket, "-") || !ConsistsOf(config.SecretyID, "-_")) {
        Log::Warning("The storage's credentials are malformed");
        config = {};
    }
    _config = std::move(config);
}

std::string CosApi::Origin() const
{
    const std::string host = Variables::GetText("storage_host");
    // The host is joined straight to the bucket's name, so the setting must bring its own leading
    // dot.
    return "https://" + _config.Bucket + (host.empty() ? ".storage.invalid" : host);
}

std::string CosApi::GetUrl(const CosApiFile& file) const
{
    return GameDefines::APPLE_AUDIT ? "" : Origin() + GetPath(file);
}

std::string CosApi::Locate(std::string_view url) const
{
    // Older clients post the same addresses without TLS.
    const std::string secure = url.starts_with("http://") ? "https" + std::string(url.substr(4)) : std::string(url);
    const std::string origin = Origin();
    // The slash matters: without it, a longer host name that merely begins with this origin would
    // match too.
    if (_config.Bucket.empty() || !secure.starts_with(origin + "/")) {
        return {};
    }
    const std::string path = secure.substr(origin.size());
    if (!ConsistsOf(path, "/-_.") || Text::Contains(path, "..")) {
        return {};
    }
    if (!Variables::GetText("storage_host").empty()) {
        return secure;
    }
    const std::string standIn = Variables::GetText("ContentAddress");
    return standIn.starts_with("http://127.0.0.1:") ? OutsideService::Address("ContentAddress", path.substr(1)) : "";
}

std::string CosApi::Sign(std::string_view method, std::string_view path, DateTime utc) const
{
    // At second 1000 with a timeout of 3600 this is "1000;4600", the span in which the signature
    // holds.
    const std::string keyTime = Format("{0};{1}", utc.UnixSeconds(), utc.UnixSeconds() + _config.TokenTimeout);
    // The empty lines stand for the parameters and headers, whose lists are empty in the result
    // below too; signing one would mean changing both places.
    const std::string request = GetSHA1(Format("{0}\n{1}\n\n\n", method, path));
    // The secret key signs only the time span; the hex text of that is the key for the request's
    // own signature.
    const std::string signature
        = GetHMACSHA1(GetHMACSHA1(_config.SecretyKey, keyTime), Format("sha1\n{0}\n{1}\n", keyTime, request));
    return Format("q-sign-algorithm=sha1&q-ak={0}&q-sign-time={1}&q-key-time={1}&q-header-list=&q-url-param-list="
                  "&q-signature={2}",
        _config.SecretyID, keyTime, signature);
}

void CosApi::Put(const CosApiFile& file, Callback<bool> onFinish) const
{
    const std::string address = Locate(GetUrl(file));
    if (address.empty()) {
        Log::Warning("CosApi is not inited!");
        onFinish(false);
        return;
    }
    MainUtil::Put(address,
        { { "Content-Type", "application/octet-stream" },
            { "Content-Disposition", "attachment;filename=" + file.FileName },
            { "Authorization", Sign("put", GetPath(file), DateTime::UtcNow() + _deltaTime) } },
        file.Buffer, std::move(onFinish));
}

// Takes the files by value, since they must live on while the coroutine waits for frames.
Routine CosApi::Upload(std::vector<CosApiFile> files, Callback<bool> onFinish)
{
    constexpr int kTimePort = 123;
    constexpr uint8_t kClientOfVersion3 = 0x1B;
    constexpr double kPatience = 1; // seconds; then the last known lead serves
    if (const std::string host = Variables::GetText("time_server"); !host.empty()) {
        UdpSocket socket;
        Bytes question(kTimePacketSize);
        question[0] = kClientOfVersion3;
        socket.Open(host, kTimePort);
        socket.Send(question);
        // Ends at the first answer of full length, on failure or after a second; without an answer
        // _deltaTime keeps its value.
        for (const double end = Clock::UnscaledNow() + kPatience; Clock::UnscaledNow() < end && !socket.Failed();) {
            co_await NextFrame();
            if (const auto answer = socket.Receive(); answer && answer->size() >= kTimePacketSize) {
                // A server at 12:00:05 and a device at 12:00:00 give 5 seconds, which Put adds to
                // the time it signs with.
                Instance()._deltaTime = TransmitTime(*answer) - DateTime::UtcNow();
                break;
            }
        }
    }
    if (files.empty()) {
        onFinish(false);
    }
    // Shared by the callbacks, which may come after this routine has ended. The last one reports:
    // true, false, true gives false at the third, and nothing before.
    const auto results = MakePtr<std::vector<bool>>();
    for (const CosApiFile& file : files) {
        Instance().Put(file, [results, onFinish, count = files.size()](bool done) {
            results->push_back(done);
            if (results->size() == count) {
                onFinish(std::ranges::count(*results, false) == 0);
            }
        });
    }
}
