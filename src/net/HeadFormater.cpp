/*
 * Splits a reply into its head and body, from JSON or from binary, and builds the heartbeat
 * request. The binary form is read front to back by a small cursor that checks the remaining size
 * before each step. Callers get their head and body replaced only when the whole head could be
 * read.
 */
#include "net/HeadFormater.h"

#include "base/Json.h"
#include "net/NetWriter.h"

#include <cstring>
#include <nlohmann/json.hpp>

namespace {

/// Takes values from the front of a span; false once one doesn't fit.
struct HeadReader {
    bool Take(int32_t& value)
    {
        if (rest.size() < sizeof(value)) {
            return false;
        }
        // Copied bytewise, since the front of the span needn't be aligned for an int.
        std::memcpy(&value, rest.data(), sizeof(value));
        rest = rest.subspan(sizeof(value));
        return true;
    }
    bool Take(std::string& text)
    {
        int32_t length = 0;
        // A negative length must skip the size test, as the cast would make it huge; it is taken
        // as an empty text below.
        if (!Take(length) || (length > 0 && static_cast<size_t>(length) > rest.size())) {
            return false;
        }
        const size_t size = static_cast<size_t>(std::max(length, 0));
        text = AsText(rest.first(size));
        rest = rest.subspan(size);
        return true;
    }

    ByteView rest;
};

}

bool DefaultHeadFormater::TryParse(std::string_view data, PackageHead& head, std::string& body)
{
    try {
        const auto reply = ReadJson<nlohmann::json>(data);
        PackageHead read;
        // Missing fields fall back to 0 and an empty text. A reply that isn't an object throws and
        // ends as false.
        read.StatusCode = reply.value("StateCode", 0);
        read.Description = reply.value("StateDescription", "");
        // The data is written out as JSON again, so a plain string keeps its quotes.
        body = reply.contains("Data") ? reply["Data"].dump() : "";
        head = std::move(read);
        return true;
    } catch (const nlohmann::json::exception&) {
        return false;
    }
}

bool DefaultHeadFormater::TryParse(ByteView data, PackageHead& head, ByteView& body)
{
    HeadReader reader { data };
    PackageHead read;
    int32_t length = 0;
    // The order of the reads is the order on the wire. The length includes its own four bytes:
    // with both texts and the body empty, a reply has 24 bytes and must say 24.
    if (!reader.Take(length) || length < 0 || static_cast<size_t>(length) != data.size()
        || !reader.Take(read.StatusCode) || !reader.Take(read.MsgId) || !reader.Take(read.Description)
        || !reader.Take(read.ActionId) || !reader.Take(read.StrTime)) {
        return false;
    }
    head = std::move(read);
    body = reader.rest;
    return true;
}

Bytes DefaultHeadFormater::BuildHearbeatPackage()
{
    NetWriter& writer = NetWriter::Instance();
    writer.writeInt32("actionId", 1);
    Bytes request = writer.PostData(false);
    // The writer is shared, so the next request would otherwise begin with the heartbeat's field.
    writer.resetData();
    return request;
}
