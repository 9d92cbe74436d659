// Bright things shine beyond their edges; values.x says how much.
vec3 Change(vec2 at)
{
    vec3 soft = Softened(at);
    vec3 colour = Picture(at);
    return colour + (1.0 - colour) * soft * smoothstep(0.55, 1.0, Grey(soft)) * values.x;
}
