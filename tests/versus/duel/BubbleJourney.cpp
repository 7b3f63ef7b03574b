/*
 * Plays a duel up to the second laughter, then lets each animal on either side talk in turn and
 * takes a picture of its bubble. The flaws that Covers finds on the battle panel are narrowed to
 * the bubbles' own label, and the test expects none to be left.
 */
#include "tests/versus/duel/DuelJourney.h"

#include "battle/Shorthand.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "engine/render/Pictures.h"
#include "tests/journey/tour/Covers.h"
#include "ui/framework/UIFactory.h"
#include "ui/widgets/AnimalFaces.h"

class BubbleJourney : public DuelJourney {
protected:
    void AwaitLaughter()
    {
        WaitUntil("the laughter", [] { return Battle().GameState() == GameState::AnimalsLaugh; }, 30);
    }
    std::string WhatLiesOnWords()
    {
        Pictures::Instance().SetHurried(false); // or they would still have no letters
        std::string flaws;
        for (const std::string& flaw : Covers::Find({ UIFactory::Instance().GetUiPanel(UIID_BattleMain)->GetNode() })) {
            // Flaws that don't name LB_Dialog are dropped, so an empty result speaks for the
            // bubbles alone and not for the whole panel.
            flaws += Text::Contains(flaw, "LB_Dialog") ? flaw + "\n" : "";
        }
        return flaws;
    }
};

/// The second time they laugh the camera is near, so that one hangs beside a player's name.
TEST_F(BubbleJourney, WhatAnAnimalSaysIsReadWholeWhereverItHangs)
{
    StartAsVeteran({ .english = true });
    Search();
    AwaitTurn();
    AwaitLaughter();
    // The first laughter has to end before the next wait, or that one would be met at once by the
    // same laughter.
    WaitUntil("the other turn", [] { return Battle().GameState() != GameState::AnimalsLaugh; });
    AwaitLaughter();
    int bubble = 0;
    for (const bool left : { true, false }) {
        for (const Ref<Node>& animal : Battle().Animals(left)) {
            animal->Get<AnimalATKAndDamage>()->_face->Talk("Was that the wind, or did you throw something?", 0.1f);
            Wait(0.04f);
            EXPECT_EQ(WhatLiesOnWords(), "");
            Shot(Format("bubble-{0}", ++bubble));
            Wait(0.12f);
        }
    }
}
