#include <gtest/gtest.h>

#include <functional>
#include <map>
#include <set>

#include "engine/core/Random.h"
#include "online/accounts/CopyState.h"
#include "services/messages/ProfileRecords.h"

namespace {
using Wins = std::set<int>;
std::string MarkOf(const Wins& wins, const ProfileFullInfo& progress) {
  std::set<std::string> payments;
  for (const PaidGoods& each : progress.paidGoods) payments.insert(each.transactionId);
  return testing::PrintToString(wins) + testing::PrintToString(payments);
}

struct Copy {
  std::string Mark() const { return MarkOf(wins, progress); }
  ProfileFullInfo progress;  // only its payments
  Wins wins;
  std::string hash;
};

struct Device {
  std::string Mark() const { return MarkOf(wins, progress); }
  void Pay(const PaidGoods& paid) {
    bool asAgreed = Mark() == agreedMark;
    progress.paidGoods.push_back(paid);
    if (asAgreed) agreedMark = Mark();
  }
  std::string name, account, signingIn;  // no account: a guest
  ProfileFullInfo progress;
  Wins wins;
  std::string agreedHash, agreedMark;
  std::string sent;                            // an upload that nobody has confirmed yet
  int uploads = 0;
  Wins left;                                   // what the player owned at the sign-out: it lies in that account's copy
  std::vector<std::function<void()>> answers;  // on their way
};

// Devices that sign in and out, win and pay, and accounts with their copies. Each answer comes when `Hear` says so, or never.
struct World {
  Random random;
  std::string story;
  std::map<std::string, Copy> copies;
  std::map<std::string, std::set<std::string>> paid;  // the accounts at which each payment has arrived: two after a slip
  Wins givenUp;                                       // the player has chosen against these
  int numbers = 0, questions = 0;

  explicit World(uint64_t seed) : random(seed) {}
  void Tell(const Device& device, const std::string& what) { story += "\n" + device.name + " " + what; }

  void Ask(Device& device) {
    if (device.account.empty()) return;
    std::optional<Copy> copy;
    if (copies.contains(device.account)) copy = copies[device.account];
    device.answers.push_back([this, &device, account = device.account, uploads = device.uploads, copy] {
      if (device.account != account) return;
      if (device.uploads != uploads) Ask(device);  // it tells of yesterday
      else if (copy) Settle(device, *copy);
      else Upload(device);
    });
  }

  void Settle(Device& device, Copy copy) {
    if (copy.hash == device.sent) Agree(device, copy);
    for (ProfileFullInfo* progress : {&copy.progress, &device.progress}) progress->NotePaymentsIn(copy.progress, device.account);
    const std::string copyMark = copy.Mark(), mark = device.Mark();
    const eCopyState state = CopySides{.agreedHash = device.agreedHash,
                                       .agreedMark = device.agreedMark,
                                       .hasWonHere = mark != device.agreedMark,
                                       .isAllIn = std::ranges::count(device.progress.paidGoods, "", &PaidGoods::account) == 0,
                                       .copyHash = copy.hash,
                                       .copyMark = copyMark,
                                       .isSame = mark == copyMark}
                                 .State();
    bool choosesCloud = state == eCopyState::Behind;
    if (state == eCopyState::Agreed) return Agree(device, copy);
    if (state == eCopyState::Apart) {
      questions++;
      choosesCloud = random.Range(0, 2) == 0;
      for (int win : choosesCloud ? device.wins : copy.wins)
        if (!(choosesCloud ? copy.wins : device.wins).contains(win)) givenUp.insert(win);
      Tell(device, choosesCloud ? "chooses the cloud" : "chooses itself");
    }
    const ProfileFullInfo held = device.progress;
    if (choosesCloud) {
      for (int win : device.wins)
        EXPECT_TRUE(copy.wins.contains(win) || givenUp.contains(win) || device.left.contains(win)) << win << " is lost" << story;
      device.progress = copy.progress;
      device.wins = copy.wins;
      device.answers.clear();  // the game starts anew
    }
    device.agreedHash = copy.hash;
    device.agreedMark = copyMark;
    const ProfileFullInfo& other = choosesCloud ? held : copy.progress;
    for (const PaidGoods& missing : device.progress.Missing(other, device.account)) device.Pay(missing);
    Upload(device);
  }

