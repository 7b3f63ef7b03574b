#include "app/selfplay/Walkthrough.h"

#include "app/selfplay/Walker.h"
#include "engine/input/TouchArea.h"
#include "engine/object/World.h"
#include "engine/widget/Interface.h"

namespace {

constexpr std::string_view kStart = "UI_Login/main/BT_Start";
constexpr std::string_view kGuest = "UI_Register/an_center/Fr_Main/BT_Guestlogin";
constexpr std::string_view kSettings = "UI_Main/an_top_left/FR_Buttons/BT_Setting";

constexpr Walker::Stop kRoad[] = {
    // a newcomer looks round and enters as a guest
    { "UI_Login/AN_TOP_RIGHT/grid/BT_Notice", "login" },
    { "UI_ResourceUpdateCabinet/NoticeNew/BT_Close", "notices" },
    { "UI_Login/main/cur_server" },
    { "UI_Login/server_list/BT_Close", "servers" },
    { "UI_Login/AN_BOTTOM/BT_Toggle/Toggle" },
    { kStart },
    { "UI_Register/an_center/Fr_Main/BT_Qologin", "ways-in" },
    { "UI_Register/an_center/Fr_Login/BT_Regist", "account" },
    { "UI_Register/an_center/Fr_Register/BT_CancelRegist", "register" },
    { "UI_Register/an_center/Fr_Login/BT_OtherLogin" },
    { kGuest },
    { kSettings, "home" },
    // the same road in English; a change of language leads home
    { "UI_Setting/an_center/frame/FR_Language/BT_English", "settings" },
    { kSettings, "home-english" },
    { "UI_Setting/an_center/frame/BT_ChangeServer", "settings-english" },
    { kStart, "login-english" },
    { kGuest, "ways-in-english" },
    { kSettings },
    { "UI_Setting/an_center/frame/FR_Language/BT_Chinese" },
    // to the modes
    { "UI_Main/an_bottom_right/BT_New" },
    { "UI_NewMode/AN_CENTER/ScrollView/Builds/BT_Adventure", "modes" },
};

/// What passes by itself. Its picture is taken once, when it has been there for some seconds.
struct Sight {
    std::string_view node;
    std::string_view picture;
    float seconds = 0;
};
constexpr Sight kSights[] = {
    { "UI_ResourceUpdateCabinet/UpdateContainer", "update" },
    { "UI_LoadDelay", "loading" },
    { "UI_Tips/AN_CENTER/FR_Loading", "scene-change", 1.2f },
};

/// A cover that lets touches through is at rest.
bool Shows(std::string_view path)
{
    const Maybe<Node> node = Interface::Root().Find(path);
    const Maybe<TouchArea> cover = node ? node->Get<TouchArea>() : nullptr;
    return node && node->ActiveInTree() && (!cover || cover->Enabled());
}

Routine Watch(Ref<Walker> walker, Sight sight)
{
    while (!Shows(sight.node)) {
        co_await EndOfFrame();
    }
    co_await UnscaledSeconds(sight.seconds);
    co_await EndOfFrame();
    walker->Picture(sight.picture);
}

}

void Walkthrough::Run(const std::string& shots)
{
    Walker walker(shots);
    World::Instance().SetDrawing([] { }); // drawing in software is slow, and only the pictures are looked at
    for (const Sight& sight : kSights) {
        StartOnApp(&walker, Watch(walker, sight));
    }
    walker.Follow(kRoad);
}
