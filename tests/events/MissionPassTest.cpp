// A season of the pass with its real tables.
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/core/Text.h"
#include "events/missionpass/MissionPassManager.h"
#include "liveops/EventFixture.h"
#include "menus/widgets/GlobalInfo.h"
#include "services/store/PackOffer.h"

// Plays the pass over several seasons by moving the player's clock, swapping the calendar's one
// line and starting the game again. The player's record lives on through these starts, so a test
// can look in one season for what was bought or claimed in another.
struct Pass : EventPlayer {
  // Fixed when the fixture is made: Visit counts from here, while now moves with the test.
  const int64_t today = now;

  Pass() {
    ServeTables({"pass", "pass_chests"});
    Instantiate(Layouts::Load("Prefabs/GlobalInfo"));
  }
  void ScheduleSeason(int season) {
    list.data.clear();
    Schedule("pass-" + std::to_string(season), "MissionPass", 30,
             {{{"Season", std::to_string(season)},
               {"Theme_Type", "XmasPass"},
               {"packageName", "Mission Pass"},
               {"ConfigEventURL", "https://files/pass.csv"},
               {"ConfigBoxURL", "https://files/pass_chests.csv"}}});
  }
  // The player starts the game so many days from today, in this season.
  void Visit(int days, int season) {
    // Set from today and not added to now, so Visit(0, 1) leads back to the first day from
    // wherever the last visit went, and negative days lead to the time before it.
    now = today + days * DAY;
    ScheduleSeason(season);
    StartAgain();
    SignIn();
    EXPECT_EQ(I().Season(), season);
  }
  static MissionPassManager& I() { return *MissionPassManager::I; }
  static int CoinsIn(const std::vector<PrimitiveRewardInfo>& rewards) {
    int coins = 0;
    // Rewards of other kinds count as nothing, so the sum can be compared with what the wallet
    // gains.
    for (const PrimitiveRewardInfo& reward : rewards) coins += reward.Type == ePrimitiveRewardType::Coin ? reward.Amount : 0;
    return coins;
  }
  // A sale with nothing filled in. Tests where it matters what the offer promised take Order()
  // instead.
  void Buy() { I().GrantPack(PackSale(), I().CurrentEventId()); }
  // What the player would order now.
  static PackSale Order() {
    PackOffer offer;
    I().Offer().PutInto(offer);
    return offer.sale;
  }
  // In all steps that are full.
  static int CoinsReady(bool withPass) {
    int ready = 0;
    // The current step is still being filled and stays out: at step 12, steps 1 to 11 are summed.
    // A finished pass also stands at its last step, 30, so the sum fits a pass that is under way.
    for (int step = 1; step < I().CurrentMileStone(); step++)
      ready += CoinsIn(I().RewardsOf(step, ePassSide::Free)) + (withPass ? CoinsIn(I().RewardsOf(step, ePassSide::Paid)) : 0);
    return ready;
  }
};

TEST_F(Pass, ASeasonFromItsFirstTicketToItsBank) {
  ScheduleSeason(1);
  Start();
  StartAgain();  // claims save: records of a first start are not all registered here
  SignIn();
  ASSERT_TRUE(I().IsAvailable());
  EXPECT_TRUE(I().Claim(1, ePassSide::Free).IsEmpty()) << "not full yet";
  int tickets = 0, needed = 0, all = CoinsIn(I().BonusBankRewards());
  for (int step = 1; step <= I().LastStep(); step++) {
    needed += I().GetLimitScore(step);
    all += CoinsIn(I().RewardsOf(step, ePassSide::Free)) + CoinsIn(I().RewardsOf(step, ePassSide::Paid));
  }
  EXPECT_TRUE(I().TakesTickets());
  // One ticket at a time finds the exact price of the pass. The bound ends the loop if the pass
  // does not finish: tickets would then be needed + 1, and the comparison below fails.
  for (; !I().IsFinished() && tickets <= needed; tickets++) I().AddScoreHasSetScoreNumber(1);
  EXPECT_FALSE(I().TakesTickets()) << "no level has one to lose";
  EXPECT_EQ(I().CurrentMileStone(), 30);
  EXPECT_EQ(tickets, needed);
  // Step 30 is full but not paid for, so it stays locked. That is why 30 rewards are ready before
  // Buy and 60 after it.
  EXPECT_EQ(I().GetState(30, ePassSide::Paid), RewardListItemState::LOCKED);
  EXPECT_TRUE(I().Claim(30, ePassSide::Paid).IsEmpty());
  EXPECT_EQ(I().GetClaimableRewardCount(), 30);

  Buy();
  EXPECT_EQ(I().GetClaimableRewardCount(), 60);
  // Read after Buy and before the first claim, so that coins + all is the wallet once both sides
  // and the bank are paid.
  int coins = GameData::I->Coin();
  I().Claim(30, ePassSide::Paid);  // with the bonus bank
  EXPECT_EQ(GameData::I->Coin(), coins + CoinsIn(I().BonusBankRewards()) + CoinsIn(I().RewardsOf(30, ePassSide::Paid)));
  EXPECT_TRUE(I().Claim(30, ePassSide::Paid).IsEmpty());
  I().ClaimAll();
  EXPECT_TRUE(I().ClaimAll().IsEmpty());
  EXPECT_EQ(GameData::I->Coin(), coins + all);
}

