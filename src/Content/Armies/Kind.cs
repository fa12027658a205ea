namespace Content.Armies;

/// <summary>Who can take part in a battle: three trades of the village, four kinds of foes with their boss, and a cannon.</summary>
public enum Kind
{
    Builder, Archer, Swordsman, Thrall, Slinger, Reaper, Warlord, Cannon,
}
