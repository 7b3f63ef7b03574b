#pragma once

#include "app/AppComponents.h"
#include "app/RootManagers.h"
#include "app/SceneLoadManager.h"
#include "engine/effect/Effects.h"
#include "engine/input/Input.h"
#include "engine/input/InputComponents.h"
#include "engine/input/TouchArea.h"
#include "engine/object/Background.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Device.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Variables.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Label.h"
#include "engine/widget/WidgetComponents.h"
#include "net/Net.h"
#include "net/NetWriter.h"
#include "protocol/ActionFactory.h"
#include "protocol/ReplyWriter.h"
#include "settings/GameDefines.h"
#include "tests/TempFolder.h"
#include "tests/tables/LoadTables.h"
#include "ui/framework/UIFactory.h"
#include "ui/kit/ClickBlock.h"
#include "util/Shortcuts.h"

#include <gtest/gtest.h>

/// The game's screens without a window: the real stack of panels, the real hit test, a clock that moves by hand, and a
/// server that only writes down what it is asked.
///
///     Open(UIID_Mail);
///     Click("an_center/BT_GetAll");
///     Reply(1042, { { "count", 3 } });
///     EXPECT_EQ(Text("an_center/LB_Count"), "3");
///
/// Paths begin at the topmost screen, those of an overlay with its name: "UI_Tips/AN_CENTER/Fr_Okay". What is logged as
/// an error fails the test.
class TestClient : public testing::Test {
protected:
    struct Request {
        int action = 0;
        ActionParam fields;
        Ptr<SocketPackage> package;
    };

    TestClient()
    {
        Log::SetSink([this](Log::Level level, std::string_view line) {
            if (level == Log::Level::Error) {
                errors.emplace_back(line);
            }
        });
        Variables::Set("CipherKey", "0123456789abcdef0123456789ABCDEF");
        GameDefines::IS_RELEASE_BUILD = false; // else the game keeps its errors to itself
        Preferences::Reload();
        AddWidgetComponents();
        AddInputComponents();
        AddEffectComponents();
        AddAppComponents();
        Display(1280, 720);
        RootManagers::Start();
        Util::ConnectInputHooks();
        SceneLoadManager::Drop(); // no scene is ever loaded
        Input::GetHooks().clicksBlocked = &ClickBlock::Any;
        LoadTables();
        Net::Instance().SetRecorder([this](const Ptr<SocketPackage>& package, const ActionParam& fields) {
            sent.push_back({ package->ActionId, fields, package });
            Net::Instance().RequestDelegate(Net::Status::eEndRequest); // nobody waits under the mask
        });
        Step(0.1f);
    }
    ~TestClient() override
    {
        Input::Reset();
        ResetAllManagers();
        World::Instance().Reset();
        Background::Finish(); // while the folder is there
        Device::Use(nullptr);
        Variables::Reload();
        GameDefines::IS_RELEASE_BUILD = true;
        Log::SetSink({});
    }
    void TearDown() override { EXPECT_EQ(Errors(), ""); }

    static void Display(int width, int height)
    {
        Device::Use(MakeMemoryDevice(width, height));
        Interface::SetScreen({ static_cast<float>(width), static_cast<float>(height) });
    }

    // --- time

    static void Step(float seconds = 0.02f)
    {
        constexpr float kFrame = 0.02f;
        for (float passed = 0; passed < seconds - kFrame / 2; passed += kFrame) {
            Input::Step();
            World::Instance().RunFrame(kFrame);
            RootManagers::Frame();
            RootManagers::LateFrame();
        }
    }

    // --- screens

    static void Open(EUIResID id, Ptr<UIPanelOpenParamter> param = nullptr)
    {
        UIFactory::Instance().PushGamePanel(id, std::move(param));
        Step(1);
    }
    static void Close(EUIResID id)
    {
        UIFactory::Instance().PopGamePanel(id);
        Step(1);
    }
    static EUIResID Top() { return UIFactory::Instance().GetFinalPushEUIResID(); }

    static Node& At(std::string_view path)
    {
        Maybe<Node> found = UIFactory::Instance().root().Find(path);
        if (const Maybe<UIBasicPanel> top = UIFactory::Instance().GetTopPanel(); !found && top) {
            found = top->GetNode().Find(path);
        }
        if (!found) {
            throw std::runtime_error("There is no " + std::string(path));
        }
        return *found;
    }
    static bool Visible(std::string_view path) { return At(path).ActiveInTree(); }
    static std::string Text(std::string_view path) { return At(path).Get<Label>()->Text(); }

