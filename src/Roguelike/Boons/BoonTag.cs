namespace Roguelike.Boons;

[Flags]
public enum BoonTag
{
    None = 0, Offensive = 1, PartyWide = 16, Active = 32,
}
