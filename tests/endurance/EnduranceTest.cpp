/*
 * Runs the whole game for a long time against a server that lies, refuses, repeats or delays, and
 * against random taps. HostileServer spoils messages through Tamper and only asks that the client
 * neither crashes nor freezes; when a message has thrown the player out, the test enters again and
 * goes on. Endurance keeps the messages themselves intact and is stricter: nothing may be logged,
 * and after a logout the next player must see what a fresh start shows. Random choices come from
 * EnduranceSeed, and EnduranceFactor stretches the rounds, steps and spells.
 */
#include "core/player/PlayerProfile.h"
#include "engine/host/Engine.h"
#include "engine/object/World.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/widget/Label.h"
#include "net/NetManager.h"
#include "protocol/ReplyWriter.h"
#include "standin/Realm.h"
#include "tests/endurance/Monkey.h"
#include "tests/endurance/Spoiler.h"
#include "tests/journey/JourneyRig.h"
#include "tests/journey/Sight.h"
#include "tests/journey/tour/TourHint.h"
#include "ui/framework/UIConfig.h"
#include "ui/framework/UIFactory.h"

#include <regex>

namespace {

bool IsOpen(EUIResID screen)
{
    // Looks through the whole stack, so a screen covered by others counts as open. Top() is the
    // one to ask for the uppermost.
    return std::ranges::count(UIFactory::Instance().Stack(), screen, &UIPanelViewData::_resID) > 0;
}

/// A server that lies. What it says may be logged and dropped, or end the session; nothing worse.
class HostileServer : public Journey {
protected:
    void TearDown() override
    {
        // Fetches the errors and drops them before the base class finishes: lines in the log are
        // what a lying server may cause.
        Errors();
        std::printf("%d spoiled messages\n", _spoiled);
        Journey::TearDown();
    }

    /// One message in so many, except at the login.
    void Spoil(int rarity)
    {
        Rig().Server().Tamper([this, rarity](const ActionKind& kind, const ActionParam& values) {
            // Login goes through unspoiled, as without it there would be no session to test.
            if (Shows("UI_Login") || !_monkey.OneIn(rarity)) {
                return ReplyWriter::Body(kind, values);
            }
            ++_spoiled;
            // Of twelve spoiled messages about four are mutated with extreme values, two are
            // mutated from the true body and six have extreme values in a sound form.
            return _monkey.OneIn(3) ? _spoiler.Mutated(_spoiler.WithExtremes(kind, values))
                : _monkey.OneIn(4)  ? _spoiler.Mutated(ReplyWriter::Body(kind, values))
                                    : _spoiler.WithExtremes(kind, values);
        });
    }

    /// Where it has thrown the player out or led him elsewhere, `enter` brings him back.
    void PushAll(std::vector<int> actions, EUIResID place, const std::function<void()>& enter)
    {
        _monkey.Shuffle(actions);
        for (const int action : actions) {
            // A changed ID means that he was thrown out and came back as somebody else. `enter`
            // has to go through Begin, which notes the new ID, or this would hold again for each
            // message.
            if (!IsOpen(place) || PlayerProfile::Instance().ID != _playerId) {
                enter();
            }
            SCOPED_TRACE(Format("Action {0}", action));
            // Only the pushed message is spoiled. The tampering ends before the client gets time
            // to react, so what it asks next is answered honestly.
            Spoil(1);
            Rig().Server().With([&](Realm& realm) { realm.Find(_playerId)->Push(action, {}); });
            Rig().Server().Tamper({});
            Wait(JourneyRig::kFrame);
            Look();
        }
        _monkey.AwaitCalm();
    }

    /// Draws what the server has made of the screen: a text or picture may cost nothing until then.
    void Look()
    {
        // Drawing is on for two frames only and then replaced by an empty function, which keeps
        // the long runs quick.
        World::Instance().SetDrawing(&DrawFrame);
        Wait(2 * JourneyRig::kFrame);
        World::Instance().SetDrawing([] { });
        if (Rig().LongestFrame() > Monkey::kFrozen) {
            ADD_FAILURE() << "A frame froze";
            // The failure alone would only be noted and the loops would go on; the exception ends
            // the test.
            throw std::runtime_error("The journey ends here");
        }
    }

    void Begin(const TourHint::Facts& hint = {})
    {
        Errors();
        hint.newcomer ? StartAsNewcomer({ hint.clock }) : StartAsVeteran({ hint.clock });
        // Noted after the start, because only then is the player known.
        _playerId = PlayerProfile::Instance().ID;
    }

