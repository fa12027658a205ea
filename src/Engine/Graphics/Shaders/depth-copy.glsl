// Depths from another shadow map, shifted by whole points.
#ifdef VERTEX
void main() { gl_Position = vec4(gl_VertexID == 1 ? 3 : -1, gl_VertexID == 2 ? 3 : -1, 0, 1); }
#else
uniform sampler2DArray kept;
uniform ivec3 shift;
void main() { gl_FragDepth = texelFetch(kept, ivec3(gl_FragCoord.xy, 0) + shift, 0).r; }
#endif
