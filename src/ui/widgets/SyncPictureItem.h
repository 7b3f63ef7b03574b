#pragma once

#include "engine/object/Node.h"

#include <string>

class DFSItemCtrl;
struct DFSItemData;

/// A picture in a list's cell that is used again and again. It is fetched only once the cell has come into view.
class SyncPictureItem : public Component {
public:
    /// Shows picture `index` of whatever `itemCtrl` holds, in the picture widget at `child_path`.
    void InitData(DFSItemCtrl& itemCtrl, int index, std::string child_path);
    void Clear();

    void OnCreate() override;

private:
    void UpdateTicking();
    std::optional<std::string> AddressIn(const DFSItemData& item) const;
    void SyncPhotos(const std::string& url);
    void Show(std::string_view picture);

    Ref<DFSItemCtrl> _itemCtrl;
    std::string _childPath;
    int _index = 0;
    bool _requested = false; // for the item below
    int lastId = -1; // the item's place in its list
};
