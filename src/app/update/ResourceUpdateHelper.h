#pragma once

#include "app/update/VersionFile.h"
#include "base/Dict.h"
#include "core/EventParam.h"
#include "core/Manager.h"
#include "engine/object/Routine.h"

#include <string>
#include <string_view>
#include <vector>

class URLRequest;
class WebRequest;

/// `EID_ResourceUpdate_ProgressMSG` and the two offers of an update: what the update does now.
struct ResourceUpdateInfoDisplay : EventParam {
    std::string _msg;
    float _progress = 1; // 0 to 1
};

enum EBootstrapStep : int {
    EBS_Bulletin = 0,
    EBS_VerifyAppVersion = 1,
    EBS_VerifyResVersion = 2,
    EBS_UpdateResource = 3,
    EBS_End = 6,
};

/// Brings the tables up to date before the login: asks the content server for the program's version, compares the index
/// of the tables with the one on the device, loads what has changed and fetches the bulletin.
///
/// The device changes only when everything has arrived and is what the index says: first the tables, then the index. An
/// update that doesn't get on is begun anew from the login scene.
class ResourceUpdateHelper : public SystemBasis<ResourceUpdateHelper> {
public:
    struct Table {
        std::string digest; // of its file
        int64_t size = 0;
    };
    using Index = Dict<std::string, Table>; // by name

    void StartUpdate();
    /// The step begins in the next frame.
    void ChangeToNext(EBootstrapStep step);
    /// Compares the two indexes, once the program's own tables are on the device.
    void RequestAssetIDX_Step2();

    const std::string& BulletinMSG() const { return _bulletin; }
    const std::string& BulletingMSG2() const { return _bulleting_2; }
    std::string BulletingMsg_Channel;

    void Init() override { Reset(); }
    void Update() override;
    /// Ends an update that runs.
    void Reset() override;

    /// Names that would lead out of the tables' folder are left out; the first digest of a name counts.
    static Index GetAssetIDX(std::string_view text);

private:
    struct File {
        std::string name;
        Table offered; // as the server's index has it
        std::string refused; // digest of what came in its place, now or in the last update
        std::string bytes {};
    };

    bool IsStuck();
    void EnterStep();
    void Ask();
    template <auto Method> void Fetch(std::string_view address);

    void OnVersion(const WebRequest& reply);
    void Apply(const VersionFile& file);
    void OfferNewVersion(const VersionFile& file);
    Routine OfferPackage(std::string version, std::string address);
    void OnIndex(const WebRequest& reply);
    void AskForFile();
    float Progress() const;
    void OnFile(const WebRequest& reply);
    void Store();
    void OnBulletin(const WebRequest& reply);

    EBootstrapStep _step = EBS_End;
    EBootstrapStep _changeto = EBS_End;
    Ref<URLRequest> _download_tool;
    float update_since_start = 0; // seconds left until the update counts as stuck; 0: it isn't watched
    bool _asks = false; // the step's next request goes out in this frame
    int verifyGameVersionTime = 0; // repeats left
    std::string _remote_asset_idx;
    std::vector<File> _file_to_update;
    size_t _file_to_update_idx = 0;
    std::vector<std::string> _file_to_delete; // below the data folder
    bool hasBundles = false;
    std::string _bulletin;
    std::string _bulleting_2;
};
