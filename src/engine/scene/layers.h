#pragma once
// The layers of scene objects by their names.

#include <string>

namespace Engine::Layers {

int Named(const std::string& name); // a number for each name in use; digits are the number itself

} // namespace Engine::Layers
