// A poisoned body, in the tones of its element.
const vec3 deep = vec3(0.09, 0.25, 0.21);
const vec3 base = vec3(0.4, 0.76, 0.23);
const vec3 glow = vec3(0.86, 1.0, 0.55);

void main() {
    vec4 color = texel(v_texCoord);
    float light = dot(color.rgb, vec3(0.299, 0.587, 0.114)) / max(color.a, 0.004);
    vec3 tone = mix(mix(deep, base, smoothstep(0.15, 0.55, light)), glow, smoothstep(0.55, 1.0, light));
    gl_FragColor = vec4(mix(color.rgb, tone * color.a, 0.8), color.a) * v_color;
}
