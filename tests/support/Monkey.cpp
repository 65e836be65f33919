// Monkey.cpp: chooses random steps, and checks what the player owns after each.
#include "support/Monkey.h"

#include <deque>
#include <iostream>
#include <set>

#include "cards/CollectionManager.h"
#include "config/BoosterType.h"
#include "engine/core/Clock.h"
#include "engine/core/Text.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Button.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "level/powers/StreakStartLevel.h"
#include "level/session/RollixController.h"
#include "levelscreens/lessons/NewItemPopup.h"
#include "menus/popups/LoadingMenu.h"
#include "player/GameData.h"
#include "player/levels/PaidHelp.h"
#include "support/Bed.h"
#include "town/DecorationData.h"

std::string Monkey::Riches() {
  const GameDataSave& data = GameData::I->Data;
  // What the player has paid for help comes back if the game ends before the next shot. Only a clock has helped by then, and
  // doesn't come back.
  const PaidHelp::SaveData& paid = PaidHelp::I->saveData;
  int coins = data.Coin + data.collectCoinCount + paid.coins;
  std::string text = Text::Format("coins {0}, stars {1}, levels {2}, boosters", coins, data.Star, data.MaxLevelPlayed);
  for (const BoosterDataSave& booster : data.Boosters) {
    bool comesBack = booster.Type != BoosterType::Clock;
    text += Text::Format(" {0}", booster.Amount + (comesBack ? std::ranges::count(paid.boosters, booster.Type) : 0));
  }
  text += ", powers";
  for (const RandomBoosterSave& power : data.randomBoosters) text += Text::Format(" {0}", power.amount);
  int cards = 0, fragments = 0, built = 0;
  for (const auto& [card, quantity] : CollectionManager::I->saveData.cardQuantityDict) cards += quantity;
  for (int amount : data.gunFragAmounts) fragments += amount;
  for (const DecoLevelSave& item : DecorationData::I->saveData.levelItems) built += item.level;
  text += Text::Format(", cards {0}, packs {1}, guns' parts {2}", cards, CollectionManager::I->saveData.waitingPacks.size(),
                       fragments);
  return text +
         Text::Format(", hammers {0}, town {1}.{2}", DecorationData::I->HammerAmount(), DecorationData::I->DecoIndex(), built);
}

namespace {
using Monkey::Riches;
constexpr double UNSAVED = 12;  // Seconds of play that a kill may undo.
constexpr double DEAD = 10;     // After so many seconds without anything to touch, the game is stuck.

// ---- What the player owns

struct Moment {
  double time;
  std::string riches;
};
std::deque<Moment> moments;  // What the player owned in the last seconds, and just before.

void Remember() {
  std::string riches = Riches();
  if (moments.empty() || moments.back().riches != riches) {
    if (!moments.empty()) std::cout << "# " << riches << std::endl;
    moments.push_back({Clock::RealTime(), riches});
  }
  while (moments.size() > 1 && moments[1].time < Clock::RealTime() - UNSAVED) moments.pop_front();
}

struct Gift {
  double time;
  int coins;
};
std::vector<Gift> gifts;
std::string twice;

void OnCoinChanged(int before, int after) {
  constexpr int WORTH = 20;        // Smaller amounts are often given one by one.
  constexpr double AT_ONCE = 0.3;  // Seconds. Later gifts may have the same worth by chance.
  int coins = after - before;
  if (coins < WORTH) return;
  // Two gifts in the same frame are fine, such as the prizes of two rankings. A gift that is claimed by two taps comes in two
  // frames.
  for (const Gift& gift : gifts)
    if (gift.coins == coins && gift.time > Clock::RealTime() - AT_ONCE && gift.time < Clock::RealTime())
      twice = Text::Format("{0} coins were given twice", coins);
  gifts.push_back({Clock::RealTime(), coins});
}

// ---- What can be touched

std::string PlaceName(const Object* object) {
  std::string words = Bed::WordsOn(object), menu;
  for (const Object* up = object; up; up = up->Parent())
    if (up->Get<BaseUIMenu>()) menu = up->name + "/";
  return Text::Replace(menu + object->name + (words.empty() ? "" : " " + words), "(Clone)", "");
}

struct Choice {
  Vec2 point;
  std::string name;
};
std::vector<Choice> Choices(bool all) {
  Bed::Look look;
  std::vector<Choice> choices;
  for (Pressable* button : FindAll<Pressable>()) {
    Object* object = button->object;
    if (all || Bed::WhyNotTap(object).empty()) choices.push_back({Bed::PlaceOf(object), PlaceName(object)});
  }
  return choices;
}

bool IsPlaying() { return RollixController::I && RollixController::I->CanShoot(); }
// During a lesson, the player can touch anything to go on.
bool IsLesson() {
  return BaseMenu::IsShow(NewItemPopup::identifier) || StreakStartLevel::IsStreakShowing ||
         (RollixController::I && RollixController::I->isTutorialRunning());
}

bool IsWayOn() {
  if (IsPlaying() || IsLesson()) return true;
  Bed::Look look;
  std::vector<Pressable*> buttons = FindAll<Pressable>();
  return std::ranges::any_of(buttons, [](Pressable* button) { return Bed::WhyNotTap(button->object).empty(); });
}

std::string Open() {
  std::string text;
  for (BaseUIMenu* menu : CanvasManager::GetAllOpenedUI()) text += " " + menu->UIIdentifier;
  return text;
}

// Leaves only choices whose names contain one of these words. If there are none, all stay.
void Prefer(const std::vector<std::string>& words, std::vector<Choice>& choices) {
  std::vector<Choice> wanted = choices;
  std::erase_if(wanted, [&](const Choice& choice) {
    return std::ranges::none_of(words, [&](const std::string& word) { return Text::Contains(choice.name, word); });
  });
  if (!wanted.empty()) choices = wanted;
}

std::string At(Vec2 point) { return Text::Format("{0},{1}", int(point.x), int(point.y)); }
std::string Tap(const Choice& choice) { return "poke " + At(choice.point) + "  # " + choice.name; }
Vec2 AnyPoint(Random& dice) { return {dice.Range(20.0f, 1060.0f), dice.Range(20.0f, 1900.0f)}; }
}  // namespace

