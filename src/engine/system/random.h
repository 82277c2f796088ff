#pragma once
// Every random value of the program comes from here. One seed gives the same run, GUIDs included.

#include <cstdint>
#include <string>
#include <vector>

namespace Engine::Random {

void Seed(uint64_t seed);            // without one, the system's random source
int Range(int min, int maxExcluded); // min when the range is empty
float Range(float min, float max);   // both included
uint64_t Next();
std::vector<uint8_t> Bytes(size_t count);
std::string Guid();     // 32 lower-case hexadecimal digits
std::string UniqueId(); // the same, whatever the seed: no two installations share one

} // namespace Engine::Random
