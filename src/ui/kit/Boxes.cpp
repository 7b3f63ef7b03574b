/*
 * Looks up texts and puts lines, boxes and frames before the player. Tell and Ask hand over to the
 * shared message box, while Pop and Celebrate set the closing clicks of a given frame and then
 * show it with its tweens restarted.
 */
#include "ui/kit/Boxes.h"

#include "engine/object/Clock.h"
#include "engine/widget/Tween.h"
#include "ui/widgets/FloatWord.h"
#include "util/Messages.h"
#include "util/text/FixedText.h"
#include "util/text/Language.h"

namespace {

void ShowAfresh(const View& frame)
{
    // Shown before the tweens are collected, because AllBelow with false leaves out inactive
    // nodes.
    if (frame.Show()) {
        for (const Ref<Tween>& tween : frame.GetNode().AllBelow<Tween>(false)) {
            tween->Restart();
        }
    }
}

}

std::string Kit::Words(int id) { return Util::GetLanguageStr(id); }
std::string Kit::Level(int level) { return Words(20482, level); }
std::string Kit::Words(std::string_view chinese) { return Util::FixedText(chinese); }

std::string Kit::Gain(std::string_view name, const FormatArg& gain)
{
    constexpr int kNameAndGain = 530354;
    return Words(kNameAndGain, name, gain);
}

void Kit::Say(std::string_view text) { FloatWord::text(text); }

void Kit::Tell(std::string text, Callback<> then, std::string label)
{
    // Both answers share one stored callback, which is emptied before it runs, so a second report
    // from the box finds nothing left to call.
    const Callback<> once = [pending = MakePtr<Callback<>>(std::move(then))] { std::exchange(*pending, {})(); };
    Util::ShowMessageYesNo(TipType::Okay, std::move(text), std::move(label), once, once);
}

void Kit::Ask(std::string question, Callback<> yes, std::string yesLabel, std::string noLabel)
{
    Util::ShowMessageYesNo(
        TipType::OkayAndCancel, std::move(question), std::move(yesLabel), std::move(noLabel), std::move(yes));
}

void Kit::Pop(View frame, Callback<> onClosed)
{
    const Callback<> close = [frame, onClosed = std::move(onClosed)] {
        // Hidden first, so onClosed may pop the same frame again without losing it.
        frame.Hide();
        onClosed();
    };
    frame.Optional("BT_Close").Click(close);
    frame.Optional("SP_BgMask").Click(close);
    ShowAfresh(frame);
}

void Kit::Celebrate(View frame, Callback<> onClosed)
{
    constexpr double kShortest = 0.6; // seconds
    frame["SP_BgMask"].Click([frame, onClosed = std::move(onClosed), began = Clock::UnscaledNow()] {
        // A tap at 0.4 seconds does nothing and the frame stays; a later one can still close it.
        if (Clock::UnscaledNow() - began >= kShortest) {
            frame.Hide();
            onClosed();
        }
    });
    ShowAfresh(frame);
}
