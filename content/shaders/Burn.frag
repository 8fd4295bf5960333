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
    float light = Brightness(color.rgb) / max(color.a, 0.001);
    vec2 point = WorldPosition() * vec2(44.0, 22.0) - vec2(0.0, seconds * 3.0);
    float flames = 0.7 * Noise(point) + 0.3 * Noise(point * 2.1 - vec2(0.0, seconds));
    float heat = 0.75 * _Intensity + 0.55 * flames + 0.9 * light - 0.55;

    vec3 ember = mix(vec3(0.84, 0.22, 0.27), vec3(0.98, 0.52, 0.16), smoothstep(0.2, 0.5, heat));
    ember = mix(ember, vec3(1.0, 0.82, 0.25), smoothstep(0.55, 0.75, heat));
    ember = mix(ember, vec3(1.0, 0.97, 0.8), smoothstep(0.8, 1.1, heat));
    ember = mix(vec3(0.47, 0.14, 0.24), ember, smoothstep(0.22, 0.4, light));
    float caught = smoothstep(0.0, 0.2, _Intensity * (0.25 + flames));
    return vec4(mix(color.rgb, ember * color.a, caught), color.a);
}