// Also when an edit ends the pass with a step that the player has claimed. Tickets of the evening on which the pass is too short
// count on.
TEST_F(Pass, ItsBankComesOnceWhereverItEnds) {
  ScheduleSeason(1);
  Start();
  StartAgain();
  SignIn();
  Buy();
  while (I().CurrentMileStone() < 12) I().AddScoreHasSetScoreNumber(1);
  I().ClaimAll();
  EXPECT_FALSE(I().IsBankClaimed());
  const int coins = GameData::I->Coin(), bank = CoinsIn(I().BonusBankRewards()), tickets = 2;
  // The first table is cut before row 11 and ends at step 10, which is claimed already, so the
  // start itself has to pay the bank. The second has all its steps again and must not pay it
  // another time.
  for (const std::string& table : {Table("pass").substr(0, Table("pass").find("\n11,")), Table("pass")}) {
    files.Set("pass.csv", table);
    list.data.back().ver++;
    StartAgain();
    SignIn();
    EXPECT_EQ(GameData::I->Coin(), coins + bank) << I().LastStep();
    EXPECT_TRUE(I().IsBankClaimed());
    EXPECT_TRUE(I().TakesTickets());
    // These two tickets find no open step in the short pass. With the full table back they are the
    // score of step 12.
    if (I().LastStep() == 10) I().AddScoreHasSetScoreNumber(tickets);
  }
  EXPECT_EQ(std::pair(I().CurrentMileStone(), I().CurrentScore()), std::pair(12, tickets));
  while (!I().IsFinished()) I().AddScoreHasSetScoreNumber(1);
  I().Claim(30, ePassSide::Paid);
  EXPECT_EQ(GameData::I->Coin(), coins + bank + CoinsIn(I().RewardsOf(30, ePassSide::Paid)));
}

// Killed before the store's answer: that comes with the next start, maybe before the tables of the season.
TEST_F(Pass, PaidBeforeTheSeasonIsThereItOpensThisOne) {
  ScheduleSeason(1);
  Start();
  SignIn();
  I().SetIsAvailable(false);
  Buy();
  EXPECT_TRUE(I().IsUnlockedPass());
}

TEST_F(Pass, PaidWithTheNextSeasonBeforeThisOneIsThereItOpensBoth) {
  ScheduleSeason(1);
  Start();
  SignIn();
  I().AddScoreHasSetScoreNumber(1);
  TimeOnline::UpdateServerTime(now + 28 * DAY);
  PackSale both = Order();
  I().SetIsAvailable(false);
  // Nothing else runs before the next check, so the grant itself has to make the season available
  // again.
  I().GrantPack(both, I().CurrentEventId());
  ASSERT_TRUE(I().IsAvailable());
  EXPECT_TRUE(I().IsUnlockedPass());
  EXPECT_TRUE(I().saveData.isPassWaiting);
}

TEST_F(Pass, WhatIsReadyStaysSoWhenTheSeasonIsTakenOffOrCutShort) {
  Start();
  for (bool isTakenOff : {true, false}) {
    ScheduleSeason(isTakenOff ? 1 : 2);
    StartAgain();
    SignIn();
    for (int i = 0; i < 5; i++) I().AddScoreHasSetScoreNumber(1);
    int ready = I().GetClaimableRewardCount();
    ASSERT_GT(ready, 1);
    // Two ways to lose a season: its line vanishes, or its end is moved to one second ago.
    if (isTakenOff) list.data.clear();
    else list.data.back().toDate = now - 1;
    for (int start = 0; start < 2; start++) {
      StartAgain();
      SignIn();
      EXPECT_FALSE(I().IsAvailable());
      EXPECT_EQ(I().GetClaimableRewardCount(), ready) << isTakenOff;
      // The first start claims the first step and the second start the next one, so the count has
      // to survive a restart both untouched and lowered by one.
      EXPECT_FALSE(I().Claim(I().MissionPassRewards()[size_t(start)].Milestone, ePassSide::Free).IsEmpty());
      ready--;
    }
  }
}

