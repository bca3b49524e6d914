// A frozen body, in the tones of ice.
const vec3 deep = vec3(0.11, 0.23, 0.47);
const vec3 base = vec3(0.4, 0.8, 0.97);
const vec3 glow = vec3(0.95, 0.99, 1.0);

void main() {
    vec4 color = texel(v_texCoord);
    float light = dot(color.rgb, vec3(0.299, 0.587, 0.114)) / max(color.a, 0.004);
    vec3 tone = mix(mix(deep, base, smoothstep(0.15, 0.55, light)), glow, smoothstep(0.55, 1.0, light));
    gl_FragColor = vec4(mix(color.rgb, tone * color.a, 0.88), color.a) * v_color;
}
