/*
 * Reveals a label's text letter by letter. Restart stores the text and where each letter ends,
 * OnFrame adds time to a count of letters and looks up the units to show, and Finish shows all and
 * calls the handlers.
 */
#include "engine/widget/Typewriter.h"

#include "engine/object/Clock.h"
#include "engine/widget/Label.h"

namespace {

/// How many units show with each letter more; tags don't count.
std::vector<int> LetterEnds(std::string_view text, bool tags)
{
    const std::u16string units = Text::ToUtf16(text);
    std::vector<int> ends;
    for (size_t i = 0; i < units.size(); ++i) {
        // A bracket that is never closed counts as a letter. With tags, "[b]Hi" gives 1 and 2.
        const size_t close = tags && units[i] == u'[' ? units.find(u']', i) : units.npos;
        if (close != units.npos) {
            i = close;
            continue;
        }
        // Both halves of a surrogate pair appear together.
        const bool firstOfPair = (units[i] & 0xFC00) == 0xD800 && i + 1 < units.size();
        i += firstOfPair ? 1 : 0;
        ends.push_back((ends.empty() ? 0 : ends.back()) + (firstOfPair ? 2 : 1));
    }
    return ends;
}

}

void Typewriter::Restart()
{
    const Maybe<Label> label = GetNode().Get<Label>();
    if (!label) {
        return;
    }
    _text = label->Text();
    _ends = LetterEnds(_text, label->Style().tags);
    _shown = 0;
    _typing = true;
    label->SetVisibleUnits(0);
}

void Typewriter::Finish()
{
    if (!_typing) {
        return;
    }
    // Cleared before the handlers run, so one of them may restart it.
    _typing = false;
    if (const Maybe<Label> label = GetNode().Get<Label>()) {
        label->SetVisibleUnits(-1);
    }
    onFinished();
}

void Typewriter::OnFrame()
{
    const Maybe<Label> label = GetNode().Get<Label>();
    if (label && label->Text() != _text) {
        Restart();
    }
    if (!_typing || !label) {
        return;
    }
    _shown += _speed * Clock::UnscaledDelta();
    const auto letters = static_cast<size_t>(_shown);
    // An empty text finishes here at once.
    if (letters >= _ends.size()) {
        Finish();
    } else {
        label->SetVisibleUnits(letters == 0 ? 0 : _ends[letters - 1]);
    }
}
