namespace Roguelike.Foes;

/// <summary>Traits that set a giant apart from others.</summary>
public enum UlmarAffix : byte
{
    None, Berserker, Colossus, Hurler, Warlord,
}
