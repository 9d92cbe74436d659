#include "tools/music/Score.h"

#include <fstream>
#include <sstream>

namespace
{
using Words = std::vector<std::string>;

Words Split(const std::string& line)
{
    std::istringstream in(line);
    return {std::istream_iterator<std::string>(in), {}};
}

double Number(const std::string& text)
{
    char* end = nullptr;
    const double number = std::strtod(text.c_str(), &end);
    if (text.empty() || *end != '\0')
        throw std::runtime_error("expected a number, found \"" + text + "\"");
    return number;
}

// Returns the MIDI key of a note such as "F#4".
int Key(const std::string& name)
{
    constexpr std::string_view letters = "C D EF G A B";
    const size_t letter = letters.find(name[0]);
    const size_t octave = name.find_first_of("-0123456789");
    if (letter == letters.npos || name[0] == ' ' || octave == name.npos)
        throw std::runtime_error("expected a note such as F#4, found \"" + name + "\"");
    const int shift = name.substr(1, octave - 1) == "#" ? 1 : name.substr(1, octave - 1) == "b" ? -1 : 0;
    return 12 * (static_cast<int>(Number(name.substr(octave))) + 1) + static_cast<int>(letter) + shift;
}

// Returns a pseudo-random number from -1 to 1. It depends only on the arguments, so that every build creates the same music.
float Chance(size_t a, size_t b, size_t c)
{
    std::minstd_rand random(static_cast<uint32_t>(a * 73856093 ^ b * 19349663 ^ c * 83492791) | 1);
    random.discard(3);
    return (std::uniform_real_distribution<float>(-1, 1)(random) + std::uniform_real_distribution<float>(-1, 1)(random)) / 2;
}

// A mark such as "@60", which sets the strength at `beat`.
struct Strength
{
    double beat = 0;
    double value = 64;
};

// The notes of one instrument in a section. Times and lengths are in beats.
struct Part
{
    // A note or a chord.
    struct Sound
    {
        double beat = 0, length = 0;
        double ringEnd = 0;    // end of the figure or bar; if Instrument::ring is set, the sound lasts until then
        std::vector<int> keys;
    };

    std::vector<Sound> sounds;
    std::vector<Strength> strengths;
    Words bar, before;    // the current bar, and the previous one, which "%" repeats
    double beats = 0;     // length of the part so far
    double length = 1;    // the last length given, which applies until another one is given
};

class Reader
{
public:
    Score score;

    void ReadLine(const std::string& line)
    {
        const Words words = Split(line.substr(0, line.find("//")));
        if (words.empty())
            return;
        const std::string& kind = words[0];
        const std::array named{"instrument", "chord", "figure", "loop", "sound", "section"};
        if (words.size() == 1 && std::ranges::count(named, kind) > 0)
            throw std::runtime_error("expected a name after \"" + kind + "\", found none");
        if (kind == "instrument")
            ReadInstrument(words);
        else if (kind == "chord")
            for (size_t i = 2; i < words.size(); ++i)
                _chords[words.at(1)].push_back(Key(words[i]));
        else if (kind == "figure")
            _figures[words.at(1)] = Words(words.begin() + 2, words.end());
        else if (kind == "loop" || kind == "sound")
        {
            Finish();
            ReadPiece(words);
        }
        else if (kind == "section")
            _sections.emplace_back(words.at(1), std::map<size_t, Part>());
        else if (kind == "play")
            _order.assign(words.begin() + 1, words.end());
        else
            ReadBars(words);
    }

    // Completes the latest piece: adds the notes of its sections in the order given by "play".
    void Finish()
    {
        if (score.pieces.empty() || _sections.empty())
            return;
        Piece& piece = score.pieces.back();
        if (_order.empty())
            for (const auto& [name, parts] : _sections)
                _order.push_back(name);

        double begin = 0;
        for (const std::string& name : _order)
        {
            const auto section = std::ranges::find(_sections, name, [](const auto& entry) { return entry.first; });
            if (section == _sections.end())
                throw std::runtime_error(piece.Name + ": \"play\" expects the name of a section, found \"" + name + "\"");
            double beats = 0;
            for (const auto& [instrument, part] : section->second)
                beats = std::max(beats, part.beats);
            for (const auto& [instrument, part] : section->second)
                Perform(piece, instrument, part, begin);
            begin += beats;
        }
        piece.seconds = begin * 60 / piece.tempo;
        ShortenRepeatedNotes(piece);
        _sections.clear();
        _order.clear();
    }

private:
    // Ends each note before the same key is played again. Otherwise, the end of the first note would also cut off the second.
    static void ShortenRepeatedNotes(Piece& piece)
    {
        std::ranges::stable_sort(piece.notes, {}, [](const Note& note) { return std::tuple(note.instrument, note.key, note.start); });
        for (auto note = piece.notes.begin(); note != piece.notes.end(); ++note)
            if (const auto next = std::next(note);
                next != piece.notes.end() && next->instrument == note->instrument && next->key == note->key)
                note->length = std::min(note->length, std::max(next->start - note->start - 0.005, 0.03));
    }

