/*
 * Finds pictures that lie on words or buttons in a way that spoils them. Find feeds the widgets of
 * the given layers to a Pile in drawing order; the Pile remembers the words and buttons so far and
 * judges each new small picture against them. A large solid picture counts as a new background and
 * makes the Pile forget what it overlaps. The order matters, since a widget can only cover what
 * was added before it.
 */
#include "tests/journey/tour/Covers.h"

#include "engine/input/ClickListener.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Label.h"
#include "engine/widget/Sprite.h"
#include "engine/widget/Veil.h"
#include "tests/journey/Sight.h"

namespace {

/// Parts of paths and names of pictures that may lie on words, and why.
constexpr std::pair<std::string_view, std::string_view> kMayLieOnWords[] = {
    { "FloatWord", "tells for two seconds what a tap has done" },
    { "FR_ItemFlight", "flies by" },
    { "OtherPlayerMove", "strolls on" },
    { "ScrollViewScaleCtrl/Pets", "strolls on" },
    { "UI_WorldTalk/AN_LEFT", "is pushed over the screen as a whole" },
    { "FR_ProgressNew/grid", "is a look inside that a tap opens and closes" },
    { "GuaGuaLe//ItemList", "is being scratched free" },
    { "sign-paw", "stamps what has been taken" },
    { "hub-taken", "stamps what has been taken" },
    { "ui-check", "ticks off what has been taken" },
};

/// They pass by, whatever the player is doing.
constexpr std::string_view kNotices[] = { "FR_PowerUp", "FR_PowerDown", "UI_ReachAchieve", "EXP_Tip" };

constexpr float kSolid = 0.8f; // opacity

// A widget with its box in design pixels, taken once when it is added. The box is upright and
// encloses all four corners, so that of a turned widget is larger than the widget.
struct Seen {
    explicit Seen(Widget& of)
        : widget(of)
    {
        Vec2 corners[4];
        of.WorldCorners(corners);
        box.min = box.max = Interface::Root().ToLocal(corners[0]);
        for (const Vec2 corner : corners) {
            box = box.With(Interface::Root().ToLocal(corner));
        }
    }
    Vec2 ToDesign(Vec2 local) const { return Interface::Root().ToLocal(widget->GetNode().ToWorld(local)); }
    std::string Path() const { return Sight::PathOf(widget->GetNode()); }
    bool IsLarge() const
    {
        constexpr float kShare = 0.2f; // a window
        // On a screen of 1000 by 500 that is more than 100,000 square pixels.
        return box.Size().x * box.Size().y > kShare * Interface::Size().x * Interface::Size().y;
    }

    Ref<Widget> widget;
    Rect box;
};

class Cover : public Seen {
public:
    // The name holds both path and picture, so an entry of the tables above can match either.
    Cover(Sprite& sprite, const Rect& visible)
        : Seen(sprite)
        , _visible(visible)
        , _name(Path() + " (" + sprite.SpriteName() + ")")
        , _isRound(sprite.SpriteName() == "ui-dot" || sprite.SpriteName() == "effect-rays")
        , _isNotice(std::ranges::any_of(kNotices, [&](auto notice) { return Text::Contains(_name, notice); }))
    {
    }

    const std::string& Name() const { return _name; }

    /// When some letters can't be read and others can. What is hidden whole is meant to be.
    bool SpoilsWord(const Seen& word) const
    {
        // A notice gets no exemption: it spoils a word even if the word could be dragged away or
        // the table allows the overlap.
        return HiddenOf(word) == Hidden::Part && (_isNotice || !(MayLieOnWords() || CanBePartedFrom(word)));
    }
    bool ReplacesWord(const Seen& word) const { return HiddenOf(word) == Hidden::Whole; }
    bool SpoilsButton(const Seen& button) const
    {
        constexpr float kShare = 0.25f;
        // A button of 200 by 80 has 16,000 square pixels, so a notice may take up to 4,000 of
        // them.
        const Vec2 hidden = box.Cut(button.box).Size(), whole = button.box.Size();
        return _isNotice && box.Overlaps(button.box) && hidden.x * hidden.y > kShare * whole.x * whole.y;
    }

private:
    enum class Hidden { Nothing, Part, Whole };

