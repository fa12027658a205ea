namespace Content.Armies;

/// <summary>Fighters of a battle: three trades of the village, and three kinds of foes with their boss.</summary>
public enum Kind
{
    Builder, Archer, Swordsman, Thrall, Slinger, Reaper, Warlord,
}
