#include "synth_score.h"

#include "synth_instruments.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <iterator>
#include <map>
#include <set>
#include <sstream>
#include <stdexcept>

namespace Synth {

using Json = nlohmann::ordered_json;

static void from_json(const Json& json, Filter& filter) {
    static const std::map<std::string, Filter> filters{
        {"low", Filter::Low}, {"band", Filter::Band}, {"high", Filter::High}};
    filter = filters.at(json.get<std::string>());
}

static void from_json(const Json& json, Partial& partial) {
    const auto values = json.get<std::array<double, 3>>();
    partial = {values[0], values[1], values[2]};
}

namespace {

[[noreturn]] void Fail(const std::string& place, const std::string& what) {
    throw std::runtime_error(place + ": " + what);
}

// The fields of one object. Absent ones keep their defaults; those that nobody knows are refused.
class Fields {
public:
    Fields(const Json& object, const std::string& place) : object(object), place(place) {
        if (!object.is_object()) Fail(place, "must be an object");
    }

    template <class T> Fields& Read(const char* name, T& value) {
        known.insert(name);
        const auto field = object.find(name);
        if (field == object.end()) return *this;
        try {
            field->get_to(value);
        } catch (const std::exception&) { Fail(place, std::string("\"") + name + "\" can't be " + field->dump()); }
        return *this;
    }

    Fields& ReadPositive(const char* name, double& value) {
        Read(name, value);
        if (!(value > 0)) Fail(place, std::string("\"") + name + "\" must be above 0");
        return *this;
    }

    Fields& ReadCurve(const char* name, Curve& curve) {
        const auto field = object.find(name);
        if (field != object.end() && field->is_number()) {
            known.insert(name);
            curve = {field->get<double>()};
            return *this;
        }
        Read(name, curve);
        if (curve.empty()) Fail(place, std::string("\"") + name + "\" is empty");
        return *this;
    }

    void RefuseOthers() const {
        for (const auto& [name, value] : object.items()) {
            if (!known.contains(name)) Fail(place, "unknown field \"" + name + "\"");
        }
    }

private:
    const Json& object;
    const std::string& place; // the reader may learn more of it on the way
    std::set<std::string> known;
};

using Chord = std::vector<double>; // frequencies
using Chords = std::map<std::string, Chord>;

// A word of the note language: "c5", "c4+e4+g4", "Am*2", "x!", "-/2".
struct Word {
    Chord chord; // empty for a rest
    double steps = 1;
    double strength = 1;
};

double Frequency(const std::string& note, const std::string& place) {
    static const std::map<char, int> semitones{{'c', 0}, {'d', 2}, {'e', 4}, {'f', 5}, {'g', 7}, {'a', 9}, {'b', 11}};
    const auto name = note.empty() ? semitones.end() : semitones.find(note[0]);
    const bool altered = note.size() == 3 && (note[1] == '#' || note[1] == 'b');
    const char octave = note.empty() ? 0 : note.back();
    if (name == semitones.end() || note.size() != (altered ? 3u : 2u) || octave < '0' || octave > '8') {
        Fail(place, "\"" + note + "\" is neither a note nor a chord");
    }
    const int key = name->second + 12 * (octave - '0') + (altered ? (note[1] == '#' ? 1 : -1) : 0);
    constexpr int A4 = 9 + 12 * 4;
    return 440 * std::exp2((key - A4) / 12.0);
}

Chord ReadChord(const std::string& text, const Chords& chords, const std::string& place) {
    if (text == "-") return {};
    if (text == "x") return {Frequency("c4", place)};
    if (const auto named = chords.find(text); named != chords.end()) return named->second;
    Chord chord;
    std::istringstream notes(text);
    for (std::string note; std::getline(notes, note, '+');) chord.push_back(Frequency(note, place));
    if (chord.empty()) Fail(place, "\"" + text + "\" is neither a note nor a chord");
    return chord;
}

Word ReadWord(const std::string& text, const Chords& chords, const std::string& place) {
    const size_t name = std::min(text.find_first_of("*/!?"), text.size());
    Word word{ReadChord(text.substr(0, name), chords, place)};
    for (const char *at = text.data() + name, *end = text.data() + text.size(); at < end;) {
        const char sign = *at++;
        if (sign == '!' || sign == '?') {
            word.strength *= sign == '!' ? 1.35 : 0.6;
            continue;
        }
        double number = 0;
        const auto [rest, error] = std::from_chars(at, end, number);
        if ((sign != '*' && sign != '/') || error != std::errc() || !(number > 0)) {
            Fail(place, "can't read the length of \"" + text + "\"");
        }
        word.steps *= sign == '*' ? number : 1 / number;
        at = rest;
    }
    return word;
}

struct Tempo {
    double perMinute = 60, bar = 4, swing = 0.5;