    Monkey _monkey { *this, EnduranceSeed() };

private:
    Spoiler _spoiler { EnduranceSeed() };
    int _playerId = 0, _spoiled = 0;
};

class HostileServerAt : public HostileServer, public testing::WithParamInterface<int> {
public:
    // Splits the screens into eight tests: share 3 takes screens 3, 11, 19 and so on.
    static constexpr int kShares = 8;
};

std::vector<int> AllActions()
{
    std::vector<int> actions;
    // Goes by what the factory knows, so a newly registered message is pushed without a change
    // here.
    for (const auto& [action, kind] : ActionFactory::Instance().Kinds()) {
        actions.push_back(action);
    }
    return actions;
}

/// Those that simply open over the home screen.
std::vector<EUIResID> PlainScreens()
{
    std::vector<EUIResID> screens = TourHint::Screens();
    std::erase_if(screens, [](EUIResID screen) {
        const TourHint::Facts& hint = TourHint::Of(screen);
        // Leaves out screens with their own way in, those marked as staying, and the home screen
        // itself, which can't be opened over itself.
        return hint.open || hint.stays || screen == UIID_Main;
    });
    return screens;
}

/// Nothing begins or ends near it.
const DateTime kQuietHour = DateTime(2027, 1, 5).AddHours(14.34);

class Endurance : public Journey {
protected:
    /// How the server treats the player from now on.
    void ChangeMood(int mood)
    {
        constexpr Delivery kDeliveries[]
            = { Delivery::Sound, Delivery::Twice, Delivery::Late, Delivery::Reversed, Delivery::RepliesOnly };
        const auto deliveries = static_cast<int>(std::size(kDeliveries));
        // Lifts the refusal of an earlier mood first. Moods 0 to 4 then go through the deliveries;
        // 5 is sound again but declines, and 10 is sound and refuses. The short run has six
        // spells, so it gets as far as declining.
        AnswerAgain();
        Deliver(kDeliveries[mood % deliveries]);
        if (mood % deliveries == 0 && mood > 0) {
            mood % 2 == 0 ? Refuse() : Decline();
        }
    }

    /// A duel in which the server refuses the computer's questions for too long ends with a line in the log.
    std::string Faults() { return Text::Replace(Errors(), "A turn against the computer has lasted too long\n", ""); }

    /// What each screen shows of its own, while the server tells it nothing.
    std::map<std::string, std::string> ReadAllScreens()
    {
        constexpr float kUntilEveryoneTicked = 1.5f;
        const std::regex seconds(":\\d\\d\\b");
        std::map<std::string, std::string> words;
        Refuse();
        for (const EUIResID screen : PlainScreens()) {
            // Held for the whole pass: each screen starts from the same random numbers and the
            // same hour, however long the screens before it took.
            const Util::RepeatableRandom chance(1);
            Rig().MoveClock(kQuietHour - DateTime::UtcNow());
            Open(screen);
            Wait(kUntilEveryoneTicked); // some close by themselves
            // A screen that has closed itself, or is covered by another, adds no words.
            const auto panel = Top() == screen ? UIFactory::Instance().GetUiPanel(screen) : nullptr;
            for (const Ref<Label>& label : panel ? Sight::Labels(panel->GetNode()) : std::vector<Ref<Label>>()) {
                // Cuts each colon with two digits, so 14:20:24 becomes 14 and a ticking clock
                // makes no difference. Labels with the same path are strung together.
                words[Sight::PathOf(label->GetNode())] += std::regex_replace(Sight::Words(*label), seconds, "");
            }
            GoHome();
        }
        AnswerAgain();
        Errors(); // a newcomer has no business in some of them
        return words;
    }
};

}

TEST_F(HostileServer, PushesEveryMessageAtHome)
{
    for (int round = 0; round < EnduranceFactor(); ++round) {
        Begin();
        PushAll(AllActions(), UIID_Main, [this] { Begin(); });
        for (const EUIResID screen : PlainScreens()) { // they show what it has left behind
            if (IsOpen(UIID_Main)) {
                SCOPED_TRACE(UIConfig::ScreenName(screen));
                Open(screen);
                _monkey.Step();
                _monkey.AwaitCalm();
            }
            // Closes what lies over the home screen. If the player has been thrown out, home is no
            // longer in the stack and the loop must end, as it would never come to the top.
            while (IsOpen(UIID_Main) && Top() != UIID_Main) {
                UIFactory::Instance().PopTopUI();
                Settle();
            }
        }
    }
}

TEST_F(HostileServer, PushesEveryMessageIntoABattle)
{
    const auto enter = [this] {
        Begin();
        TourHint::Of(UIID_BattleMain).open(*this);
    };
    for (int round = 0; round < EnduranceFactor(); ++round) {
        enter();
        PushAll(AllActions(), UIID_BattleMain, enter);
        _monkey.Play(20);
    }
}

