#pragma once
// The engine's own key-value store in the persistent folder, written at once.

#include <string>

namespace Engine::Preferences {

int GetInt(const std::string& key, int otherwise = 0);
void SetInt(const std::string& key, int value);
float GetFloat(const std::string& key, float otherwise = 0);
void SetFloat(const std::string& key, float value);
std::string GetText(const std::string& key, const std::string& otherwise = "");
void SetText(const std::string& key, const std::string& value);
bool Has(const std::string& key);
void Delete(const std::string& key);
void Save();
void Reload(); // forgets what is in memory

} // namespace Engine::Preferences
