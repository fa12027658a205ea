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
}
