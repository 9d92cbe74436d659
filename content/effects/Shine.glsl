// Effects that add light to the image.
// engine/render/PostEffect.h lists the functions and values that all effects can use.

// Draws a ring of light around the middle of the image, like a halo around the Moon.
vec3 Halo(vec2 at)
{
    vec3 own = Picture(at), soft = Blurred(at);
    own += (1.0 - own) * soft * smoothstep(0.3, 0.9, Grey(soft)) * 0.35;
    float far = length(AspectCorrected(at - vec2(0.5, 0.5)));
    vec3 ring = exp(-abs(far - vec3(0.228, 0.234, 0.242)) * vec3(150, 120, 90));
    float veil = smoothstep(0.225, 0.2, far) * 0.12 - smoothstep(0.23, 0.5, far) * 0.25;
    return own * (1.0 + veil * 1.5) + (1.0 - own) * light * (ring * 0.55 + exp(-max(far - 0.235, 0.0) * 16.0) * step(0.235, far) * 0.2);
}

vec3 Dream(vec2 at)
{
    vec3 soft = Blurred(at), own = Picture(at);
    vec3 mist = 1.0 - (1.0 - soft * 0.55) * (1.0 - own * 0.65) * (1.0 - middle * 0.16);
    vec2 way = at - vec2(0.5, 0.45);
    float far = smoothstep(0.08, 0.42, dot(way, way) * 1.4 + Noise(AspectCorrected(at) * 6.0 + time * 0.06) * 0.16 - 0.05);
    return mix(mist, soft * 0.75 + mix(middle, light, at.y) * 0.3, far);
}

// Lights the subject, in the middle of the image, with a beam from above, and darkens the rest of the image.
vec3 Spotlight(vec2 at)
{
    vec2 sheet = AspectCorrected(at - vec2(0.5, 0));
    float pool = smoothstep(1.15, 0.8, length((sheet - vec2(0, 0.36)) / vec2(0.19, 0.15)));
    float wide = mix(0.03, 0.19, (1.15 - sheet.y) / 0.79);
    float beam = smoothstep(1.0, 0.75, abs(sheet.x) / wide) * step(0.36, sheet.y);
    float dust = 0.85 + 0.3 * Noise(vec2(sheet.x * 14.0, sheet.y * 5.0 - time * 0.05));
    return Picture(at) * mix(dark, light * 1.25, max(pool, beam)) + light * beam * 0.16 * dust * sheet.y;
}