    void ReadInstrument(const Words& words)
    {
        Instrument instrument;
        instrument.Name = words.at(1);
        const std::map<std::string, float Instrument::*> numbers{
            {"level", &Instrument::level},     {"pan", &Instrument::pan},         {"reverb", &Instrument::reverb},
            {"chorus", &Instrument::chorus},   {"dark", &Instrument::dark},       {"attack", &Instrument::attack},
            {"release", &Instrument::release}, {"hold", &Instrument::hold},       {"strum", &Instrument::strum},
            {"swell", &Instrument::swell},     {"vibrato", &Instrument::vibrato}, {"glide", &Instrument::glide},
            {"pulse", &Instrument::pulse},     {"width", &Instrument::width}};
        const std::map<std::string, int Instrument::*> counts{
            {"program", &Instrument::program}, {"drums", &Instrument::drums}, {"ring", &Instrument::ring}};
        for (size_t i = 2; i + 1 < words.size(); i += 2)
            if (const auto number = numbers.find(words[i]); number != numbers.end())
                instrument.*number->second = static_cast<float>(Number(words[i + 1]));
            else if (const auto count = counts.find(words[i]); count != counts.end())
                instrument.*count->second = static_cast<int>(Number(words[i + 1]));
            else if (words[i] == "wave")
                instrument.wave = words[i + 1];
            else
                throw std::runtime_error("expected a field of Instrument, found \"" + words[i] + "\"");
        score.instruments.push_back(instrument);
    }

    void ReadPiece(const Words& words)
    {
        Piece& piece = score.pieces.emplace_back();
        piece.isLoop = words[0] == "loop";
        if (!piece.isLoop)
            piece.loose = piece.breath = 0;
        piece.Name = words.at(1);
        const std::map<std::string, float Piece::*> numbers{
            {"tempo", &Piece::tempo}, {"loudness", &Piece::loudness}, {"room", &Piece::room},     {"damp", &Piece::damp},
            {"echo", &Piece::echo},   {"loose", &Piece::loose},       {"breath", &Piece::breath}, {"soft", &Piece::soft}};
        for (size_t i = 2; i + 1 < words.size(); i += 2)
            if (const auto number = numbers.find(words[i]); number != numbers.end())
                piece.*number->second = static_cast<float>(Number(words[i + 1]));
            else if (words[i] == "beats")
                piece.beats = static_cast<int>(Number(words[i + 1]));
            else
                throw std::runtime_error("expected a field of Piece, found \"" + words[i] + "\"");
    }

    void ReadBars(const Words& words)
    {
        const auto instrument = std::ranges::find(score.instruments, words[0], &Instrument::Name);
        if (instrument == score.instruments.end())
            throw std::runtime_error("expected the name of an instrument or a definition, found \"" + words[0] + "\"");
        if (score.pieces.empty())
            throw std::runtime_error("expected \"loop\" or \"sound\" before the first notes");
        if (_sections.empty())
            _sections.emplace_back("all", std::map<size_t, Part>());

        Part& part = _sections.back().second[static_cast<size_t>(instrument - score.instruments.begin())];
        for (size_t i = 1; i < words.size(); ++i)
            if (words[i] != "|")
                part.bar.push_back(words[i]);
            else if (!part.bar.empty())
                EndBar(part);
        if (!part.bar.empty())
            throw std::runtime_error("expected | at the end of the line, found \"" + words.back() + "\"");
    }

    void EndBar(Part& part)
    {
        if (part.bar == Words{"%"})
            part.bar = part.before;
        const double beats = score.pieces.back().beats, start = part.beats;
        for (const std::string& word : part.bar)
            Read(part, word, {}, start + beats);
        if (std::abs(part.beats - start - beats) > 1e-6)
        {
            std::ostringstream message;
            message << "bar \"" << part.bar.front() << " …\": expected " << beats << " beats, found " << part.beats - start;
            throw std::runtime_error(message.str());
        }
        part.beats = start + beats;
        part.before = std::exchange(part.bar, {});
    }

