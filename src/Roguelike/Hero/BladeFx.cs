namespace Roguelike.Hero;

/// <summary>What burns or bleeds on a hero's blade.</summary>
public static partial class BladeFx
{
    public const byte Fire = 1, Bleed = 2;

    public static void Add(PlayerController hero, byte flag) { }

    public static void Remove(PlayerController hero, byte flag) { }
}
