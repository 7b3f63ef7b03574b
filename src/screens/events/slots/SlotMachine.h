#pragma once

#include "ui/kit/Price.h"

#include <array>

/// The moving parts of one machine: its lever, its lamps, and three reels that stop one after another.
class SlotMachine {
public:
    using Symbol = Kit::Price; // an item and its amount
    static constexpr float kShowSeconds = 3;

    explicit SlotMachine(View frame)
        : _frame(frame)
    {
    }

    View Frame() const { return _frame; }
    /// What goes round on the reels; they come to rest on different ones.
    void SetSymbols(std::vector<Symbol> symbols);
    /// All reels will stop on the prize.
    void Start(Symbol prize);
    void Run(float secondsLeft);
    /// At any moment of the show.
    void Finish();

private:
    static constexpr int kReels = 3;
    struct Reel {
        int from = 0, to = 0; // places on its endless strip
        Symbol first, last; // what stands there
        float place = 0;
    };

    Symbol SymbolAt(const Reel& reel, int place) const;
    void MoveReel(int index, float place);
    void _checkLight(float timer) const;

    View _frame;
    std::vector<Symbol> _symbols;
    std::array<Reel, kReels> _reels;
};
