/*
 * Draws an ImGui panel for game masters and turns its input into requests to the server or changes
 * on the client. OnFrame counts frames for the FPS display; OnGUI draws the windows and handles
 * their clicks in the same pass, since an ImGui button reports a click from the very call that
 * draws it. Typed text goes through GMCommands, while fixed orders come from the kButtons table.
 */
#include "app/GMBox.h"

#include "battle/flow/GameManager.h"
#include "core/player/PlayerData.h"
#include "engine/host/Host.h"
#include "engine/host/Machine.h"
#include "engine/object/Clock.h"
#include "engine/render/Device.h"
#include "net/requests/BattleResultRequests.h"
#include "net/requests/LoginRequests.h"
#include "net/requests/ProfileRequests.h"
#include "settings/GameDefines.h"
#include "settings/VersionInfo.h"
#include "tables/modes/TrialTables.h"
#include "tables/stages/StageTables.h"
#include "util/Device.h"

#include <imgui.h>

namespace {

constexpr double kFpsMeasurePeriod = 0.5;
constexpr double kMegabyte = 1 << 20;
constexpr ImGuiWindowFlags kBare = ImGuiWindowFlags_NoDecoration | ImGuiWindowFlags_AlwaysAutoResize;

template <class... Args> void Line(std::string_view format, const Args&... args)
{
    // Unformatted, so a percent sign in a log line is not taken for a printf placeholder.
    ImGui::TextUnformatted(Format(format, args...).c_str());
}

void Order(std::string_view wordAndArgument)
{
    // The player's ID comes first: for player 42, "scoreadd_normal;300" is sent as
    // "42;scoreadd_normal;300". GMCommands::Send puts it last instead, and just for some commands.
    NetManager::RequstGM(Format("{0};{1}", PlayerData::Instance().ID, wordAndArgument));
}

void GiveDiamonds()
{
    Order("purchase;10648");
    Order("candyadd;10000");
}

void GiveScore()
{
    Order("scoreadd_normal;300");
    NetManager::SendBattleResult(true, 0, 0, "", "", 0);
}

void ToggleLog()
{
    GameDefines::SHOW_LOG_ON_SCREEN = !GameDefines::SHOW_LOG_ON_SCREEN;
    if (!GameDefines::SHOW_LOG_ON_SCREEN) {
        // Emptied when the display is switched off, so old lines do not come back when it is next
        // switched on.
        Util::_trace_log.clear();
    }
}

void RunAway()
{
    if (const Maybe<GameManager> battle = GameManager::Instance()) {
        battle->OnRunAway(false);
    }
}

struct Button {
    const char* label;
    void (*click)();
};
constexpr Button kButtons[] = {
    { "ShowHP", [] {} },
    { "10000 diamond", GiveDiamonds },
    { "Show Log", ToggleLog },
    { "give me all", [] { Order("addallequip;0"); } },
    { "100 exp", [] { NetManager::RequestUpdateExp(6000); } },
    { "add 100 score", GiveScore },
    { "keycode v", [] {} },
    { "keycode d", RunAway },
};

}

void GMCommands::Send(std::string_view command)
{
    // For player 42, "tableitem;5" becomes "tableitem;5;42"; commands with other beginnings are
    // sent as typed.
    const bool namesPlayer = command.starts_with("tableitem") || command.starts_with("fast");
    NetManager::RequstGM(namesPlayer ? Format("{0};{1}", command, PlayerData::Instance().ID) : std::string(command));
}

// Takes "kind,last": "1,20" ends stages 1 to 20, and any other kind starts at 9001, so "2,9010"
// ends 9001 to 9010. Each stage is a request of its own. Text that does not parse sends nothing
// and gives false; a range without stages still gives true.
bool GMCommands::SkipStages(std::string_view range)
{
    constexpr uint32_t kFirstElite = 9001;
    constexpr int kAllStars = 111;
    const std::vector<std::string> parts = Text::Split(range, ",");
    const auto kind = parts.size() == 2 ? ParseNumber<int>(parts[0]) : std::nullopt;
    // Stays empty if the kind did not parse, so the single test below covers both and `*kind` can
    // be read after it.
    const auto last = kind ? ParseNumber<int64_t>(parts[1]) : std::nullopt;
    if (!last) {
        return false;
    }
    for (const DataStage& stage : TableStage::Instance().Values()) {
        if (stage.id >= (*kind == 1 ? 1 : kFirstElite) && stage.id <= *last) {
            NetManager::RequestStageEnd(static_cast<int>(stage.id), kAllStars, 0, 0);
        }
    }
    return true;
}

bool GMCommands::SkipTower(std::string_view floor)
{
    const auto last = ParseNumber<int64_t>(floor);
    if (!last) {
        return false;
    }
    for (const DataTrial& trial : TableTrial::Instance().Values()) {
        if (trial.id <= *last) {
            NetManager::RequestTrialTowerResult(static_cast<int>(trial.id), true);
        }
    }
    return true;
}

