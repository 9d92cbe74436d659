// Effects that draw the outlines of the image.
// engine/render/PostEffect.h lists the functions and values that all effects can use.

vec3 Pencil(vec2 at)
{
    vec2 sheet = AspectCorrected(at);
    vec2 shaken = at + (vec2(Noise(sheet * 40.0), Noise(sheet * 40.0 + 9.0)) - 0.5) * 0.0025;
    float line = smoothstep(0.04, 0.35, Stroke(shaken, 0.0018));
    float tooth = Chance(floor(sheet * 900.0));
    return mix(light, dark, line * (0.55 + 0.45 * tooth)) - tooth * 0.03;
}

// Draws the outlines as threads of light. `values`, each from 0 to 1: how far the threads sway, how much they flicker, and how bright the
// image between the threads is.
vec3 Threads(vec2 at)
{
    vec2 sheet = AspectCorrected(at);
    vec2 swayed = at + vec2(sin(sheet.y * 40.0 + time), sin(sheet.x * 46.0 + time * 0.8)) * 0.0022 * values.x;
    float glimmer = mix(1.0, Noise(sheet * 26.0 + vec2(0, -time * 0.6)) * 1.9, values.y);
    float line = min(Stroke(swayed, 0.002) * 1.6, 1.0) * glimmer;
    vec3 rest = mix(dark, middle, Grey(Picture(at)) * values.z);
    return rest + light * line + vec3(line * line * 0.35);
}

// Draws the outlines as neon tubes in the colours of the image, each with a glow around it.
vec3 Neon(vec2 at)
{
    vec3 own = Picture(at);
    float line = Stroke(at, 0.0022), around = Edge(at, 0.008);
    vec3 colour = own - min(own.r, min(own.g, own.b));
    colour = mix(light, colour / max(max(colour.r, max(colour.g, colour.b)), 0.001), 0.8);
    return own * dark + colour * (around * 0.55 + line) + smoothstep(0.45, 1.0, line) * 0.6;
}

// Draws the outlines in gold thread on velvet.
vec3 Gold(vec2 at)
{
    vec2 sheet = AspectCorrected(at);
    float twist = 0.65 + 0.35 * sin((sheet.x + sheet.y * 0.6) * 1400.0);
    float line = smoothstep(0.1, 0.45, Stroke(at, 0.003));
    float velvet = 0.8 + 0.4 * Noise(sheet * vec2(260, 60));
    vec3 thread = mix(middle, light, twist);
    return mix(dark * velvet * (0.6 + Grey(Picture(at))), thread, line);
}

vec3 Chalk(vec2 at)
{
    vec2 sheet = AspectCorrected(at);
    vec3 own = Picture(at);
    float dust = Chance(floor(sheet * 620.0)), stroke = Noise(vec2(sheet.x + sheet.y, sheet.x - sheet.y) * vec2(16, 190));
    float laid = Grey(own) * smoothstep(0.35, 0.8, stroke + (dust - 0.5) * 0.4) * 0.6;
    float line = smoothstep(0.08, 0.35, Stroke(at, 0.0036)) * (0.65 + 0.35 * dust);
    vec3 board = dark * (0.85 + 0.3 * Noise(sheet * vec2(7, 3)));
    return mix(mix(board, own * 0.6 + 0.35, laid), light, line);
}

// Draws with charcoal, in smudged strokes from the lower left to the upper right.
vec3 Charcoal(vec2 at)
{
    vec2 sheet = AspectCorrected(at);
    vec2 along = vec2(sheet.x + sheet.y, sheet.x - sheet.y);
    float stroke = Noise(along * vec2(22, 260)), tooth = Chance(floor(sheet * 500.0));
    float tone = pow(Grey(Picture(at)), 0.6);
    float line = smoothstep(0.1, 0.6, Stroke(at, 0.0045));
    float coal = clamp((1.0 - tone) * 1.05 - 0.1 + (stroke - 0.5) * 0.45 + (tooth - 0.5) * 0.2, 0.0, 1.0);
    return mix(light, dark, max(coal * 0.85, line * 0.9));
}
