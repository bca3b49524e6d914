// The shape as a shadow on the floor.
void main() { gl_FragColor = vec4(0.114, 0.063, 0.188, 1.0) * 0.35 * texel(v_texCoord).a * v_color.a; }
