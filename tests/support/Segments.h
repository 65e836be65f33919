// Segments.h: puts the player into a segment, that is, a group of players who get the same offers and events. What the player
// does later doesn't change that.
#pragma once
#include "liveops/rules/LiveOpsAPIsImpl.h"

inline void BeInSegment(USER_SEGMENT_TYPE type, const std::string& name) {
  std::string segment = R"({"objs":[{"gid":"s","name":")" + name + R"(","type":)" + std::to_string(int(type)) + "}]}";
  LiveOpsAPIsImpl::I->SetData({{"GProfileTemplate.json", R"({"objs":[{"gid":"p"}]})"}, {"GUserSegment.json", segment}});
}
