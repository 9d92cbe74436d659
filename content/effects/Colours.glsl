// Effects that change the colours of the image, but leave everything in its place.
// engine/render/PostEffect.h lists the functions and values that all effects can use.

float Outwards(vec2 at)    // 0 in the middle, 1 in the corners
{
    vec2 way = at - 0.5;
    return dot(way, way) * 2.0;
}

float Grain(vec2 at)
{
    return Chance(floor(AspectCorrected(at) * 800.0)) - 0.5;
}

// Maps black to `dark` and white to `light`, and shifts the greys in between towards `middle`.
vec3 Toned(vec3 colour)
{
    return mix(mix(dark, middle, colour), mix(middle, light, colour), colour);
}

// Gives the image the colours of a developed photo. Many photo filters use this function. `values`: saturation (1 leaves the colours
// unchanged), added brightness, strength of the grain, strength of the vignette.
vec3 Developed(vec2 at)
{
    vec3 own = Picture(at);
    own = clamp(mix(vec3(Grey(own)), own, values.x), 0.0, 1.0);
    own += own * (1.0 - own) * values.y;
    return Toned(own) * (1.0 - values.w * Outwards(at)) + Grain(at) * values.z;
}

// Turns the image into shades of silver. The upper right is brighter, as if the Moon shone from there.
vec3 Moonlight(vec2 at)
{
    vec2 moon = AspectCorrected(at - vec2(0.85, 1.0));
    float grey = Grey(Picture(at)) * (1.4 - 0.5 * length(moon));
    grey = grey * grey * (3.0 - 2.0 * grey) * 0.5 + grey * 0.6;
    return Toned(vec3(min(grey, 1.0)));
}

// Draws the image in ink on stained paper, with one vertical and two horizontal creases.
vec3 OldLetter(vec2 at)
{
    vec2 sheet = AspectCorrected(at), fold = vec2(at.x - 0.5, abs(at.y - 0.5) - 0.17) * vec2(aspect, 1);
    vec2 worn = exp(-abs(fold) * 700.0), hollow = exp(-abs(fold - 0.005) * 130.0);
    float stain = Noise(sheet * 5.0) * 0.6 + Noise(sheet * 23.0) * 0.4;
    vec3 ink = Toned(vec3(pow(Grey(Picture(at)), 0.75)));
    float rim = smoothstep(0.35, 1.2, Outwards(at) + stain * 0.5);
    return ink * mix(vec3(1), vec3(0.78, 0.62, 0.42), rim) * (0.94 + 0.1 * stain - 0.16 * (hollow.x + hollow.y)) + (worn.x + worn.y) * 0.16;
}

// Draws the image as a frame of film, with flickering grain, and sprocket holes down both sides.
vec3 Cinema(vec2 at)
{
    vec2 sheet = AspectCorrected(at);
    vec3 own = Picture(at);
    own = Toned(mix(vec3(Grey(own)), own, 0.85) * 1.12);
    own *= 1.0 - 0.45 * Outwards(at);
    own += Grain(at + fract(floor(time * 12.0) * 0.37)) * 0.07;

    float side = min(sheet.x, aspect - sheet.x);
    vec2 hole = abs(vec2(side - 0.0155, fract(sheet.y * 24.0) / 24.0 - 1.0 / 48.0)) - vec2(0.0045, 0.0075);
    float outside = length(max(hole, 0.0)) - 0.0025;
    vec3 film = mix(vec3(0.93, 0.9, 0.82), vec3(0.055, 0.045, 0.05), smoothstep(0.0, 0.0012, outside));
    return mix(film, own, smoothstep(0.030, 0.0312, side));
}

// Inverts the image: the night sky becomes bright and the stars dark.
vec3 OtherSide(vec2 at)
{
    return Toned(1.0 - Picture(at));
}
