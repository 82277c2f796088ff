#include "sound.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>
#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <numeric>
#include <vector>

using Json = nlohmann::ordered_json;

static std::vector<float> Decode(std::string ogg) {
    OggVorbis_File file;
    if (ov_open(fmemopen(ogg.data(), ogg.size(), "rb"), &file, nullptr, 0) != 0) return {};
    std::vector<float> samples;
    float** channels;
    int section;
    for (long count; (count = ov_read_float(&file, &channels, 4096, &section)) > 0;) {
        samples.insert(samples.end(), channels[0], channels[0] + count);
    }
    ov_clear(&file);
    return samples;
}

// Waves in a second, counted where the samples rise through zero.
static double Pitch(const std::vector<float>& samples, size_t from, size_t to) {
    int waves = 0;
    for (size_t i = from + 1; i < to; ++i) waves += samples[i - 1] < 0 && samples[i] >= 0;
    return waves * 44100.0 / (to - from);
}

TEST(Sound, PlaysTheNotesOfItsScore) {
    const Json score = Json::parse(R"({
        "tempo": 120, "loop": true, "peak": -6, "tracks": [{"instrument": "tone", "notes": "a4 e5*2 -"}]
    })");
    const std::string ogg = SoundToOgg(score, "two.json");
    const std::vector<float> samples = Decode(ogg);
    ASSERT_EQ(samples.size(), 2 * 44100u);
    EXPECT_NEAR(Pitch(samples, 4410, 17640), 440, 5);
    EXPECT_NEAR(Pitch(samples, 26460, 61740), 659.3, 5);
    EXPECT_NEAR(*std::max_element(samples.begin(), samples.end()), 0.5, 0.03);
    EXPECT_LT(std::abs(samples[80000]), 0.001) << "a rest";
    EXPECT_EQ(SoundToOgg(score, "two.json"), ogg) << "the same score gives the same file";
}

TEST(Sound, SaysWhereAScoreIsWrong) {
    const struct {
        const char *score, *message;
    } cases[]{
        {R"({"tracks": [{"instrument": "tone", "notes": "c5 h5"}]})",
         R"(a.json: track 1 (tone), section all: "h5" is neither a note nor a chord)"},
        {R"({"tracks": [{"instrument": "tone", "notes": "c5*0"}]})",
         R"(a.json: track 1 (tone), section all: can't read the length of "c5*0")"},
        {R"({"tracks": [{"instrument": "tone", "notes": "c5 | c5"}]})",
         R"(a.json: track 1 (tone), section all: a bar line after 1.0 beats)"},
        {R"({"tracks": [{"instrument": "tone", "notes": "c5"}, {"instrument": "tuba", "notes": "c5"}]})",
         R"(a.json: track 2 (tuba): there is no such instrument)"},
        {R"({"tracks": [{"instrument": "tone", "notes": "c5", "filter": "lwo"}]})",
         R"(a.json: track 1 (tone): "filter" can't be "lwo")"},
        {R"({"tmepo": 90, "tracks": []})", R"(a.json: unknown field "tmepo")"},
        {R"({"tracks": []})", R"(a.json: there is nothing to play)"},
    };
    for (const auto& [score, message] : cases) {
        try {
            SoundToOgg(Json::parse(score), "a.json");
            ADD_FAILURE() << score;
        } catch (const std::runtime_error& error) { EXPECT_STREQ(error.what(), message); }
    }
}

TEST(Sound, VibratoSwaysAroundTheNote) {
    const Json score = Json::parse(R"({"tracks": [{"instrument": "tone", "vibrato": 100, "notes": "a4*2"}]})");
    const std::vector<float> samples = Decode(SoundToOgg(score, "sway.json"));
    ASSERT_GT(samples.size(), 2 * 44100u);
    EXPECT_NEAR(Pitch(samples, 44100, 48510), 456, 10) << "the first tenth of a second goes up";
    EXPECT_NEAR(Pitch(samples, 48510, 52920), 424, 10) << "the next one down";
    EXPECT_NEAR(Pitch(samples, 44100, 83790), 440, 3);
}

// A finger that touches the screen wants its answer now.
TEST(Sound, EveryEffectIsHeardWithinTenMilliseconds) {
    const auto loudest = [](const float* from, const float* to) {
        return std::accumulate(from, to, 0.0f, [](float most, float next) { return std::max(most, std::abs(next)); });
    };
    for (const auto& score : std::filesystem::directory_iterator("content/audio/once")) {
        std::ifstream text(score.path());
        const std::vector<float> samples = Decode(SoundToOgg(Json::parse(text), score.path()));
        ASSERT_GT(samples.size(), 441u) << score.path();
        const float *start = samples.data(), *end = start + samples.size();
        EXPECT_GT(loudest(start, start + 441), loudest(start, end) / 10) << score.path();
    }
}
