// A white line round the shape, as far as the picture's frame has room for it.
const float width = 3.0;

void main() {
    float near = 0.0;
    for (int i = 0; i < 12; ++i) {
        float angle = float(i) * 0.5236;
        near = max(near, texel(v_texCoord + vec2(cos(angle), sin(angle)) * width * u_texelSize).a);
    }
    vec4 color = texel(v_texCoord);
    gl_FragColor = (color + vec4(near) * (1.0 - color.a)) * v_color;
}
