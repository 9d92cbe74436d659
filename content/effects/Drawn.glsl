// Effects that look drawn or made by hand: a few flat tones, inked outlines, and the texture of paper or cloth.
// engine/render/PostEffect.h lists the functions and values that all effects can use.

// Quantises the brightness to `steps` levels, but keeps the hue.
vec3 Flat(vec3 colour, float steps)
{
    float bright = max(colour.r, max(colour.g, colour.b));
    return colour * (floor(bright * steps) + 0.75) / (steps * max(bright, 0.02));
}

// Returns how dark the outline is at a point, from 0 to 1. There is an outline only where two colours differ by more than `from`. It lies
// on the darker side, so that stars and petals stay bright.
float Ink(vec2 at, float width, float from)
{
    vec2 up = vec2(width / aspect, width) * 0.6, down = vec2(up.x, -up.y);
    vec3 a = Picture(at + up), b = Picture(at - up), c = Picture(at + down), d = Picture(at - down), rising = a - b, falling = c - d;
    float brighter = Grey(Picture(at) - (a + b + c + d) * 0.25);
    return smoothstep(from, from + 0.25, sqrt(dot(rising, rising) + dot(falling, falling))) * smoothstep(0.06, 0.0, brighter);
}

// Draws layers of coloured paper. Brighter layers lie higher and cast a shadow on the darker ones.
vec3 PaperCut(vec2 at)
{
    const float steps = 5.0;
    vec3 own = Picture(at), above = Picture(at + vec2(-0.004 / aspect, 0.005));
    float grey = Grey(own), level = floor(sqrt(grey) * steps), higher = floor(sqrt(Grey(above)) * steps);
    float bright = (level + 0.85) / steps;
    vec3 paper = mix(vec3(grey), own, 1.25) * bright * bright / max(grey, 0.03);
    float fibre = Noise(AspectCorrected(at) * vec2(300, 240)) - 0.5;
    return paper * (higher > level ? 0.6 : 1.0) + fibre * 0.045;
}

// Draws with coloured pencils on a page with punched holes along the top.
vec3 Sketchbook(vec2 at)
{
    vec2 sheet = AspectCorrected(at);
    vec3 own = Picture(at);
    float stroke = Noise(vec2(sheet.x + sheet.y, sheet.x - sheet.y) * vec2(14, 330));
    float tone = 1.0 - Grey(own);
    vec3 pencil = own / max(max(own.r, max(own.g, own.b)), 0.05);
    vec3 result = mix(light, light * mix(pencil, vec3(0.35), 0.15), smoothstep(0.15, 0.75, stroke) * (0.35 + 0.5 * tone));
    result = mix(result, dark, smoothstep(0.06, 0.31, Stroke(at, 0.0018)) * 0.8);
    vec2 hole = vec2((fract(sheet.x / 0.05) - 0.5) * 0.05, sheet.y - 0.978);
    return mix(result, vec3(0.25, 0.24, 0.3), smoothstep(0.0095, 0.0085, length(hole)));
}

vec3 BluePrint(vec2 at)
{
    vec2 sheet = AspectCorrected(at);
    vec2 fine = abs(fract(sheet * 40.0) - 0.5), wide = abs(fract(sheet * 8.0) - 0.5);
    float grid = step(0.478, max(fine.x, fine.y)) * 0.1 + step(0.4945, max(wide.x, wide.y)) * 0.18;
    vec3 paper = mix(dark, middle, Grey(Picture(at)) * 0.8 + 0.2 * Noise(sheet * 6.0));
    return mix(paper + grid, light, smoothstep(0.06, 0.31, Stroke(at, 0.0018)));
}

// Draws pen strokes in up to four directions. The darker the image, the more directions cross each other.
vec3 Hatching(vec2 at)
{
    vec2 sheet = AspectCorrected(at);
    float tone = pow(Grey(Picture(at)), 0.7);
    float shake = Noise(sheet * 30.0) * 0.8;
    vec4 strokes = vec4(sheet.x + sheet.y, sheet.x - sheet.y, sheet.y * 1.4, sheet.x * 1.4) * 150.0 + shake;
    strokes = abs(fract(strokes) - 0.5) * 2.0;
    vec4 width = clamp((vec4(0.8, 0.55, 0.32, 0.12) - tone) * 2.0, -0.12, 0.5);
    vec4 ink = smoothstep(width - 0.12, width + 0.12, strokes);
    float lines = ink.x * ink.y * ink.z * ink.w;
    return mix(dark, light, lines * (1.0 - smoothstep(0.08, 0.33, Edge(at, 0.002))));
}

