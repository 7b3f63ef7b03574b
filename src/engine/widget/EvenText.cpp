/*
 * Measures at which size each label's text fits its box and gives all matching labels below the
 * ancestor the smallest such size. Sizes 30, 24 and 28 make all of them 24.
 */
#include "engine/widget/EvenText.h"

#include "engine/text/TextLook.h"
#include "engine/widget/Label.h"

void EvenText::OnLateFrame()
{
    const Maybe<Label> label = GetNode().Get<Label>();
    if (!label || (_measured && label->FontSize() == _given && label->Text() == _text && label->Size() == _box)) {
        return;
    }
    // A size other than the one given here was set from elsewhere and becomes the new wish.
    // Otherwise the old wish stays, so a label shrunk from 30 to 24 can grow again.
    _wanted = label->FontSize() == _given ? _wanted : label->FontSize();
    _text = label->Text();
    _box = label->Size();
    TextStyle style = label->Style();
    style.size = _wanted;
    _fitting = FittingSize(_text, style, _box);
    _measured = true;
    Level();
}

Maybe<Node> EvenText::Ancestor() const
{
    Maybe<Node> node = GetNode();
    for (int i = 0; i < _up && node->Parent(); ++i) {
        node = node->Parent();
    }
    return node;
}

void EvenText::Level()
{
    const Maybe<Node> ancestor = Ancestor();
    std::vector<Ref<EvenText>> kin = ancestor->AllBelow<EvenText>(false);
    std::erase_if(kin, [&](const Ref<EvenText>& other) {
        return !other->_measured || other->_wanted != _wanted || !(other->_box == _box)
            || other->Ancestor() != ancestor;
    });
    int size = _wanted;
    for (const Ref<EvenText>& one : kin) {
        // One that is far too long shrinks further by itself.
        size = std::min(size, std::max(one->_fitting, TextSize::Tiny));
    }
    for (const Ref<EvenText>& one : kin) {
        // Noted for the others too, or they would take the shared size for a new wish.
        one->_given = size;
        one->GetNode().Get<Label>()->SetFontSize(size);
    }
}
