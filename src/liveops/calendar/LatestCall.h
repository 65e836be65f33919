// LatestCall.h: of several calls of a function that wait for something, only the latest one goes on.
//
//   const LatestCall::Turn turn = judging.Begin();  // `judging` is a LatestCall of the object.
//   co_await …;
//   if (turn.IsOver()) co_return;                   // Another call has begun meanwhile, and does the work.
#pragma once
#include <memory>

class LatestCall {
 public:
  class Turn {
   public:
    explicit Turn(std::shared_ptr<const int> latest) : latest(std::move(latest)), number(*this->latest) {}
    bool IsOver() const { return *latest != number; }

   private:
    std::shared_ptr<const int> latest;  // The number of the latest turn.
    int number;
  };

  Turn Begin() {
    End();
    return Turn(latest);
  }
  // Ends the turn that runs now, if there is one.
  void End() { ++*latest; }

 private:
  std::shared_ptr<int> latest = std::make_shared<int>(0);
};
