/*
 * Synthesises sounds from recipes and writes them as 16-bit mono WAV. Each voice picks an
 * instrument, which turns a note into samples; these are added into one Mix at their start times.
 * Instruments either ring out by themselves or are held under an envelope. The hall works on what
 * has been mixed so far, so it comes after the voices, and the level is set last, when the whole
 * sound is known.
 */
#include "art/kinds/Sounds.h"

#include <algorithm>
#include <cmath>
#include <complex>
#include <numbers>

#include "art/Noise.h"
#include "base/Text.h"

namespace vuro::art {
namespace {

using Samples = std::vector<float>;

constexpr int kRate = 22050;
constexpr double kTurn = 2 * std::numbers::pi;

size_t samplesIn(double seconds) { return size_t(std::max(0., seconds) * kRate); }

struct Note {
    double pitch, endPitch;  // Hz
    double seconds;
};

struct Partial {
    double ratio, level, ringSeconds;  // the last: until it has fallen to a third
};

// A struck or plucked body rings out, however short the note.
Samples struck(const Note& note, std::initializer_list<Partial> partials) {
    constexpr double kAttack = 0.003 * kRate, kRingsUntilSilent = 6;
    Samples samples;
    for (const auto& [ratio, level, ringSeconds] : partials) {
        // Partials near or above half the sample rate would fold back as false low tones. The
        // limit is 9922.5 Hz: at a pitch of 1500 the zither's 8.08 partial, at 12120 Hz, is left
        // out.
        if (note.pitch * ratio > kRate * 0.45) continue;
        const size_t length = samplesIn(ringSeconds * kRingsUntilSilent);
        samples.resize(std::max(samples.size(), length));
        // One multiplication by `step` turns the wave by a sample's phase and shrinks it a little,
        // which saves a sine and an exponential for each sample. After `ringSeconds` the level is
        // down to 1/e, about 0.37, and after six times that to 0.0025.
        const auto step = std::polar(std::exp(-1 / (ringSeconds * kRate)), kTurn * note.pitch * ratio / kRate);
        std::complex<double> wave = level;
        for (size_t at = 0; at < length; ++at, wave *= step) {
            // Ramps up over the first 3 ms, about 66 samples, so that the start doesn't click.
            samples[at] += float(wave.imag() * std::min(1., double(at) / kAttack));
        }
    }
    return samples;
}

// `wave` gets the phase and the time; the pitch glides to the note's end pitch.
template <class Wave>
Samples held(const Note& note, double attack, double release, Wave wave) {
    Samples samples(samplesIn(note.seconds + release));
    // The factor for each sample, so the pitch glides by equal ratios: from 440 to 880 it passes
    // 622 halfway. The starting pitch must not be 0.
    const double glide = std::pow(note.endPitch / note.pitch, 1 / double(samples.size()));
    double phase = 0, pitch = note.pitch;
    for (size_t at = 0; at < samples.size(); ++at, pitch *= glide) {
        const double time = double(at) / kRate;
        // The release comes after the note's seconds. A short note may never reach full level:
        // strings held for 0.2 s peak at 0.44 s with a swell of 0.73, which squared is 0.54.
        const double swell = std::min({1., time / attack, (note.seconds + release - time) / release});
        phase += kTurn * pitch / kRate;
        samples[at] = float(swell * swell * wave(phase, time));
    }
    return samples;
}

// Noise that changes about twice in each turn of the phase.
double hiss(double phase) { return 2 * smoothNoise(float(phase / std::numbers::pi), 0, 3) - 1; }

Samples zither(const Note& note) {
    return struck(note, {{1, 0.5, 0.6},
                         {2.002, 0.3, 0.4},
                         {3.006, 0.2, 0.25},
                         {4.012, 0.1, 0.16},
                         {5.02, 0.08, 0.1},
                         {6.04, 0.05, 0.06},
                         {8.08, 0.04, 0.03}});
}
Samples bell(const Note& note) { return struck(note, {{1, 0.6, 0.35}, {2.76, 0.22, 0.16}, {5.4, 0.1, 0.06}}); }
Samples wood(const Note& note) { return struck(note, {{1, 0.8, 0.022}, {2.4, 0.35, 0.012}, {3.9, 0.2, 0.006}}); }
Samples drum(const Note& note) {
    return struck(note, {{1, 0.8, 0.13}, {1.59, 0.4, 0.07}, {2.3, 0.3, 0.04}, {4.1, 0.15, 0.015}});
}
// The first two partials lie close together and beat slowly: at 100 Hz they are 1.2 Hz apart.
Samples gong(const Note& note) {
    return struck(
        note,
        {{1, 0.4, 0.8}, {1.012, 0.2, 0.7}, {1.52, 0.25, 0.6}, {2.31, 0.2, 0.5}, {3.17, 0.12, 0.35}, {4.6, 0.08, 0.2}});
}
Samples flute(const Note& note) {
    return held(note, 0.07, 0.14, [](double phase, double time) {
        const double wavering = phase + std::min(time, 0.7) * std::sin(kTurn * 5 * time);
        const double first = std::sin(wavering);
        return 0.42 * first + 0.1 * std::sin(2 * wavering) - 0.08 * first * first * first + 0.015 * hiss(4 * phase);
    });
}
Samples strings(const Note& note) {
    return held(note, 0.6, 0.9, [](double phase, double) {
        return 0.2 * (std::sin(phase) + 0.6 * std::sin(phase * 1.004) + 0.5 * std::sin(phase * 1.498));
    });
}
Samples tone(const Note& note) {
    // The note's length is passed as the release, so after a 5 ms attack the tone fades over its
    // whole length.
    return held({note.pitch, note.endPitch, 0}, 0.005, note.seconds,
                [](double phase, double) { return std::sin(phase); });
}
Samples wind(const Note& note) {
    // Rise and fall share the note's length: 2 s swell for 0.6 s and die away for 1.4 s.
    const double rise = note.seconds * 0.3;
    return held({note.pitch, note.endPitch, rise}, rise, note.seconds - rise,
                [](double phase, double) { return hiss(phase); });
}

constexpr std::pair<std::string_view, Samples (*)(const Note&)> kInstruments[] = {
    {"zither", zither}, {"bell", bell},       {"wood", wood}, {"drum", drum}, {"gong", gong},
    {"flute", flute},   {"strings", strings}, {"tone", tone}, {"wind", wind}};

class Mix {
public:
    Mix(double seconds, bool loops) : samples_(samplesIn(seconds)), loops_(loops) {
        if (samples_.empty() || seconds > 300) throw RecipeError("a sound needs \"seconds\", 300 at most");
    }

