// Reading animations.

#include "engine/motion/animated_property.h"

#include "engine/base/numbers.h"

#include <fmt/format.h>
#include <pugixml.hpp>
#include <sstream>

namespace Engine {

namespace {

// ReadClip catches this type to add the clip and the nodes to the message; from elsewhere it
// leaves the constructor of the set as it is.
[[noreturn]] void Refuse(const std::string& why) { throw std::invalid_argument(why); }

float Number(std::string_view text) {
    const auto number = ToNumber<float>(text);
    if (!number) Refuse(fmt::format("\"{}\" is no number", text));
    return *number;
}

// One number fills all three parts, so "0.5" scales evenly; "3,4" gives 3, 4, 3. The words true
// and false become 1 and 0.
Vec3 ToValue(std::string_view text) {
    if (text == "true") return {1, 1, 1};
    if (text == "false") return {};
    const auto comma = text.find(',');
    const float x = Number(text.substr(0, comma));
    return {x, comma == text.npos ? x : Number(text.substr(comma + 1)), x};
}

AnimationKey ReadKey(const AnimatedProperty& property, const std::string& text, const AssetFinder& find) {
    // Without any colon, first + 1 wraps to 0, which is harmless as the next line refuses the key.
    const auto first = text.find(':'), second = text.find(':', first + 1);
    if (first == text.npos) Refuse(fmt::format("\"{}\" isn't time:value", text));
    AnimationKey key;
    key.time = Number(std::string_view(text).substr(0, first));
    // In "1:30:" and an ease, the colons are at 1 and 4, so the value is 2 characters long.
    // Without a second colon it reaches to the end.
    const std::string value = text.substr(first + 1, second == text.npos ? second : second - first - 1);
    if (!property.isSprite)
        key.value = ToValue(value);
    else if (find)
        key.sprite = find(Sprite::TypeInfo(), value).As<Sprite>();
    if (second != text.npos) {
        const auto ease = EnumFrom<Ease>(text.substr(second + 1));
        if (!ease) Refuse(fmt::format("there is no ease \"{}\"", text.substr(second + 1)));
        key.ease = *ease;
    }
    return key;
}

AnimationTrack ReadTrack(const pugi::xml_node& xml, const AssetFinder& find) {
    AnimationTrack track;
    const std::string name = xml.attribute("property").value();
    track.property = AnimatedProperty::Find(name);
    if (!track.property) Refuse(fmt::format("there is no property \"{}\"", name));
    std::istringstream keys(xml.attribute("keys").value());
    for (std::string key; keys >> key;) {
        track.keys.push_back(ReadKey(*track.property, key, find));
        // ValueAt searches the keys by time and needs them in order. Equal times are allowed and
        // make a jump: with "1:0 1:5" the value is 5 from time 1 on.
        if (track.keys.size() > 1 && track.keys.back().time < track.keys.end()[-2].time)
            Refuse(fmt::format("key \"{}\" comes too late", key));
    }
    // Later code takes the first and last key without asking whether there is one.
    if (track.keys.empty()) Refuse("it has no keys");
    return track;
}

// One for each node that is named.
void AddTracks(AnimationClip& clip, AnimationTrack track, const std::string& nodes) {
    std::istringstream names(nodes);
    // Runs at least once: with no node named, the read fails, the path stays empty and the track
    // moves the object itself. Skipping blanks before the test keeps a trailing one from adding
    // the last name twice.
    do {
        names >> track.node;
        clip.tracks.push_back(track);
    } while (!(names >> std::ws).eof());
}

AnimationClip ReadClip(const pugi::xml_node& xml, const AssetFinder& find) {
    AnimationClip clip;
    clip.name = xml.attribute("name").value();
    clip.loop = xml.attribute("loop").as_bool();
    for (auto& track : xml.children("track")) {
        const std::string nodes = track.attribute("node").value();
        try {
            AddTracks(clip, ReadTrack(track, find), nodes);
        } catch (const std::invalid_argument& fault) {
            Refuse(fmt::format("clip \"{}\", track of \"{}\": {}", clip.name, nodes, fault.what()));
        }
        // The tracks just added share the same keys, so looking at the last of them is enough.
        clip.length = std::max(clip.length, clip.tracks.back().keys.back().time);
    }
    for (auto& event : xml.children("event"))
        clip.events.emplace_back(event.attribute("at").as_float(), event.attribute("name").value());
    // Animator::Tell goes through the events in this order, so within a round they are told by
    // time, and those at the same time as they are written.
    std::stable_sort(clip.events.begin(), clip.events.end(), [](auto& a, auto& b) { return a.first < b.first; });
    // A given length wins even when it is shorter than the keys. With the last key at 1.5 and
    // length 2, a loop has half a second to get back to its first key.
    clip.length = xml.attribute("length").as_float(clip.length);
    return clip;
}

} // namespace

// Any broken clip fails the whole set. A document without a "clips" element has no children to
// read and ends at the last check.
AnimationSet::AnimationSet(const std::string& xml, const AssetFinder& find) {
    pugi::xml_document document;
    const auto result = document.load_buffer(xml.data(), xml.size());
    if (!result) Refuse(fmt::format("{} at byte {}", result.description(), result.offset));
    for (auto& clip : document.child("clips").children("clip")) clips.push_back(ReadClip(clip, find));
    if (clips.empty()) Refuse("there are no clips in it");
}

// An estimate: the text of names and the spare room of the vectors aren't counted.
size_t AnimationSet::Bytes() const {
    size_t bytes = 0;
    for (auto& clip : clips) {
        bytes += sizeof(clip) + clip.events.size() * sizeof(clip.events[0]);
        for (auto& track : clip.tracks) bytes += sizeof(track) + track.keys.size() * sizeof(AnimationKey);
    }
    return bytes;
}

// The first of several with the same name is found. The pointer leads into the vector, so it holds
// only while the set lives and its clips aren't changed.
const AnimationClip* AnimationSet::Find(std::string_view name) const {
    for (auto& clip : clips) {
        if (clip.name == name) return &clip;
    }
    return nullptr;
}

} // namespace Engine
