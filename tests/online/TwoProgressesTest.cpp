#include <gtest/gtest.h>

#include <map>

#include "engine/core/Random.h"
#include "online/records/ProfileRecords.h"

namespace {
struct Device {
  std::string name, account;  // signed in with; empty: a guest
  ProfileFullInfo progress;
  int goods = 0;              // what its coins have bought for good
  int copy = 0;               // the last one that it knows
  int paid = 0;               // with money, since it was last in step with an account
};

// Devices that sign in and out, win, buy and pay, and accounts with their copies. It counts what came in, whoever holds it now.
struct World {
  struct Copy {
    ProfileFullInfo progress;
    int number = 0;
  };
  std::map<std::string, Copy> copies;
  std::map<std::string, int> paid;  // with money, by account
  std::vector<Device> devices;
  int income = 0, numbers = 0, payments = 0;

  void Add(const std::string& name, int coins) {
    Device& device = devices.emplace_back(Device{.name = name});
    device.progress.purse = name;
    device.progress.resInt = {0, 0, 0, 0, 0};
    Win(device, coins);
  }
  void Win(Device& device, int coins) {
    device.progress.resInt[0] += coins;
    income += coins;
  }
  void Pay(Device& device, int coins) {
    Win(device, coins);
    device.progress.paidGoods.push_back({std::to_string(++payments), {coins, 0, 0, 0, 0}});
    device.paid += coins;
  }
  void BuyForGood(Device& device, int price) {
    price = std::min(price, device.progress.resInt[0]);
    device.progress.SpendForGood(device.name, price);
    device.goods += price;
  }
  // As a start or an upload does it: only who knows the newest copy writes over it, else the player chooses.
  void Sync(Device& device, bool choosesCloud, bool isAnswerLost) {
    if (device.account.empty()) return;
    const std::string& account = device.account;
    auto known = copies.find(account);
    if (known != copies.end() && known->second.number != device.copy) {
      ProfileFullInfo copy = known->second.progress;
      device.progress.OnPaidGoodsIn(copy, account);
      if (choosesCloud) {
        copy.GoOnAfter(device.progress, account);
        device.progress = copy;
      } else {
        device.progress.GoOnAfterCopy(copy, account);
      }
    }
    device.progress.OnPaidGoodsIn(device.progress, account);
    copies[account] = {device.progress, ++numbers};
    paid[account] += std::exchange(device.paid, 0);
    if (!isAnswerLost) device.copy = numbers;
  }
  void SignIn(Device& device, const std::string& account, bool choosesCloud) {
    SignOut(device, choosesCloud);
    device.account = account;
    Sync(device, choosesCloud, false);
  }
  void SignOut(Device& device, bool choosesCloud) {
    Sync(device, choosesCloud, false);
    device.account.clear();
    device.copy = 0;
  }
  int Goods() const {
    int all = 0;
    for (const Device& device : devices) all += device.goods;
    return all;
  }
};
}  // namespace

TEST(TwoProgresses, NothingIsHadTwiceAndNoPaymentIsLost) {
  const std::vector<std::string> accounts = {"ada", "ben", "eve"};
  for (uint64_t seed = 1; seed <= 2000; seed++) {
    Random random(seed);
    World world;
    for (const char* name : {"phone", "tablet", "old phone"}) world.Add(name, random.Range(0, 1000));
    std::string story;
    for (int step = 0; step < 60; step++) {
      Device& device = random.Pick(world.devices);
      bool choosesCloud = random.Range(0, 2) > 0;
      const std::string& account = random.Pick(accounts);
      int coins = random.Range(1, 1000), act = random.Range(0, 20);
      if (seed % 3 == 0 && act >= 14) act = 0;  // nobody buys: every payment must still be there
      story += "\n" + device.name + (choosesCloud ? ", cloud: " : ", device: ");
      if (act < 6) world.SignIn(device, account, choosesCloud), story += "signs in as " + account;
      else if (act < 9) world.SignOut(device, choosesCloud), story += "signs out";
      else if (act < 12) world.Sync(device, choosesCloud, act == 9), story += "starts";
      else if (act == 12) world.Pay(device, coins), story += "pays for " + std::to_string(coins);
      else if (act == 13) world.Win(device, coins / 10), story += "wins " + std::to_string(coins / 10);
      else world.BuyForGood(device, coins), story += "buys for " + std::to_string(coins);
      story += " -> " + std::to_string(device.progress.resInt[0]) + " and goods for " + std::to_string(device.goods);

      ASSERT_LE(device.progress.resInt[0] + device.goods, world.income) << seed << story;
      if (device.account.empty() || world.copies[device.account].number != device.copy) continue;
      ASSERT_GE(device.progress.resInt[0] + world.Goods(), world.paid[device.account]) << seed << story;
    }
  }
}

// A tablet that two children share.
TEST(TwoProgresses, EachPaysForWhatHisOwnCoinsHaveBought) {
  World world;
  for (const auto& [name, coins] : {std::pair("phone", 1000), std::pair("tablet", 500)}) world.Add(name, coins);
  Device &phone = world.devices[0], &tablet = world.devices[1];
  world.SignIn(phone, "ben", true);
  world.SignIn(tablet, "ada", true);
  world.BuyForGood(tablet, 100);
  world.SignIn(tablet, "ben", true);
  EXPECT_EQ(tablet.progress.resInt[0], 1000);
  world.BuyForGood(tablet, 300);
  world.SignIn(tablet, "ada", true);
  EXPECT_EQ(tablet.progress.resInt[0], 400);

  // Ada buys as a guest, and somebody lets her progress go on with Ben's account, too: both copies held these coins.
  world.SignOut(tablet, true);
  world.BuyForGood(tablet, 50);
  world.SignIn(tablet, "ben", false);
  world.BuyForGood(tablet, 150);
  world.SignIn(tablet, "ada", true);
  EXPECT_EQ(tablet.progress.resInt[0], 200);
}
