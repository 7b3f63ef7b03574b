#pragma once

#include "engine/host/ToolWindows.h"

#include <array>

/// What the developers' panel asks of the server.
namespace GMCommands {

void Send(std::string_view command);
/// "1,b" passes the stages from 1 to b, any other "a,b" the elite ones up to b. False: the text is not of this form.
bool SkipStages(std::string_view range);
/// Passes the tower's floors up to this one. False: the text is no number.
bool SkipTower(std::string_view floor);

}

/// The developers' panel: commands to the server, gifts for testing, the frame rate and the memory. Only developer
/// builds contain it.
class GMBox : public ToolWindows {
public:
    void OnFrame() override;

protected:
    void OnGUI() override;

private:
    void DrawJuiceBox();
    void DrawCommands();
    void DrawButtons();
    void DrawMemoryBox();
    static void DrawLog();

    std::array<char, 256> GMCommand {};
    bool _show_juice_box = false;
    bool _show_mem_box = false;
    bool _60_frame_rate = false;
    bool _vSync = true;
    int m_FpsAccumulator = 0;
    double m_FpsNextPeriod = 0;
    int m_CurrentFps = 0;
};
