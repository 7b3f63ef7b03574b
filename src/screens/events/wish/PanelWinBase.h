#pragma once

#include "engine/object/Node.h"

#include <string>
#include <string_view>

/// An item as a cell shows it.
struct WishItem {
    int id = 0;
    std::string icon;
    int num = 0;
    int quality = 0;
};

/// The base of the wish event's pages. A page only shows what its logic half tells it and hands on the clicks.
class PanelWinBase : public Component {
public:
    void Show() { GetNode().SetActive(true); }
    void Hide() { GetNode().SetActive(false); }

protected:
    void Click(std::string_view path, Callback<> action);
    void Text(std::string_view path, std::string_view text);
    /// A slot with its icon, frame, ground and amount; a press on it explains the item.
    static void ShowItem(Node& slot, const WishItem& item);
};
