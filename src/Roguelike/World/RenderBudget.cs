namespace Roguelike.World;

/// <summary>Chooses how much is drawn.</summary>
public static partial class RenderBudget
{
    public static bool MeadowThin => false;

    public static void Apply() { }

    public static void UseChoice(int choice) { }
}
