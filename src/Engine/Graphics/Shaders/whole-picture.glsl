// The first half of whatever works on a whole picture: a triangle that covers it.
#ifdef VERTEX
out vec2 spot;
void main() {
    vec2 corner = vec2(gl_VertexID == 1 ? 2 : 0, gl_VertexID == 2 ? 2 : 0);
    spot = corner;
    gl_Position = vec4(corner * 2. - 1., 0, 1);
}
#else
in vec2 spot;
#endif
