// Effects that distort the image or move parts of it.
// engine/render/PostEffect.h lists the functions and values that all effects can use.

// Draws the image behind cracked glass. The cracks start at a point to the lower right of the middle.
vec3 Cracks(vec2 at)
{
    vec2 way = AspectCorrected(at - vec2(0.68, 0.36));
    float far = length(way), turn = atan(way.y, way.x) * 2.7 + 0.25 * Noise(way * 14.0);
    float splinter = floor(turn), ring = floor(sqrt(far) * 6.5 + Chance(vec2(splinter, 2)) * 0.9);
    vec2 piece = vec2(splinter, ring);
    vec2 shift = (vec2(Chance(piece), Chance(piece + 31.0)) - 0.5) * 0.035;
    float across = min(fract(turn), 1.0 - fract(turn)) * far / 2.7;
    float along = fract(sqrt(far) * 6.5 + Chance(vec2(splinter, 2)) * 0.9);
    along = min(along, 1.0 - along) * sqrt(far) / 3.25;
    float crack = smoothstep(0.0016, 0.0004, min(across, along));
    return Picture(at + shift) * (0.9 + 0.25 * Chance(piece + 7.0)) + crack * 0.5;
}

vec3 Strips(vec2 at)
{
    float place = at.x * 9.0, strip = floor(place), inside = fract(place);
    float shift = (Chance(vec2(strip, 4)) - 0.5) * 0.14;
    float shade = smoothstep(0.0, 0.05, inside) * smoothstep(1.0, 0.97, inside);
    return Picture(vec2(at.x, at.y + shift)) * mix(0.45, 1.0, shade);
}

// Fills the lowest quarter of the image with water, which mirrors the image above.
vec3 StillWater(vec2 at)
{
    const float shore = 0.27;
    float depth = max(shore - at.y, 0.0);
    float wave = sin(AspectCorrected(at).y * 260.0 / (0.6 + depth * 5.0) + sin(at.x * 9.0) + time) * depth * 0.022;
    vec3 own = Picture(vec2(at.x + wave, abs(at.y - shore) + shore));
    vec3 water = mix(own, light, 0.12 + depth * 0.5) * 0.88;
    return mix(own, water, step(at.y, shore)) + smoothstep(0.0016, 0.0, abs(at.y - shore)) * 0.25;
}
