#pragma once

#include "engine/web/WebRequest.h"
#include "net/SocketConnect.h"

/// An exchange over HTTP.
class HttpPackage : public NetPackage {
public:
    /// Why there is no reply to read; empty when there is one.
    std::string error() const { return IsOverTime ? "http request over time" : WwwObject->Error(); }
    /// The reply's bytes, unpacked; nothing when they are damaged.
    std::optional<Bytes> GetResponse() const;

    bool IsOverTime = false;
    Ref<WebRequest> WwwObject;
};
