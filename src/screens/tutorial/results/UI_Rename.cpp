/*
 * Lets the player take a proposed name or type one, choose a sex and send both. Opening fills the
 * field with the present name, or with a random one if that is unfit. Submitting checks the text
 * here first and then asks the server; a successful reply closes the window and tells the tutorial
 * to go on.
 */
#include "screens/tutorial/results/UI_Rename.h"

#include "core/EventManager.h"
#include "core/events/Tutorial.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerTutorial.h"
#include "engine/controls/InputField.h"
#include "net/ActionParam.h"
#include "net/NetManager.h"
#include "net/requests/ProfileRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "services/AudioManager.h"
#include "settings/PlayerSettings.h"
#include "tables/social/WordTables.h"
#include "tutorial/Lessons.h"
#include "ui/kit/Kit.h"
#include "util/Shortcuts.h"
#include "util/text/TextTools.h"

namespace {

constexpr int kRenameMale = 0, kRenameFemale = 1;

/// It says so itself.
bool NameHasMarkup(std::string_view name)
{
    std::string plain;
    return Util::HasBBCode(name, plain);
}

}

void UI_Rename::Initialize()
{
    const auto bind = [this](std::string_view button, Callback<> action) {
        // Any of these buttons first puts away the guide's speech, then does its own work.
        Ui(button).Click([this, action] {
            Ui("Talk_Right").Hide();
            action();
        });
    };
    bind("BT_OK/Sprite", [this] { OnSubmitName(); });
    bind("Close", [this] { OnSubmitName(); });
    bind("SP_BgMask", [this] {
        if (!Util::IsGuiding()) { // a tap too many on the comic would leave the beginner without a name
            Close();
        }
    });
    bind("BT_Button", [this] { Propose(GetRandomName()); });
    bind("BT_Male", [this] { ChooseSex(kRenameMale); });
    bind("BT_Female", [this] { ChooseSex(kRenameFemale); });
}

void UI_Rename::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    constexpr int kVoice = 510021;
    Screen::OnPanelOpen(param);
    PlayerProfile& player = PlayerProfile::Instance();
    if (player.Name.empty()) {
        // An empty name is filled in the profile itself, whereas an unfit one is left there and a
        // random one goes to the field alone.
        player.Name = GetRandomName();
    }
    // The length is counted in UTF-16 units, so a character outside the basic plane counts as two.
    const bool unfit = Text::Contains(player.Name, "*") || player.Name == ToText(player.ID)
        || Text::Utf16Length(player.Name) > GameDefines::maxNameLength;
    Propose(unfit ? GetRandomName() : player.Name);
    if (Ui("Talk_Right")
            .Show(Util::IsGuiding() && !PlayerTutorial::Instance().isNewbeeFinished(Lessons::kFirstFight))
            .Shown()) {
        AudioManager::Instance().playGuide(kVoice);
    }
    ChooseSex(kRenameFemale);
}

std::string UI_Rename::GetRandomName()
{
    constexpr int kDraws = 10;
    std::string name;
    int draws = 0;
    do {
        // Draws again while the name has markup, ten times at most. The tenth is returned as it
        // is, and OnSubmitName checks it again.
        name = TableRandomName::Instance().GetRandomName(true);
    } while (NameHasMarkup(name) && ++draws < kDraws);
    return name;
}

void UI_Rename::Propose(std::string_view name)
{
    GetNode().GetBelow<InputField>()->SetText(name);
    _proposed = true;
}

/// What he types takes the place of a name that was proposed.
void UI_Rename::OnFrame()
{
    Screen::OnFrame();
    // Selects the whole proposal when the field first gains focus, so that typing replaces it. The
    // flag is cleared at once, or each further frame would select what has been typed meanwhile.
    if (const auto field = GetNode().GetBelow<InputField>(); _proposed && field->Focused()) {
        _proposed = false;
        field->OnKey(Input::Key::SelectAll);
    }
}

void UI_Rename::ChooseSex(int sex)
{
    curSex = sex;
    Ui("BT_Male/SP_Selected").Show(sex == kRenameMale);
    Ui("BT_Female/SP_Selected").Show(sex == kRenameFemale);
}

void UI_Rename::OnSubmitName()
{
    constexpr int kBadLetters = 20110;
    const std::string name = GetNode().GetBelow<InputField>()->Text();
    // Spaces and square brackets are refused along with an empty name.
    if (name.empty() || name.find_first_of(" []") != std::string::npos) {
        Kit::Say(Kit::Words(kBadLetters));
        return;
    }
    if (NameHasMarkup(name)) {
        return;
    }
    const ActionCallback replied(this, [this](Ptr<ActionResult> reply) {
        // Without a reply, or with another result than 1, the window stays open for a new attempt.
        if (reply && reply->Get<int>("success") == 1) {
            OnRenamed();
        }
    });
    Send([&] { NetManager::RequestRename(name, replied); }, [] { Kit::Say(Kit::Words("改名没有成功，换一个试试")); });
    // Sent without waiting for the reply to the name.
    NetManager::ChangeSex(curSex);
}

void UI_Rename::OnRenamed()
{
    NetManager::RequestUploadLog("Point04_01ReName_OUT");
    PlayerProfile::Instance().Change_name_time = 1;
    Close();
    EventManager::Instance().SendEvent(EID_NewbeeGuidance_RenameOver);
    QoDataAnalyticsManager::Instance().OnEvent("Newbee_RenameOk");
}