void GMBox::OnFrame()
{
    ++m_FpsAccumulator;
    if (Clock::UnscaledNow() > m_FpsNextPeriod) {
        // 30 frames in half a second show as 60. The exchange reads the counter and starts it
        // again at zero.
        m_CurrentFps = ToInt(std::exchange(m_FpsAccumulator, 0) / kFpsMeasurePeriod);
        // Counted from now and not from the old mark, so a long stall is not followed by a run of
        // very short periods.
        m_FpsNextPeriod = Clock::UnscaledNow() + kFpsMeasurePeriod;
    }
}

void GMBox::OnGUI()
{
    const ImVec2 display = ImGui::GetIO().DisplaySize;
    // The pivot { 1, 0 } puts the window's upper right corner on the right edge of the display,
    // halfway down.
    ImGui::SetNextWindowPos({ display.x, display.y / 2 }, ImGuiCond_Always, { 1, 0 });
    ImGui::Begin("GM button", nullptr, kBare);
    _show_juice_box ^= ImGui::Button("GM");
    ImGui::End();

    if (_show_juice_box) {
        // Placed once, so the window can be dragged afterwards. Its left edge starts at the middle
        // of the display, where the memory box has its right edge, so the two open side by side.
        ImGui::SetNextWindowPos({ display.x / 2, display.y / 2 }, ImGuiCond_Once, { 0, 0.5f });
        DrawJuiceBox();
    }
    // Tested after the juice box is drawn, so a click on its Memory button opens this one in the
    // same frame. Hiding the panel hides both, but the flag stays.
    if (_show_juice_box && _show_mem_box) {
        ImGui::SetNextWindowPos({ display.x / 2, display.y / 2 }, ImGuiCond_Once, { 1, 0.5f });
        DrawMemoryBox();
    }
    if (GameDefines::SHOW_LOG_ON_SCREEN) {
        DrawLog();
    }
}

void GMBox::DrawJuiceBox()
{
    ImGui::Begin("Juice Box", nullptr, ImGuiWindowFlags_AlwaysAutoResize | ImGuiWindowFlags_NoCollapse);
    Line("Version: {0}", VersionInfo::GetGameVersion());
    Line("FPS: {0:N2}", m_CurrentFps);
    ImGui::SameLine();
    if (ImGui::Button(_vSync ? "VSync ON" : "VSync OFF")) {
        _vSync = !_vSync;
        Device::Instance().SetVSync(_vSync);
    }
    Line("TimeScale: {0:N2}", Clock::Scale());
    ImGui::Separator();
    DrawCommands();
    ImGui::Separator();
    DrawButtons();
    ImGui::End();
}

void GMBox::DrawCommands()
{
    Line("GM Command:");
    ImGui::InputText("##command", GMCommand.data(), GMCommand.size());
    // Ends at the first NUL, so it covers what was typed and not the whole buffer. It is a view
    // into GMCommand, which must not be cleared before the commands have used it.
    const std::string_view text = GMCommand.data();
    bool done = false;
    if (ImGui::Button("Send") && !text.empty()) {
        GMCommands::Send(text);
        done = true;
    }
    ImGui::SameLine();
    // The button stands on the left of && so that it is drawn in each frame, while the command
    // runs on a click alone. If the text is refused, `done` stays false and the input is kept for
    // correction.
    done |= ImGui::Button("skipstage") && GMCommands::SkipStages(text);
    ImGui::SameLine();
    done |= ImGui::Button("skiptower") && GMCommands::SkipTower(text);
    if (done) {
        GMCommand = {};
    }
}

void GMBox::DrawButtons()
{
    // This button can only open the box; its own Close button shuts it.
    _show_mem_box |= ImGui::Button("Memory");
    if (ImGui::Button("FrameRate")) {
        _60_frame_rate = !_60_frame_rate;
        Host::Instance().SetFrameRate(_60_frame_rate ? 60 : 30);
    }
    for (const Button& button : kButtons) {
        if (ImGui::Button(button.label)) {
            Guarded(button.label, button.click);
        }
    }
}

void GMBox::DrawMemoryBox()
{
    const Machine::Heap heap = Machine::HeapUse();
    const Device::TextureUse textures = Device::Instance().Textures();
    ImGui::Begin("Memory Box", nullptr, ImGuiWindowFlags_AlwaysAutoResize | ImGuiWindowFlags_NoCollapse);
    Line("Total Alloc: {0:N2} MB", heap.used / kMegabyte);
    Line("Total Reserved: {0:N2} MB", heap.reserved / kMegabyte);
    Line("Total UnusedReserved: {0:N2} MB", (heap.reserved - heap.used) / kMegabyte);
    Line("Texture Memory: {0} / {1:N2} MB", textures.count, textures.bytes / kMegabyte);
    _show_mem_box = !ImGui::Button("Close");
    ImGui::End();
}

void GMBox::DrawLog()
{
    constexpr size_t kLines = 20;
    const std::deque<std::string>& log = Util::GetTraceLog();
    ImGui::SetNextWindowPos({ 0, 0 });
    ImGui::Begin("Log", nullptr, kBare | ImGuiWindowFlags_NoInputs);
    // Starts at the last 20 lines: 50 lines give 30 to 49, and 5 give 0 to 4. Without the minimum,
    // the unsigned subtraction would wrap round for a short log.
    for (size_t i = log.size() - std::min(log.size(), kLines); i < log.size(); ++i) {
        Line("{0}", log[i]);
    }
    ImGui::End();
}
