using System.Numerics;
using Content.Strongholds.Walls;
using Engine;
using Engine.Graphics;

namespace Content.Strongholds.Fire;

/// <summary>
/// Fires of a damaged tower or village: smoke below three quarters of its health, fire below a half, heavy fire below a quarter.
/// </summary>
public sealed class TowerFires : Component
{
    private SceneObject? smoke, fire, heavyFire;

    /// <summary>Creates the three effects, all hidden at first.</summary>
    /// <param name="spots">
    /// Places that may burn in x, y and z, and the height of their flames in w. The first quarter of them burns from half health on, the
    /// others only below a quarter, so the first ones should be spread over the whole building.
    /// </param>
    public void Kindle(Vector3 smokePlace, float smokeRadius, ReadOnlySpan<Vector4> spots)
    {
        var lightFlames = Math.Max(4, spots.Length / 4);
        smoke = Transform.ShowUnshadowed(Puffs.Column(seed: 3, count: 18, smokeRadius * .6f, riseSpeed: 2.2f, puffSize: 1.1f),
            Puffs.Material(new(.46f, .44f, .43f)), smokePlace).Owner;
        fire = Transform.ShowUnshadowed(Blaze.Make(4, spots[..lightFlames]), Blaze.Material).Owner;
        heavyFire = Transform.ShowUnshadowed(Blaze.Make(5, spots[lightFlames..]), Blaze.Material).Owner;
        var black = Puffs.Material(new(.16f, .145f, .14f));
        black.Set("_Glow", .9f);
        heavyFire.Transform.ShowUnshadowed(Puffs.Column(6, 26, smokeRadius, 2.9f, 1.6f), black, smokePlace);
        // The light hangs in front of the building, whose front faces -z, and so lights the side that is seen.
        FireGlow.Light(fire.Transform, smokePlace + new Vector3(0, 1, -2), range: 12, intensity: 1.6f);
        Set(health: 1);
    }

    /// <summary>Shows the effects for the share of health that is left. Each remains while the next one is added.</summary>
    public void Set(float health)
    {
        Show(smoke!, health < .75f);
        Show(fire!, health < .5f);
        Show(heavyFire!, health < .25f);
    }

    private static void Show(SceneObject effect, bool burns)
    {
        if (effect.ActiveSelf == burns) return;
        effect.SetActive(burns);
        if (!burns) return;
        foreach (var part in effect.GetAllInChildren<MeshRenderer>()) part.Kindle(Clock.Now);
    }
}
