namespace Roguelike.Run;

/// <summary>A single fight against one great boss.</summary>
public sealed partial class BossTrial : Component
{
    public static BossTrial? Current => null;

    public static bool Active => false;
}