    // Reads one word of a bar: a note, a chord, a rest, a strength or a figure. The words of a figure are read in the same way, but they
    // contain numbers instead of notes: 1 is the first note of `chord`. Outside figures, `chord` is empty.
    void Read(Part& part, std::string word, const std::vector<int>& chord, double barEnd)
    {
        if (word[0] == '@')
        {
            part.strengths.push_back({part.beats, Number(word.substr(1))});
            return;
        }
        if (const size_t open = word.find('('); open != word.npos && _figures.contains(word.substr(0, open)))
        {
            const auto found = _chords.find(word.substr(open + 1, word.size() - open - 2));
            if (found == _chords.end())
                throw std::runtime_error("expected the name of a chord in the brackets, found \"" + word + "\"");
            const double length = part.length;
            const size_t first = part.sounds.size();
            for (const std::string& step : _figures[word.substr(0, open)])
                Read(part, step, found->second, barEnd);
            for (Part::Sound& sound : std::span(part.sounds).subspan(first))
                sound.ringEnd = part.beats;
            part.length = length;
            return;
        }
        if (const size_t slash = word.find('/'); slash != word.npos)
        {
            part.length = Number(word.substr(slash + 1));
            word.resize(slash);
            if (word.empty())
                return;
        }

        Part::Sound sound{part.beats, part.length, barEnd, {}};
        if (chord.empty() && _chords.contains(word))
            sound.keys = _chords[word];
        else if (word != "-")
            for (std::istringstream names(word); std::getline(names, word, '+');)
                sound.keys.push_back(chord.empty() ? Key(word) : Step(chord, static_cast<size_t>(Number(word)) - 1));
        if (!sound.keys.empty())
            part.sounds.push_back(std::move(sound));
        part.beats += part.length;
    }

    // Returns note number `step` of the chord, counted from 0. After its last note, the chord starts again an octave higher.
    static int Step(const std::vector<int>& chord, size_t step)
    {
        return chord[step % chord.size()] + 12 * static_cast<int>(step / chord.size());
    }

    static double StrengthAt(const std::vector<Strength>& strengths, double beat)
    {
        const auto after = std::ranges::upper_bound(strengths, beat, {}, &Strength::beat);
        if (strengths.empty())
            return 64;
        if (after == strengths.begin() || after == strengths.end())
            return after == strengths.begin() ? after->value : strengths.back().value;
        const Strength& before = *std::prev(after);
        return std::lerp(before.value, after->value, (beat - before.beat) / (after->beat - before.beat));
    }

    // Adds the notes of a part to the piece, with the slight variations of a human player. `begin` is the section's first beat in the
    // piece.
    void Perform(Piece& piece, size_t instrument, const Part& part, double begin) const
    {
        const Instrument& player = score.instruments[instrument];
        const double beatSeconds = 60.0 / piece.tempo;
        for (const Part::Sound& sound : part.sounds)
            for (size_t index = 0; index < sound.keys.size(); ++index)
            {
                const double beat = begin + sound.beat;
                const auto chance = [&](size_t what) { return Chance(instrument * 8 + what, static_cast<size_t>(beat * 96), index); };
                const double phrase = std::sin(beat / (4 * piece.beats) * glm::two_pi<double>());
                const double late = (piece.loose * chance(0) + piece.breath * phrase + player.strum * static_cast<double>(index)) / 1000;
                const bool isDownbeat = std::fmod(sound.beat, piece.beats) < 0.01;
                const bool isOffbeat = std::fmod(sound.beat, 1) > 0.01;

                Note note{.instrument = instrument, .key = sound.keys[index]};
                note.start = std::max(beat * beatSeconds + late, 0.0);
                note.length = player.ring ? (sound.ringEnd - sound.beat) * beatSeconds : sound.length * beatSeconds * player.hold;
                note.strength = std::clamp(static_cast<int>(StrengthAt(part.strengths, sound.beat) + 5 * chance(1) +
                                                            (isDownbeat  ? 4
                                                             : isOffbeat ? -4
                                                                         : 0)),
                                           1, 127);
                piece.notes.push_back(note);
            }
    }

    std::map<std::string, std::vector<int>> _chords;
    std::map<std::string, Words> _figures;
    std::vector<std::pair<std::string, std::map<size_t, Part>>> _sections;    // the current piece's sections: name, and parts by instrument
    Words _order;
};
}

Score ReadScore(const std::string& path)
{
    std::ifstream file(path);
    if (!file)
        throw std::runtime_error("there is no score " + path);
    Reader reader;
    std::string line;
    int number = 0;
    try
    {
        while (std::getline(file, line))
        {
            ++number;
            reader.ReadLine(line);
        }
        reader.Finish();
    }
    catch (const std::exception& error)
    {
        throw std::runtime_error(path + ":" + std::to_string(number) + ": " + error.what());
    }
    return std::move(reader.score);
}