TEST_F(Pass, PaidTooLateItOpensTheNextSeason) {
  ScheduleSeason(1);
  Start();
  SignIn();
  for (int i = 0; i < 5; i++) I().AddScoreHasSetScoreNumber(1);
  Buy();
  EXPECT_TRUE(I().IsUnlockedPass());
  // Moves the server's clock but not now, so the 60 days further down count from the first day and
  // not from day 40.
  TimeOnline::UpdateServerTime(now + 40 * DAY);
  Bed::Run(2);
  ASSERT_FALSE(I().IsAvailable());
  EXPECT_TRUE(I().IsUnlockedPass()) << "a clock that is wrong for a while takes nothing";
  // The second sale comes while no season runs. It is kept for the next one, and Save carries it
  // over the start.
  Buy();
  Save();
  now += 60 * DAY;
  ScheduleSeason(2);
  StartAgain();
  SignIn();
  ASSERT_TRUE(I().IsAvailable());
  EXPECT_EQ(I().CurrentMileStone(), 1);
  EXPECT_TRUE(I().IsUnlockedPass());
}

TEST_F(Pass, FullStepsComeOnceWithTheNextSeason) {
  for (bool withPass : {false, true}) {
    int season = withPass ? 3 : 1;
    ScheduleSeason(season);
    if (withPass) StartAgain();
    else Start();
    SignIn();
    if (withPass) Buy();
    while (I().CurrentMileStone() < 12) I().AddScoreHasSetScoreNumber(1);
    I().Claim(1, ePassSide::Free);
    // What the wallet should hold after the next start: today's coins and those of steps 1 to 11,
    // less the free side of step 1, which was claimed just now and is in the wallet already.
    int coins = GameData::I->Coin() + CoinsReady(withPass) - CoinsIn(I().RewardsOf(1, ePassSide::Free));
    now += 31 * DAY;
    ScheduleSeason(season + 1);
    // The first start pays what the old season owed, and the second must find nothing left to pay.
    for (int start = 0; start < 2; start++) {
      StartAgain();
      SignIn();
      EXPECT_EQ(I().Season(), season + 1);
      EXPECT_EQ(GameData::I->Coin(), coins) << (withPass ? "with the pass" : "without");
    }
    now += 31 * DAY;
  }
}

// The calendar's line has got another id or first day, which names the window, or was taken out until its end.
TEST_F(Pass, APaidOneGoesOnWhereItsSeasonIsCutShort) {
  ScheduleSeason(1);
  Start();
  StartAgain();
  SignIn();
  Buy();
  // After 10 of its 30 days season 1 gives way to season 2, and the pass goes along. Another 31
  // days later season 2 has had its time, so season 3 begins locked.
  for (auto [days, isOpen] : {std::pair(10, true), {31, false}}) {
    now += days * DAY;
    ScheduleSeason(I().Season() + 1);
    StartAgain();
    SignIn();
    EXPECT_EQ(I().IsUnlockedPass(), isOpen) << "after " << days << " days";
  }
  Buy();
  list.data.clear();
  for (int days : {0, 31}) {
    now += days * DAY;
    if (days > 0) ScheduleSeason(4);
    StartAgain();
    SignIn();
  }
  EXPECT_EQ(I().Season(), 4);
  EXPECT_TRUE(I().IsUnlockedPass()) << "he had nothing of the last one";
}

// What the player was told before paying holds, also when more steps are filled by the time the payment comes.
TEST_F(Pass, ItsLastDaysSellWhatIsReadyAndWithLittleTheNextSeason) {
  ScheduleSeason(1);
  Start();
  SignIn();
  I().AddScoreHasSetScoreNumber(1);
  EXPECT_FALSE(I().Offer().IsWithNext());
  ASSERT_GT(I().Offer().Rewards().size(), 8u);
  TimeOnline::UpdateServerTime(now + 28 * DAY);
  ASSERT_TRUE(I().IsAvailable());
  // One ticket fills step 1. With two of the 30 days left, the offer shrinks from more than eight
  // rewards to the one that is ready, the paid side of that step, and takes in the next season.
  ASSERT_EQ(I().Offer().Rewards().size(), 1u);
  EXPECT_EQ(I().Offer().Rewards()[0].Amount, I().RewardsOf(1, ePassSide::Paid)[0].Amount);
  EXPECT_TRUE(I().Offer().IsWithNext());
  // Kept before 17 steps are full, when the offer no longer includes the next season. The grant
  // has to follow this order and not the offer of the moment.
  PackSale seen = Order();
  while (I().CurrentMileStone() < 18) I().AddScoreHasSetScoreNumber(1);
  EXPECT_FALSE(I().Offer().IsWithNext());
  I().GrantPack(seen, I().CurrentEventId());
  EXPECT_TRUE(I().IsUnlockedPass());
  EXPECT_TRUE(I().saveData.isPassWaiting);
}

