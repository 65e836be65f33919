#include <gtest/gtest.h>

#include <thread>

#include "engine/routines/MainThread.h"

// Work may wait for another thread that hands over work itself; what it adds runs in the same round, in order.
TEST(MainThread, WorkMayWaitForAnotherThread) {
  std::string order;
  MainThread::Post([&] {
    std::thread([&] { MainThread::Post([&] { order += "c"; }); }).join();
    MainThread::Post([&] { order += "d"; });
    order += "a";
  });
  MainThread::Post([&] { order += "b"; });
  MainThread::Run();
  EXPECT_EQ(order, "abcd");
}
