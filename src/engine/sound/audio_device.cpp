#define AL_ALEXT_PROTOTYPES
#include "engine/sound/audio_device.h"

#include "engine/system/frame.h"
#include "engine/system/log.h"
#include "engine/system/time.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <alsa/asoundlib.h>
#include <cstdlib>
#include <future>
#include <shared_mutex>
#include <thread>

namespace Engine {

namespace {

constexpr double LookEvery = 2; // seconds

struct Opened {
    ALCdevice* device = nullptr;
    ALCcontext* context = nullptr;
};

struct State {
    std::shared_mutex lock; // shared by those who fill buffers, alone for who exchanges the device
    Opened now;
    int number = 0, last = 0;
    bool isWanted = false;
    double nextLook = 0;
    std::future<Opened> next;
};
State& state = *new State;

void Ignore(const char*, int, const char*, int, const char*, ...) {}

// Below OpenAL: it remembers what wasn't there, and complains in ten lines.
void PrepareAlsa() {
    snd_lib_error_set_handler(Ignore);
    snd_config_update_free_global();
}

Opened Open() {
    PrepareAlsa();
    Opened opened{alcOpenDevice(nullptr)};
    opened.context = opened.device ? alcCreateContext(opened.device, nullptr) : nullptr;
    if (opened.device && !opened.context) alcCloseDevice(std::exchange(opened.device, nullptr));
    return opened;
}

void Use(Opened opened) {
    const std::lock_guard alone(state.lock);
    state.now = opened;
    state.number = state.now.device ? ++state.last : 0;
    alcMakeContextCurrent(state.now.context);
}

void Close() {
    const Opened old = state.now;
    Use({});
    if (old.context) alcDestroyContext(old.context);
    if (old.device) alcCloseDevice(old.device);
}

bool IsConnected() {
    ALCint isConnected = 0;
    alcGetIntegerv(state.now.device, ALC_CONNECTED, 1, &isConnected);
    return isConnected;
}

// Takes long when the service behind the device doesn't answer: nobody waits for it.
void Look() {
    std::packaged_task<Opened()> open(Open);
    state.next = open.get_future();
    std::thread(std::move(open)).detach();
}

void KeepOpen() {
    if (!state.isWanted || Time::Unscaled() < state.nextLook) return;
    state.nextLook = Time::Unscaled() + LookEvery;
    if (state.number) {
        if (IsConnected()) return;
        Log::Warning("The audio device is gone: the game is silent until there is one");
        Close();
    }
    if (state.next.valid()) {
        if (state.next.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
        Use(state.next.get());
        if (state.number) return;
    }
    Look();
}

[[maybe_unused]] const bool isInFrame = (InPhase(Phase::Loads, KeepOpen), true);

} // namespace

void Audio::Start() {
    if (state.isWanted) return;
    state.isWanted = true;
    setenv("ALSOFT_LOGLEVEL", "0", 0); // it would complain at each look
    Look();
    if (state.next.wait_for(std::chrono::seconds(1)) == std::future_status::ready) Use(state.next.get());
    if (!state.number) Log::Warning("There is no audio device: the game is silent until there is one");
}

void Audio::Stop() {
    state.isWanted = false;
    Close();
}

int Audio::Device() { return state.number; }

void Audio::Suspend(bool isSuspended) {
    if (state.number) isSuspended ? alcDevicePauseSOFT(state.now.device) : alcDeviceResumeSOFT(state.now.device);
}

uint32_t OnDevice::Get() const { return device == Audio::Device() ? number : 0; }

OnDevice MakeBuffer(int format, const std::vector<char>& samples, int rate) {
    const std::shared_lock together(state.lock);
    if (!state.number) return {};
    OnDevice buffer{0, state.number};
    alGenBuffers(1, &buffer.number);
    alBufferData(buffer.number, format, samples.data(), ALsizei(samples.size()), rate);
    return buffer;
}

void DeleteBuffer(OnDevice buffer) {
    if (const uint32_t number = buffer.Get()) alDeleteBuffers(1, &number);
}

} // namespace Engine
