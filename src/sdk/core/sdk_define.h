#pragma once
// Names and values of online parameters.

namespace VexSDK::SdkDefine {

inline constexpr const char* DParam = "NetDType"; // any value but "1": business domains come from the test table

// How the player is asked for a rating: "pingjia2020"
namespace EvaluateDefine {
inline constexpr const char *EvaluateType0 = "0", *EvaluateType1 = "1", *EvaluateType2p1 = "2.1",
                            *EvaluateType2p4 = "2.4", *EvaluateType2p5 = "2.5", *EvaluateType2p51 = "2.51",
                            *EvaluateType3p4 = "3.4", *EvaluateType3p5 = "3.5";
} // namespace EvaluateDefine

} // namespace VexSDK::SdkDefine
