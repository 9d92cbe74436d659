// Effects that divide the image into cells. Each cell takes its colour from one point of the image, in or near the centre of the cell.
// engine/render/PostEffect.h lists the functions and values that all effects can use.

vec2 FromAspectCorrected(vec2 point)    // the inverse of AspectCorrected()
{
    return vec2(point.x / aspect, point.y);
}

vec3 Newspaper(vec2 at)
{
    const mat2 turned = mat2(0.7071, 0.7071, -0.7071, 0.7071);
    vec2 place = turned * AspectCorrected(at) * 170.0, cell = floor(place) + 0.5;
    float tone = pow(Grey(Picture(FromAspectCorrected(cell / 170.0 * turned))), 0.4);
    float size = sqrt(1.0 - tone) * 0.8;
    vec3 paper = light * (0.93 + 0.1 * Noise(AspectCorrected(at) * vec2(180, 120)));
    return mix(dark, paper, smoothstep(size - 0.1, size + 0.1, length(place - cell)));
}

// Draws round pieces of paper, each a little off the centre of its cell. 7 percent of the pieces have a random colour.
vec3 Confetti(vec2 at)
{
    vec2 place = AspectCorrected(at) * 110.0, cell = floor(place);
    float chance = Chance(cell);
    vec2 bit = cell + 0.5 + (vec2(chance, fract(chance * 57.0)) - 0.5) * 0.24;
    vec3 own = Picture(FromAspectCorrected(bit / 110.0));
    vec3 below = own * dark;
    own += own * (1.0 - own) * 0.5;
    own = fract(chance * 13.0) < 0.07 ? 0.6 + 0.4 * cos(chance * 90.0 + vec3(0, 2, 4)) : own * (0.9 + 0.25 * fract(chance * 91.0));
    return mix(own, below, smoothstep(0.4, 0.46, length(place - bit)));
}

vec3 Buttons(vec2 at)
{
    vec2 place = AspectCorrected(at) * 56.0;
    vec2 shift = vec2(0.5 * mod(floor(place.y), 2.0), 0);
    vec2 cell = floor(place + shift) + 0.5, inside = place + shift - cell;
    vec3 own = Picture(FromAspectCorrected((cell - shift) / 56.0));
    own += own * (1.0 - own) * 0.5;
    float far = length(inside), lit = dot(inside, vec2(-0.7, 0.7)) / max(far, 0.01);
    vec3 button = own * (0.95 + lit * mix(-0.14, 0.28, smoothstep(0.31, 0.35, far)));
    float turn = Chance(cell) * 1.5;
    vec2 hole = abs(mat2(cos(turn), sin(turn), -sin(turn), cos(turn)) * inside) - 0.085;
    button *= mix(0.35, 1.0, smoothstep(0.045, 0.065, length(hole)));
    return mix(button, dark, smoothstep(0.46, 0.5, far));
}

vec3 Honeycomb(vec2 at)
{
    const vec2 pitch = vec2(1, 1.7320508);
    vec2 place = AspectCorrected(at) * 72.0;
    vec2 one = mod(place, pitch) - pitch * 0.5, other = mod(place - pitch * 0.5, pitch) - pitch * 0.5;
    vec2 inside = dot(one, one) < dot(other, other) ? one : other;
    vec3 own = Picture(FromAspectCorrected((place - inside) / 72.0));
    vec2 way = abs(inside);
    float wall = 0.5 - max(way.x, dot(way, pitch * 0.5));
    vec3 honey = mix(own, light * (0.25 + Grey(own)), 0.3) * (0.88 + 0.5 * (inside.y + 0.2));
    return mix(dark, honey, smoothstep(0.035, 0.075, wall));
}
