// Greetings.cpp: answers the popups that open at home, and counts them.
#include "support/Greetings.h"

#include <algorithm>
#include <iostream>
#include <set>

#include "engine/core/Clock.h"
#include "engine/core/DateTime.h"
#include "engine/core/Text.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Button.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "framework/ui/BaseButton.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/calendar/EventRemoteConfigManager.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/eventbase/ButtonMainBase.h"
#include "menus/greeting/HomeGreeting.h"
#include "menus/greeting/HomeStage.h"
#include "menus/greeting/HomeTurn.h"
#include "menus/greeting/OfferTurn.h"
#include "menus/home/AreaMenuMain.h"
#include "menus/home/ButtonQuickPlayUI.h"
#include "menus/home/QuickPlayButton.h"
#include "menus/main/MainMenu.h"
#include "menus/popups/LoadingMenu.h"
#include "support/Bed.h"

// One of the parts is enough, anywhere in the menu's name.
static bool Has(const std::string& menu, const std::vector<std::string>& parts) {
  return std::ranges::any_of(parts, [&](const std::string& part) { return Text::Contains(menu, part); });
}
// The bundle after a celebrated level may come besides the day's offer at home: see OfferTurn.h.
static int OffersToday() {
  // SeeOff compares this count before and after a popup opens: if it grew, the popup is an offer.
  int offers = 0;
  for (int i = 0; i < int(eHomeStep::Count); i++)
    if (const HomeStep& step = HomeStep::Of(eHomeStep(i));
        step.kind == eHomeKind::Offer && eHomeStep(i) != eHomeStep::OfferLevelClear)
      offers += OfferTurn::HasComeToday(step.offer);
  return offers;
}
// The name decides first; `isOffer` matters just for popups that are neither the bonus nor the
// wheel.
static std::string KindOf(const std::string& menu, bool isOffer) {
  if (Has(menu, {"DailyBonusPopup"})) return "bonus";
  if (Has(menu, {"LuckySpinPopup"})) return "wheel";
  return isOffer ? "offer" : "event";
}

// All of this must hold at once: between two popups none is shown, but the greeting still runs, so
// the home isn't quiet yet.
static bool IsQuiet() {
  AreaMenuMain* home = AreaMenuMain::I;
  return home && home->ActiveInTree() && !LoadingMenu::IsShowing() && !home->greeting->IsRunning() &&
         !CanvasManager::IsPopupShown();
}

// Has the result of a level led the player to another area than the home?
static bool HasGoneElsewhere() {
  return !LoadingMenu::IsShowing() && BaseMenu::IsShow(MainMenu::identifier) && MainMenu::I->CurrentArea() != eAreaMenu::Main;
}

// Answers the open popup: takes its gift, or else closes it. A page without a button is touched anywhere. Returns whether
// anything was tapped.
static bool Answer(std::set<std::string>& tried) {
  // WANTED is in order of preference. Words in ONCE are tapped once for each button while a popup
  // is open: if "Claim" leaves the popup open, the next call passes over that button and can go on
  // to "close".
  static const std::string ONCE[] = {"Claim", "Spin it!"},
                           WANTED[] = {"Claim", "Spin it!", "close", "Close", "Got it!", "Great!", "Let it go", ""};
  std::vector<std::pair<std::string, Object*>> buttons;
  auto look = std::make_optional<Bed::Look>();
  for (Pressable* button : FindAll<Pressable>()) {
    const BaseUIMenu* menu = nullptr;
    // The nearest menu above a button is the one it belongs to. Buttons of the main menu and of
    // the quick play menu are left out, as a tap there wouldn't answer the popup.
    for (const Object* up = button->object; up && !menu; up = up->Parent()) menu = up->Get<BaseUIMenu>();
    if (!menu || menu->UIIdentifier == MainMenu::identifier || dynamic_cast<const ButtonQuickPlayUI*>(menu)) continue;
    // Name and words are joined, so that a wanted word can match either the object's name or what
    // the player reads on it.
    if (Bed::WhyNotTap(button->object).empty())
      buttons.push_back({button->object->name + " " + Bed::WordsOn(button->object), button->object});
  }
  // Ends the look before anything is tapped, not at the end of the function.
  look.reset();
  // Words are the outer loop, so a "Claim" on the last button still comes before a "close" on the
  // first. `tried` gets a name only when a word of ONCE matches, because the conditions are tested
  // from left to right.
  for (const std::string& word : WANTED)
    for (const auto& [name, object] : buttons)
      if ((Text::Contains(name, word) || Text::Contains(name, Bed::Spoken(word))) &&
          (std::ranges::find(ONCE, word) == std::end(ONCE) || tried.insert(name).second)) {
        std::cout << "# tap " << name << std::endl;
        Vec2 place = Bed::PlaceOf(object);
        Bed::LetSee(place);
        Bed::Tap(place);
        return true;
      }
  return false;
}

