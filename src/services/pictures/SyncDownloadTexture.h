#pragma once

#include "engine/object/Node.h"

/// Has its node's picture widget show a downloaded picture: `<picture><SyncDownloadTexture ID="1"/></picture>`.
/// Until that has come, the widget shows what it had.
class SyncDownloadTexture : public Component {
public:
    static SyncDownloadTexture& ILAddComponent(Node& obj, int ID);

    void Describe(Settings& settings) override { settings("ID", ID); }
    void OnEnable() override { Start(Fetch()); }

    int ID = 0; // a row of `TableTextureMainAsset`

private:
    Routine Fetch();
};
