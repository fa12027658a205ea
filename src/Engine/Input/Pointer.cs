using System.Numerics;

namespace Engine.Input;

/// <summary>The mouse or a finger.</summary>
/// <param name="Id">-1 for the mouse; each finger keeps its own while it touches.</param>
/// <param name="Position">In pixels from the lower left.</param>
/// <param name="Pressed">It went down in this frame.</param>
/// <param name="Cancelled">It was let go because the window lost it, not by the player, who meant nothing by it.</param>
public readonly record struct Pointer(
    int Id, Vector2 Position, bool Pressed, bool Held = false, bool Released = false, Vector2 Delta = default, bool Cancelled = false)
{
    /// <summary>The mouse's number; fingers have others.</summary>
    public const int Mouse = -1;
}
