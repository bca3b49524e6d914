// Grey tones, for what is locked or can't be afforded.
void main() {
    vec4 color = texel(v_texCoord) * v_color;
    gl_FragColor = vec4(vec3(dot(color.rgb, vec3(0.299, 0.587, 0.114))), color.a);
}
