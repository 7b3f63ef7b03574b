#pragma once

#include "engine/object/Node.h"

#include <string>

/// A player's own photo as his head, on a picture widget. It may come from anybody: it is read beside the frames, once
/// it is in view. The last 200 are kept until the logout.
class HeadPicture : public Component {
public:
    void Show(std::string_view base64);

    void OnFrame() override;

private:
    std::string _base64;
};
