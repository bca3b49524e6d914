// A burning body, in the tones of its element.
const vec3 deep = vec3(0.37, 0.1, 0.2);
const vec3 base = vec3(1.0, 0.42, 0.17);
const vec3 glow = vec3(1.0, 0.92, 0.6);

void main() {
    vec4 color = texel(v_texCoord);
    float light = dot(color.rgb, vec3(0.299, 0.587, 0.114)) / max(color.a, 0.004);
    vec3 tone = mix(mix(deep, base, smoothstep(0.15, 0.55, light)), glow, smoothstep(0.55, 1.0, light));
    gl_FragColor = vec4(mix(color.rgb, tone * color.a, 0.75), color.a) * v_color;
}
