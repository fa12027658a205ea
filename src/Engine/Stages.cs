namespace Engine;

/// <summary>Where the engine's larger systems take their turn in a frame. Each is set once, when its system starts.</summary>
internal static class Stages
{
    /// <summary>Device events and pointers, before anything else.</summary>
    public static Action? Input { get; set; }

    /// <summary>One step of physics, after the fixed calls.</summary>
    public static Action? Physics { get; set; }

    /// <summary>Skeletal animation writes the bones, between the routines and the late calls.</summary>
    public static Action? Animation { get; set; }

    /// <summary>Particles, trails and whatever else moves on its own, after the late calls.</summary>
    public static Action? Effects { get; set; }

    /// <summary>The last frame's picture is finished and shown, if it wasn't yet, before its interface changes.</summary>
    public static Action? Show { get; set; }

    /// <summary>The interface is laid out.</summary>
    public static Action? Layout { get; set; }

    public static Action? Draw { get; set; }

    /// <summary>Sound follows the places of this frame.</summary>
    public static Action? Sound { get; set; }
}
