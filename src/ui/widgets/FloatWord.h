#pragma once

#include "engine/object/Node.h"

#include <string_view>
#include <vector>

class FloatWordItem;

/// Short notices above every screen. They pop up one below the other, wait a moment and fade:
///
///     FloatWord::text(Util::GetLanguageStr(530315));
class FloatWord : public Component {
public:
    static void text(std::string_view content);
    /// A notice that stays for `duration` seconds and can be clicked.
    static void ShowText(std::string_view content, Callback<> on_clicked, float duration);

    void RecyleFloatWord(FloatWordItem& item);

private:
    static FloatWord& Spawn();
    FloatWordItem& SpawnWord();
    void Raise(std::string_view content, Callback<> on_clicked, float delay);

    static inline Ref<FloatWord> mInst;
    std::vector<Ref<FloatWordItem>> float_words_pool; // free ones; the last is the next
    std::vector<Ref<FloatWordItem>> active_wordsList; // the oldest first
};
