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
    /// <summary>Seconds in which flames sink when the building is repaired.</summary>
    private const float SinkSeconds = 1;

    private Effect[] effects = [];

    /// <summary>Makes the effects, of which none is seen at first.</summary>
    /// <param name="spots">
    /// Places that may burn in x, y and z, and the height of their flames in w. The first quarter of them burns from half health on, the
    /// others only below a quarter, so the first ones should be spread over the whole building.
    /// </param>
    public void Kindle(Vector3 smokePlace, float smokeRadius, ReadOnlySpan<Vector4> spots)
    {
        var lightFlames = Math.Max(4, spots.Length / 4);
        var black = Puffs.Material(new(.16f, .145f, .14f));
        black.Set("_Glow", .9f);
        effects =
        [
            new(.75f, Puffs.Column(seed: 3, count: 18, smokeRadius * .6f, riseSpeed: 2.2f, puffSize: 1.1f),
                Puffs.Material(new(.46f, .44f, .43f)), smokePlace) { IsSmoke = true },
            // The light hangs in front of the building, whose front faces -z, and so lights the side that is seen.
            new(.5f, Blaze.Make(4, spots[..lightFlames]), Blaze.Material) { Glow = smokePlace + new Vector3(0, 1, -2) },
            new(.25f, Blaze.Make(5, spots[lightFlames..]), Blaze.Material),
            new(.25f, Puffs.Column(6, 26, smokeRadius, 2.9f, 1.6f), black, smokePlace) { IsSmoke = true },
        ];
    }

    /// <summary>Shows the effects for the share of health that is left. Each remains while the next one is added.</summary>
    public void Set(float health)
    {
        foreach (var effect in effects)
            if (health >= effect.Below) effect.PutOut(SinkSeconds);
            else effect.Light(Transform);
    }

    /// <summary>Lets the smoke drift away from where it is, while the flames fall or sink with their walls.</summary>
    public void LeaveSmoke()
    {
        foreach (var effect in effects)
            if (effect.IsSmoke) effect.Leave();
    }

    /// <summary>Smoke or flames of a building, which are made anew whenever it catches fire.</summary>
    private sealed class Effect(float below, Mesh mesh, Material material, Vector3 at = default)
    {
        private MeshRenderer? shown;
        private double litAt;

        /// <summary>Share of health below which it is seen.</summary>
        public float Below => below;

        public bool IsSmoke { get; init; }

        /// <summary>Place of its light, if it has one.</summary>
        public Vector3? Glow { get; init; }

        public void Light(Transform building)
        {
            if (shown != null) return;
            (shown, litAt) = (building.ShowUnshadowed(mesh, material, at), Clock.Now);
            shown.Kindle(litAt);
            if (Glow is { } place) FireGlow.Light(shown.Transform, place, range: 12, intensity: 1.6f);
        }

        /// <summary>Lets it burn down. If it is lit again meanwhile, the new fire doesn't disturb the old one's smoke.</summary>
        /// <param name="after">Seconds until nothing burns any more.</param>
        public void PutOut(float after)
        {
            if (shown == null) return;
            shown.Kindle(litAt, (float)(Clock.Now - litAt) + after);
            shown.Owner.GetInChildren<FireGlow>().OrNull()?.GoOut(after);
            shown.Owner.Destroy(after + (IsSmoke ? Puffs.ColumnLifetime : 0));
            shown = null;
        }

        /// <summary>Puts it out, and leaves what is still seen of it where it is, whatever happens to the building.</summary>
        public void Leave()
        {
            if (shown != null) shown.Transform.SetParent(null);
            PutOut(after: 0);
        }
    }
}
