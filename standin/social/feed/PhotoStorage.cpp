/*
 * Stands in for the storage service to which the client uploads its photos and from which it loads
 * them. `Answer` takes the requests whose path has the photo folder in it: a PUT is checked for
 * its signature and kept as a file, anything else is read back. Pictures of sample posts are no
 * files but are drawn from their number on request. The key for signing lives as long as the
 * process.
 */
#include "standin/social/feed/PhotoStorage.h"

#include "base/DateTime.h"
#include "base/Text.h"
#include "engine/render/Image.h"
#include "engine/storage/Cipher.h"
#include "engine/storage/Files.h"

namespace {

constexpr std::string_view kPhotoFolder = "/friendPhoto/", kSamplePrefix = "sample-";

std::string SignedPart(std::string_view authorization, const std::string& key)
{
    for (const std::string_view pair : Text::SplitViews(authorization, '&')) {
        // The "=" belongs to the comparison so that a longer key with the same beginning doesn't
        // match. A part that isn't there comes back empty.
        if (pair.starts_with(key + "=")) {
            return std::string(pair.substr(key.size() + 1));
        }
    }
    return {};
}

bool IsSignedUpload(const HttpServer::Request& request)
{
    constexpr int64_t kSlack = 300; // seconds by which clocks may differ
    const auto header = request.headers.find("authorization");
    const std::string text = header == request.headers.end() ? "" : header->second;
    const std::string keyTime = SignedPart(text, "q-key-time");
    const auto times = Text::SplitViews(keyTime, ';');
    const int64_t now = DateTime::UtcNow().UnixSeconds();
    // The key time is "start;end" in Unix seconds. With "1000;2000" an upload passes from 700 to
    // 2000, as the slack applies to the start only.
    if (times.size() != 2 || now + kSlack < NumberOr<int64_t>(times[0]) || now > NumberOr<int64_t>(times[1])) {
        return false;
    }
    const auto hmac = [](std::string_view key, std::string_view message) {
        return Text::ToHex(Cipher::HmacSha1(AsBytes(key), AsBytes(message)));
    };
    // Method, path, and two empty lines for parameters and headers, so the client must sign
    // without listing any of those.
    const std::string digest = Text::ToHex(Cipher::Sha1(AsBytes("put\n" + request.path + "\n\n\n")));
    return SignedPart(text, "q-ak") == PhotoStorage::kKeyId
        && SignedPart(text, "q-signature")
        == hmac(hmac(PhotoStorage::SecretKey(), keyTime), "sha1\n" + keyTime + "\n" + digest + "\n");
}

}

const std::string& PhotoStorage::SecretKey()
{
    constexpr size_t kKeyBytes = 16;
    // Made at the first use and 32 hex digits long. After a restart, uploads signed with the
    // former key are refused.
    static const std::string key = Text::ToHex(Cipher::Random(kKeyBytes));
    return key;
}

std::string PhotoStorage::Sample(int number)
{
    constexpr int kSide = 256;
    static constexpr const char* kSitters[] = { "panda", "fox", "penguin", "sloth", "tiger", "koala", "cat", "hippo" };
    // The cast keeps the index within the list for a negative number too. Number 10 gives 10 % 8 =
    // 2, the penguin.
    const char* sitter = kSitters[static_cast<unsigned>(number) % std::size(kSitters)];
    const std::string drawing = Files::ReadContent(Format("pictures/animals/portrait-{0}.svg", sitter)).value_or("");
    const std::optional<Image> picture = Image::DecodeSvg(AsBytes(drawing), kSide, kSide);
    return picture ? std::string(AsText(picture->ToPng())) : "";
}

std::string PhotoStorage::SampleAddress(int number)
{
    // Has to contain the folder and the prefix by which `Answer` knows a sample again.
    return Format("https://{0}.storage.invalid/game/0{1}{2}{3}", kBucket, kPhotoFolder, kSamplePrefix, number);
}

std::optional<HttpServer::Reply> PhotoStorage::Answer(const HttpServer::Request& request, const std::string& folder)
{
    constexpr size_t kLargest = 1 << 20;
    if (!Text::Contains(request.path, kPhotoFolder)) {
        // Not a photo's path, so the request is left to the caller.
        return std::nullopt;
    }
    // The hash gives every path a flat name of 40 hex digits, so that slashes in the path make no
    // folders.
    const std::string file = folder + "/" + Text::ToHex(Cipher::Sha1(AsBytes(request.path)));
    if (request.method == "PUT") {
        // Up to 1048576 bytes are taken; one more is refused like a wrong signature.
        if (!IsSignedUpload(request) || request.body.size() > kLargest) {
            return HttpServer::Reply { .status = 403 };
        }
        return HttpServer::Reply { .status = Files::Write(file, request.body) ? 200 : 500 };
    }
    const std::string name = request.path.substr(request.path.rfind('/') + 1);
    const std::optional<std::string> picture
        = name.starts_with(kSamplePrefix) ? Sample(NumberOr(name.substr(kSamplePrefix.size()))) : Files::Read(file);
    return picture ? HttpServer::Reply { .body = *picture } : HttpServer::Reply { .status = 404 };
}