// The answers of a bad network. The command `answer` in drive.cpp explains them.
static const std::vector<std::string> BAD_ANSWERS = {"late 4", "late 2 always", "lost",       "broken",     "cut",
                                                     "null",   "page",          "status 503", "status 401", "well"};

std::string Monkey::NextLine(Random& dice) {
  static std::string again;  // The last tap. A hurried player often taps twice.
  if (!again.empty() && dice.Value() < 0.5f) return std::exchange(again, "");
  again.clear();
  int chance = dice.Range(0, 1000);
  if (chance < 8) return "kill";
  if (chance < 14) return "restart";
  if (chance < 24) return "online off";
  if (chance < 40) return "online on";
  if (chance < 45) return "clock +" + std::to_string(dice.Range(1, 30)) + "h";
  if (chance < 50) return "away " + std::to_string(dice.Range(1, 100));
  if (chance < 62) return "answer / " + dice.Pick(BAD_ANSWERS);
  if (chance < 90) return "key Escape";
  if (chance < 130) {
    std::string from = At(AnyPoint(dice));
    return "drag " + from + " " + At(AnyPoint(dice)) + " 0.2";
  }
  if (chance < 160) return "poke " + At(AnyPoint(dice));
  if (chance < 260) return Text::Format("wait {0}", dice.Range(1, 30) / 10.0f);
  if (chance < 280) return "type " + std::string(dice.Value() < 0.5f ? "WELCOME" : "Ada");
  if (IsPlaying()) {
    if (chance < 600) return "autoplay " + std::to_string(dice.Range(2, 60));
    if (chance < 750) return "call RollixController.CheatWin";
    if (chance < 800) return "wait 40";
  }
  bool hasty = chance < 450;  // Also taps buttons that don't take taps yet.
  std::vector<Choice> choices = Choices(hasty);
  if (choices.empty()) return "wait 0.3";
  if (dice.Value() < 0.5f) Prefer({"Play", "Next", "Claim", "Resume", "again", "Continue", "Watch", "Level "}, choices);
  return again = Tap(dice.Pick(choices));
}

void Monkey::CheckStart(const std::string& memory, bool killed) {
  Bed::Until([] { return GameData::I && GameData::IsAllDataLoaded; }, 30, "records");
  std::string riches = Riches();
  moments.clear();
  Remember();  // The game may be killed before it saves for the first time.
  static bool listens = false;  // This is called for each line of the script that lets the monkey play.
  if (!std::exchange(listens, true)) GameData::OnCoinChanged.Add(OnCoinChanged);
  if (memory.empty()) return;
  std::vector<std::string> known = Text::Split(memory, '|');
  bool good = killed ? std::ranges::find(known, riches) != known.end() : known.back() == riches;
  if (!good)
    throw BedError("the player owned " + Text::Replace(memory, "|", "\n    then ") + "\n    and after the start " + riches);
}

void Monkey::Check() {
  Remember();
  if (!twice.empty()) throw BedError(twice);
  const GameDataSave& data = GameData::I->Data;
  if (data.Coin < 0 || data.Star < 0) throw BedError("below 0: " + Riches());
  for (const BoosterDataSave& booster : data.Boosters)
    if (booster.Amount < 0) throw BedError("below 0: " + Riches());
  double start = Clock::RealTime();
  std::string open = Open();
  while (!IsWayOn()) {
    if (Clock::RealTime() > start + DEAD) throw BedError(Text::Format("nothing can be touched for {0} s", DEAD));
    Bed::Frames(3);
  }
  double dead = Clock::RealTime() - start;
  if (dead > 0) std::cout << Text::Format("wait {0:F2}", dead) << (dead > 1 ? "  # DEAD" + open : "") << std::endl;
  Remember();
}

std::string Monkey::Memory() {
  Remember();
  std::string text;
  for (const Moment& moment : moments) text += (text.empty() ? "" : "|") + moment.riches;
  return text;
}

void Monkey::GoHome(Random& dice) {
  constexpr double PATIENCE = 90;
  double end = Clock::RealTime() + PATIENCE;
  bool isQuitting = false;  // A question may follow "Quit", and Escape would answer no.
  for (int i = 0; LoadingMenu::IsShowing() || CanvasManager::IsPopupShown() || !CanvasManager::IsSpecificUIShown("MainMenu"); i++) {
    if (Clock::RealTime() > end) throw BedError("no way home; open:" + Open());
    std::vector<Choice> choices = Choices(false);
    if (dice.Value() < 0.7f) {
      Prefer({"Quit", "lose"}, choices);
      Prefer({"Quit"}, choices);  // Other buttons of the pause lead back into the level.
      Prefer({"QuitPopup/yes"}, choices);
    }
    if ((i % 3 == 2 || isQuitting) && !choices.empty()) {
      Choice choice = dice.Pick(choices);
      isQuitting = Text::Contains(choice.name, "Quit");
      std::cout << Tap(choice) << std::endl;
      Bed::Tap(choice.point);
    } else {
      std::cout << "key Escape" << std::endl;
      Bed::Key("Escape");
    }
    std::cout << "wait 0.6" << std::endl;
    Bed::Run(0.6);
    Remember();  // The player may have used boosters on the way.
  }
}
