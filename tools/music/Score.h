#pragma once

#include "engine/Std.h"

// Music as text. A file begins with what its pieces share:
//
//     instrument guitar program 24 level -3 pan 50 reverb 50      of the sound font; further words are fields of Instrument
//     chord D D3 A3 D4 F#4                                        a voicing, from below
//     figure roll /.5 1 2 3 4                                     steps through the notes of a chord, here each half a beat
//
// Then come pieces. A loop begins again without a gap, a sound rings out:
//
//     loop BGM1 tempo 72 beats 4 loudness -22                     further words are fields of Piece
//     section a
//     guitar | roll(D) roll(D) | % |                              % is the bar before
//     flute  | @60 A4/1.5 F#4/.5 E4/1 D4 | @75 A4/3 - |           a length holds until the next; - rests; @ tells how strongly, and what lies
//     play a b a                                                  between two of them goes there gently; D4+A4 sound together
//
// Nobody plays like a machine: times and strengths vary a little, in the same way each time.

struct Instrument
{
    std::string Name;
    int program = 0;     // of the sound font
    int drums = 0;       // 1: its drum kit
    std::string wave;    // "sine" or "noise" round the note's pitch instead of the sound font
    float level = 0;     // dB by which it is louder than the others; how strongly it is played changes but its colour and its course
    float pan = 64;
    float reverb = 40;
    float chorus = 0;
    float dark = 0;        // cents by which its filter closes
    float attack = 0;      // of a wave in seconds, else time cents by which it is longer
    float release = 0;     // likewise
    float hold = 1;        // how much of its written length a note sounds
    int ring = 0;          // 1: notes go on to the end of their figure or bar
    float strum = 0;       // milliseconds between the notes of a chord
    float swell = 0;       // how much long notes grow and fade, 0 to 1
    float vibrato = 0;     // comes after a while
    float glide = 0;       // waves: semitones from the start to the end of a note
    float pulse = 0;       // waves: beats a second, like a cricket
    float width = 0.1f;    // noise: how wide a band
};

struct Note
{
    size_t instrument = 0;
    int key = 60;
    double start = 0;    // seconds
    double length = 0;
    int strength = 64;
};

struct Piece
{
    std::string Name;
    bool isLoop = false;
    float tempo = 90;
    int beats = 4;           // of a bar
    float loudness = -22;    // LUFS
    float room = 0.6f;       // of the reverb
    float damp = 0.5f;
    float echo = 0.5f;     // how much of it
    float loose = 7;       // milliseconds by which notes are early or late
    float breath = 25;     // milliseconds by which phrases of four bars push and hold back
    float soft = 16000;    // Hz above which all is dimmed

    double seconds = 0;
    std::vector<Note> notes;
};

struct Score
{
    std::vector<Instrument> instruments;
    std::vector<Piece> pieces;
};

Score ReadScore(const std::string& path);    // throws what is wrong, with file and line
