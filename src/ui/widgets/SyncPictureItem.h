#pragma once

#include "engine/object/Node.h"

#include <string>

/// A post's picture on a picture widget that is used again and again. It is fetched once that has come into view.
class SyncPictureItem : public Component {
public:
    /// In place of the picture before; an empty address shows none.
    void InitData(std::string url);

    void OnFrame() override;

private:
    std::string _url;
};
