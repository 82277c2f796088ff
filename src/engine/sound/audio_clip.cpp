// Reading Ogg Vorbis.

#include "engine/sound/audio_device.h"
#include "engine/system/log.h"
#include "engine/system/worker.h"

#include <AL/al.h>
#include <cstring>
#include <vorbis/vorbisfile.h>

namespace Engine {

namespace {

class Reader {
public:
    explicit Reader(const std::string& bytes) : file(bytes) {
        const ov_callbacks calls{Read, Seek, nullptr, Tell};
        if (ov_open_callbacks(this, &vorbis, nullptr, 0, calls) != 0) throw std::runtime_error("it is no Ogg Vorbis");
    }
    ~Reader() { ov_clear(&vorbis); }
    Reader(const Reader&) = delete;

    double Seconds() { return ov_time_total(&vorbis, -1); }
    int Channels() { return ov_info(&vorbis, -1)->channels; }
    int Rate() { return int(ov_info(&vorbis, -1)->rate); }
    std::vector<char> Samples() { // 16 bits each
        std::vector<char> samples(size_t(ov_pcm_total(&vorbis, -1)) * Channels() * 2);
        size_t filled = 0;
        while (filled < samples.size()) {
            int part = 0;
            const long count = ov_read(&vorbis, &samples[filled], int(std::min<size_t>(samples.size() - filled, 65536)),
                                       0, 2, 1, &part);
            if (count == OV_HOLE) continue; // a damaged place
            if (count <= 0) break;
            filled += size_t(count);
        }
        samples.resize(filled);
        return samples;
    }

private:
    static Reader& Self(void* self) { return *static_cast<Reader*>(self); }
    static size_t Read(void* to, size_t size, size_t count, void* self) {
        auto& [file, at, vorbis] = Self(self);
        const size_t bytes = std::min(size * count, file.size() - at);
        std::memcpy(to, file.data() + at, bytes);
        at += bytes;
        return size > 0 ? bytes / size : 0;
    }
    static int Seek(void* self, ogg_int64_t offset, int whence) {
        auto& [file, at, vorbis] = Self(self);
        const int64_t to = offset + int64_t(whence == SEEK_SET ? 0 : whence == SEEK_CUR ? at : file.size());
        if (to < 0 || to > int64_t(file.size())) return -1;
        at = size_t(to);
        return 0;
    }
    static long Tell(void* self) { return long(Self(self).at); }

    const std::string& file;
    size_t at = 0;
    OggVorbis_File vorbis;
};

} // namespace

AudioClip::AudioClip(std::string ogg) : file(std::make_shared<std::string>(std::move(ogg))) {
    Reader reader(*file);
    if (reader.Channels() > 2) throw std::runtime_error("it has more than two channels");
    seconds = float(reader.Seconds());
}

AudioClip::~AudioClip() { DeleteBuffer(buffer); }

uint32_t AudioClip::Buffer() {
    const bool isAsked = isDecoding || std::exchange(askedFor, Audio::Device()) == Audio::Device();
    if (buffer.Get() || isAsked || !file) return buffer.Get();
    isDecoding = true;
    auto decoded = std::make_shared<OnDevice>();
    // The device takes its copy on the worker, too: that of a long piece would hold up a frame.
    auto decode = [decoded, file = file] {
        Reader reader(*file);
        *decoded =
            MakeBuffer(reader.Channels() == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, reader.Samples(), reader.Rate());
    };
    Workers::Run(decode, [decoded, clip = Ref<AudioClip>(this)] {
        if (clip) {
            clip->buffer = *decoded;
            clip->isDecoding = false;
        } else {
            DeleteBuffer(*decoded);
        }
        return true;
    });
    return 0;
}

} // namespace Engine
