using System.Numerics;

namespace Engine.Input;

/// <summary>The mouse or a finger.</summary>
/// <param name="Id">-1 for the mouse; each finger keeps its own while it touches.</param>
/// <param name="Position">In pixels from the lower left.</param>
/// <param name="Pressed">Whether the pointer went down in this frame.</param>
/// <param name="Cancelled">Whether the window lost the pointer, so that its release isn't the player's and means nothing.</param>
public readonly record struct Pointer(
    int Id, Vector2 Position, bool Pressed, bool Held = false, bool Released = false, Vector2 Delta = default, bool Cancelled = false)
{
    /// <summary>Id of the mouse; fingers have others.</summary>
    public const int Mouse = -1;
}
