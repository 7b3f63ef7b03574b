#pragma once

#include "engine/object/Node.h"

/// A piece of a screen, for filling it:
///
///     row["LB_Name"].Text(name);
///     row["BT_Go"].Show(!done).Click([this] { Go(); });
///
/// It is copied freely and may be kept. A name that the layout lacks is logged and gives an empty view, on which
/// nothing has an effect.
class View {
public:
    View() = default;
    View(Node& node)
        : _node(node)
    {
    }

    /// The nearest node of that name below this one. A path ("FR_Left/LB_Name") tells equal names apart.
    View operator[](std::string_view name) const;
    /// The same for a part that may be missing: nothing is logged.
    View Optional(std::string_view name) const;

    explicit operator bool() const { return static_cast<bool>(_node); }
    /// Throws for an empty view.
    Node& GetNode() const { return *_node; }
    template <class T> Maybe<T> Get() const { return _node ? _node->Get<T>() : nullptr; }
    bool Shown() const { return _node && _node->Active(); }

    const View& Show(bool shown = true) const;
    const View& Hide() const { return Show(false); }
    /// Of its own label, else of the nearest below: a button's caption.
    const View& Text(std::string_view text) const;
    const View& Number(int64_t number) const;
    /// For what other players wrote: brackets in it are no markup.
    const View& Literal(std::string_view text) const;
    const View& Picture(std::string_view name) const;
    const View& Tint(Color color) const;
    /// A colour of the palette: "coral", "teal-shade".
    const View& Tint(std::string_view name) const;
    /// In place of what a tap did before.
    const View& Click(Callback<> action) const;
    /// A button that is off is grey and takes no taps.
    const View& Enable(bool enabled) const;
    /// The red dot on its corner, "SP_RedNotice"; it is made when the layout has none.
    const View& Dot(bool shown) const;

private:
    Ref<Node> _node;
};
