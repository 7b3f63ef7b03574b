/*
 * Splits a text into words and icon names, writes the words into the label and lays a picture over
 * the gap left for each icon. The gaps are located by laying out a second copy of the text in
 * which each gap is a numbered link. Sprites below the label are reused from call to call, and
 * missing ones are added.
 */
#include "ui/bases/UILabelExpand.h"

#include "engine/widget/Label.h"
#include "engine/widget/Sprite.h"
#include "util/goods/ItemLook.h"

namespace {

struct TextWithIcons {
    std::string plain; // with a gap for each icon
    std::string marked; // each gap is a link to its number, whose place the layout of the text tells
    std::vector<std::string> icons;
};

// `<img="icon-coin">5` gives the gap and "5" as plain text, the same gap inside a link to icon0 as
// marked text, and "icon-coin" as the first icon. An empty, unclosed or oddly spelled name stays
// in the text character by character.
TextWithIcons TakeIcons(std::string_view text)
{
    constexpr std::string_view kOpen = "<img=\"", kClose = "\">", kGap = "      ";
    constexpr std::string_view kWord = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789_-";
    TextWithIcons read;
    while (!text.empty()) {
        const size_t end = text.starts_with(kOpen) ? text.find_first_not_of(kWord, kOpen.size()) : text.npos;
        if (end != text.npos && end > kOpen.size() && text.substr(end).starts_with(kClose)) {
            read.plain += kGap;
            read.marked += Format("[url=icon{0}]{1}[/url]", read.icons.size(), kGap);
            read.icons.emplace_back(text.substr(kOpen.size(), end - kOpen.size()));
            text.remove_prefix(end + kClose.size());
        } else {
            read.plain += text.front();
            read.marked += text.front();
            text.remove_prefix(1);
        }
    }
    return read;
}

Sprite& AddIconTo(Label& label)
{
    Sprite& icon = Node::Make("sprite", &label.GetNode()).Add<Sprite>();
    icon.SetDepth(label.Depth() + 1);
    return icon;
}

}

void UILabelExpand::UpdateIconAndText(Maybe<Label> label, std::string_view text)
{
    if (!label) {
        return;
    }
    const TextWithIcons read = TakeIcons(text);
    label->SetText(read.plain);
    const std::vector<Ref<Sprite>> sprites = label->GetNode().AllBelow<Sprite>();
    // Sprites left from a longer text are hidden: with three sprites and one icon, the last two
    // go. This comes before the early return, so a text without icons hides them all.
    for (size_t i = 0; i < sprites.size(); ++i) {
        sprites[i]->GetNode().SetActive(i < read.icons.size());
    }
    if (read.icons.empty()) {
        return;
    }
    // Style, size and overflow are the label's own, so that the links fall where the gaps are
    // drawn.
    const TextBlock block = LayText(read.marked, label->Style(), label->Size(), label->Overflow());
    // Icons are squares of twice the font size: 40 for a font of 20.
    const auto side = static_cast<float>(label->FontSize() * 2);
    for (size_t i = 0; i < read.icons.size(); ++i) {
        Sprite& icon = i < sprites.size() ? *sprites[i] : AddIconTo(*label);
        Util::SetItemIcon(icon, read.icons[i]);
        icon.SetSize({ side, side });
        const auto gap = std::ranges::find(block.links, Format("icon{0}", i), &TextLink::target);
        // A gap that the layout gave no area leaves its icon where it was.
        if (gap != block.links.end() && !gap->areas.empty()) {
            icon.GetNode().SetPosition(label->LocalBox().Center() + gap->areas.front().Center());
        }
    }
}