    /// A tap in the middle; whatever lies over it gets the touch instead and fails the test.
    static void Click(std::string_view path)
    {
        Node& node = At(path);
        const Maybe<TouchArea> area = node.GetBelow<TouchArea>();
        const Vec2 middle = Interface::Root().ToLocal(area->GetNode().ToWorld(area->Box().Center()));
        const Maybe<Node> hit = Input::HitAt(middle);
        if (hit != Maybe<Node>(area->GetNode())) {
            ADD_FAILURE() << path << " can't be touched: there is " << (hit ? PathOf(*hit) : "nothing");
            return;
        }
        Tap(middle);
    }
    /// Wherever it lands; design pixels, (0, 0) is the middle.
    static void Tap(Vec2 place)
    {
        Input::FingerDown(0, Interface::ToScreen(place));
        Step();
        Input::FingerUp(0, Interface::ToScreen(place));
        Step(0.4f); // until the next tap counts
    }

    // --- the server

    /// What was asked since the last call.
    std::vector<int> Sent()
    {
        std::vector<int> actions;
        for (; _told < sent.size(); ++_told) {
            actions.push_back(sent[_told].action);
        }
        return actions;
    }
    /// The fields of the latest request of an action.
    const ActionParam& Fields(int action) const { return Latest(action).fields; }
    /// Answers the latest request of an action.
    void Reply(int action, const ActionParam& fields = {}, int status = 0)
    {
        const Ptr<SocketPackage> package = Latest(action).package;
        Fill(*package, action, fields, package->MsgId, status);
        Net::Instance().OnSocketRespond(*package);
        Step();
    }
    /// The server tells something unasked.
    static void Push(int action, const ActionParam& fields = {})
    {
        SocketPackage package;
        Fill(package, action, fields, 0, 0);
        Net::Instance().OnPushCallback(package);
        Step();
    }

    // --- looking

    /// Draws the screen into a PNG. Relative names go to the folder in SHOTS; without one nothing is written.
    static void Shot(std::string_view file)
    {
        Device& device = Device::Instance();
        device.BeginFrame(Color::Hex(0x8FD3F4));
        Camera::DrawAll();
        Interface::Draw();
        device.EndFrame();
        if (const char* folder = std::getenv("SHOTS")) {
            const std::vector<uint8_t> png = device.Capture().ToPng();
            Files::Write(std::string(folder) + "/" + std::string(file),
                { reinterpret_cast<const char*>(png.data()), png.size() });
        }
    }

    static std::string PathOf(const Node& node)
    {
        std::string path = node.Name();
        for (Maybe<const Node> at = node.Parent(); at; at = at->Parent()) {
            path = at->Name() + "/" + path;
        }
        return path;
    }

    /// What was logged as an error since the last call.
    std::string Errors()
    {
        std::string all;
        for (const std::string& line : std::exchange(errors, {})) {
            all += line + "\n";
        }
        return all;
    }

    std::vector<Request> sent;
    std::vector<std::string> errors;

private:
    const Request& Latest(int action) const
    {
        const auto found = std::find_if(
            sent.rbegin(), sent.rend(), [&](const Request& request) { return request.action == action; });
        if (found == sent.rend()) {
            throw std::runtime_error(ToText(action) + " wasn't sent");
        }
        return *found;
    }
    static void Fill(SocketPackage& package, int action, const ActionParam& fields, int message, int status)
    {
        const Maybe<const ActionKind> kind = ActionFactory::Instance().Kinds().Find(action);
        PackageHead head;
        head.StatusCode = status;
        head.ActionId = action;
        head.MsgId = message;
        const Bytes reply = ReplyWriter::Reply(head, ReplyWriter::Body(*kind, fields));
        package.Reader = MakePtr<NetReader>(MakePtr<DefaultHeadFormater>());
        package.Reader->pushNetStream(reply, NetworkType::Socket, ResponseContentType::Stream);
        package.ActionId = action;
        package.ErrorCode = status;
    }

    TempFolder _device;
    size_t _told = 0;
};
