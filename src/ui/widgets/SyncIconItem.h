#pragma once

#include "engine/object/Node.h"
#include "net/Forward.h"

#include <string>

class Widget;

/// Another player's head in a list. It shows what is known of the player at once; what isn't, or not for a while, it
/// asks the server, but only once the head has come into view.
class SyncIconItem : public Component {
public:
    /// `specialHeadId` is a frame in place of the player's own; below 1: none.
    void InitIconItem(int user_id, Node& tHead, bool refreshAlpha = true, int specialHeadId = -1);

    void OnCreate() override;
    void OnFrame() override;

private:
    void SetIcon(const std::string& icon, int frame);
    void UpdateTicking();
    void CallBack(int userId, Ptr<ActionResult> reply);

    int _userID = 0;
    bool _requested = true; // or there is no need to
    Ref<Node> _tHead;
    std::string _icon; // a sprite's name, or a picture in Base64
    int _specialHeadId = -1;
    bool _refreshAlpha = true;
    float _alpha = 0; // still to be faded in
    Ref<Widget> _shown;
};
