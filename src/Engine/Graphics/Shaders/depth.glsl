// How far the sun sees.
#ifdef VERTEX
uniform mat4 view;
#ifdef FILMED
void main() { gl_Position = view * vec4(inWorld(filmed().place), 1); }
#else
void main() { gl_Position = view * vec4(inWorld(place), 1); }
#endif
#else
void main() {}
#endif
