#include <gtest/gtest.h>

#include <map>
#include <numeric>

#include "engine/core/Random.h"
#include "online/records/ProfileRecords.h"

namespace {
struct Device {
  std::string name, account;  // signed in with; empty: a guest
  ProfileFullInfo progress;   // its coins are those that were won; payments stand by themselves
  int copy = 0;               // the last one that it knows
};

// Devices that sign in and out, win and pay, and accounts with their copies.
struct World {
  struct Copy {
    ProfileFullInfo progress;
    int number = 0;
  };
  std::map<std::string, Copy> copies;
  std::map<std::string, std::vector<std::string>> paid;  // by account
  std::vector<Device> devices;
  int numbers = 0, payments = 0;

  void Pay(Device& device) { device.progress.paidGoods.push_back({.transactionId = std::to_string(++payments)}); }
  // As a start or an upload does it: only who knows the newest copy writes over it, else the player chooses.
  void Sync(Device& device, bool choosesCloud, bool isAnswerLost) {
    const std::string& account = device.account;
    if (account.empty()) return;
    auto known = copies.find(account);
    if (known != copies.end() && known->second.number != device.copy) {
      ProfileFullInfo cloud = known->second.progress, held = device.progress;
      held.OnPaidGoodsIn(cloud, account);
      device.progress = choosesCloud ? cloud : held;
      const ProfileFullInfo& other = choosesCloud ? held : cloud;
      for (const PaidGoods& missing : device.progress.Missing(other, account)) device.progress.paidGoods.push_back(missing);
    }
    device.progress.OnPaidGoodsIn(device.progress, account);
    copies[account] = {device.progress, ++numbers};
    for (const PaidGoods& each : device.progress.paidGoods)
      if (each.account == account && !std::ranges::count(paid[account], each.transactionId))
        paid[account].push_back(each.transactionId);
    if (!isAnswerLost) device.copy = numbers;
  }
  void SignOut(Device& device, bool choosesCloud) {
    Sync(device, choosesCloud, false);
    device.account.clear();
    device.copy = 0;
  }
  void SignIn(Device& device, const std::string& account, bool choosesCloud) {
    SignOut(device, choosesCloud);
    device.account = account;
    Sync(device, choosesCloud, false);
  }
};
}  // namespace

TEST(TwoProgresses, EachPaymentIsThereOnceAndNothingElseIsAddedUp) {
  const std::vector<std::string> accounts = {"ada", "ben", "eve"};
  for (uint64_t seed = 1; seed <= 500; seed++) {
    Random random(seed);
    World world;
    int most = 0;  // that anybody could have won
    for (const char* name : {"phone", "tablet", "old phone"}) {
      world.devices.push_back({.name = name});
      world.devices.back().progress.resInt = {0};
    }
    std::string story;
    for (int step = 0; step < 60; step++) {
      Device& device = random.Pick(world.devices);
      bool choosesCloud = random.Range(0, 2) > 0;
      const std::string& account = random.Pick(accounts);
      int act = random.Range(0, 16);
      story += "\n" + device.name + (choosesCloud ? ", cloud: " : ", device: ");
      if (act < 6) world.SignIn(device, account, choosesCloud), story += "signs in as " + account;
      else if (act < 9) world.SignOut(device, choosesCloud), story += "signs out";
      else if (act < 12) world.Sync(device, choosesCloud, act == 9), story += "starts";
      else if (act < 14) world.Pay(device), story += "pays " + std::to_string(world.payments);
      else most = std::max(most, device.progress.resInt[0] += 10), story += "wins";

      std::vector<std::string> held;
      for (const PaidGoods& paid : device.progress.paidGoods) held.push_back(paid.transactionId);
      std::ranges::sort(held);
      ASSERT_EQ(std::ranges::adjacent_find(held), held.end()) << seed << story;
      ASSERT_LE(device.progress.resInt[0], most) << seed << story;
      if (device.account.empty() || world.copies[device.account].number != device.copy) continue;
      for (const std::string& payment : world.paid[device.account])
        ASSERT_TRUE(std::ranges::binary_search(held, payment)) << payment << " is lost, " << seed << story;
    }
  }
}
