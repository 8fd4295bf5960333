// Flames climb over the picture until it glows all through. It keeps its shape and its dark lines.

uniform float _Intensity = 0.0; // 0 is cold, 1 white-hot.

float Hash(vec2 cell) {
    vec3 mixed = fract(cell.xyx * 0.1031);
    mixed += dot(mixed, mixed.yzx + 33.33);
    return fract((mixed.x + mixed.y) * mixed.z);
}

float Noise(vec2 point) {
    vec2 cell = floor(point);
    vec2 within = smoothstep(0.0, 1.0, fract(point));
    return mix(mix(Hash(cell), Hash(cell + vec2(1.0, 0.0)), within.x),
               mix(Hash(cell + vec2(0.0, 1.0)), Hash(cell + 1.0), within.x), within.y);
}

vec4 Shade() {
    vec4 color = Picture() * tint;
    vec2 point = WorldPosition() * vec2(26.0, 15.0) - vec2(0.0, seconds * 2.2);
    float flames = 0.65 * Noise(point) + 0.35 * Noise(point * 2.1 - vec2(0.0, seconds));
    float heat = _Intensity * (1.0 + 1.5 * flames) - 0.5 * (1.0 - flames) * (1.0 - _Intensity);

    vec3 ember = mix(vec3(0.95, 0.33, 0.24), vec3(1.0, 0.66, 0.2), smoothstep(0.35, 0.8, heat));
    ember = mix(ember, vec3(1.0, 0.96, 0.74), smoothstep(0.8, 1.6, heat));
    float dark = 1.0 - smoothstep(0.25, 0.42, Brightness(color.rgb) / max(color.a, 0.001));
    ember = mix(ember, vec3(0.62, 0.17, 0.2), dark);
    return vec4(mix(color.rgb, ember * color.a, smoothstep(0.0, 0.4, heat)), color.a);
}
