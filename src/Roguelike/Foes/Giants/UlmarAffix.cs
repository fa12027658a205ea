namespace Roguelike.Foes;

/// <summary>What sets a giant apart from its kind.</summary>
public enum UlmarAffix : byte
{
    None, Berserker, Colossus, Hurler, Warlord,
}
