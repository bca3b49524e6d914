// The flash of a hit: nearly white, with a trace of the drawing left.
void main() {
    vec4 color = texel(v_texCoord);
    gl_FragColor = vec4(mix(color.rgb, vec3(1.0, 1.0, 0.97) * color.a, 0.82), color.a) * v_color;
}
