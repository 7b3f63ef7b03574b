/*
 * Runs the update screen through an offered program whose download outlasts the update itself, and
 * checks that the wait neither starts the login again nor hides that the update failed.
 */
#include "app/update/ResourceUpdateHelper.h"
#include "core/EventManager.h"
#include "core/events/Update.h"
#include "net/Net.h"
#include "tests/ui/TestClient.h"

namespace {

class UpdateScreenTest : public TestClient { };

TEST_F(UpdateScreenTest, ANewProgramMayTakeLongToArrive)
{
    constexpr int kLongerThanTheUpdate = 2000; // frames
    Open(UIID_ResourceUpdateCabinet);
    ResourceUpdateHelper::Instance().StartUpdate();
    auto offer = MakePtr<ResourceUpdateInfoDisplay>();
    offer->_msg = "99.0";
    // The offer is sent as an event in place of an answer from a server.
    EventManager::Instance().SendEvent(EID_ResourceUpdate_ApplyForceDownloadApk, offer);
    Step(1);
    EXPECT_EQ(Text("UpdateContainer/ApplyUpdateSprite/UpdateMsgLabel"), "99.0");
    Click("UpdateContainer/ApplyUpdateSprite/ConfirmBtn");
    // The test drives both the frames and the helper by hand, since nothing else calls the
    // helper's update here.
    for (int frame = 0; frame < kLongerThanTheUpdate; ++frame) {
        Step();
        ResourceUpdateHelper::Instance().Update();
    }
    EXPECT_FALSE(Net::NoNetWorkWaitingPlayer) << "the login begins anew under the download";
    EXPECT_TRUE(Visible("BT_UpdateFailed")) << "there was nothing to load";
    Errors(); // a busy machine may still hear that nobody serves a version
}

}
