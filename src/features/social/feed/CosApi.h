#pragma once

#include "base/Bytes.h"
#include "base/Callback.h"
#include "base/DateTime.h"
#include "core/PlayerManager.h"
#include "engine/object/Routine.h"

struct CosApiConfig {
    std::string Bucket, SecretyID, SecretyKey;
    int TokenTimeout = 3600; // seconds for which a signature holds
};

struct CosApiFile {
    int UserID = 0;
    std::string ModuleName, FileName;
    Bytes Buffer;
};

/// The object storage that keeps the pictures of posts. The server hands out its credentials; they are never logged or
/// stored, and go at logout. Settings: "storage_host" follows the bucket's name in addresses, "storage_project" begins
/// paths, "time_server" corrects the clock for signatures. Without a host, a content server on this machine plays it.
class CosApi : public PlayerManager<CosApi> {
public:
    /// A bucket whose name could lead to another host is refused.
    void SetConfig(CosApiConfig config);

    /// The public address, which a post tells others.
    std::string GetUrl(const CosApiFile& file) const;
    /// Where to really ask for a public address; empty when it isn't one of the storage.
    std::string Locate(std::string_view url) const;

    /// Reports once: true when the storage has taken every file.
    static Routine Upload(std::vector<CosApiFile> files, Callback<bool> onFinish);

    /// The header "Authorization" of a request of which no header or parameter is signed.
    std::string Sign(std::string_view method, std::string_view path, DateTime utc) const;

private:
    std::string Origin() const;
    void Put(const CosApiFile& file, Callback<bool> onFinish) const;

    CosApiConfig _config;
    TimeSpan _deltaTime; // the time server's lead over the device
};
