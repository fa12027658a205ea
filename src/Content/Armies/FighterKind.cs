namespace Content.Armies;

/// <summary>
/// Fighters of a battle: three trades of the village, and three kinds of foes with their boss. Their bodies stand in the same order in
/// <see cref="Figures.BattleBodies.All"/>.
/// </summary>
public enum FighterKind
{
    Builder, Archer, Swordsman, Thrall, Slinger, Reaper, Warlord,
}