vec3 Comic(vec2 at)
{
    vec3 own = Picture(at);
    float shade = 1.0 - Grey(own);
    vec3 colour = Flat(clamp(mix(vec3(1.0 - shade), own, 1.5) * 1.1, 0.0, 1.0), 3.0);
    vec2 spot = fract(mat2(0.7, 0.7, -0.7, 0.7) * AspectCorrected(at) * 110.0) - 0.5;
    colour += step(length(spot), shade * 0.42) * (shade > 0.65 ? vec3(0.05, 0.1, 0.2) : vec3(-0.18));
    return colour * (1.0 - Ink(at, 0.0035, 0.12));
}

// Draws with ink and a wet brush on rice paper, with a seal in the lower right corner.
vec3 InkWash(vec2 at)
{
    vec2 sheet = AspectCorrected(at);
    float bleed = Noise(mat2(0.8, 0.6, -0.6, 0.8) * sheet * 22.0) * 0.65 + Noise(mat2(0.6, 0.8, -0.8, 0.6) * sheet * 70.0) * 0.35;
    float tone = sqrt(Grey(Blurred(at))) + (bleed - 0.5) * 0.14;
    float wash = 0.34 * smoothstep(0.72, 0.69, tone) + 0.28 * smoothstep(0.52, 0.49, tone) + 0.2 * smoothstep(0.34, 0.3, tone);
    wash *= 0.8 + 0.4 * bleed;
    vec3 paper = light * (0.96 + 0.05 * bleed);
    vec3 result = mix(paper, dark, max(wash, smoothstep(0.1, 0.35, Edge(at, 0.0035)) * 0.95));

    vec2 seal = sheet - vec2(aspect - 0.05, 0.05);
    float square = max(abs(seal.x), abs(seal.y)) + (bleed - 0.5) * 0.003;
    float star = length(seal) * (1.0 + 0.35 * cos(atan(seal.x, seal.y) * 5.0));
    return mix(result, star < 0.0135 ? paper : middle, step(square, 0.022));
}

vec3 PictureBook(vec2 at)
{
    vec2 sheet = AspectCorrected(at);
    vec3 own = Picture(at);
    own += own * (1.0 - own) * 0.7;
    own = Flat(mix(vec3(Grey(own)), own, 1.2), 6.0);
    float brush = Noise(sheet * vec2(110, 26)) - 0.5;
    own = own * mix(vec3(1), light, 0.8) * 0.93 + 0.05 + brush * 0.07;
    return mix(own, own * own * 0.5 + dark * 0.3, Ink(at, 0.0026, 0.1) * 0.75);
}

// Draws the image as a comic, with rays around the middle, as if the subject of the photo had just appeared there.
vec3 TaDa(vec2 at)
{
    vec2 way = AspectCorrected(at - vec2(0.5, 0.44));
    float turn = atan(way.y, way.x), far = length(way);
    vec3 own = Picture(at);
    own = Flat(own + own * (1.0 - own), 4.0) * (1.0 - Ink(at, 0.003, 0.12));
    float ray = Noise(vec2(turn * 24.0, 3)) + 0.6 * Noise(vec2(turn * 70.0, 8));
    float reach = 0.4 - 0.12 * ray;
    vec3 paint = fract(turn * 12.0 / 3.14159265) < 0.5 ? middle : light;
    return mix(own, paint, smoothstep(reach, reach + 0.015, far) * step(0.5, ray));
}

// Draws a puppet theatre: everything looks like felt, between two curtains and below a valance.
vec3 Puppets(vec2 at)
{
    vec2 sheet = AspectCorrected(at);
    vec3 own = Picture(at);
    own = Flat(own * 1.15, 4.0) * (0.9 + 0.2 * Chance(floor(sheet * 420.0)));
    own *= 1.0 - 0.8 * Ink(at, 0.0032, 0.12);

    float side = min(sheet.x, aspect - sheet.x), below = 1.0 - sheet.y;
    float hem = 0.045 + 0.055 * smoothstep(0.25, 1.0, sheet.y) + 0.004 * sin(sheet.y * 25.0);
    float valance = 0.055 + 0.014 * abs(sin(sheet.x * 28.0));
    float folds = below < valance ? sin(sheet.x * 168.0) : sin(side * 330.0 / (0.35 + hem * 8.0));
    vec3 velvet = mix(dark, middle, 0.5 + 0.5 * folds);
    float edge = min(side - hem, below - valance);
    velvet = mix(velvet, light, smoothstep(-0.006, -0.005, edge));
    return mix(velvet, own * (0.55 + 0.45 * smoothstep(0.0, 0.03, edge)), step(0.0, edge));
}
