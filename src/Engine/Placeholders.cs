// Only in this tree, until the real ones are merged.
using System.Numerics;
namespace Engine.Canvas { public static class PointerEvents { public static bool IsOver(Vector2 p) => false; } }
