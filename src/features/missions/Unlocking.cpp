/*
 * Tells whether a function is unlocked and, if it isn't, shows the player why. Depending on the
 * flag that is either the unlock window or a floating text followed by the `UIID_How` panel,
 * opened at experience.
 */
#include "features/missions/Unlocking.h"

#include "features/HowType.h"
#include "tables/ClientConfigTables.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/Overlays.h"
#include "ui/framework/UIFactory.h"
#include "ui/widgets/FloatWord.h"
#include "util/goods/Items.h"
#include "util/text/FixedText.h"

namespace Util {

bool IsUnlockFunctionAndTips(int type, bool isShowUnlockUI)
{
    const auto function = TableUnlockLevel::Instance()[static_cast<uint32_t>(type)];
    if (!function || IsUnlockFunction(type)) {
        // A type without a row is refused without a message; one that is unlocked returns true
        // here.
        return function != nullptr;
    }
    if (isShowUnlockUI) {
        if (const auto tips = PlayerNews::Instance()) {
            tips->ShowFunctionlockUI(*function);
        }
        return false;
    }
    constexpr int kOpensAt = 530182;
    FloatWord::text(Format(WordsOf(function->unlock_des, kOpensAt), function->unlockParam));
    auto param = MakePtr<HowOpenParam>();
    param->type = HowType::Exp;
    UIFactory::Instance().PushGamePanel(UIID_How, param);
    return false;
}

}
