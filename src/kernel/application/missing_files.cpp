#include "kernel/application/missing_files.h"

#include "engine/scene/routine.h"
#include "engine/system/application.h"
#include "engine/system/log.h"
#include "kernel/services.h"

namespace GameFrame {

namespace {

Task<void> QuitLater() {
    co_await Seconds(3); // to read it
    Application::Quit();
}

} // namespace

void EndForMissingFiles() {
    const std::string reason = "The game's files are missing or damaged. Please install it again.";
    Engine::Log::Error(reason);
    Services::Sdk().ShowToast(reason);
    QuitLater();
}

} // namespace GameFrame