    // The off-beat of a swinging tune comes late.
    double Seconds(double beat) const {
        const double whole = std::floor(beat), part = beat - whole;
        const double swung = part < 0.5 ? part * 2 * swing : swing + (part - 0.5) * 2 * (1 - swing);
        return (whole + swung) * 60 / perMinute;
    }
};

// The words of one track in one section of the form.
struct Phrase {
    std::vector<Word> words;
    double beats = 0;
};

struct Part {
    Track track;
    double step = 1;     // beats of a word
    double strum = 0;    // seconds from one note of a chord to the next
    double loose = 0;    // seconds by which a note may come late
    bool repeat = false; // again and again until the section ends
    std::map<std::string, Phrase> phrases;
};

Phrase ReadPhrase(const std::string& text, double step, double bar, const Chords& chords, const std::string& place) {
    Phrase phrase;
    std::istringstream words(text);
    for (std::string word; words >> word;) {
        if (word == "|") {
            const double bars = phrase.beats / bar;
            if (std::abs(bars - std::round(bars)) > 1e-6) {
                Fail(place, "a bar line after " + Json(phrase.beats).dump() + " beats");
            }
            continue;
        }
        phrase.words.push_back(ReadWord(word, chords, place));
        phrase.beats += phrase.words.back().steps * step;
    }
    return phrase;
}

// Long texts are lists of lines.
std::string Joined(const Json& lines, const std::string& place) {
    if (lines.is_string()) return lines.get<std::string>();
    std::string text;
    for (const Json& line : lines) {
        if (!line.is_string()) Fail(place, "\"notes\" must be text or lines of text");
        text += line.get<std::string>() + " ";
    }
    return text;
}

Part ReadPart(const Json& text, const Tempo& tempo, const Chords& chords, const std::vector<std::string>& form,
              std::string place) {
    std::string instrument;
    Json notes;
    Part part;
    Fields fields(text, place);
    fields.Read("instrument", instrument).Read("notes", notes);
    place += " (" + instrument + ")";
    const auto known = Instruments().find(instrument);
    if (known == Instruments().end()) Fail(place, "there is no such instrument");
    Voice& voice = part.track.voice = known->second;
    fields.Read("volume", part.track.volume).Read("pan", part.track.pan).Read("room", part.track.room);
    fields.ReadPositive("step", part.step).Read("strum", part.strum).Read("repeat", part.repeat);
    fields.Read("loose", part.loose).Read("vibrato", voice.vibrato);
    fields.Read("partials", voice.partials).Read("ring", voice.ring).ReadPositive("attack", voice.attack);
    fields.ReadPositive("release", voice.release).Read("detune", voice.detune).Read("grain", voice.grain);
    fields.ReadCurve("level", voice.level).ReadCurve("pitch", voice.pitch).ReadCurve("cutoff", voice.cutoff);
    fields.Read("filter", voice.filter).ReadPositive("resonance", voice.resonance).RefuseOthers();

    if (notes.is_null()) Fail(place, "has no notes");
    if (!notes.is_object()) notes = Json{{form.front(), notes}};
    for (const auto& [names, phrase] : notes.items()) {
        std::istringstream sections(names);
        for (std::string section; sections >> section;) {
            const std::string where = place + ", section " + section;
            if (std::ranges::find(form, section) == form.end()) Fail(where, "isn't in the form");
            part.phrases[section] = ReadPhrase(Joined(phrase, where), part.step, tempo.bar, chords, where);
        }
    }
    return part;
}

void Write(Part& part, const Phrase& phrase, double from, double to, const Tempo& tempo, Random& random) {
    double beat = from;
    do {
        for (const Word& word : phrase.words) {
            const double start = tempo.Seconds(beat), end = tempo.Seconds(beat + word.steps * part.step);
            // The hand goes down on the beat and up between two.
            const bool up = beat != std::floor(beat);
            // Nor does it strike twice alike; what comes late comes softer.
            const double whim = part.loose > 0 ? (1 + random.Next()) / 2 : 0;
            for (size_t i = 0; i < word.chord.size(); ++i) {
                const double late = part.strum * (up ? word.chord.size() - 1 - i : i) + part.loose * whim;
                part.track.notes.push_back({start + late, end - start, word.chord[i], word.strength * (1 - whim / 5)});
            }
            beat += word.steps * part.step;
        }
    } while (part.repeat && phrase.beats > 0 && beat + phrase.beats < to + 1e-6);
}

} // namespace

Score ReadScore(const Json& text, const std::string& file) {
    Score score;
    Tempo tempo;
    std::string about, form = "all";
    std::map<std::string, std::string> chordTexts;
    std::vector<Json> tracks;
    Fields fields(text, file);
    fields.Read("about", about).Read("form", form).Read("chords", chordTexts).Read("tracks", tracks);
    fields.ReadPositive("tempo", tempo.perMinute).ReadPositive("bar", tempo.bar).ReadPositive("swing", tempo.swing);
    fields.Read("loop", score.loop).Read("stereo", score.stereo).Read("peak", score.peak);
    fields.ReadPositive("room", score.room).RefuseOthers();
    if (tempo.swing >= 1) Fail(file, "\"swing\" must be below 1");

    Chords chords;
    for (const auto& [name, notes] : chordTexts) chords[name] = ReadChord(notes, {}, file + ": chord " + name);
    std::istringstream names(form);
    const std::vector<std::string> sections{std::istream_iterator<std::string>(names), {}};
    if (sections.empty()) Fail(file, "\"form\" is empty");

    std::vector<Part> parts;
    for (const Json& track : tracks) {
        const std::string place = file + ": track " + std::to_string(parts.size() + 1);
        parts.push_back(ReadPart(track, tempo, chords, sections, place));
    }
    Random random;
    double beat = 0;
    for (const std::string& section : sections) {
        double beats = 0;
        for (Part& part : parts) beats = std::max(beats, part.phrases[section].beats);
        for (Part& part : parts) Write(part, part.phrases[section], beat, beat + beats, tempo, random);
        beat += beats;
    }
    if (beat == 0) Fail(file, "there is nothing to play");
    score.seconds = tempo.Seconds(beat);
    if (score.seconds > 600) Fail(file, "is longer than ten minutes");
    for (Part& part : parts) score.tracks.push_back(std::move(part.track));
    return score;
}

} // namespace Synth