// "Pay later" in a season's last days. The payment comes when that is over, or when the next one runs.
TEST_F(Pass, WhatWasReadyIsHisWheneverHePays) {
  ScheduleSeason(1);
  Start();
  SignIn();
  int season = 1;
  // How many steps are full, and whether the order comes from an older game. With 4 full steps the
  // next season is included, with 20 it is not.
  for (auto [full, isOlder] : {std::pair(4, false), {20, false}, {4, true}})
    for (bool hasNextBegun : {false, true}) {
      while (I().CurrentMileStone() <= full) I().AddScoreHasSetScoreNumber(1);
      // Takes the free side out of the way, so that what the wallet gains later comes from the
      // paid side.
      I().ClaimAll();
      TimeOnline::UpdateServerTime(now + 28 * DAY);
      PackSale order = Order();
      bool isWithNext = order.content == MissionPassManager::WITH_NEXT;
      EXPECT_EQ(isWithNext, full < 17);
      std::string ordered = I().CurrentEventId();
      // Summed before the list is cleared for older orders, because those must pay the same coins.
      int coins = GameData::I->Coin(), ready = CoinsIn(PrimitiveRewardInfo::CheckListConvertToCoin(order.ready));
      ASSERT_GT(ready, 0);
      if (isOlder) order.ready.clear();  // older games sold the same without naming it
      TimeOnline::UpdateServerTime(now + 31 * DAY);
      Bed::Run(2);
      ASSERT_FALSE(I().IsAvailable());
      if (!hasNextBegun) I().GrantPack(order, ordered);
      Save();
      now += 31 * DAY;
      ScheduleSeason(++season);
      StartAgain();
      SignIn();
      ASSERT_EQ(I().Season(), season);
      if (hasNextBegun) I().GrantPack(order, ordered);
      std::string when = (isOlder ? "older, " : "") + std::to_string(full) +
                         (hasNextBegun ? " steps, paid in the next season" : " steps, paid after the end");
      EXPECT_EQ(GameData::I->Coin(), coins + ready) << when;
      EXPECT_EQ(I().IsUnlockedPass(), isWithNext) << when;
      EXPECT_FALSE(I().saveData.isPassWaiting) << when;
      now += 31 * DAY;  // one without this pass
      ScheduleSeason(++season);
      StartAgain();
      SignIn();
      EXPECT_FALSE(I().IsUnlockedPass()) << when;
    }
}

TEST_F(Pass, AClockThatIsWrongForAnEveningTakesNeitherThisPassNorTheNext) {
  ScheduleSeason(1);
  Start();
  StartAgain();
  SignIn();
  PackSale both{.content = MissionPassManager::WITH_NEXT};  // an older order
  I().GrantPack(both, I().CurrentEventId());
  while (I().CurrentMileStone() < 5) I().AddScoreHasSetScoreNumber(1);
  // The order covers two seasons. Season 2 and even 13 open as the later one, while season 0,
  // forty days back, does not. Each way back to the first day must find the pass and step 5 as
  // they were, and season 2 still opens after 13 was visited.
  for (auto [days, season] : {std::pair(31, 2), {365, 13}, {-40, 0}, {31, 2}}) {
    Visit(days, season);
    EXPECT_EQ(I().IsUnlockedPass(), days > 0) << season;
    EXPECT_EQ(I().CurrentMileStone(), 1) << season;
    Visit(0, 1);
    EXPECT_TRUE(I().IsUnlockedPass()) << "after " << season;
    EXPECT_EQ(I().CurrentMileStone(), 5) << "after " << season;
  }
  Visit(31, 2);
  EXPECT_TRUE(I().IsUnlockedPass()) << "paid with the season before";
  Visit(62, 3);
  EXPECT_FALSE(I().IsUnlockedPass());
}

// Where videos pay for the rewards of the paid side.
TEST_F(Pass, VideosForARewardCountOnUntilItIsClaimed) {
  constexpr int STEP = 11;  // It costs two videos.
  ScheduleSeason(1);
  Start();
  StartAgain();
  SignIn();
  I().SetChinaWatchedAdsAmount(STEP, 1);
  Visit(31, 2);
  EXPECT_EQ(I().GetChinaWatchedAdsAmount(STEP), 1);
  Buy();  // Where videos pay, everybody has the pass.
  while (I().CurrentMileStone() <= STEP) I().AddScoreHasSetScoreNumber(1);
  I().SetChinaWatchedAdsAmount(STEP, 2);
  EXPECT_FALSE(I().Claim(STEP, ePassSide::Paid).IsEmpty());
  Visit(0, 1);
  EXPECT_EQ(I().GetChinaWatchedAdsAmount(STEP), 0) << "used up, also if a season comes back";
  Visit(62, 3);
  EXPECT_EQ(I().GetChinaWatchedAdsAmount(STEP), 0);
}