  void Upload(Device& device) {
    Copy sent{device.progress, device.wins, std::to_string(++numbers)};
    sent.progress.NotePaymentsIn(sent.progress, device.account);
    device.sent = sent.hash;
    device.uploads++;
    auto known = copies.find(device.account);
    if (known != copies.end() && known->second.hash != device.agreedHash) return Ask(device);  // another device has written
    copies[device.account] = sent;
    for (const PaidGoods& each : sent.progress.paidGoods)
      if (each.account == device.account) paid[each.transactionId].insert(device.account);
    device.answers.push_back([this, &device, account = device.account, sent] {
      if (device.account == account) Agree(device, sent);
    });
  }

  void Agree(Device& device, const Copy& copy) {
    device.agreedHash = copy.hash;
    device.agreedMark = copy.Mark();
    device.progress.NotePaymentsIn(copy.progress, device.account);
    device.sent.clear();
    device.left.clear();
  }

  // A slip in the name is mended by signing in once more: the first answer may come before or after that.
  void SignIn(Device& device, const std::string& account) {
    device.signingIn = account;
    device.answers.push_back([this, &device, account] {
      if (device.signingIn != account || device.account == account) return;
      if (!device.account.empty()) {
        device.agreedMark.clear();
        for (PaidGoods& each : device.progress.paidGoods)
          if (each.account == device.account) each.account.clear();
      }
      device.account = account;
      device.agreedHash.clear();
      device.sent.clear();
      Ask(device);
    });
  }

  // Only with a copy that holds all.
  void SignOut(Device& device) {
    const Copy& copy = copies[device.account];
    if (copy.hash != device.agreedHash || copy.wins != device.wins) return Ask(device);
    device.left = device.wins;
    device.account.clear();
    device.agreedHash.clear();
    device.answers.clear();
  }

  void Hear(Device& device) {
    if (device.answers.empty()) return;
    auto answer = device.answers.begin() + random.Range(0, int(device.answers.size()));
    auto tell = std::move(*answer);
    device.answers.erase(answer);
    if (random.Range(0, 5) > 0) tell();
    else Tell(device, "loses an answer");
  }
};
}  // namespace

TEST(TwoProgresses, EachPaymentIsThereOnceAndNoWinGoesWithoutAQuestion) {
  const std::vector<std::string> accounts = {"ada", "adda", "eve"};
  int questions = 0;
  for (uint64_t seed = 1; seed <= 500; seed++) {
    World world(seed);
    std::vector<Device> devices = {{.name = "phone"}, {.name = "tablet"}, {.name = "old phone"}};
    for (int step = 0; step < 200; step++) {
      Device& device = world.random.Pick(devices);
      int act = world.random.Range(0, 20);
      if (act < 2) {
        const std::string& account = world.random.Pick(accounts);
        world.Tell(device, "signs in as " + account);
        world.SignIn(device, account);
      } else if (act < 3 && !device.account.empty()) {
        world.Tell(device, "signs out");
        world.SignOut(device);
      } else if (act < 6) {
        world.Tell(device, "starts");
        world.Ask(device);
      } else if (act < 8) {
        world.Tell(device, "pays " + std::to_string(step));
        device.Pay({.transactionId = std::to_string(step)});
      } else if (act < 10) {
        world.Tell(device, "wins " + std::to_string(step));
        device.wins.insert(step);
      } else {
        world.Hear(device);
      }

      std::set<std::string> held;
      for (const PaidGoods& each : device.progress.paidGoods)
        ASSERT_TRUE(held.insert(each.transactionId).second) << each.transactionId << " is there twice, " << seed << world.story;
      if (device.account.empty() || world.copies[device.account].hash != device.agreedHash) continue;
      for (const auto& [payment, owners] : world.paid)
        ASSERT_TRUE(owners != std::set{device.account} || held.contains(payment)) << payment << " is lost, " << seed << world.story;
      ASSERT_FALSE(HasFailure()) << seed;
    }
    questions += world.questions;
  }
  EXPECT_GT(questions, 500);
}
