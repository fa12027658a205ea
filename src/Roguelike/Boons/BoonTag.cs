namespace Roguelike.Boons;

/// <summary>Purposes of a boon, which may have several.</summary>
[Flags]
public enum BoonTag
{
    None = 0, Offensive = 1, Defensive = 2, Mobility = 4, Sustain = 8, PartyWide = 16, Active = 32, Fire = 64,
}
