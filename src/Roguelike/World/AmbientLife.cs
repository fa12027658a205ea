namespace Roguelike.World;

/// <summary>Midges, leaves, mist and birds.</summary>
public sealed partial class AmbientLife : Component
{
    public static ParticleSystem? MakeSystem(string name, Material material, int max, float maxScreenSize, Transform? parent = null) => null;
}
