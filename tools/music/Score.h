#pragma once

#include "engine/Std.h"

// The text format for music. A file begins with the definitions that its pieces share:
//
//     instrument guitar program 24 level -3 pan 50 reverb 50      fields of Instrument, each followed by its value
//     chord D D3 A3 D4 F#4                                        the notes of a chord, from lowest to highest
//     figure roll /.5 1 2 3 4                                     an arpeggio: which notes of a chord to play, here half a beat each
//
// The pieces follow. A loop repeats without a gap; a sound plays once and fades out:
//
//     loop BGM1 tempo 72 beats 4 loudness -22                     fields of Piece, each followed by its value
//     section a
//     guitar | roll(D) roll(D) | % |                              the chord D as the arpeggio "roll"; % repeats the previous bar
//     flute  | @60 A4/1.5 F#4/.5 E4/1 D4 | @75 A4/3 -/1 |         single notes, explained below
//     play a b a                                                  the order of the sections; without this line, each plays once
//
// A4/1.5 lasts one and a half beats, and so do the notes after it until another length is given. D4+A4 sound together, and "-" is a rest.
// "@60" sets the strength (MIDI velocity), from 1 to 127. Between two such marks, the strength changes gradually.
//
// Start times and strengths vary slightly, as if played by a person. The variation is the same in every build.

struct Instrument
{
    std::string Name;
    int program = 0;       // number of the instrument in the sound font
    int drums = 0;         // 1 to use the sound font's drum kit
    std::string wave;      // "sine" or "noise" to generate the notes, empty to use the sound font
    float level = 0;       // average loudness in dB, relative to other instruments; playing all notes more strongly doesn't change it
    float pan = 64;        // 0 is left, 127 right
    float reverb = 40;     // 0 to 127
    float chorus = 0;      // 0 to 127
    float dark = 0;        // how far the cutoff of the sound font's low-pass filter is lowered, in cents
    float attack = 0;      // seconds if `wave` is set; otherwise the change to the sound font's attack time, in timecents (1200 doubles it)
    float release = 0;     // release time, given in the same way as `attack`
    float hold = 1;        // how long a note sounds: 1 for its written length, 0.5 for half of it
    int ring = 0;          // 1 to let notes sound until the end of their figure or bar
    float strum = 0;       // milliseconds between the notes of a chord
    float swell = 0;       // how strongly long notes swell and fade, 0 to 1
    float vibrato = 0;     // maximum depth, in cents if `wave` is set, otherwise 0 to 127; the vibrato builds up during a note
    float glide = 0;       // only with `wave`: change of pitch during a note, in semitones
    float pulse = 0;       // only with `wave`: pulses per second, like a cricket's chirping; 0 for a steady note
    float width = 0.1f;    // noise only: bandwidth; the smaller, the clearer the pitch
};

struct Note
{
    size_t instrument = 0;
    int key = 60;         // MIDI key; 60 is C4
    double start = 0;     // seconds after the start of the piece
    double length = 0;    // seconds
    int strength = 64;    // MIDI velocity, 1 to 127
};

struct Piece
{
    std::string Name;
    bool isLoop = false;
    float tempo = 90;        // beats per minute
    int beats = 4;           // beats per bar
    float loudness = -22;    // loudness of the finished file, in LUFS
    float room = 0.6f;       // room size of the reverb, 0 to 1
    float damp = 0.5f;       // damping of the reverb, 0 to 1
    float echo = 0.5f;       // level of the reverb, 0 to 1

    // How far notes deviate from the exact beat, in milliseconds. These defaults apply to loops; for sounds, they are 0.
    float loose = 7;      // each note is early or late at random, by up to this much
    float breath = 25;    // notes are late by up to this much in the first two of every four bars, and early in the other two

    float soft = 16000;    // cutoff of a low-pass filter for the whole piece, in Hz

    double seconds = 0;    // length of the piece
    std::vector<Note> notes;
};

struct Score
{
    std::vector<Instrument> instruments;
    std::vector<Piece> pieces;
};

// Reads a .score file. If a line is invalid, throws std::runtime_error with the file and line.
Score ReadScore(const std::string& path);
