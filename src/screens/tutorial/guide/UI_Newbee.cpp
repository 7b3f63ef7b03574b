/*
 * Shows one paged help at a time and keeps further ids waiting in order. A help is loaded and laid
 * out, stepped through by buttons or taps on the mask, and closed, which brings up the next one in
 * the queue. The row in _help doubles as the busy flag: while it is set, new ids are queued.
 */
#include "screens/tutorial/guide/UI_Newbee.h"

#include "engine/layout/Layout.h"
#include "engine/object/Clock.h"
#include "screens/tutorial/guide/UINewbeeMask.h"
#include "tables/missions/TutorialTables.h"
#include "ui/framework/OpenScreen.h"
#include "ui/framework/UIConfig.h"
#include "ui/framework/UIFactory.h"

void UI_Newbee::OnCreate()
{
    Ui("an_left/last").Click([this] { SelectStep(currentStep - 1); });
    Ui("an_right/next").Click([this] { SelectStep(currentStep + 1); });
    Ui("an_br/skip").Click([this] { Close(); });
    Ui("blackmask").Click([this] { OnClickBlack(); });
}

void UI_Newbee::OnFrame() { blackTimer -= Clock::Delta(); }

void UI_Newbee::AddToShow(int id)
{
    if (_help) {
        _toShowList.push_back(id);
    } else {
        ShowPanel(id);
    }
}

void UI_Newbee::ShowPanel(int id)
{
    _help = TableNewBee::Instance().GetData(static_cast<uint32_t>(id));
    if (!_help) {
        // Close also takes the next id from the queue, so a missing row does not hold up those
        // behind it.
        Close();
        return;
    }
    _pages = BuildLayout(_help->prefab_path, Ui("an_center").GetNode());
    blackTimer = 1;
    GetNode().SetActive(true);
    RefreshLanguage();
    SelectStep(1);
}

void UI_Newbee::SelectStep(int step)
{
    constexpr int kDots = 3;
    const DataNewBee& help = *_help;
    currentStep = step;
    OpenScreenOf(step);
    // Steps count from 1, the anchor lists and screen entries from 0.
    SetOpAreaRect(static_cast<size_t>(step - 1));
    for (int page = 1; page <= help.stepcount; ++page) {
        View(*_pages)[ToText(page)].Show(page == step);
    }
    for (int dot = 1; dot <= kDots; ++dot) {
        Ui("step")[ToText(dot)].Show(dot <= help.stepcount).Tint(Color::Hex(dot == step ? 0xFFA400 : 0xFFFF6B));
    }
    // Comes after the dots are shown or hidden, so that the row is laid out for those that remain.
    Ui("step").Get<Layout>()->Reposition();
    Ui("an_left/last").Show(step > 1);
    Ui("an_right/next").Show(step < help.stepcount);
}

void UI_Newbee::SetOpAreaRect(size_t page)
{
    const DataNewBee& help = *_help;
    Ui("blackmask")
        .Get<HoleMask>()
        ->SetHole({ UINewbeeMask::PointAt(help._leftAnchor.at(page), help._bottomAnchor.at(page)),
            UINewbeeMask::PointAt(help._rightAnchor.at(page), help._topAnchor.at(page)) });
}

/// The entry after the last step's is for the help's end.
void UI_Newbee::OpenScreenOf(int step) const
{
    const auto entry = static_cast<size_t>(step - 1);
    // With three steps, step 4 reads entry 3; a shorter list opens nothing.
    if (entry < _help->open_panel_enums.size()) {
        const std::optional<EUIResID> screen = UIConfig::FindScreen(_help->open_panel_enums[entry]);
        if (screen && UIFactory::Instance().GetFinalPushEUIResID() != *screen) {
            OpenScreen(*screen);
        }
    }
}

void UI_Newbee::OnClickBlack()
{
    if (blackTimer > 0) {
        return;
    }
    if (currentStep < _help->stepcount) {
        SelectStep(currentStep + 1);
    } else {
        // Must run before Close, which clears the row that it reads.
        OpenScreenOf(currentStep + 1);
        Close();
    }
}

void UI_Newbee::Close()
{
    if (_pages) {
        _pages->Destroy();
    }
    _help = nullptr;
    GetNode().SetActive(false);
    if (!_toShowList.empty()) {
        const int next = _toShowList.front();
        _toShowList.pop_front();
        ShowPanel(next);
    }
}
