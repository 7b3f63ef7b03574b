#pragma once

#include "base/Callback.h"
#include "ui/kit/View.h"

/// One frame of the overlay above all screens, with its own state. A class names its frame in `kName`: a child of its
/// region in UI_Tips.xml or else a layout of its own, which is made, hidden, when first asked for. It binds its clicks
/// in `OnCreate`, which runs when it first shows, and lives until the logout (those of
/// UI_Tips.xml as long as the program).
class TipFrame : public Component {
public:
    static constexpr std::string_view kRegion = "AN_CENTER"; // a class may name another

    template <class T> static T& Get()
    {
        Node& node = *Locate(T::kRegion, T::kName, true);
        return node.GetOrAdd<T>();
    }
    /// Nothing while nobody has asked for it.
    template <class T> static Maybe<T> Find()
    {
        const Maybe<Node> node = Locate(T::kRegion, T::kName, false);
        return node ? node->Get<T>() : nullptr;
    }

    bool Shown() const { return GetNode().Active(); }
    void Show() { GetNode().SetActive(true); }
    void Hide() { GetNode().SetActive(false); }

protected:
    View Ui() const { return GetNode(); }
    View Ui(std::string_view name) const { return Ui()[name]; }
    /// A missing one is logged, and using it throws.
    Node& Child(std::string_view path) const;
    void SetText(std::string_view path, std::string_view text) const;
    /// In place of what a click there did before.
    void Click(std::string_view path, Callback<> action);
    void HideOnClick(std::initializer_list<std::string_view> paths);

private:
    static Maybe<Node> Locate(std::string_view region, std::string_view name, bool make);
};
