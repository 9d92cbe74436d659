// A watercolour consists of two effects: first Wobble, then Paper. `values`: fineness of the patterns, strength of the patterns, and (for
// Paper only) darkness of the paint's edges.
// engine/render/PostEffect.h lists the functions and values that all effects can use.

// Shifts the colours irregularly, like paint that runs before it dries.
vec3 Wobble(vec2 at)
{
    float run = (Noise(AspectCorrected(at) * 24.0 * values.x) - 0.5) * values.y;
    vec3 own = Picture(at + vec2(run / aspect, -run));
    return own + own * (1.0 - own) * 0.8;
}

// Darkens the edges between colours, where wet paint gathers.
vec3 Gathered(vec2 at)
{
    vec2 size = vec2(0.002 / aspect, 0.002) * values.x;
    vec3 own = Picture(at), change = abs(own - Picture(at + size));
    return mix(own, own * own, min((change.r + change.g + change.b) * 0.5 * values.z, 1.0));
}

// Adds the grain of the paper and leaves a margin unpainted.
vec3 Paper(vec2 at)
{
    vec2 sheet = AspectCorrected(at) * values.x;
    float grain = Chance(floor(sheet * 400.0)) - 0.5, pool = Noise(sheet * 9.0);
    vec3 paint = mix(light, Gathered(at), 0.82 + 0.12 * pool) * (1.0 + grain * values.y);
    vec2 edge = min(at, 1.0 - at) * vec2(aspect, 1);
    return mix(light * (1.0 + grain * 0.06), paint, smoothstep(0.012, 0.02, min(edge.x, edge.y) + (pool - 0.5) * 0.012));
}
