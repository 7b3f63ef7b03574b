#pragma once

#include "base/Bytes.h"
#include "net/PackageHead.h"

#include <string>
#include <string_view>

/// Reads what every reply begins with, and makes the heartbeat.
class IHeadFormater {
public:
    virtual ~IHeadFormater() = default;

    /// A JSON reply; `body` becomes the text of its data.
    virtual bool TryParse(std::string_view data, PackageHead& head, std::string& body) = 0;
    /// A binary reply; `body` points into `data`.
    virtual bool TryParse(ByteView data, PackageHead& head, ByteView& body) = 0;
    /// Takes a message id, like any request.
    virtual Bytes BuildHearbeatPackage() = 0;
};

/// int32 length of the whole reply, int32 status, int32 message id, description, int32 action id, time, body. Texts are
/// an int32 length and UTF-8; a length below 1 is an empty text.
class DefaultHeadFormater final : public IHeadFormater {
public:
    bool TryParse(std::string_view data, PackageHead& head, std::string& body) override;
    bool TryParse(ByteView data, PackageHead& head, ByteView& body) override;
    Bytes BuildHearbeatPackage() override;
};
