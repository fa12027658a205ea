namespace Roguelike.Boons;

/// <summary>What a boon acts on.</summary>
public sealed partial class BoonContext(PlayerController hero)
{
    public PlayerController Hero { get; } = hero;
}
