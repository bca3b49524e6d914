// The shape, filled with white.
void main() { gl_FragColor = vec4(texel(v_texCoord).a) * v_color; }
