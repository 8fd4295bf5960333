// Adds its light to what lies behind it.

// It shows only here: left, bottom, right, top, in world units.
uniform vec4 _Area = vec4(-1000000, -1000000, 1000000, 1000000);

vec4 Shade() {
    vec2 inside = step(_Area.xy, WorldPosition()) * step(WorldPosition(), _Area.zw);
    return vec4((Picture() * tint).rgb * inside.x * inside.y, 0.0);
}
