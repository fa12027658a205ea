namespace Engine;

/// <summary>Hooks at which the engine's larger systems take their turn in a frame. Each is set once, when its system starts.</summary>
internal static class Stages
{
    /// <summary>Handles device events and pointers, before anything else.</summary>
    public static Action? Input { get; set; }

    /// <summary>Runs one physics step, after the fixed calls.</summary>
    public static Action? Physics { get; set; }

    /// <summary>Writes animated poses to the bones, between the routines and the late calls.</summary>
    public static Action? Animation { get; set; }

    /// <summary>Moves particles, trails and the like, after the late calls.</summary>
    public static Action? Effects { get; set; }

    /// <summary>Finishes and shows the last frame's picture, if that is still due, before its interface changes.</summary>
    public static Action? Show { get; set; }

    /// <summary>Lays out the interface.</summary>
    public static Action? Layout { get; set; }

    public static Action? Draw { get; set; }

    /// <summary>Lets the window answer the desktop. Called between the pieces of work that can make a frame last for seconds.</summary>
    public static Action? Answer { get; set; }

    /// <summary>Moves sounds to the places of this frame.</summary>
    public static Action? Sound { get; set; }
}
