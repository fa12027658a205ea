namespace Roguelike.Hero;

/// <summary>How much a blow weighs on a guard.</summary>
public enum BlowKind
{
    Thrall, Elite, Giant, Unblockable,
}
