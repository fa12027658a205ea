#pragma name VeilBackstop
#pragma blend premultiplied
#pragma faces both
// A wall behind an open gate on which the bank of mist shows that hides what is being built there: mountains far away are
// painted and can't be lost in it.
#ifdef VERTEX
out vec3 at;
void main() {
    at = inWorld(place);
    gl_Position = toScreen * vec4(at, 1);
}
#else
in vec3 at;
void main() {
    vec4 mist = veil(at);
    pixel = vec4(film(mist.rgb / max(mist.a, .001)) * mist.a, mist.a);
}
#endif
