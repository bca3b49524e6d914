// The mage's flash when he is hurt.
void main() {
    vec4 color = texel(v_texCoord);
    gl_FragColor = vec4(mix(color.rgb, vec3(1.0, 0.2, 0.28) * color.a, 0.65), color.a) * v_color;
}
