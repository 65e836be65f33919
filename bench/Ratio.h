// Ratio.h: how long our own work takes beside a bare loop of the same run. Such a ratio says the same on every machine.
//
//   Ratio chain;
//   for (auto _ : state) state.SetIterationTime(chain.Work([&] { path->Update(); }, [&] { MoveBareArrays(); }));
//   state.counters["bareLoops"] = chain.Value();
#pragma once
#include <algorithm>
#include <chrono>
#include <vector>

class Ratio {
 public:
  template <class F>
  static double Seconds(const F& work) {
    auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
  }

  // Gives the seconds of the work.
  template <class F, class G>
  double Work(const F& work, const G& bareLoop) {
    ours.push_back(Seconds(work));
    bare.push_back(Seconds(bareLoop));
    return ours.back();
  }
  double Value() { return Median(ours) / Median(bare); }

  static double Median(std::vector<double>& values) {
    std::nth_element(values.begin(), values.begin() + long(values.size() / 2), values.end());
    return values[values.size() / 2];
  }

 private:
  std::vector<double> ours, bare;
};
