// Only in this tree, until the real ones are merged.
using System.Numerics;
namespace Engine.Audio { public class SoundClip { public string Name = ""; } public class AudioSource : Component { public void Stop() { } } }
namespace Engine.Effects {  }
namespace Engine.Animation { public class Animator : Component { public bool IsReady => false; public int LayerCount => 2; public float GetFloat(string n) => 0; public void SetFloat(string n, float v) { } public void SetLayerWeight(int l, float w) { } public void CrossFade(string s, float f, int l = 0) { } public float? Length(string c) => null; } }
namespace Engine.Input {
 public enum Key { None, Escape, Return, Tab, Space, LeftShift, LeftControl, MouseLeft, MouseRight, MouseMiddle, A, B, C, D, E, F, G, H, J, K, L, M, P, Q, R, T, V, W, S, Pad0 = 330 }
 public readonly record struct Pointer(int Id, Vector2 Position, bool Pressed);
 public static class Input { public static bool Down(Key k) => false; public static bool Held(Key k) => false; public static bool AnyDown => false; public static float Axis(string n) => 0; public static ReadOnlySpan<Pointer> Pointers => []; }
 public static class Cursor { public static bool Locked, Visible; }
}
namespace Engine.Canvas { public static class PointerEvents { public static bool IsOver(Vector2 p) => false; } }
namespace Engine {
 public class Platform { public static Platform Current = new(); public bool IsMobile, IsAndroid; public IReadOnlyList<string> Arguments = []; public string? Variable(string n) => null; }
 public static class Pacing { public static bool VerticalSync; public static int TargetFrameRate; }
 public static class Preferences { public static int GetInt(string k, int d) => d; public static float GetFloat(string k, float d) => d; public static string GetString(string k, string d) => d; public static void SetInt(string k, int v) { } public static void SetString(string k, string v) { } public static void Save() { } }
 public static class Json { public static string Write(object o) => ""; public static T? Read<T>(string s) => default; }
}
