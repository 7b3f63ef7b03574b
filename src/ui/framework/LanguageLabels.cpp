#include "ui/framework/LanguageLabels.h"

#include "base/Numbers.h"
#include "engine/controls/InputField.h"
#include "engine/widget/Label.h"
#include "engine/widget/Sprite.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "tables/LanguageTables.h"
#include "util/text/FixedText.h"
#include "util/text/Language.h"

#include <algorithm>

namespace {

/// Texts with a place for the channel's contact.
constexpr int kTextsWithContact[] = { 2501, 2534, 2812, 3354, 10078, 10097 };
constexpr std::string_view kIdNode = "text_id";

void SetIdText(Label& label, int id)
{
    std::string text = Util::GetLanguageStr(id);
    if (std::find(std::begin(kTextsWithContact), std::end(kTextsWithContact), id) != std::end(kTextsWithContact)
        && Text::Contains(text, "{0}")) {
        text = Format(text, GameDefines::ChannelQQ);
    }
    label.SetText(text);
}

std::vector<Ref<Label>> TaggedLabels(Node& root)
{
    std::vector<Ref<Label>> labels = root.AllBelow<Label>();
    std::erase_if(labels, [](const Ref<Label>& label) { return label->GetNode().Tag() != LanguageLabels::kLabelTag; });
    return labels;
}

/// Keeps the fixed text that a layout gave its label, for a change of language.
class FixedWords final : public Component {
public:
    void Begin(const std::string& chinese)
    {
        _chinese = _shown = chinese;
        Refresh();
    }
    /// What code has written stays.
    void Refresh()
    {
        if (const Maybe<Label> label = GetNode().Get<Label>(); label->Text() == _shown) {
            _shown = Util::FixedText(_chinese);
            label->SetText(_shown);
        }
    }
    void Describe(Settings& settings) override
    {
        settings("chinese", _chinese);
        settings("shown", _shown);
    }

private:
    std::string _chinese, _shown;
};

/// Keeps the hint that a layout gave its field, for a change of language. What code has written stays.
class FixedHint final : public Component {
public:
    void Refresh(InputField& input)
    {
        if (input.Placeholder() != _shown) {
            _written = input.Placeholder();
        }
        // "#2507 Account": the language text 2507.
        const auto id
            = _written.starts_with('#') ? ParseNumber<int>(_written.substr(1, _written.find(' ') - 1)) : std::nullopt;
        const bool fixed = !Util::FixedEnglish(_written).empty();
        _shown = id ? Util::GetLanguageStr(*id) : fixed ? Util::FixedText(_written) : _written;
        input.SetPlaceholder(_shown);
    }

private:
    std::string _written, _shown;
};

void RefreshInputs(Node& root)
{
    for (const Ref<InputField>& input : root.AllBelow<InputField>()) {
        input->GetNode().GetOrAdd<FixedHint>().Refresh(*input);
    }
}

}

namespace LanguageLabels {

void TranslateFixed(Node& root)
{
    for (const Ref<Label>& label : root.AllBelow<Label>()) {
        if (!Util::FixedEnglish(label->Text()).empty()) {
            label->GetNode().Add<FixedWords>().Begin(label->Text());
        }
    }
}

void RefreshScreen(Node& root)
{
    const bool chinese = GameConfige::languageType != LanguageType::ENGLISH;
    for (const Ref<Label>& label : TaggedLabels(root)) {
        const std::optional<int> id = ParseNumber<int>(label->Text());
        if (!id) {
            continue;
        }
        SetIdText(*label, *id);
        if (!chinese) {
            label->SetOverflow(TextOverflow::Shrink); // words of other languages are longer than the layout's room
        }
    }
    RefreshSprites(root);
    RefreshInputs(root);
}

void RefreshSprites(Node& root)
{
    for (const Ref<Sprite>& sprite : root.AllBelow<Sprite>()) {
        if (sprite->GetNode().Tag() == kSpriteTag) {
            std::string picture = sprite->SpriteName();
            TableMutiLanguage::GetSpriteName(picture);
            sprite->SetSpriteName(picture);
            sprite->MakePixelPerfect();
        }
    }
}

/// A hidden child keeps the id in a label, and as its tag the words that took the id's place.
void RefreshOverlay(Node& root)
{
    RefreshInputs(root);
    for (const Ref<FixedWords>& words : root.AllBelow<FixedWords>()) {
        words->Refresh();
    }
    for (const Ref<Label>& label : TaggedLabels(root)) {
        Maybe<Node> kept = label->GetNode().Find(kIdNode);
        if (ParseNumber<int>(label->Text())) {
            kept = kept ? *kept : Node::Make(kIdNode, &label->GetNode());
            kept->SetActive(false);
            kept->GetOrAdd<Label>().SetText(label->Text());
        } else if (!kept || kept->Tag() != label->Text()) {
            continue; // what code has written stays
        }
        label->SetText(Util::GetLanguageStr(NumberOr<int>(kept->Get<Label>()->Text())));
        kept->SetTag(label->Text());
    }
}

}
