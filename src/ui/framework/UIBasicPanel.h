#pragma once

#include "core/EventManager.h"
#include "engine/object/Node.h"
#include "ui/framework/UIConfig.h"
#include "ui/framework/UIPanelOpenParamter.h"

#include <string_view>
#include <vector>

class DepthGroup;
class Sprite;

/// The base of every screen. The panel stack makes one object per screen, shows, hides and orders it; the object lives
/// until the scene changes.
///
/// A screen finds its widgets and binds its clicks in `Initialize`, listens to events from `OnPanelOpen` on, and closes
/// itself with `Close`. What it listens to through `Listen` ends by itself when it closes.
class UIBasicPanel : public Component {
public:
    virtual EUIResID ResID() const = 0;
    /// Once, when the screen's object is made.
    virtual void Initialize() { }
    virtual void OnShow() { }
    virtual void OnHide() { }
    virtual void OnPanelOpen(Maybe<UIPanelOpenParamter> param);
    virtual void OnPanelClose();
    /// It is the top screen again: the one above was closed.
    virtual void OnPanelPrevBack() { }
    virtual void OnPanelProceed(Maybe<UIPanelOpenParamter>) { }
    /// It is opened again while it is open; `stored` is what it was opened with first.
    virtual void OnPanelRecede(Ptr<UIPanelOpenParamter>& /*stored*/) { }
    virtual void CustomOpenAnim() { }
    virtual void CustomCloseAnim() { }
    virtual Maybe<Node> GetTeachButtonObject(int /*nButtonID*/) { return nullptr; }

    /// Asks the panel stack to close this screen and stops its routines.
    void Close();
    /// Also while others cover it.
    bool IsOnStack() const;
    int Depth() const { return _depth; }
    float Open_Animation_Time() const;
    float Close_Animation_Time() const;
    /// Puts words in place of the language ids in the layout.
    void RefreshLanguage();

    void OnCreate() override;
    void OnFirstFrame() override { RefreshLanguage(); }

protected:
    /// Paths of the calls below go on from this child ("an_center/FR_Detail"); the empty path is the screen itself.
    void From(std::string_view path);
    /// The child at a path; a missing one is logged, and using it throws.
    Node& Child(std::string_view path) const;
    template <class T> T& Get(std::string_view path) const;
    template <class T> void Bind(Ref<T>& widget, std::string_view path) { widget = Get<T>(path); }
    void Bind(Ref<Node>& node, std::string_view path) { node = Child(path); }
    void Click(std::string_view path, Callback<> action);

    /// Calls a method of this screen at each such event until the screen closes.
    template <auto Method> void Listen(EventID id)
    {
        using Screen = typename detail::MethodClass<decltype(Method)>::Type;
        Listen(id, EventCallBack::Of<Method>(static_cast<Screen*>(this)));
    }
    void Listen(EventID id, EventCallBack listener);
    /// Moves the mark of a choice: hides the marked sprite and shows `SP_Selected` of the chosen item.
    void SeletedSprite(Node& item, Ref<Sprite>& marked);

    /// Routines that go on while the screen is hidden and end when it closes.
    RoutineHandle StartRoutine(Routine routine) { return StartOnApp(this, std::move(routine)); }
    void StopAllRoutines() { StopOnApp(this); }

private:
    friend class UIFactory;
    void DepthSetup(int depth);
    void Show();
    void Hide();
    bool UpdateRemainTimeToClose(); // true when the time is up
    void ResetRemainTimeToClose() { remain_to_close = Close_Animation_Time(); }
    void StopListening();
    void ReportMissing(std::string_view path, std::string_view what) const;

    Ref<DepthGroup> _panel;
    Ref<Node> _from;
    int _depth = 0;
    float remain_to_close = 0;
    std::vector<std::pair<EventID, EventCallBack>> _listeners;
};

template <class T> T& UIBasicPanel::Get(std::string_view path) const
{
    Node& child = Child(path);
    Maybe<T> found = child.Get<T>();
    if (!found) {
        ReportMissing(path, typeid(T).name());
    }
    return *found;
}