// Is a lesson next? Lessons aren't counted among the popups of a day.
static bool IsLessonDue() {
  return std::ranges::any_of(
      HomeStep::All(), [](eHomeStep step) { return HomeTurn::MayOpen(step) && HomeStep::Of(step).priority() >= HomeTurn::NOW; });
}

// Checks the home once nothing opens any more. Returns what is wrong, or nothing.
static std::string FaultOfHome() {
  // Needs an open home: SeeOff calls this only after IsQuiet has returned true.
  AreaMenuMain* home = AreaMenuMain::I;
  std::string why = Bed::WhyNotTap(home->ButtonQuickPlay->button->object);
  if (!why.empty()) return "the next level can't be played: " + why;
  std::set<eDynamicEventType> shown;
  int left = 0, right = 0;
  for (const ButtonMainBase* button : home->buttons.All()) {
    if (!button->ButtonStatus()) continue;
    // `shown` takes the visible buttons of every place, while left and right count those at the
    // sides only.
    shown.insert(button->eventType());
    if (button->place == eHomePlace::Side) (button->isLeft ? left : right)++;
  }
  std::cout << "# buttons at home: " << left << " and " << right << std::endl;
  if (left + right < 1) return "the home is empty";
  // The buttons of these events are in another area.
  static const std::set<eDynamicEventType> ELSEWHERE = {eDynamicEventType::WeeklyContest, eDynamicEventType::TeamChestLeague};
  // An event with unlocked rewards that wait to be claimed must have a visible button, or the
  // player couldn't find them.
  for (const EnumInfo::Member& each : NamesOf(eDynamicEventType()).members) {
    auto type = eDynamicEventType(each.value);
    const BaseDynamicEvent* event = BaseDynamicEvent::Find(type);
    if (event && event->CheckUnlockCondition() && event->GetClaimableRewardCount() > 0 && !shown.contains(type) &&
        !ELSEWHERE.contains(type))
      return each.name + " owes the player something, and has no button";
  }
  return "";
}

// Watches the show of what the player has won in a level. Until a popup opens, the player must be able to start the next level
// all the while.
struct Show {
  // Counts only frames in which the show runs and no other popup covers it, so 150 frames are 2.5
  // s of show at 60 frames a second.
  int frames = 0;
  std::string fault;
  void Watch() {
    const AreaMenuMain* home = AreaMenuMain::I;
    const BaseUIMenu* popup = CanvasManager::GetCurrentMenuByLayer(eUILayer::Popup);
    bool runs = home && home->ActiveInTree() && home->greeting->IsRunning() && MainMenu::I->IsUncovered() &&
                MainMenu::IsHomeInFront();
    if (!runs || home->stage->ShownMenu() || (popup && !Has(popup->UIIdentifier, {"Fly", "FirstTry"}))) return;
    // Looks at frames 24, 36, 48 and so on, which is five times a second.
    if (++frames % 12 != 0 || frames < 24) return;  // The home is still sliding in.
    // While the quick play menu is up, its own button is the one that must work, not the one at
    // home.
    const auto* above = dynamic_cast<ButtonQuickPlayUI*>(CanvasManager::IsSpecificUIShown(ButtonQuickPlayUI::identifier));
    std::string why = Bed::WhyNotTap(above ? above->btn->object : home->ButtonQuickPlay->button->object);
    if (Text::Contains(why, "/Popup/") || why.ends_with("/ScrollSnap") || why.ends_with("the screen"))
      return;  // Something is opening, or the pages are moving.
    // Keeps the first fault, with the time at which it began to show.
    if (!why.empty() && fault.empty())
      fault = Text::Format("during the show the next level's button {0} after {1:0.0} s", why, float(frames) / 60);
  }
};