    // What rings past the end of a loop sounds at its start.
    void add(const Samples& sound, double start, double gain) {
        // In a loop of 10 s, a sound of 2 s that starts at 9.5 fills the last half second and then
        // the first 1.5 s. Without a loop the rest is cut off.
        size_t at = samplesIn(start);
        for (const float sample : sound) {
            if (at >= samples_.size() && !loops_) return;
            if (at >= samples_.size()) at %= samples_.size();
            samples_[at++] += sample * float(gain);
        }
    }

    // Damped echoes; a loop is gone through twice, so that its start has the hall of its end.
    void addHall(double amount) {
        // A copy, so that each echo line hears the plain sound and not the echoes of the lines
        // before it.
        const Samples dry = samples_;
        // Delays of 51 to 118 ms without a common factor, so that the echoes of the five lines
        // seldom fall together.
        for (const size_t delay : {1117, 1361, 1693, 2069, 2591}) {
            Samples line(delay);
            float damped = 0;
            for (size_t at = 0, end = dry.size() * (loops_ ? 2 : 1); at < end; ++at) {
                float& echo = line[at % delay];
                // Only the last pass is heard; a loop's first pass just fills the lines. The echo
                // is read here before the slot is overwritten below, with a share under 1 fed
                // back, so it dies away.
                if (at >= end - dry.size()) samples_[at % dry.size()] += echo * float(amount) / 4;
                damped += 0.55f * (echo - damped);
                echo = dry[at % dry.size()] + 0.74f * damped + 1e-12f;  // never so small that arithmetic crawls
            }
        }
    }

