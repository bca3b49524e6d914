// An elite enemy: cast in gold, with a shine that swells and fades. The ink stays dark.
const vec3 deep = vec3(0.26, 0.13, 0.15);
const vec3 base = vec3(1.0, 0.66, 0.08);
const vec3 glow = vec3(1.0, 0.97, 0.76);

void main() {
    vec4 color = texel(v_texCoord);
    float light = dot(color.rgb, vec3(0.299, 0.587, 0.114)) / max(color.a, 0.004);
    vec3 tone = mix(mix(deep, base, smoothstep(0.15, 0.55, light)), glow, smoothstep(0.55, 1.0, light));
    tone += 0.08 * smoothstep(0.2, 0.5, light) * (1.0 + sin(u_time * 4.0));
    tone = min(tone, 1.0);
    gl_FragColor = vec4(mix(color.rgb, tone * color.a, 0.92), color.a) * v_color;
}