// Lets everything at home open and answers it until the home is at rest, then judges what came.
// `before` is the record of earlier visits; the result is that record with this visit's popups
// added, as the day followed by entries such as " offer:NAME". A hook after each frame notes the
// popups, while the loop below taps them away.
std::string Greetings::SeeOff(const std::string& before) {
  constexpr double PATIENCE = 120, QUIET = 1;
  constexpr int LONGEST = 6;
  std::string day = DateTime::Now().Format().substr(0, 10), last, fault;
  // A record of another day is dropped, so the limits for one day start anew.
  bool isFirst = !Text::StartsWith(before, day);
  std::string today = isFirst ? day : before;
  int screens = 0, taps = 0, offers = OffersToday();
  bool isLesson = false;        // The popup that opens next is a lesson.
  std::set<std::string> tried;  // The buttons of the open popup that were tried already.
  Show show;
  // The former hook is taken out, but still runs first in each frame, and is put back after the
  // loop.
  std::function<void()> film = std::exchange(Bed::afterFrame, {});
  Bed::afterFrame = [&] {
    if (film) film();
    show.Watch();
    BaseUIMenu* menu = AreaMenuMain::I ? AreaMenuMain::I->stage->ShownMenu() : nullptr;
    if (!menu || !menu->ActiveInTree()) {
      // This must be noted while no popup is open: it tells what the next one will be, and is read
      // once that one is there.
      isLesson = AreaMenuMain::I && AreaMenuMain::I->greeting->IsRunning() && IsLessonDue();
      // Forgetting the name makes the same popup count again if it opens a second time.
      return last.clear();
    }
    // A popup stays for many frames, but is recorded in the first one only.
    if (menu->UIIdentifier == last) return;
    last = menu->UIIdentifier;
    tried.clear();
    std::cout << "# " << day << " " << last << std::endl;
    // `offers` keeps its old count here, so that the popup that follows is the one seen as the
    // offer.
    if (Text::Contains(last, "WelcomeBackReward")) return;  // An offer for returning players follows this popup.
    int offersBefore = std::exchange(offers, OffersToday());
    std::string kind = KindOf(last, offers > offersBefore);
    // Events may come more than once a day; a bonus, a wheel or an offer may not, and `today` also
    // holds those of earlier visits.
    if (kind != "event" && Text::Contains(today, kind)) fault = "the second " + kind + " of a day: " + last + ", after " + today;
    today += " " + kind + ":" + last;
    if (kind != "bonus" && kind != "wheel" && !isLesson) screens++;
  };
  // `quiet` is the last moment of unrest. If that is 10 s, the loop ends once the clock reaches 11
  // s, or at `end` if the home never rests.
  double end = Clock::RealTime() + PATIENCE, quiet = Clock::RealTime();
  while (Clock::RealTime() < quiet + QUIET && Clock::RealTime() < end) {
    Bed::Frames(6);
    if (IsQuiet()) continue;
    // The wait gives the popup time to open before its buttons are looked at. Answer adds 1 to the
    // taps if it found one.
    if (CanvasManager::IsPopupShown()) Bed::Run(0.8), taps += Answer(tried);
    else if (HasGoneElsewhere()) Bed::Run(1), MainMenu::ChooseAreaMenu(eAreaMenu::Main);
    quiet = Clock::RealTime();
  }
  // Done before the checks below, since these throw, and the hook refers to variables of this
  // function.
  Bed::afterFrame = std::move(film);
  if (!IsQuiet()) throw BedError("the home doesn't come to rest");
  // This replaces a fault found before. The later checks run only while there is none, so the
  // first of them to fail is the one thrown.
  if (screens > (isFirst ? 2 : 1)) fault = "too much opens: " + today;
  std::cout << Text::Format("# the show takes {0:0.0} s; free after {1} taps, {2:0.0} s from the start", float(show.frames) / 60,
                            taps, quiet)
            << std::endl;
  if (fault.empty()) fault = show.fault;
  // 6 s are 360 frames; time under open popups isn't among them.
  if (fault.empty() && show.frames > 60 * LONGEST) fault = "the show takes too long";
  if (fault.empty()) fault = FaultOfHome();
  if (!fault.empty()) throw BedError(fault);
  return today;
}

// ---- What keeps an event away

static std::string ButtonOf(eDynamicEventType kind) {
  if (!AreaMenuMain::I) return "the home is closed";
  // The first button of this kind decides.
  for (const ButtonMainBase* button : AreaMenuMain::I->buttons.All())
    if (button->eventType() == kind) return button->ButtonStatus() ? "at home" : "its button hides";
  return "no button in UI/HomeButtons";
}

static std::string StatusOf(const BaseDynamicEvent& event) {
  if (event.EventStatus() == eEventStatus::Error) return "a setting or table is missing, empty or broken";
  return Text::Lower(NameOf(event.EventStatus()));
}

// The first three checks end early, because the facts after them need the event and its calendar
// entry. From there on all facts are gathered, so that several reasons show at once, as in "locked
// until level 20, pictures missing: its button hides" after the status.
std::string Greetings::WhyHidden(const std::string& name) {
  auto kind = Parse<eDynamicEventType>(name);
  if (!kind) throw BedError("there is no kind of event " + name);
  const BaseDynamicEvent* event = BaseDynamicEvent::Find(*kind);
  if (!event) return "no manager in Prefabs/EventManagers.xml";
  if (!event->EventInfo) return "not in the calendar of today";
  bool isOpen = event->CheckUnlockCondition() && event->IsUnlocked();
  std::vector<std::string> facts = {StatusOf(*event)};
  // An event taken off the calendar gets that reason alone, not also that its days are over.
  if (event->IsTakenOff()) facts.push_back("taken off the calendar");
  else if (!event->IsEventActive()) facts.push_back("its days are over");
  facts.push_back(isOpen ? "unlocked" : "locked until level " + std::to_string(EventRemoteConfigManager::I->GateOf(*kind).unlock));
  if (event->CheckEndCondition()) facts.push_back("finished");
  facts.push_back(event->HasDataDLC() ? "pictures here" : "pictures missing");
  if (!event->IsAvailable()) facts.push_back("not available");
  return Text::Join(facts, ", ") + ": " + ButtonOf(*kind);
}
