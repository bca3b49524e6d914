// The picture as it is.
void main() { gl_FragColor = texel(v_texCoord) * v_color; }
