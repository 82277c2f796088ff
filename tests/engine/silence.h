#pragma once
// A sound file without a sound.

#include <string>
#include <vorbis/vorbisenc.h>

namespace Engine {

inline std::string Silence(float seconds) {
    constexpr int Rate = 8000;
    vorbis_info info;
    vorbis_comment comment;
    vorbis_dsp_state state;
    vorbis_block block;
    ogg_stream_state stream;
    ogg_packet packet, comments, codes;
    ogg_page page;
    std::string file;
    auto write = [&] { file.append((char*)page.header, page.header_len).append((char*)page.body, page.body_len); };
    vorbis_info_init(&info);
    vorbis_encode_init_vbr(&info, 1, Rate, 0);
    vorbis_comment_init(&comment);
    vorbis_analysis_init(&state, &info);
    vorbis_block_init(&state, &block);
    ogg_stream_init(&stream, 1);
    vorbis_analysis_headerout(&state, &comment, &packet, &comments, &codes);
    for (auto* header : {&packet, &comments, &codes}) ogg_stream_packetin(&stream, header);
    while (ogg_stream_flush(&stream, &page)) write();
    const int samples = int(seconds * Rate);
    std::fill_n(*vorbis_analysis_buffer(&state, samples), samples, 0.0f);
    vorbis_analysis_wrote(&state, samples);
    vorbis_analysis_wrote(&state, 0);
    while (vorbis_analysis_blockout(&state, &block) == 1) {
        vorbis_analysis(&block, nullptr);
        vorbis_bitrate_addblock(&block);
        while (vorbis_bitrate_flushpacket(&state, &packet)) ogg_stream_packetin(&stream, &packet);
    }
    while (ogg_stream_flush(&stream, &page)) write();
    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&state);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
    return file;
}

} // namespace Engine
