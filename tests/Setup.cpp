#include "app/AppComponents.h"
#include "app/GameDefines.h"
#include "base/DateTime.h"
#include "core/Manager.h"
#include "core/PlayerData.h"
#include "engine/effect/Effects.h"
#include "engine/input/Input.h"
#include "engine/input/InputComponents.h"
#include "engine/object/World.h"
#include "engine/render/Pictures.h"
#include "engine/storage/Variables.h"
#include "engine/widget/WidgetComponents.h"
#include "net/NetHelper.h"
#include "protocol/Snapshot.h"
#include "util/Time.h"

#include <climits>
#include <gtest/gtest.h>

namespace {

/// Every test finds the program as it is right after its start, whatever ran before.
class FreshStart : public testing::EmptyTestEventListener {
    void OnTestProgramStart(const testing::UnitTest&) override
    {
        AddWidgetComponents();
        AddInputComponents();
        AddEffectComponents();
        AddAppComponents();
    }
    void OnTestStart(const testing::TestInfo&) override { Variables::Set("CipherKey", std::string(32, 'k')); }
    void OnTestEnd(const testing::TestInfo&) override
    {
        World::Instance().Reset();
        ResetAllManagers();
        PlayerData::Release();
        Input::Reset();
        Pictures::Instance().SetHurried(false);
        SetUtcClock({});
        SetLocalOffsetMinutes(INT_MIN);
        Util::ServerToLocalTimeDelta = 0;
        GameDefines::serverOpenTime = DateTime();
        Action10002::LOGIN_OKAY = false;
        NetHelper::SHOW_GUEST_ID_BACKUP_SCREENSHOT = false;
    }
};

const bool kInstalled = [] {
    testing::UnitTest::GetInstance()->listeners().Append(std::make_unique<FreshStart>().release()); // it takes over
    return true;
}();

}
