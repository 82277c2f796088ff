// Without a device: what the game sees of a sound depends on the engine's clock only.

#include "engine/audio.h"
#include "engine/frame.h"
#include "engine/time.h"
#include "engine/world.h"

#include <gtest/gtest.h>
#include <vorbis/vorbisenc.h>

namespace Engine {
namespace {

std::string Silence(float seconds) {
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

class AudioTest : public testing::Test {
protected:
    void SetUp() override { source->clip = New<AudioClip>(Silence(2)); }
    void TearDown() override {
        World::Get().Clear();
        Time::Reset();
    }
    Ref<AudioSource> source = SceneObject::Create("sound")->AddComponent<AudioSource>();
};

TEST_F(AudioTest, PlaysToItsEndOnTheClock) {
    EXPECT_FLOAT_EQ(source->clip->Seconds(), 2);
    EXPECT_FALSE(source->IsPlaying());
    source->SetTime(0.5f);
    source->Play();
    EXPECT_TRUE(source->IsPlaying());
    Time::SetScale(0); // sounds go on in a game that stands still
    RunFrame(1);
    EXPECT_FLOAT_EQ(source->Time(), 1.5f);
    source->Pause();
    RunFrame(1);
    EXPECT_FALSE(source->IsPlaying());
    source->UnPause();
    RunFrame(0.25);
    EXPECT_FLOAT_EQ(source->Time(), 1.75f);
    RunFrame(1);
    EXPECT_FALSE(source->IsPlaying());
    EXPECT_FLOAT_EQ(source->Time(), 2);
    source->UnPause();
    EXPECT_FALSE(source->IsPlaying());
    source->Play();
    EXPECT_FLOAT_EQ(source->Time(), 0);
    EXPECT_TRUE(source->IsPlaying());
    source->sceneObject->SetActive(false);
    EXPECT_FALSE(source->IsPlaying());
}

TEST_F(AudioTest, LoopGoesAroundToTheClipsStart) {
    source->loop = true;
    source->SetTime(1.5f);
    source->Play();
    RunFrame(1);
    EXPECT_FLOAT_EQ(source->Time(), 0.5f);
    RunFrame(10);
    EXPECT_TRUE(source->IsPlaying());
    source->loop = false; // ends with this pass
    EXPECT_TRUE(source->IsPlaying());
    RunFrame(1.5);
    EXPECT_FALSE(source->IsPlaying());
}

TEST(AudioClip, RefusesWhatIsNoSound) {
    EXPECT_THROW(New<AudioClip>("OggS, or so it says"), std::exception);
    EXPECT_THROW(New<AudioClip>(""), std::exception);
}

} // namespace
} // namespace Engine
