#pragma once

#include "base/DateTime.h"
#include "core/Manager.h"
#include "engine/audio/AudioClip.h"
#include "engine/object/Template.h"

#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

/// Roots of what ships with the program. `Finger` and `LightUp` are single resources.
enum class ResPath : int {
    Null,
    RootPath,
    UIPath,
    MvPath,
    StageBTPath,
    DataPath,
    Camera,
    Player,
    Blood,
    Particle,
    Sound,
    Pet,
    Finger,
    LightUp,
    Role
};

/// Folders below the writable data folder.
enum class InGamePath : int { start, ScreenShot, Video, RemotePng };

/// Turns a kind and a name into a path and a path into what lies there. What was loaded stays at hand until the next
/// scene.
class ResourceManager : public SystemBasis<ResourceManager> {
public:
    /// A saved screenshot: the name of its picture and when it was taken.
    struct CapturedTexture {
        std::string tex;
        DateTime _captureTime;
    };

    std::string GetPath(ResPath type) const;
    std::string FormatPath(ResPath parent, std::string_view file_name) const
    {
        return GetPath(parent) + std::string(file_name);
    }
    std::string GetPathInGame(InGamePath type) const;
    std::string FormatPathInGame(InGamePath parent) const;
    static std::string StreamingAssetsPath();
    static std::string ResourcePath();
    std::string FormatTablePath(std::string_view file_name) const;
    std::string FormatAssetsBundlePath(std::string_view file_name) const;
    std::string FormatAssetsAPK() const;
    std::string GetResVersion() const { return "0"; }

    /// A sound (`AudioClip`), a node's template (`NodeTemplate`), or with `instantiate` a fresh copy of a template: its
    /// `Node`, or the component T on it. Nothing when it is missing. Asking for a `Node` without `instantiate` only
    /// makes the template ready.
    template <class T> auto GetResource(std::string_view res_name, bool instantiate, ResPath parentPath = ResPath::Null)
    {
        const std::string path = parentPath == ResPath::Null ? std::string(res_name) : FormatPath(parentPath, res_name);
        if constexpr (std::is_same_v<T, AudioClip>) {
            return LoadSound(path);
        } else if constexpr (std::is_same_v<T, NodeTemplate>) {
            return TemplateLibrary::Instance().Get(path);
        } else {
            const Maybe<const NodeTemplate> found = TemplateLibrary::Instance().Get(path);
            return found && instantiate ? MakeCopy<T>(*found) : Maybe<T>();
        }
    }
    void ClearAllCaches();

    /// As JPEG, whatever the name ends with: readers go by content.
    void SaveScreenShot(const struct Image& tex, std::string_view fileName);
    void ClearScreenShots();
    std::vector<CapturedTexture> GetAllScreenShots();

private:
    Ptr<AudioClip> LoadSound(std::string_view path) const;
    template <class T> static Maybe<T> MakeCopy(const NodeTemplate& from)
    {
        Node& copy = Build(from);
        if constexpr (std::is_same_v<T, Node>) {
            return copy;
        } else {
            const Maybe<T> component = copy.Get<T>();
            if (!component) {
                copy.Destroy();
            }
            return component;
        }
    }
};
