// A boss's warning before it strikes.
void main() {
    vec4 color = texel(v_texCoord);
    gl_FragColor = vec4(mix(color.rgb, vec3(1.0, 0.05, 0.1) * color.a, 0.8), color.a) * v_color;
}
