#include "battle/field/ATKAndDamage.h"
#include "battle/BattleEvents.h"
#include "core/EventManager.h"
#include "core/events/Battle.h"
#include "engine/render/Camera.h"
#include "engine/render/Device.h"
#include "settings/GameConfige.h"
#include "util/Device.h"

namespace {

/// The tips of versus battles don't belong in the picture.
void AnnouncePicture(bool isOpen)
{
    if (GameConfige::_isPVP()) {
        auto param = MakePtr<EventSetModeTipsActiveWhenCaptureCamera>();
        param->isOpen = isOpen;
        EventManager::Instance().SendEvent(EID_SetModeTipsActive, param);
    }
}

/// Moves a length that starts at `start` into the screen, the far end first.
float Inside(float start, float length, float screen) { return std::max(0.f, std::min(start, screen - length)); }

}

/// A picture of what has just been destroyed, once the hit shows.
Routine ATKAndDamage::yieldPicturing()
{
    constexpr int kFrames = 8;
    AnnouncePicture(true);
    for (int i = 0; i < kFrames; ++i) {
        co_await EndOfFrame();
    }
    if (const Maybe<const Camera> camera = Camera::Main()) {
        const Vec2 screen = ::Device::Instance().Size();
        const Vec2 third { std::floor(screen.x / 3), std::floor(screen.y / 3) };
        const Vec2 at = camera->ToScreen(GetNode().WorldPosition());
        const Vec2 corner { std::trunc(Inside(at.x - third.x, 2 * third.x, screen.x)),
            std::trunc(Inside(screen.y - at.y - third.y, 2 * third.y, screen.y)) };
        Util::CaptureCamera(corner, corner + third * 2);
    }
    AnnouncePicture(false);
}
