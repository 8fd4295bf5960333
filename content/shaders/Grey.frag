// Takes the colour out of what is locked or switched off, or makes it brighter.

uniform float _EffectAmount = 1.0; // 0 keeps all colour, 1 none.
uniform float _Intensity = 1.0;    // Each step above 1 adds a quarter to the brightness.

vec4 Shade() {
    vec4 color = Picture() * tint;
    vec3 grey = mix(color.rgb, vec3(Brightness(color.rgb)), _EffectAmount);
    return vec4(min(grey * (0.75 + 0.25 * _Intensity), color.a), color.a);
}
