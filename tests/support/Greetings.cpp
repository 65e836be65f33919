#include "support/Greetings.h"

#include <algorithm>
#include <iostream>
#include <set>

#include "engine/core/Clock.h"
#include "engine/core/DateTime.h"
#include "engine/core/Text.h"
#include "engine/ui/Button.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/CanvasManager.h"
#include "menus/main/AreaMenuMain.h"
#include "menus/main/MainMenu.h"
#include "menus/main/QuickPlayButton.h"
#include "startup/LoadingMenu.h"
#include "support/Bed.h"

static bool Has(const std::string& menu, const std::vector<std::string>& parts) {
  return std::ranges::any_of(parts, [&](const std::string& part) { return Text::Contains(menu, part); });
}
// Rewards and what a player has reached; the game shows them as soon as it can.
static bool IsEarned(const std::string& menu) { return Has(menu, {"Reward", "League", "OpenPack", "Fly", "Guide", "Tutorial", "Unlock", "Win", "Lock"}); }
static bool IsOffer(const std::string& menu) { return Has(menu, {"Offer", "SubScription", "Piggy", "Pack", "Sale", "Bundle", "Endless", "ChooseOne"}); }

static bool IsQuiet() {
  AreaMenuMain* home = AreaMenuMain::I;
  return home && home->ActiveInTree() && !LoadingMenu::IsShowing() && !home->IsShowingPopups() && !CanvasManager::IsPopupShown();
}

// Takes what is given, else closes; a page without a button is touched.
static void Answer(std::set<std::string>& tried) {
  static const std::string ONCE[] = {"Claim", "Spin"}, WANTED[] = {"Claim", "Spin", "close", "Close", "OK", "Let it go", ""};
  std::vector<std::pair<std::string, Object*>> buttons;
  for (Pressable* button : FindAll<Pressable>()) {
    const BaseUIMenu* menu = nullptr;
    for (const Object* up = button->object; up && !menu; up = up->Parent()) menu = up->Get<BaseUIMenu>();
    if (!menu || menu->UIIdentifier == MainMenu::identifier || dynamic_cast<const ButtonQuickPlayUI*>(menu)) continue;
    if (Bed::WhyNotTap(button->object).empty()) buttons.push_back({button->object->name + " " + Bed::WordsOn(button->object), button->object});
  }
  for (const std::string& word : WANTED)
    for (const auto& [name, object] : buttons)
      if (Text::Contains(name, word) && (std::ranges::find(ONCE, word) == std::end(ONCE) || tried.insert(name).second)) return Bed::Tap(Bed::PlaceOf(object));
}

std::string Greetings::SeeOff(const std::string& before) {
  constexpr size_t MOST = 4;
  constexpr double PATIENCE = 120, QUIET = 1;
  std::string day = DateTime::Now().Format().substr(0, 10), offer = Text::StartsWith(before, day) ? before : "", last, fault;
  std::vector<std::string> greeted;
  std::set<std::string> tried;  // buttons of what is open
  Bed::afterFrame = [&] {
    BaseUIMenu* menu = AreaMenuMain::I ? AreaMenuMain::I->currentShowPopupMenu.Get() : nullptr;
    if (!menu) return last.clear();
    if (!menu->ActiveInTree() || menu->UIIdentifier == last) return;
    last = menu->UIIdentifier;
    tried.clear();
    std::cout << "# " << day << " " << last << std::endl;
    if (IsEarned(last)) return;
    if (std::ranges::find(greeted, last) != greeted.end()) fault = last + " greets twice";
    greeted.push_back(last);
    if (!IsOffer(last)) return;
    if (!offer.empty()) fault = "two offers in a day: " + offer + " and " + last;
    offer = day + " " + last;
  };
  double end = Clock::RealTime() + PATIENCE, quiet = Clock::RealTime();
  while (Clock::RealTime() < quiet + QUIET && Clock::RealTime() < end) {
    Bed::Frames(6);
    if (IsQuiet()) continue;
    if (CanvasManager::IsPopupShown()) Bed::Run(0.8), Answer(tried);
    else if (MainMenu::I && MainMenu::I->CurrentArea() != eAreaMenu::Main) Bed::Run(1), MainMenu::ChooseAreaMenu(eAreaMenu::Main);  // a result has led there
    quiet = Clock::RealTime();
  }
  Bed::afterFrame = {};
  if (!IsQuiet()) throw BedError("the home doesn't come to rest");
  if (greeted.size() > MOST) fault = "too much greets: " + Text::Join(greeted, ", ");
  if (!fault.empty()) throw BedError(fault);
  return offer;
}
