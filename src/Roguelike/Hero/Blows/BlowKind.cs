namespace Roguelike.Hero;

/// <summary>Kinds of blows, which differ in the stamina that they cost a guarding hero.</summary>
public enum BlowKind
{
    Thrall, Elite, Giant, Unblockable,
}
