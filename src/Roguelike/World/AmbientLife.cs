namespace Roguelike.World;

/// <summary>Midges, leaves, mist and birds.</summary>
public sealed partial class AmbientLife : Component
{
    /// <summary>A particle system that rests until it is told what to send out.</summary>
    /// <param name="maxScreenSize">The share of the view that no particle gets larger than.</param>
    public static ParticleSystem MakeSystem(string name, Material material, int max, float maxScreenSize, Transform? parent = null)
    {
        var system = new SceneObject(name, parent).Add<ParticleSystem>();
        system.Material = material;
        system.Capacity = max;
        system.LargestInView = maxScreenSize;
        system.TakesShadows = false;
        return system;
    }

    /// <summary>Leaves that burst from a crown and drift down.</summary>
    public static void LeafBurst(Bounds crown, Colour leaf, int count, Vector3 push) { }

    /// <summary>Grass and earth that a blow on the ground throws up.</summary>
    public static void ImpactBits(Vector3 at, float scale) { }

    /// <summary>Birds that flee out of a crown.</summary>
    public static void BirdsTakeOff(Bounds crown, Vector3 from) { }
}
