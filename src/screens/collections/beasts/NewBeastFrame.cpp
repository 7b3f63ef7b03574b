/*
 * Fills the pop-up that presents a newly gained beast, and passes two beast calls of UI_Tips on to
 * the code that carries them out. ShowNewBeast fetches the frame and opens it; the caller's
 * callback then waits in the click handler until the player continues.
 */
#include "screens/collections/beasts/BeastLook.h"
#include "screens/tips/TipFrame.h"
#include "screens/tips/UI_Tips.h"
#include "tables/collections/BeastTables.h"
#include "ui/kit/Kit.h"

namespace {

/// Presents a beast that has just joined the player.
class NewBeastFrame : public TipFrame {
public:
    static constexpr std::string_view kName = "FR_NewBeastGet";

    void Open(int typeId, Callback<> actionClose)
    {
        const View frame = GetNode();
        Kit::Pop(frame);
        // The frame is already hidden when the callback runs, so the callback can open something
        // else in its place.
        frame["LB_Continue"].Click([this, actionClose] {
            Hide();
            if (actionClose) {
                actionClose();
            }
        });
        if (const auto kind = TableBeastDetail::Instance().GetData(typeId)) {
            BeastLook::ShowKind(frame["FR_Left"], *kind, "SP_BeastHD");
            frame["LB_Story"].Text(Kit::Words(kind->beastDes));
            BeastLook::ShowGrades(frame["FR_Ability"], typeId);
            BeastLook::ShowSkills(frame, *kind, {});
        }
    }
};

}

void UI_Tips::ShowNewBeast(int typeId, Callback<> actionClose)
{
    TipFrame::Get<NewBeastFrame>().Open(typeId, std::move(actionClose));
}

void UI_Tips::SetBeastAttrFlag(Maybe<Node> transform, int typeId, int flag)
{
    BeastLook::SetAttrFlag(*transform, typeId, flag);
}