    // Tests each letter at a grid of 25 spots instead of comparing boxes, as a word's box also
    // holds gaps. One letter hidden and one free, or a single letter that is both, makes Part. A
    // word that draws no letters gives Nothing.
    Hidden HiddenOf(const Seen& word) const
    {
        if (!box.Overlaps(word.box)) {
            return Hidden::Nothing;
        }
        constexpr int kSteps = 5, kReadable = 4; // of a letter's 25 spots
        constexpr float kPicture = 0.42f, kWhole = 0.5f; // pictures have a margin
        DrawList letters;
        word.widget->FillGeometry(letters);
        bool isAnyHidden = false, isAnyFree = false;
        const std::span<const Vertex> corners = letters.Vertices();
        // Each letter is four vertices, of which the first and the third are opposite corners.
        for (size_t i = 0; i + 3 < corners.size(); i += 4) {
            const Vec2 from = word.ToDesign(corners[i].position);
            const Vec2 size = word.ToDesign(corners[i + 2].position) - from;
            int hidden = 0, free = 0;
            for (int spot = 0; spot < kSteps * kSteps; ++spot) {
                // Spot 7 is column 2 of row 1 and gives 2.5 and 1.5, which is 0.5 and 0.3 of the
                // letter's size.
                const Vec2 at { static_cast<float>(spot % kSteps) + 0.5f, static_cast<float>(spot / kSteps) + 0.5f };
                // Hidden is measured with the smaller rim and free with the full one. A spot in
                // the margin between them counts as neither, so a mere touch of the edges decides
                // nothing.
                hidden += Holds(from + size * at / kSteps, kPicture);
                free += !Holds(from + size * at / kSteps, kWhole);
            }
            // Five of the 25 spots are enough, four are not.
            isAnyHidden |= hidden > kReadable;
            isAnyFree |= free > kReadable;
        }
        return !isAnyHidden ? Hidden::Nothing : isAnyFree ? Hidden::Part : Hidden::Whole;
    }
    /// `rim` is where it ends, from its middle and as a share of its size.
    bool Holds(Vec2 point, float rim) const
    {
        // Measured in the picture's own space, so turning and scaling need no care. The offsets
        // run from -0.5 to 0.5 across the picture, and a round one is tested as an ellipse.
        const Vec2 local = widget->GetNode().ToLocal(Interface::Root().ToWorld(point));
        const Vec2 away = local - widget->LocalBox().Center();
        const Vec2 off { away.x / widget->Width(), away.y / widget->Height() };
        return _visible.Contains(point)
            && (_isRound ? off.x * off.x + off.y * off.y < rim * rim : std::abs(off.x) < rim && std::abs(off.y) < rim);
    }
    bool MayLieOnWords() const
    {
        return std::ranges::any_of(kMayLieOnWords, [&](const auto& one) { return Text::Contains(_name, one.first); });
    }
    /// The finger moves the word out from under it.
    bool CanBePartedFrom(const Seen& word) const
    {
        const Maybe<Node> moved = Sight::MovedWith(word.widget->GetNode());
        // If the picture moves along with the word, dragging doesn't help.
        return moved && !widget->GetNode().IsBelow(*moved);
    }

    Rect _visible; // of its list
    // Must stay declared before _isNotice, whose initializer reads it.
    std::string _name;
    bool _isRound = false;
    bool _isNotice = false;
};

/// Grows from the lowest widget to the topmost.
class Pile {
public:
    void Add(Widget& widget, const Rect& visible)
    {
        const Seen seen(widget);
        const Sprite* sprite = dynamic_cast<Sprite*>(&widget);
        if (seen.box.Empty() || !visible.Overlaps(seen.box)) { // what is folded away has no size
            return;
        }
        // A veil clears what is below at any opacity. What is cleared needs only to overlap, and
        // the large picture itself is neither judged nor kept as a button.
        if (sprite && !sprite->SpriteName().empty() && seen.IsLarge()
            && (widget.FinalAlpha() >= kSolid || widget.GetNode().Get<Veil>())) {
            const auto isBelow = [&](const Seen& other) { return other.box.Overlaps(seen.box); };
            std::erase_if(_words, isBelow);
            std::erase_if(_buttons, isBelow);
        } else if (widget.FinalAlpha() >= kSolid) {
            AddSmall(seen, visible);
        }
    }

    std::vector<std::string> findings;

private:
    void AddSmall(const Seen& seen, const Rect& visible)
    {
        // Labels are only remembered, never judged as covers.
        if (const Label* label = dynamic_cast<Label*>(seen.widget.Get())) {
            if (!label->Text().empty()) {
                _words.push_back(seen);
            }
            return;
        }
        if (Sprite* sprite = dynamic_cast<Sprite*>(seen.widget.Get()); sprite && !sprite->SpriteName().empty()) {
            // Judged before the same widget is added as a button, or it would be held against
            // itself.
            Judge(Cover(*sprite, visible));
        }
        if (seen.widget->GetNode().Get<ClickListener>()) {
            _buttons.push_back(seen);
            // Only the part inside the visible box counts, so the share that a notice hides is of
            // what the player can see.
            _buttons.back().box = seen.box.Cut(visible);
        }
    }

    void Judge(const Cover& cover)
    {
        // Words hidden whole go first and for good, so no later picture is reported for them.
        std::erase_if(_words, [&](const Seen& word) { return cover.ReplacesWord(word); });
        for (const Seen& word : _words) {
            if (cover.SpoilsWord(word)) {
                // The cast holds because AddSmall puts nothing but labels into _words.
                const std::string words = Sight::Words(static_cast<const Label&>(*word.widget));
                findings.push_back(Format("{0} lies on \"{1}\", {2}", cover.Name(), words, word.Path()));
            }
        }
        for (const Seen& button : _buttons) {
            if (cover.SpoilsButton(button)) {
                findings.push_back(Format("{0} lies on the button {1}", cover.Name(), button.Path()));
            }
        }
    }

    std::vector<Seen> _words, _buttons;
};

}

std::vector<std::string> Covers::Find(const std::vector<Ref<Node>>& layers)
{
    Pile pile;
    for (const Ref<DepthGroup>& group : DepthGroup::InOrder()) {
        const auto isOn = [&](const Ref<Node>& layer) { return group->GetNode().IsBelow(*layer); };
        // Groups outside the given layers add nothing, neither as covers nor as covered.
        for (Widget* widget : std::ranges::any_of(layers, isOn) ? group->InDrawOrder() : std::vector<Widget*>()) {
            pile.Add(*widget, group->VisibleBox());
        }
    }
    return pile.findings;
}
