// The shape, filled with the node's colour.
void main() { gl_FragColor = v_color * texel(v_texCoord).a; }
