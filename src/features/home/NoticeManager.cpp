/*
 * Carries the state of a notice type to the nodes registered for it. Registration and later
 * changes both end in privateSetNotice, which stores the state and updates the markers of that
 * type's nodes. A full refresh runs a NoticePass over this manager, one step per frame, which
 * spreads the work.
 */
#include "features/home/NoticeManager.h"

#include "base/Log.h"
#include "engine/storage/Preferences.h"
#include "engine/widget/Label.h"
#include "features/home/NoticePass.h"
#include "services/ResourceManager.h"

namespace {

constexpr std::string_view kMarkerName = "red_notice_obj";
constexpr Vec2 kMarkerPlace { 30, 30 };

Maybe<Node> MakeMarker(Node& button)
{
    const Maybe<Node> marker = ResourceManager::Instance().GetResource<Node>("Prefabs/UITools/red_notice_obj", true);
    if (marker) {
        // ShowMarker searches by this name, so without it the next call would make a second
        // marker.
        marker->SetName(kMarkerName);
        marker->SetParent(&button, false);
        marker->SetLayer(button.Layer(), true);
        marker->SetPosition(kMarkerPlace);
        marker->SetScale(1);
    }
    return marker;
}

void ShowMarker(Node& button, bool show, int count)
{
    Maybe<Node> marker = button.Find(kMarkerName);
    // Hiding a marker that doesn't exist makes none.
    if (!marker && show) {
        marker = MakeMarker(button);
    }
    if (!marker) {
        return;
    }
    marker->SetActive(show);
    if (const Maybe<Label> label = marker->GetBelow<Label>(); label && show) {
        // A count of 0 clears the number left by an earlier state.
        label->SetText(count > 0 ? std::to_string(count) : "");
    }
}

}

void NoticeManager::RegisterTransform(Maybe<Node> node, NoticeType type)
{
    // This creates the entry if need be; privateSetNotice ignores a type that has none.
    NoticeNode& notice = _notices[type];
    const auto same = [&](const Ref<Node>& known) { return known.Get() == node.Get(); };
    if (node && std::ranges::none_of(notice.transList, same)) {
        notice.transList.emplace_back(node.Get());
    }
    privateSetNotice(type, privateGetNotice(type), notice.count);
}

void NoticeManager::privateSetNotice(NoticeType type, bool show, int count)
{
    const Maybe<NoticeNode> notice = _notices.Find(type);
    if (!notice) {
        return;
    }
    // The stored state already includes the tutorial's condition, so a dot held back by it stays
    // off until its type is decided again.
    notice->bShowNotice = show && Preferences::GetInt("NEWBEE_IS_DONE") == 1;
    notice->count = count;
    // Nodes that are gone must be dropped before the loop dereferences the rest.
    std::erase_if(notice->transList, [](const Ref<Node>& node) { return !node; });
    for (const Ref<Node>& node : notice->transList) {
        ShowMarker(*node, notice->bShowNotice, count);
    }
}

void NoticeManager::RefreshNotice() { StartOnApp(this, DelayRefreshNotice()); }

Routine NoticeManager::DelayRefreshNotice()
{
    NoticePass pass(*this);
    for (int step = 0; step < NoticePass::kSteps; ++step) {
        co_await NextFrame();
        pass.Run(step);
    }
}
