namespace Roguelike.Boons;

/// <summary>Warns the party of where the next foes come from.</summary>
public sealed partial class TowerBeaconSkill : Component
{
    public static float PartyWarning() => 0;
}
