namespace Roguelike.Foes;

/// <summary>The smith of the mountain, who fights with his forge's fire.</summary>
public sealed partial class PkharmatBoss : Component
{
    /// <summary>How hot his blows burn, per second.</summary>
    public float Burn => 0;

    public void OnSlam(Vector3 at) { }

    public void Kindle(UlmarRock rock) { }
}
