#include "sound.h"

#include "synth_mix.h"

#include <vorbis/vorbisenc.h>

#include <algorithm>
#include <memory>
#include <stdexcept>

namespace {

constexpr float Quality = 0.5f;

// The encoder's parts, cleared in the order that the library asks for.
struct Encoder {
    vorbis_info info;
    vorbis_comment comment;
    vorbis_dsp_state state;
    vorbis_block block;
    ogg_stream_state stream;
    std::string bytes;

    explicit Encoder(int channels) {
        vorbis_info_init(&info);
        if (vorbis_encode_init_vbr(&info, channels, Synth::SampleRate, Quality) != 0) {
            vorbis_info_clear(&info);
            throw std::runtime_error("the Vorbis encoder doesn't start");
        }
        vorbis_comment_init(&comment);
        vorbis_analysis_init(&state, &info);
        vorbis_block_init(&state, &block);
        ogg_stream_init(&stream, 1);
    }
    Encoder(const Encoder&) = delete;
    Encoder& operator=(const Encoder&) = delete;
    ~Encoder() {
        ogg_stream_clear(&stream);
        vorbis_block_clear(&block);
        vorbis_dsp_clear(&state);
        vorbis_comment_clear(&comment);
        vorbis_info_clear(&info);
    }

    void WriteHeader() {
        ogg_packet packets[3];
        vorbis_analysis_headerout(&state, &comment, &packets[0], &packets[1], &packets[2]);
        for (ogg_packet& packet : packets) ogg_stream_packetin(&stream, &packet);
        TakePages(ogg_stream_flush); // the sound itself begins on a page of its own
    }

    void TakePages(int (*next)(ogg_stream_state*, ogg_page*)) {
        ogg_page page;
        while (next(&stream, &page) != 0) {
            bytes.append(reinterpret_cast<const char*>(page.header), page.header_len);
            bytes.append(reinterpret_cast<const char*>(page.body), page.body_len);
        }
    }

    // No samples end the file.
    void Write(size_t count) {
        vorbis_analysis_wrote(&state, static_cast<int>(count));
        while (vorbis_analysis_blockout(&state, &block) == 1) {
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            ogg_packet packet;
            while (vorbis_bitrate_flushpacket(&state, &packet) != 0) ogg_stream_packetin(&stream, &packet);
            TakePages(ogg_stream_pageout);
        }
    }
};

} // namespace

std::string SoundToOgg(const nlohmann::ordered_json& text, const std::string& file) {
    const Synth::Score score = Synth::ReadScore(text, file);
    const Synth::Sound sound = Synth::Play(score);
    Encoder encoder(score.stereo ? 2 : 1);
    encoder.WriteHeader();
    constexpr size_t Chunk = 4096;
    for (size_t at = 0; at < sound.left.size(); at += Chunk) {
        const size_t count = std::min(Chunk, sound.left.size() - at);
        float** channels = vorbis_analysis_buffer(&encoder.state, Chunk);
        std::copy_n(&sound.left[at], count, channels[0]);
        if (score.stereo) std::copy_n(&sound.right[at], count, channels[1]);
        encoder.Write(count);
    }
    encoder.Write(0);
    return std::move(encoder.bytes);
}
