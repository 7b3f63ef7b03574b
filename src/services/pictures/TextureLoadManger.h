#pragma once

#include "base/Callback.h"
#include "base/Dict.h"
#include "core/Manager.h"
#include "engine/object/Routine.h"
#include "tables/AssetTables.h"

#include <vector>

/// Pictures that don't ship with the program. A row of `TableTextureMainAsset` names the picture, its MD5 and the
/// address of a zip that holds it; an address without a host lies on the content server. A picture comes from memory,
/// from the device or from there, and is used only when it has that digest.
class TextureLoadManger : public SystemBasis<TextureLoadManger> {
public:
    /// Gets the name under which widgets can show the picture. It isn't called when there is none.
    using Result = Callback<const std::string&>;

    void Init() override { Initiziate(); }
    void Load(const DataTextureMainAsset& MainAsset, Result result);
    /// Out of memory; the file stays.
    void UnLoad(const DataTextureMainAsset& MainAsset);
    bool HasDownloadFinished() const { return !_download.Running(); }
    /// Starts one waiting download a second, the newest first, and one retry in ten seconds.
    void Update() override;

    /// Takes every picture on the device into memory, and tells their files' bytes by name.
    Dict<std::string, std::string> LoadLocalTextureAsset();
    /// Packs a folder with all below it, as the content server offers a picture.
    static bool CreateZip(std::string_view sourceFilePath, std::string_view destinationZipFilePath);

private:
    struct DownLoadAssetData {
        DataTextureMainAsset MainAsset;
        Result finishedEvent;
    };
    struct Failure {
        std::vector<DownLoadAssetData> requests;
        int retriesLeft = 0;
    };

    bool Deliver(const DownLoadAssetData& request);
    /// Forgets the pictures in memory and all that waits.
    void Initiziate();
    /// The name of the row's picture, if it is in memory with the row's digest.
    std::optional<std::string> getTexture(const DataTextureMainAsset& row) const;
    /// From the device into memory.
    bool ReadLocalTexture(const DataTextureMainAsset& row);
    /// Refuses bytes that are no picture or lack the row's digest.
    bool AddCacheTexture(const DataTextureMainAsset& row, std::string_view bytes);
    Routine Download(DownLoadAssetData request, bool isRetry);
    void RetryOne();

    Dict<std::string, std::string> _textureCache; // the digests of the pictures in memory, by name
    std::vector<DownLoadAssetData> downloadHandlerStack;
    Dict<uint32_t, Failure> errorDownloadHandlerQueue; // by row
    RoutineHandle _download;
    float _time = 0, _error_time = 0;
};
