// How far the sun sees.
#ifdef VERTEX
uniform mat4 view;
void main() { gl_Position = view * vec4(inWorld(place), 1); }
#else
void main() {}
#endif
