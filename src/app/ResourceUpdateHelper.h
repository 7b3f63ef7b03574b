#pragma once

#include "app/VersionFile.h"
#include "base/Bytes.h"
#include "base/Dict.h"
#include "core/EventParam.h"
#include "core/Manager.h"
#include "engine/object/Routine.h"

#include <string>
#include <string_view>
#include <vector>

/// `EID_ResourceUpdate_ProgressMSG` and `…ApplyForceDownloadApk`: what the update does now.
struct ResourceUpdateInfoDisplay : EventParam {
    std::string _msg;
    float _progress = 1; // 0 to 1
};

/// Brings the tables up to date before the login: asks the content server for the program's version, compares the index
/// of the tables with the one on the device, loads what has changed and shows the bulletin.
///
/// The device changes only when everything has arrived and is what the index says: first the tables, then the index. An
/// update that doesn't get on is begun anew from the login scene.
class ResourceUpdateHelper : public SystemBasis<ResourceUpdateHelper> {
public:
    /// Table name → digest of its file.
    using Index = Dict<std::string, std::string>;

    void StartUpdate();
    const std::string& BulletinMSG() const { return _bulletin; }
    const std::string& BulletingMSG2() const { return _bulleting_2; }
    std::string BulletingMsg_Channel;
    bool Running() const { return _seconds > 0; }

    void Init() override { Reset(); }
    void Update() override;
    /// Ends an update that runs.
    void Reset() override;

    /// Names that would lead out of the tables' folder are left out; the first digest of a name counts.
    static Index GetAssetIDX(std::string_view text);

private:
    struct File {
        std::string path; // below the data folder, and on the server
        std::string digest;
        Bytes bytes {};
    };

    Routine Run();
    Routine VerifyVersion();
    Routine OfferPackage(std::string version, std::string address);
    Routine LoadIndex();
    Routine LoadTables();
    Routine LoadBulletin();

    void Apply(const VersionFile& file);
    void OfferNewVersion(const VersionFile& file);
    void Compare();
    void Store();

    static void Report(std::string msg, float progress = 1);

    float _seconds = 0; // left until the update counts as stuck; 0: none runs
    bool _goesOn = false; // the step that ended allows the next one
    std::string _remote_asset_idx;
    std::vector<File> _file_to_update;
    std::vector<std::string> _file_to_delete; // likewise
    std::string _bulletin;
    std::string _bulleting_2;
};