/// The short run takes some of the screens, by its seed.
TEST_P(HostileServerAt, AScreenThatIsOpenGetsItsOwnMessages)
{
    constexpr int kSteps = 6, kShareOfShortRun = 6;
    const std::vector<EUIResID> screens = TourHint::Screens();
    for (size_t i = static_cast<size_t>(GetParam()); i < screens.size(); i += kShares) {
        const bool isOnTheWayIn = screens[i] == UIID_Login || screens[i] == UIID_Register; // see BadServerTest
        if (isOnTheWayIn || (EnduranceFactor() == 1 && !_monkey.OneIn(kShareOfShortRun))) {
            continue;
        }
        SCOPED_TRACE(UIConfig::ScreenName(screens[i]));
        const TourHint::Facts& hint = TourHint::Of(screens[i]);
        std::map<int, int> askedBefore;
        const auto enter = [&] {
            Begin(hint);
            // Taken between the start and the opening: requests of the start don't count as the
            // screen's own, but those made while it opens do. Each new entry takes them afresh.
            askedBefore = Rig().Asked();
            hint.open ? hint.open(*this) : screens[i] == UIID_Main ? void() : Open(screens[i]);
        };
        enter();
        std::set<int> own;
        const auto noteRequests = [&] {
            for (const auto& [action, times] : Rig().Asked()) {
                // An action not asked before the opening counts as 0 here, so its first request is
                // enough.
                if (times > askedBefore[action]) {
                    own.insert(action);
                }
            }
        };
        for (int step = 0; step < kSteps * EnduranceFactor(); ++step) {
            if (!IsOpen(screens[i])) {
                enter();
            }
            Spoil(2);
            _monkey.Step();
            Rig().Server().Tamper({});
            Look();
            noteRequests();
        }
        for (int round = 0; round < EnduranceFactor(); ++round) {
            // The steps above have collected what this screen asks for; now each of these messages
            // is pushed without being asked for, and spoiled every time.
            PushAll({ own.begin(), own.end() }, screens[i], enter);
        }
    }
}

INSTANTIATE_TEST_SUITE_P(Shares, HostileServerAt, testing::Range(0, HostileServerAt::kShares));

/// Three minutes; ENDURANCE=20 makes it an hour.
TEST_F(Endurance, RandomTapsAcrossTheEndOfAWeekWithABadServerAndTheLineCut)
{
    constexpr int kSpells = 6, kSecondsOfASpell = 30;
    StartAsVeteran({ .clock = "2027-01-10 23:59", .seed = static_cast<int>(EnduranceSeed()) });
    Monkey monkey(*this, EnduranceSeed());
    const int spells = kSpells * EnduranceFactor();
    for (int spell = 0; spell < spells; ++spell) {
        if (spell == spells / 2) {
            // Twenty seconds before five on Monday morning, so that the hour passes within this
            // spell of thirty. Midnight has come earlier, from the start at 23:59.
            SetClock("2027-01-11 04:59:40");
        }
        ChangeMood(spell);
        monkey.Play(kSecondsOfASpell);
        EXPECT_EQ(Faults(), "") << "was logged in spell " << spell;
        if (monkey.OneIn(2)) {
            CutLine();
        }
    }
    std::printf("%d steps, longest frame %.3f s\n", monkey.Steps(), Rig().LongestFrame());
}

TEST_F(Endurance, AfterALogoutAnywhereTheNextPlayerSeesWhatHeSeesOnAFreshStart)
{
    for (int round = 0; round < EnduranceFactor(); ++round) {
        StartAsVeteran();
        for (const EUIResID screen : PlainScreens()) {
            Open(screen);
            GoHome();
        }
        Monkey(*this, EnduranceSeed() * 1000 + static_cast<uint32_t>(round)).Play(20);
        const int first = PlayerProfile::Instance().ID;
        NetManager::RequestReloginAndResetServer();
        WaitFor("UI_Login");
        // The next account is to be a new one, and without the stored guest key the login can't
        // find the first player again. The assertion below makes sure of it.
        Rig().Server().With([](Realm& realm) { realm.veteranDays = 0; });
        Preferences::DeleteKey("guest_guid");
        Rig().MoveClock(kQuietHour - DateTime::UtcNow());
        LogIn();
        ASSERT_NE(PlayerProfile::Instance().ID, first);

        const std::string file = Files::DataRoot() + "/preferences.txt";
        // Must come before the screens are read, since reading them may mark things as seen. The
        // saved text is put back and reloaded before the restart, so both readings start from the
        // same memory.
        Preferences::Save();
        const std::string remembered = Files::Read(file).value();
        const auto afterLogout = ReadAllScreens();
        Files::Write(file, remembered); // what shows only once shows again
        Preferences::Reload();
        Restart();
        auto fresh = ReadAllScreens();
        for (const auto& [label, words] : afterLogout) {
            // A label missing on the fresh start counts as empty, so words left over from the
            // first player show up here.
            EXPECT_EQ(words, fresh[label]) << label;
        }
    }
}
