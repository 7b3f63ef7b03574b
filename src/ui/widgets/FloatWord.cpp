/*
 * Shows notices as a stack of lines under one root node that is made on first use. Both entry
 * points go through Raise, which takes a line from the pool or builds one, shows it in the lowest
 * slot and pushes the older ones up. A line that is done comes back through RecyleFloatWord.
 * Meanwhile KeepsClear moves the whole root, so the lines' own positions stay relative to it.
 */
#include "ui/widgets/FloatWord.h"

#include "engine/layout/LayoutLibrary.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/Interface.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/framework/UIFactory.h"
#include "ui/widgets/FloatWordItem.h"
#include "ui/widgets/TapOnWords.h"

namespace {

constexpr float kFade = 0.5f; // seconds
constexpr std::string_view kLayout = "FloatWord";
constexpr float kAboveBottom = 36; // where it hides no title, and neither the duel nor a window's buttons
constexpr int kDepth = 20000; // above all screens

/// Lifts all lines above the words "tap to go on" where these lie in their place, and above a guide's words and hand,
/// also when these come while lines show.
class KeepsClear : public Component {
public:
    void OnLateFrame() override
    {
        if (ShowsLines()) {
            GetNode().SetPosition({ 0, Lift() });
        }
    }

private:
    bool ShowsLines() const
    {
        for (size_t line = 0; line < GetNode().ChildCount(); ++line) {
            if (GetNode().Child(line)->Active()) {
                return true;
            }
        }
        return false;
    }
    static float Lift()
    {
        // At a height of 720 home is -324. Words 40 high with their middle at -310 reach down to
        // -330, below -296, so the lift is 70: the line's middle comes to -254 and its lower edge
        // 8 above the words. Words that lie higher are ignored.
        constexpr float kHalfLine = 28, kGap = 8, kFaint = 0.1f, kAboveGuides = 0.7f;
        if (NewbeeGuide::Instance().bIsGuiding()) {
            return Interface::Size().y * kAboveGuides;
        }
        const float home = kAboveBottom - Interface::Size().y / 2;
        for (const Ref<TapOnWords>& words : TapOnWords::Active()) {
            const Node& node = words->GetNode();
            if (const Maybe<const Widget> label = node.Get<Widget>(); label && label->FinalAlpha() > kFaint) {
                const float middle = Interface::Root().ToLocal(node.WorldPosition()).y, half = label->Height() / 2;
                if (middle - half < home + kHalfLine) {
                    return middle + half + kGap + kHalfLine - home;
                }
            }
        }
        return 0;
    }
};

}

void FloatWord::text(std::string_view content) { Spawn().Raise(content, nullptr, 0); }

void FloatWord::ShowText(std::string_view content, Callback<> on_clicked, float duration)
{
    // The fade is part of the duration: 3 seconds give a delay of 2.5.
    Spawn().Raise(content, std::move(on_clicked), duration - kFade);
}

FloatWord& FloatWord::Spawn()
{
    if (!mInst) {
        Node& root = Node::Make("FloatObjectManage", &UIFactory::Instance().root());
        root.Add<DepthGroup>().SetDepth(kDepth);
        root.Add<KeepsClear>();
        mInst = root.Add<FloatWord>();
    }
    return *mInst;
}

FloatWordItem& FloatWord::SpawnWord()
{
    while (!float_words_pool.empty()) {
        const Ref<FloatWordItem> item = float_words_pool.back();
        float_words_pool.pop_back();
        // An item may have been destroyed while it was in the pool; such entries are dropped.
        if (item) {
            return *item;
        }
    }
    return BuildLayout(kLayout, GetNode()).Add<FloatWordItem>();
}

void FloatWord::Raise(std::string_view content, Callback<> on_clicked, float delay)
{
    // Without the layout the notice is dropped, and its callback with it.
    if (!LayoutLibrary::Instance().Usable(kLayout)) {
        return;
    }
    FloatWordItem& newest = SpawnWord();
    active_wordsList.emplace_back(newest);
    newest.Show(content, { 0, kAboveBottom - Interface::Size().y / 2 }, std::move(on_clicked), kFade, delay);
    // With three lines the oldest gets slot 2 and the next slot 1; the newest reaches 0 and stays
    // where Show put it.
    int slot = static_cast<int>(active_wordsList.size());
    for (const Ref<FloatWordItem>& item : active_wordsList) {
        if (--slot > 0) {
            item->PlayTPositon(slot);
        }
    }
}

void FloatWord::RecyleFloatWord(FloatWordItem& item)
{
    // The other lines keep their slots until the next Raise counts them anew.
    std::erase(active_wordsList, Ref<FloatWordItem>(item));
    float_words_pool.emplace_back(item);
}
