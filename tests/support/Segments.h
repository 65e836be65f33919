// Segments.h: the player belongs to this segment from now on, whatever he does.
#pragma once
#include "liveops/LiveOpsAPIsImpl.h"

inline void BeInSegment(USER_SEGMENT_TYPE type, const std::string& name) {
  std::string segment = R"({"objs":[{"gid":"s","name":")" + name + R"(","type":)" + std::to_string(int(type)) + "}]}";
  LiveOpsAPIsImpl::I->SetData({{"GProfileTemplate.json", R"({"objs":[{"gid":"p"}]})"}, {"GUserSegment.json", segment}});
}
