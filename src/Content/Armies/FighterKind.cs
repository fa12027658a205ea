namespace Content.Armies;

/// <summary>
/// Fighters of a battle: three trades of the village, and three kinds of foes with their boss. <see cref="Figures.FighterLook"/> has their looks.
/// </summary>
public enum FighterKind
{
    Builder, Archer, Swordsman, Thrall, Slinger, Reaper, Warlord,
}