    std::string wav(double volume) const {
        constexpr double kFullLoudness = 0.25, kHighestPeak = 0.95;
        const double peak = std::abs(std::ranges::max(samples_, {}, [](float sample) { return std::abs(sample); }));
        if (peak < 1e-6) throw RecipeError("the sound is silent");
        // Aims for a set loudness unless the peak would pass 0.95, which also keeps the samples
        // within 16 bits. At volume 0.6 and loudness 0.3 the gain would be 0.5, but a peak of 2.5
        // holds it at 0.38.
        const double gain = std::min(volume * kFullLoudness / loudness(), kHighestPeak / peak);
        std::string bytes;
        const auto put = [&](size_t number, int length) {
            // Writes the lowest byte first, as WAV wants: 22050 in two bytes becomes 0x22, 0x56.
            for (; length > 0; --length, number >>= 8) bytes += char(number);
        };
        bytes += "RIFF";
        put(36 + 2 * samples_.size(), 4);
        bytes += "WAVEfmt ";
        put(16, 4);
        put(1, 2);  // plain samples
        put(1, 2);  // one channel
        put(kRate, 4);
        put(kRate * 2, 4);
        put(2, 2);
        put(16, 2);
        bytes += "data";
        put(2 * samples_.size(), 4);
        // A sound that doesn't loop fades out over its last eighth; a loop must keep its level to
        // join up with its start.
        const double fadeLength = double(samples_.size()) / 8;
        for (size_t at = 0; at < samples_.size(); ++at) {
            const double fade = loops_ ? 1 : std::min(1., double(samples_.size() - at) / fadeLength);
            put(uint16_t(int16_t(samples_[at] * gain * fade * 32767)), 2);
        }
        return bytes;
    }

private:
    // Of the loudest 0.4 s. Lows count for little: ears hardly hear them, and small speakers don't give them.
    double loudness() const {
        constexpr double kLows = 0.042;  // below 150 Hz
        const size_t span = samplesIn(0.4);
        std::vector<double> heard;
        double low = 0, sum = 0, loudest = 0;
        for (const float sample : samples_) {
            low += kLows * (sample - low);
            heard.push_back((sample - low) * (sample - low));
            // A running sum over the last 8820 samples: the new one comes in and the one that
            // leaves the window goes out. A shorter sound is still divided by the full window, so
            // it counts as quieter and gets more gain: at 0.1 s it counts for half.
            sum += heard.back() - (heard.size() > span ? heard[heard.size() - span - 1] : 0);
            loudest = std::max(loudest, sum);
        }
        return std::sqrt(loudest / double(span));
    }

    Samples samples_;
    bool loops_;
};

// Numbered notation: 1 to 7 are the steps of the major scale, ' and , move an octave, 0 rests, ":2" holds two beats.
void playNotes(Mix& mix, const Value& voice, Samples (*instrument)(const Note&), double beat, int key) {
    constexpr int kSemitones[] = {0, 2, 4, 5, 7, 9, 11};
    double time = voice["start"].toNumber();
    for (int round = voice["times"].toInt(1); round > 0; --round) {
        for (const std::string& word : split(voice["notes"].toText(), " ")) {
            if (word.empty() || word == "|") continue;
            if (word[0] < '0' || word[0] > '7') throw RecipeError("\"" + word + "\" is no note");
            const size_t colon = word.find(':');
            const double seconds = beat * (colon == word.npos ? 1 : Value(word.substr(colon + 1)).toNumber(1));
            if (word[0] != '0') {
                const auto octaves = std::ranges::count(word, '\'') - std::ranges::count(word, ',');
                // Keys count in semitones, with 69 at 440 Hz. In key 62 the word "5" is 62 + 7 =
                // 69, so 440 Hz, and "5'" is 880.
                const double pitch = 440 * std::exp2((key + kSemitones[word[0] - '1'] - 69) / 12. + double(octaves));
                const double touch = 0.8 + 0.2 * randomAt(int(time * 100), key, 0);
                mix.add(instrument({pitch, pitch, seconds}), time, voice["gain"].toNumber(1) * touch);
            }
            // Rests move the time on too, and repeats carry on from where the last round ended.
            time += seconds;
        }
    }
}

}  // namespace

void makeSound(Job& job) {
    const Value& recipe = job.recipe();
    Mix mix(recipe["seconds"].toNumber(), recipe["loop"].isTruthy());
    for (const Value& voice : recipe["voices"].items()) {
        const std::string name = voice["play"].toText();
        const auto* instrument = std::ranges::find_if(kInstruments, [&](auto& entry) { return entry.first == name; });
        if (instrument == std::end(kInstruments)) throw RecipeError("unknown instrument \"" + name + "\"");
        if (voice.has("notes")) {
            // A voice's own beat and key come before the recipe's. A voice without "notes" is a
            // single sound, whose pitch stays level unless "to" is given.
            playNotes(mix, voice, instrument->second, voice["beat"].toNumber(recipe["beat"].toNumber(0.5)),
                      voice["key"].toInt(recipe["key"].toInt(62)));
        } else {
            const double pitch = voice["pitch"].toNumber(440);
            mix.add(instrument->second({pitch, voice["to"].toNumber(pitch), voice["seconds"].toNumber(0.2)}),
                    voice["start"].toNumber(), voice["gain"].toNumber(1));
        }
    }
    if (recipe.has("hall")) mix.addHall(recipe["hall"].toNumber());
    job.write(job.path(), mix.wav(recipe["volume"].toNumber(0.6)));
}

}  // namespace vuro::art
