namespace Roguelike.Feel;

/// <summary>A raised wall of field stones that holds for a while and then falls on whoever stands there.</summary>
public sealed partial class FieldStoneWall : Component
{
    public void Configure(float lifetime, float damageOnCollapse, float wallWidth, PlayerController? stacker) { }
}
